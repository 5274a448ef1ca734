#include "start/ErrorView.h"

#include "core/SceneLoader.h"
#include "hub/FocusStack.h"
#include "ui/TextView.h"

ErrorView::ErrorView(const std::string& text, std::function<void()> restart)
    : m_errorScene(SceneLoader::load(layoutNamed("errorLayout"))) {
  m_errorScene->need<TextView>("subWindow/errorInfo")->setText(text);
  auto* errorBtn = m_errorScene->need<Button>("subWindow/confirm");
  errorBtn->setOnAction(this, restart);
  m_errorLists = make<TVFocusList>("Error", 10000);
  m_errorLists->back = {this, [restart] { return restart(), true; }};
  m_errorLists->beginAt(*errorBtn);
  FocusStack::getInstance().setCurrentLists(m_errorLists);
}

void ErrorView::onClose() {
  m_errorLists.reset();
  m_errorScene.reset();
}
