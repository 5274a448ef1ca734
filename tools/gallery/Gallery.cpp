#include "Gallery.h"

#include "ChoicesPage.h"
#include "ui/Looks.h"
#include "ui/UICreator.h"

namespace {
constexpr const char* kRules =
    "四位玩家围坐一桌，用万、筒、条三门共一百零八张牌。每人先选定一门缺牌，并先把它打完。"
    "别人打出的牌可以碰，也可以杠；手里成了四副牌和一对将，就胡了。胡牌的人离开这一局，"
    "其余的人接着打，直到三家都胡，或者牌墙摸完。";

Own<Text> words(const std::string& text, double size = 26) {
  return UICreator::createText(text, 0, 0, 0, 0, kAlignLeft, size, 255, 246, 224);
}

struct Product {
  std::string name;
  int price;
};

class ProductRow : public RowView {
 public:
  explicit ProductRow(const Product& product) {
    setSize(560, 92);
    Own<Image> board = UICreator::createImgContainsWH("mall/payBg.png", 0, 2, 560, 88);
    bg = addChild(std::move(board));
    addChild(words(product.name))->setPos(24, 28);
    auto [button, label] = UICreator::createTextBtn("Common/button.png", 0, 0,
                                                    std::to_string(product.price) + "元", 30, 255, 255, 255);
    button->setSize(170, 72);
    label->setText(label->getText(), 170, 72);
    textBtn = addChild(std::move(button));
    textBtn->setAlign(kAlignRight);
    textBtn->setPos(20, 0);
  }
};

class TileCell : public RowView {
 public:
  explicit TileCell(const int& number) {
    setSize(70, 70);
    addChild(UICreator::createImgContainsWH("ui/radioButton1.png", 0, 0, 70, 70));
    addChild(UICreator::createText(std::to_string(number), 0, 0, 70, 70, kAlignCenter, 26, 255, 246, 224));
  }
};
}  // namespace

Gallery::Gallery() {
  setFillParent(true, true);
  addToRoot();
  addChild(make<Image>("Common/hallBg.png"))->setFillParent(true, true);
  m_wall = addChild(make<Node>());
  m_wall->setSize(1280, 800);
  m_wall->setAlign(kAlignCenter);
  showButtons();
  showFields();
  showPages();
  showLists();
  m_said = place(words("方向键移动，确定键按下", 22), 640, 744);
  giveList();
}

void Gallery::key(Key key) {
  TVTransiver& highlight = TVTransiver::getInstance();
  switch (key) {
    case Key::Left:
      return highlight.moveLeft();
    case Key::Right:
      return highlight.moveRight();
    case Key::Up:
      return highlight.moveUp();
    case Key::Down:
      return highlight.moveDown();
    case Key::Ok:
      highlight.onKeyClick(true);
      return highlight.onKeyClick(false);
    case Key::Back:
      return closePopup();
    default:
      return;
  }
}

void Gallery::showButtons() {
  Image* face = place(UICreator::createImgContainsWH("default_woman.png", 0, 0, 80, 85), 58, 38);
  m_head = place(UICreator::createBtn("Common/headShade.png", 0, 0, this,
                                      [this](const Click&) { m_said->setText("头像"); }),
                 52, 32);
  m_head->headImg = face;

  const auto button = [&](const std::string& text, double x, std::function<void()> click) {
    Button* made = place(UICreator::createBtn("Common/button.png"), x, 38);
    made->setSize(196, 84);
    Looks::label(*made, text);
    made->setOnAction(this, std::move(click));
    return made;
  };
  m_open = button("弹出", 164, [this] { openPopup(); });
  m_disabled = button("不可用", 368, [] {});
  m_disabled->setEnable(false);
  m_effects = button("特效", 572, [this] { m_popup = make<EffectsPage>(); });
  m_choices = button("选项", 776, [this] { m_popup = make<ChoicesPage>(); });
  Images* frames = place(UICreator::createImages({"ui/checkBox1.png", "ui/checkBox2.png"}), 990, 56);
  m_close = place(
      UICreator::createBtn("Common/close.png", 0, 0, this,
                           [frames](const Click&) { frames->setImageIndex(1 - frames->getImageIndex()); }),
      1140, 32);
  place(words("图片", 26), 1060, 64);
}

Button* Gallery::plate(double x, double y, double width, double height) {
  Button* plate = place(make<Button>("Common/subViewEdit.png", std::nullopt, kRGBA8888, kFilterLinear,
                                     NinePatch{20, 20, 20, 20}),
                        x, y);
  plate->setSize(width, height);
  return plate;
}

void Gallery::showFields() {
  m_slider = place(make<Slider>(322, 30), 66, 186);
  m_slider->setProgress(0.5);
  m_slider->setOnChange(
      this, [this](double progress) { m_said->setText("音量 " + std::to_string(int(progress * 100))); });

  m_name = plate(454, 170, 300, 64);
  EditText* name = m_name->addChild(make<EditText>("", 260, 44, kAlignLeft, "", 30, 59, 38, 16));
  name->setAlign(kAlignCenter);
  name->setHintText("请输入昵称");
  name->setMaxLength(12);
  name->setOnTextChange(this, [this](const std::string& text) { m_said->setText("昵称：" + text); });
  m_name->setOnAction(this, [name] { name->openEditor(); });

  m_note = plate(800, 154, 428, 96);
  EditTextView* note = m_note->addChild(
      make<EditTextView>("一段可以修改的文字，写得长了就换行。", 388, 76, kAlignLeft, "", 26, 59, 38, 16));
  note->setAlign(kAlignCenter);
  m_note->setOnAction(this, [note] { note->openEditor(); });
}

void Gallery::showPages() {
  const char* const names[] = {"规则", "番数"};
  place(UICreator::createImgContainsWH("Common/windowsFrame.png", 0, 0, 540, 420), 52, 348);
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    m_tabs[i] = place(UICreator::createTextBtn("Common/blank.png", 0, 0, "", 32, 255, 246, 224).button,
                      64 + i * 210., 276);
    m_tabs[i]->setSize(200, 72);
    m_tabs[i]->addChild(UICreator::createText(names[i], 0, 0, 200, 72, kAlignCenter, 32, 255, 246, 224));
    m_tabs[i]->setOnAction(this, [this, i] { showPage(i); });
    m_pages[i] = place(make<ScrollView>(0, 0, 492, 380, true), 76, 368);
    m_pages[i]->setScrollBarWidth(6);
  }
  for (int i = 1; i <= 8; ++i) {
    m_pages[0]->addChild(words("第 " + std::to_string(i) + " 条", 32));
    m_pages[0]->addChild(make<TextView>(kRules, 470, 0, kAlignLeft, "", 26, 255, 214, 120));
  }
  m_pages[1]->addChild(
      make<TextView>("平胡一番，对对胡两番，清一色四番。", 470, 0, kAlignLeft, "", 26, 255, 214, 120));
}

void Gallery::showPage(size_t page) {
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    m_tabs[i]->setFile(i == page ? "Common/subViewTag.png" : "Common/blank.png");
    m_pages[i]->setVisible(i == page);
  }
}

void Gallery::showLists() {
  m_list = place(make<ListView>(0, 0, 580, 368), 640, 272);
  std::vector<Product> products;
  for (int i = 1; i <= 12; ++i) products.push_back({std::to_string(i * 10) + " 万金币", i * 6});
  m_list->setAdapter(std::make_unique<CacheAdapter<ProductRow, Product>>(products));

  GridView* grid = place(make<GridView>(0, 0, 580, 76), 640, 656);
  std::vector<int> numbers;
  for (int i = 1; i <= 40; ++i) numbers.push_back(i);
  grid->setAdapter(std::make_unique<CacheAdapter<TileCell, int>>(numbers));
}

void Gallery::giveList() {
  using namespace TVConfig;
  m_lists = make<TVFocusList>("Gallery", 1);
  const std::string pressed = "Common/button_pressed.png", chosen = "Common/button_chosen.png";
  m_lists->add({m_head, m_close, m_open, m_list, m_slider, MOVE_SCALE_PIC, 1, "Common/headShade_pressed.png",
                "Common/headShade_chosen.png"});
  m_lists->add({m_open, m_head, m_disabled, m_tabs[1], m_slider, MOVE_SCALE_PIC, 2, pressed, chosen});
  m_lists->add({m_disabled, m_open, m_effects, m_list, m_name, MOVE_SCALE_PIC, 3, pressed, chosen});
  m_lists->add({m_effects, m_disabled, m_choices, m_list, m_name, MOVE_SCALE_PIC, 13, pressed, chosen});
  m_lists->add({m_choices, m_effects, m_close, m_list, m_note, MOVE_SCALE_PIC, 14, pressed, chosen});
  m_lists->add({m_close, m_choices, m_head, m_list, m_note, MOVE_SCALE_PIC, 4, "Common/close_pressed.png",
                "Common/close_chosen.png"});
  m_lists->add({m_slider, nullptr, nullptr, m_open, m_tabs[0], VOICE_MUSIC_MOVE, 5, "",
                "newHall/setting/progress_bar_chosen.png"});
  m_lists->add({m_name, m_slider, m_note, m_disabled, m_list, MOVE_SCALE, 6});
  m_lists->add({m_note, m_name, m_slider, m_close, m_list, MOVE_SCALE, 7});
  // Up and down on a tab scroll its page: the page's componentID is that of the tab's second record.
  for (int i = 0; i < 2; ++i) {
    DrawingBase* const left = i == 0 ? static_cast<DrawingBase*>(m_slider) : m_tabs[0];
    DrawingBase* const right = i == 0 ? static_cast<DrawingBase*>(m_tabs[1]) : m_list;
    m_lists->add({m_tabs[i], left, right, m_pages[i], m_pages[i], MOVE_CLICK, 8 + i});
    m_lists->add({m_tabs[i], left, right, m_pages[i], m_pages[i], MOVE_CLICK, 10 + i});
    m_pages[i]->componentID = 10 + i;
  }
  m_lists->add({m_list, m_tabs[1], m_head, m_name, m_open, MOVE_SCALE_PIC, 12, pressed, chosen});
  m_lists->defaultObject = m_open;
  showPage(0);
  TVTransiver::getInstance().setCurrentDefaultLists(m_lists.get());
}

void Gallery::openPopup() {
  m_popup = make<Node>();
  m_popup->setFillParent(true, true);
  m_popup->setLevel(10);
  m_popup->addToRoot();
  m_popup->addChild(make<Image>("Common/zhezhao.png"))->setFillParent(true, true);
  m_popup->setEventTouch(m_popup.get(), [](const Touch&) { return false; });
  Image* window = m_popup->addChild(make<Image>("Common/windowsBg_noClose.png"));
  window->setAlign(kAlignCenter);

  m_popupLists = make<TVFocusList>("Popup", 10);
  std::array<Button*, 2> boards;
  for (int i = 0; i < 2; ++i) {
    boards[i] = window->addChild(UICreator::createBtn("newHall/roomItem/roomBoard.png", 190, 80 + i * 215.,
                                                      this, [this](const Click&) { closePopup(); }));
    boards[i]->addChild(
        UICreator::createText(i ? "回到画廊" : "关闭", 0, 0, 480, 165, kAlignCenter, 40, 255, 246, 224));
  }
  for (int i = 0; i < 2; ++i)
    m_popupLists->add({boards[i], nullptr, nullptr, boards[1 - i], boards[1 - i], TVConfig::MOVE_SCALE_BG,
                       i + 1, "", "newHall/roomItem/roomBoard_chosen.png"});
  m_popupLists->defaultObject = boards[0];
  TVTransiver::getInstance().setCurrentDefaultLists(m_popupLists.get());
}

void Gallery::closePopup() {
  if (!m_popup) return;
  m_popupLists.reset();
  m_popup.reset();
  TVTransiver::getInstance().setCurrentDefaultLists(m_lists.get());
}
