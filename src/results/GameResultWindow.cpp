#include "results/GameResultWindow.h"

#include "core/SceneLoader.h"
#include "data/GameConstant.h"
#include "dialogs/DialogButtons.h"
#include "results/ResultDetails.h"

GameResultWindow::GameResultWindow(HandOutcome outcome) : m_outcome(std::move(outcome)) {
  setLevel(kLevel);
  setVisible(false);
  swallowTouches(*cover);
  constants().hasResultWindow = true;
}

void GameResultWindow::onClose() {
  if (GameConstant::exists()) constants().hasResultWindow = false;
  CustomNode::onClose();
}

void GameResultWindow::show() {
  if (!m_summary && !m_details) showSummary();
  CustomNode::show();
}

void GameResultWindow::showSummary() {
  m_summary = addChild(SceneLoader::load(layoutNamed("gameResult")));
  auto* again = m_summary->need<Button>("view_main/btn_again");
  auto* detail = m_summary->need<Button>("view_main/btn_detail");
  again->setOnAction(this, [this] { onAgainClick(); });
  detail->setOnAction(this, [this] { onDetailClick(); });

  auto lists = make<TVFocusList>("gameResultSimpleList", kLevel);
  lists->add(buttonComponent(1, again, {detail, detail}));
  lists->add(buttonComponent(2, detail, {again, again}));
  lists->defaultObject = again;
  addTVComponent(std::move(lists));
}

void GameResultWindow::onDetailClick() {
  m_summary->removeFromSuper();
  m_details = addChild(make<ResultDetails>(m_outcome));
  m_details->againButton().setOnAction(this, [this] { onAgainClick(); });
  m_details->closeButton().setOnAction(this, [this] { onCloseClick(); });
  addTVComponent(m_details->focusList(kLevel));
}

bool GameResultWindow::onBack() {
  onCloseClick();
  return true;
}

void GameResultWindow::endWith(Handler<void()> callback) {
  removeFromSuper();
  callback.call();
}
