#include "results/ResultDetails.h"

#include "core/SceneLoader.h"
#include "data/Texts.h"
#include "dialogs/CustomNode.h"
#include "results/ResultDetailList.h"
#include "ui/TableView.h"

namespace {
constexpr const char *kDetailsLayout = "resultLayout", *kEvenTitle = "Room/result/title_nor.png";
constexpr Rect kList{13, 60, ResultDetailList::kWidth, 202};

constexpr std::pair<const char*, const char*> kLostPictures[] = {
    {"bg", "Room/result/lost_bg.png"},
    {"bg/title", "bankraptcy/br_title_bg.png"},
    {"bg/title/titleStr", "Room/result/title_lost.png"},
    {"bg/listBg", "Room/result/lost_inner_bg.png"},
    {"bg/listBg/money_bg", "Room/result/lost_score_bg.png"},
    {"bg/listBg/money_bg/splite_line_1", "Room/result/lost_score_bg.png"},
    {"bg/listBg/money_bg/splite_line_2", "Room/result/lost_score_bg.png"},
    {"bg/listBg/money_bg/splite_line_3", "Room/result/lost_score_bg.png"},
};

std::string tabPicture(bool isLost, bool isChosen) {
  return std::string("Room/result/") + (isLost ? "lost" : "win") + "_tab_bg_" + (isChosen ? "2" : "1") +
         ".png";
}
}  // namespace

ResultDetails::ResultDetails(const HandOutcome& outcome)
    : m_view(addChild(SceneLoader::load(layoutNamed(kDetailsLayout)))),
      m_isLost(outcome.getResultMoney() < 0) {
  setFillParent(true, true);
  resuleFrame(outcome.getResultMoney());
  for (int seat = 0; seat < kMahjongPlayerNum; ++seat)
    m_pages[seat] = makePage(seat, outcome.resultInfoList[seat]);
  showSeat(kSeatMine);
}

FrameList ResultDetails::pictures(Coins money) {
  FrameList pictures = SceneLoader::picturesIn(layoutNamed(kDetailsLayout));
  for (const bool isChosen : {false, true}) pictures.push_back(tabPicture(money < 0, isChosen));
  if (money == 0) pictures.push_back(kEvenTitle);
  if (money < 0)
    for (const auto& [path, file] : kLostPictures) pictures.push_back(file);
  return pictures;
}

// Changes the layout, which looks like a won hand, for a loss or a draw.
void ResultDetails::resuleFrame(Coins money) {
  m_view->need("bg/title/firework_1")->setVisible(money > 0);
  m_view->need("bg/title/firework_2")->setVisible(money > 0);
  m_view->need("bg/title/wind")->setVisible(money < 0);
  if (money == 0) m_view->need<Image>("bg/title/titleStr")->setFile(kEvenTitle);
  if (money < 0)
    for (const auto& [path, file] : kLostPictures) m_view->need<Image>(path)->setFile(file);
}

ResultDetails::Page ResultDetails::makePage(int seat, const SeatResult& result) {
  const std::string number = std::to_string(seat + 1);
  auto* tab = m_view->need<Button>("tagBtn" + number);
  tab->need<Text>("name")->setText(shortName(result.nickName));
  m_view->need<Text>("bg/listBg/money_bg" + number + "/money")->setText(sumWithSign(result.turnMoney));

  auto* list = m_view->need("bg/listBg")->addChild(make<MahjongListView>(kList.x, kList.y, kList.w, kList.h));
  list->setScrollBarWidth(2);
  list->setMaxClickOffset(5);
  list->setAdapter(std::make_unique<CacheAdapter<ResultDetailList, ResultRowData>>(result.listItemData));
  list->keepScrollBar();
  return {tab, list};
}

void ResultDetails::showSeat(int seat) {
  for (const Page& page : m_pages) {
    const bool isChosen = &page == &m_pages[seat];
    page.tab->setFile(tabPicture(m_isLost, isChosen));
    // The chosen tab overlaps its neighbours.
    page.tab->setLevel(isChosen);
    page.listView->setVisible(isChosen);
  }
}

void ResultDetails::linkTabs(TVFocusList& list) {
  list.root = {};  // only the tabs take the highlight
  constexpr int kSeats = kMahjongPlayerNum;
  for (int seat = 0; seat < kSeats; ++seat) {
    const auto& [tab, rows] = m_pages[seat];
    TVComponent& record = list.getOrAdd(*tab);
    record.setLinks(m_pages[(seat + kSeats - 1) % kSeats].tab, m_pages[(seat + 1) % kSeats].tab, rows, rows);
    record.componentStyle = TVConfig::MOVE_CLICK;
    tab->setOnClick(this, [this, &list, tab, seat](const Click& click) {
      if (click.touch) list.pendingHighlight = tab;
      showSeat(seat);
    });
    record.certainBtn = &againButton();
    record.certainFunc = {this, [this] { againButton().click(); }};
  }
  list.beginAt(*m_pages[kSeatMine].tab);
}
