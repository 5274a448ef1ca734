#include "results/GameResultWindow.h"

#include "core/SceneLoader.h"
#include "core/System.h"
#include "effects/Digits.h"
#include "effects/GameResultNumberAnim.h"
#include "effects/ResultAnimations.h"
#include "results/ResultDetails.h"
#include "ui/Levels.h"

namespace {
constexpr const char *kWindowLayout = "gameResult", *kFloor = "Room/result/floor.png";

Own<ResultAnimation> animationOf(Coins money) {
  if (money < 0) return make<AnimationLost>(Point{0, -80});
  if (money == 0) return make<AnimationDraw>(Point{0, -130});
  return make<AnimationWin>(Point{0, -120});
}

// Covers the player's tiles, which would show behind the number and between the buttons.
void addFloor(DrawingBase& summary) {
  Image* floor = summary.addChild(make<Image>(kFloor));
  floor->setSize(System::getScreenScaleWidth(), 520);
  floor->setAlign(kAlignBottom);
  floor->setLevel(-2);
}

void playAnimations(DrawingBase& summary, const HandOutcome& outcome) {
  Node* centre = summary.addChild(make<Node>());
  centre->setSize(500, 400);
  centre->setAlign(kAlignCenter);
  // Behind the number and the buttons.
  centre->setLevel(-1);
  centre->addChild(animationOf(outcome.getResultMoney()))->play();
  // Here the stamp for a best result does not cover the panda's raised hand.
  if (outcome.isTopWin) centre->addChild(make<AnimationTopScore>(Point{440, -40}))->play();
}

void countMoney(DrawingBase& holder, Coins money) {
  auto* number = holder.addChild(make<GameResultNumberAnim>(money, money > 0));
  // `holder` is left of the middle. This centres the number on the screen, whatever its length.
  number->setAlign(kAlignCenter);
  number->setPos(-holder.getPos().x, 0);
  number->show();
}

FrameList picturesOfBothPages(const Image& cover, Coins money) {
  return joined({{cover.res().fileName(), kFloor, "Common/button_chosen.png", "Common/button_pressed.png"},
                 SceneLoader::picturesIn(layoutNamed(kWindowLayout)),
                 ResultDetails::pictures(money),
                 Digits::pictures()});
}
}  // namespace

GameResultWindow::GameResultWindow(HandOutcome outcome)
    : m_outcome(std::move(outcome)), m_sheets(picturesOfBothPages(*cover, getResultMoney())) {
  setLevel(Levels::kResult);
  setVisible(false);
}

void GameResultWindow::show() {
  if (!m_summary && !m_details) showSummary();
  CustomNode::show();
  setReadyIn(Reaction::kNoticeTime);  // a click may be meant for the table
}

void GameResultWindow::showSummary() {
  m_summary = addChild(SceneLoader::load(layoutNamed(kWindowLayout)));
  addFloor(*m_summary);
  playAnimations(*m_summary, m_outcome);
  countMoney(*m_summary->need("view_main/Image1"), getResultMoney());
  auto* again = m_summary->need<Button>("view_main/btn_again");
  auto* detail = m_summary->need<Button>("view_main/btn_detail");
  setOnMeantClick(*again, this, [this] { onAgainClick(); });
  detail->setOnAction(this, [this] { onDetailClick(); });
  beginAt(*again);
}

void GameResultWindow::onDetailClick() {
  m_summary->removeFromSuper();
  m_details = addChild(make<ResultDetails>(m_outcome));
  setOnMeantClick(m_details->againButton(), this, [this] { onAgainClick(); });
  if (m_isAgainLifted) m_details->againButton().setPos(0, 22);
  m_details->closeButton().setOnAction(this, [this] { onCloseClick(); });
  m_details->linkTabs(list());
  setReadyIn(0);
}

void GameResultWindow::endWith(Handler<void()> callback) {
  removeFromSuper();
  callback.call();
}
