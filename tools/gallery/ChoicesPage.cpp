#include "ChoicesPage.h"

#include "focus/TVTransiver.h"
#include "start/HelpItem.h"
#include "ui/Looks.h"
#include "widgets/GroupNode.h"
#include "widgets/Switch.h"
#include "widgets/TabView.h"
#include "widgets/ViewPager.h"

namespace {
constexpr double kWidth = 560, kPagerHeight = 300, kTabHeight = 656, kMargin = 24;

// A section of the help that uses every JSON key of HelpItem.
constexpr const char* kSection = R"({"T": "标题", "T1": "第二行标题", "T_S": "条款", "T_D": "第一章",
  "D_S": "条款的正文和所在的一栏一样宽，写得长了就换行。",
  "D": [{"T": "一、", "D": "下面有图的一行。", "F": "Common/headShade.png"}, {"T": "二、", "D": "没有图的一行。"}]})";

template <class Page>
Own<Page> board(double height) {
  auto page = make<Page>();
  page->setSize(kWidth, height);
  page->addChild(make<Image>("Common/windowsFrame.png"))->setFillParent(true, true);
  return page;
}

template <class Item>
void fill(GroupNode& group, double y, const std::vector<std::string>& names) {
  group.setPos(0, y);
  double x = 52;
  for (const std::string& name : names) {
    Item* item = group.addChild(make<Item>());
    item->setPos(x, 0);
    item->addChild(Looks::text(name, Looks::kTextSize, Looks::kCream, {56, 0, 0, item->getSize().y}));
    x += 192;
  }
}

class Pages : public Adapter {
 public:
  int getCount() const override { return 4; }

 private:
  Own<RowView> makeView(int index) override {
    auto page = board<RowView>(kPagerHeight);
    Looks::label(*page, "第 " + std::to_string(index) + " 页：左右翻");
    return page;
  }
};
}  // namespace

ChoicesPage::ChoicesPage() {
  setFillParent(true, true);
  setLevel(Levels::kWindow);
  addToRoot();
  setEventTouch(this, [](const Touch&) { return false; });
  setEventDrag(this, [](const Touch&) {});
  addChild(make<Image>("Common/hallBg.png"))->setFillParent(true, true);
  m_wall = addChild(make<Node>());
  m_wall->setSize(1280, 800);
  m_wall->setAlign(kAlignCenter);
  m_result = m_wall->addChild(Looks::text("返回键回到画廊", Looks::kNoteSize, Looks::kSage, {52, 736}));
  showChoices();
  showPager();
  showTabs();
  m_lists->root = this;
  TVTransiver::getInstance().setCurrentDefaultLists(m_lists.get());
}

void ChoicesPage::onClose() {
  m_lists.reset();
  Node::onClose();
}

void ChoicesPage::showChoices() {
  auto* boxes = m_wall->addChild(make<CheckBoxGroup>());
  fill<CheckBox>(*boxes, 64, {"换三张", "定缺", "血流成河"});
  boxes->setOnAction(
      this, [this, boxes] { showResult("选了 " + std::to_string(boxes->getResult().size()) + " 项"); });

  auto* radios = m_wall->addChild(make<RadioButtonGroup>());
  fill<RadioButton>(*radios, 164, {"四局", "八局", "十六局"});
  radios->setSelected(1);
  radios->setOnChange(
      this, [this](int index, std::optional<int>) { showResult("第 " + std::to_string(index) + " 项"); });

  auto* toggle = m_wall->addChild(make<Switch>());
  toggle->setPos(52, 264);
  toggle->setOnChange(this, [this](bool on) { showResult(on ? "开" : "关"); });
}

void ChoicesPage::showPager() {
  auto* pager = m_wall->addChild(make<ViewPager>(52, 412, kWidth, kPagerHeight));
  pager->setAdapter(std::make_unique<Pages>());
  pager->setOnPageChanged(this,
                          [this](int page, int) { showResult("第 " + std::to_string(page + 1) + " 页"); });
}

void ChoicesPage::showTabs() {
  auto* tabs = m_wall->addChild(make<TabView>(668, 56, kWidth, kTabHeight));
  DrawingBase* help = tabs->addChild(board<Node>(kTabHeight));
  help->addChild(make<HelpItem>(kWidth - 2 * kMargin, json::decode_node(kSection)))->setPos(kMargin, kMargin);
  for (const char* name : {"第二栏：上下翻", "第三栏"})
    Looks::label(*tabs->addChild(board<Node>(kTabHeight)), name);
  tabs->setTabChangedCallback(this,
                              [this](int index, int) { showResult("第 " + std::to_string(index) + " 栏"); });
}
