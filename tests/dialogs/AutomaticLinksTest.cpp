#include <random>
#include <set>

#include "DialogFixture.h"
#include "core/SceneLoader.h"
#include "engine/Log.h"

namespace {
// A window that shows any layout, and sets up nothing for the remote.
struct UnlinkedWindow : CustomNode {
  explicit UnlinkedWindow(const std::string& layout) {
    bindAll(*addChild(SceneLoader::load(layoutNamed(layout))));
  }
  void bindAll(DrawingBase& node) {
    for (DrawingBase* child : node.getChildren()) {
      if (!child->getVisible()) continue;
      if (!dynamic_cast<Button*>(child)) {
        bindAll(*child);
        continue;
      }
      child->setOnAction(this, [this, child] { clicked = child; });
      buttons.insert(child);
    }
  }
  void link(DrawingBase& from, DrawingBase& to) { focusRecord(from).rightObj = focusRecord(to).ownObj; }
  std::set<DrawingBase*> buttons;
  DrawingBase* clicked = nullptr;
};

struct AutomaticLinks : DialogFixture {
  DrawingBase* focused() { return Stage::getInstance().highlighted(); }
};
}  // namespace

TEST_F(AutomaticLinks, reachesEveryButtonOfAWindowThatSaysNothingOfTheRemote) {
  std::mt19937 random(1);
  for (const char* layout : {"createRoomView", "pswInputLayout", "avoidWallowLayout", "roomSetting",
                             "roomChatLayout", "midPopWindow", "rankTabsLayout", "startgame"}) {
    UnlinkedWindow* window = CustomNode::open(make<UnlinkedWindow>(layout));
    play.frames(2);
    std::set<DrawingBase*> reached;
    for (int key = 0; key < 400; ++key) {
      reached.insert(focused());
      EventDispatcher::getInstance().dispatch(
          Event::KeyDown,
          codeOfKey(std::array{Key::Up, Key::Down, Key::Left, Key::Right}[random() % 4], false));
    }
    EXPECT_FALSE(window->buttons.empty()) << layout;
    EXPECT_TRUE(std::ranges::includes(reached, window->buttons)) << layout;
    press(Key::Back);
    EXPECT_EQ(highlighted(), "screen0") << layout;
    window->close();
  }
}

TEST_F(AutomaticLinks, takesTheRowFirstThenGoesRoundUnlessALinkSaysOtherwise) {
  UnlinkedWindow* window = CustomNode::open(make<UnlinkedWindow>("roomLoading"));
  window->removeAllChildren();
  const auto add = [&](const char* name, double x, double y) {
    Button* button =
        window->addChild(UICreator::createBtn("Common/button.png", x, y, window, [](const Click&) {}));
    button->setName(name);
    return button;
  };
  Button *left = add("left", 0, 300), *aslant = add("aslant", 250, 500);
  add("far", 900, 300);
  play.pass(20);
  std::string way = highlighted();
  for (Key key : {Key::Right, Key::Right, Key::Down, Key::Left}) press(key), way += " " + highlighted();
  EXPECT_EQ(way, "left far left aslant left");
  window->link(*left, *aslant);
  press(Key::Right);
  EXPECT_EQ(highlighted(), "aslant");
}

TEST_F(AutomaticLinks, isNotLostToAWindowWhoseLayoutLacksAName) {
  struct Broken : UnlinkedWindow {
    Broken() : UnlinkedWindow("smallPopWindow") { need("no/such/text"); }
  };
  EXPECT_THROW(make<Broken>(), GameError);
  play.pass(40);
  EXPECT_EQ(highlighted(), "screen0");
}
