#include "tutorial/NeedTeachView.h"

#include "core/SceneLoader.h"
#include "hub/HallConnector.h"
#include "ui/Levels.h"

NeedTeachView::NeedTeachView(std::function<void()> requestQuickStartGame,
                             std::function<void()> clickTeachHelp) {
  setLevel(Levels::kPopup);
  endWhenHidden();
  swallowTouches(*cover);
  const DrawingBase& window = *addChild(SceneLoader::load(layoutNamed("needTeachLayout")))->need("bgview");
  window.need("btn_close")->setOnAction(this, [this] { hide(); });
  window.need("notNeedTeach")->setOnAction(this, [this, start = std::move(requestQuickStartGame)] {
    HallConnector::getInstance().onceLoggedIn(this, [this, start] {
      hide();
      start();
    });
  });
  window.need("needTeach")->setOnAction(this, [this, teach = std::move(clickTeachHelp)] {
    hide();
    teach();
  });
  beginAt(*window.need("needTeach"));
}
