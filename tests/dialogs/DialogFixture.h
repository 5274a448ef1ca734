#pragma once

#include <gtest/gtest.h>

#include "core/KeyCodes.h"
#include "data/GameData.h"
#include "dialogs/AnimationAwardTips.h"
#include "dialogs/Banner.h"
#include "dialogs/BroadcastMsgManager.h"
#include "dialogs/CustomNode.h"
#include "hub/Hub.h"
#include "support/TestEngine.h"
#include "ui/UICreator.h"
#include "ui/Widgets.h"

// A screen with two buttons side by side, over which dialogs open.
struct DialogFixture : testing::Test {
  // `share` is the data folder. Layouts with packed pictures need the build's data folder: pass "" for it.
  explicit DialogFixture(const std::string& share = TEST_FILES "/../../assets")
      : play(1280, 720, "desktop", share) {
    registerWidgets();
    openScreen();
  }

  void openScreen() {
    screen = make<Node>();
    screen->setFillParent(true, true);
    screen->addToRoot();
    lists = make<TVFocusList>("screen", 1);
    Button* buttons[2];
    for (int i : {0, 1}) {
      buttons[i] = screen->addChild(UICreator::createBtn("Common/button.png", 300 * i, 0));
      buttons[i]->setName("screen" + std::to_string(i));
      buttons[i]->setOnAction(nullptr, [] {});
    }
    for (int i : {0, 1})
      lists->add({.ownObj = buttons[i], .leftObj = buttons[0], .rightObj = buttons[1], .componentID = i + 1});
    lists->defaultObject = buttons[0];
    hub.lists.setCurrentLists(lists);
  }

  // The name of the highlighted widget.
  std::string highlighted() const {
    const DrawingBase* focused = Stage::getInstance().highlighted();
    return focused ? focused->getName() : "none";
  }
  // Presses a key and waits long enough for a button to react.
  void press(Key key) {
    play.frames(2);  // so that he has seen what the key is for
    EventDispatcher& events = EventDispatcher::getInstance();
    if (key == Key::Back) {
      events.dispatch(Event::Back);
    } else {
      events.dispatch(Event::KeyDown, codeOfKey(key, false));
    }
    play.pass(150);
  }

  TestEngine play;
  GameData data;
  Hub hub;
  PopupRoot popups;
  Own<Banner> banner = make<Banner>();
  AnimationAwardTips awardTips;
  BroadcastMsgManager broadcasts;
  Own<Node> screen;
  Own<TVFocusList> lists;
};
