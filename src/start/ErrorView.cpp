#include "start/ErrorView.h"

#include "core/SceneLoader.h"
#include "hub/FocusStack.h"
#include "ui/TextView.h"

ErrorView::ErrorView(const std::string& text, std::function<void()> restart)
    : m_errorScene(SceneLoader::load(layoutNamed("errorLayout"))) {
  m_errorScene->need<TextView>("subWindow/errorInfo")->setText(text);
  auto* errorBtn = m_errorScene->need<Button>("subWindow/confirm");
  errorBtn->setOnAction(this, restart);
  addTVComponent(errorBtn);
  m_errorLists->back = {this, [restart] { return restart(), true; }};
}

void ErrorView::addTVComponent(Button* errorBtn) {
  m_errorLists = make<TVFocusList>("Error", 10000);
  m_errorLists->add({.ownObj = errorBtn,
                     .componentID = 1,
                     .pressedFile = "Common/button_pressed.png",
                     .chosenFile = "Common/button_chosen.png"});
  m_errorLists->defaultObject = errorBtn;
  FocusStack::getInstance().setCurrentLists(m_errorLists);
}

void ErrorView::onClose() {
  m_errorLists.reset();
  m_errorScene.reset();
}
