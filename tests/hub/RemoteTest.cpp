#include <gtest/gtest.h>

#include "FakeServices.h"
#include "core/KeyCodes.h"
#include "data/GameData.h"
#include "hub/Hub.h"
#include "support/TestEngine.h"
#include "ui/UICreator.h"

namespace {
// A popup with two buttons side by side.
struct Popup {
  Popup(const std::string& name, int level) : list(make<TVFocusList>(name, level)) {
    Button* buttons[2];
    for (int i : {0, 1}) {
      buttons[i] = node->addChild(UICreator::createBtn("Common/button.png", 300 * i, 0));
      buttons[i]->setName(name + std::to_string(i));
      buttons[i]->setOnAction(nullptr, [] {});
    }
    node->addToRoot();
    for (int i : {0, 1})
      list->add({.ownObj = buttons[i], .leftObj = buttons[0], .rightObj = buttons[1], .componentID = i + 1});
    list->defaultObject = buttons[0];
    FocusStack::getInstance().setCurrentLists(list);
  }

  Own<Node> node = make<Node>();
  Own<TVFocusList> list;
};

struct Remote : testing::Test {
  std::string highlighted() {
    play.frames(1);
    const DrawingBase* focused = Stage::getInstance().highlighted();
    return focused ? focused->getName() : "none";
  }
  void press(Key key) {
    play.frames(2);  // so that he has seen what the key is for
    EventDispatcher::getInstance().dispatch(Event::KeyDown, codeOfKey(key, false));
    play.frames(1);
  }

  TestEngine play{1280, 800, "desktop", TEST_FILES "/../../assets"};
  GameData data;
  FakeServices services;
  Hub hub;
  FocusStack& stack = hub.lists;
};
}  // namespace

TEST_F(Remote, goesBackToTheWidgetBelowWhereItWas) {
  Popup lobby("lobby", 1);
  EXPECT_EQ(highlighted(), "lobby0");
  press(Key::Right);
  EXPECT_EQ(highlighted(), "lobby1");
  {
    Popup dialog("dialog", 1000);
    EXPECT_EQ(highlighted(), "dialog0");
    press(Key::Right);
  }
  EXPECT_EQ(highlighted(), "lobby1") << "closed without a word";

  Popup dialog("dialog", 1000);
  stack.removeCurrentLists("dialog");
  EXPECT_EQ(highlighted(), "lobby1") << "withdrawn by name";
}

TEST_F(Remote, staysWithTheHighestLevel) {
  Popup dialog("dialog", 1000);
  press(Key::Right);
  Popup lobby("lobby", 1);
  EXPECT_EQ(highlighted(), "dialog1") << "a screen that comes up below takes nothing";
  stack.removeCurrentLists("lobby");
  EXPECT_EQ(highlighted(), "dialog1");
  Popup other("other", 1000);
  EXPECT_EQ(highlighted(), "other0") << "the newest of a level has it";
  Popup twin("other", 5000);
  EXPECT_EQ(highlighted(), "other0") << "a name counts once";
  stack.removeAllTVLists();
  EXPECT_EQ(highlighted(), "none");
}

TEST_F(Remote, clicksOnceForEachPressOfOk) {
  Popup dialog("dialog", 10);
  int clicks = 0;
  dialog.node->find<Button>("dialog0")->setOnAction(dialog.node.get(), [&] { ++clicks; });
  play.pass(1000);
  press(Key::Ok);
  play.pass(150);
  press(Key::Ok);
  play.pass(150);
  EXPECT_EQ(clicks, 2);
  EventDispatcher::getInstance().dispatch(Event::KeyDown, codeOfKey(Key::Right, true));
  EXPECT_EQ(highlighted(), "dialog0") << "the television's numbers mean nothing on the desktop";
}

TEST_F(Remote, volumeStepsAreSaved) {
  const auto saved = [&](const char* volume) { return data.cache.getDictKey_DoubleValue(kMap, volume, -1); };
  data.cache.setDictKey_DoubleValue(kMap, kMusic, 0.5, false);
  data.cache.setDictKey_DoubleValue(kMap, kVoice, 0.97, false);
  for (int i = 0; i < 3; ++i) press(Key::VolumeUp);
  EXPECT_DOUBLE_EQ(saved(kMusic), 0.65);
  EXPECT_DOUBLE_EQ(saved(kVoice), 1);
  press(Key::VolumeDown);
  EXPECT_DOUBLE_EQ(saved(kVoice), 0.95);
  EXPECT_DOUBLE_EQ(GameEffect::getInstance().getVolume(), 0.95);
  EXPECT_DOUBLE_EQ(GameMusic::getInstance().getVolume(), 0.6);
  data.cache.setDictKey_DoubleValue(kMap, kVoice, 0.2, false);
  press(Key::VolumeUp);
  EXPECT_DOUBLE_EQ(saved(kVoice), 0.25) << "from what the player has set meanwhile";

  const auto onDisk = [&] {
    DictStore& store = DictStore::getInstance();
    return store.load(kMap) ? store.getDouble(kMap, kVoice) : -1;
  };
  EXPECT_EQ(onDisk(), -1) << "no key waits for the disk";
  play.pass(RemoteKeys::kSaveDelay + 50);
  EXPECT_DOUBLE_EQ(onDisk(), 0.25);
}

TEST_F(Remote, menuConnectsAnew) {
  press(Key::Menu);
  EXPECT_EQ(services.takeCalls(), "reconnect ");
}
