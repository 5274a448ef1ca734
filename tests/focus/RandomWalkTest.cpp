#include <nlohmann/json.hpp>
#include <random>
#include <set>

#include "focus/TVTransiver.h"
#include "support/TestEngine.h"
#include "ui/Slider.h"
#include "ui/TableView.h"

namespace {
struct Row : RowView {
  explicit Row(const int& number) {
    setSize(300, 100);
    textBtn = addChild(make<Button>("row.png"));
    textBtn->setSize(100, 50);
    textBtn->setName("row" + std::to_string(number));
    textBtn->setOnAction(nullptr, [] {});
  }
};
using Rows = CacheAdapter<Row, int>;

// A screen whose popups open, close and change what the remote can reach, while a careless player presses
// keys.
class Walk {
 public:
  Walk() {
    m_screen->addToRoot();
    m_highlight.setEventListLost(nullptr, [this] { giveRemote(); });
    for (int i = 0; i < 12; ++i) {
      m_buttons[i] = m_screen->addChild(make<Button>("button.png"));
      m_buttons[i]->setSize(100, 50);
      m_buttons[i]->setName("button" + std::to_string(i));
      m_buttons[i]->setOnAction(nullptr, [this, i] { pressed(i); });
    }
    m_slider = m_screen->addChild(make<Slider>(300, 30));
    m_slider->setName("slider");
    m_table = m_screen->addChild(make<ListView>(400, 0, 300, 300));
    auto adapter = std::make_unique<Rows>(std::vector<int>{1, 2, 3, 4, 5});
    m_rows = adapter.get();
    m_table->setAdapter(std::move(adapter));
    giveList();
  }

  void press(int key) {
    switch (key) {
      case 0:
        return m_highlight.moveLeft();
      case 1:
        return m_highlight.moveRight();
      case 2:
        return m_highlight.moveUp();
      case 3:
        return m_highlight.moveDown();
      default:
        m_highlight.onKeyClick(true);
        m_highlight.onKeyClick(false);
    }
  }

  // Makes a random change that no key has caused.
  void happen() {
    switch (m_random() % 6) {
      case 0:
        m_rows->changeData(std::vector<int>(m_random() % 8, int(m_random() % 9)));
        break;
      case 1:
        m_buttons[m_random() % 12]->setVisible(m_random() % 2);
        break;
      case 2:
        giveList();
        break;
      case 3:
        openPopup();
        break;
      case 4:
        closePopup();
        break;
      case 5:
        m_rows->appendData({9});
        break;
    }
  }

  void play(int keys) {
    for (int i = 0; i < keys; ++i) {
      press(int(m_random() % 5));
      if (m_random() % 4 == 0) continue;  // two keys in one frame
      if (m_random() % 20 == 0) happen();
      m_play.frames(1 + int(m_random() % 10));
      look(i);
      if (testing::Test::HasFailure()) return;
    }
  }

  const std::set<std::string>& reached() const { return m_reached; }

 private:
  void pressed(int i) {
    if (i % 3 == 0) openPopup();
    if (i % 3 == 1) m_buttons[(i + 5) % 12]->setVisible(!m_buttons[(i + 5) % 12]->getVisible());
    if (i % 3 == 2) giveList();
  }

  // Makes the screen's list: four columns of buttons, a slider below and a list view beside them.
  void giveList() {
    m_lists = make<TVFocusList>("screen", 1);
    for (int i = 0; i < 12; ++i) {
      const auto at = [&](int place) { return m_buttons[(place + 12) % 12]; };
      DrawingBase* right = i % 4 == 3 ? static_cast<DrawingBase*>(m_table) : at(i + 1);
      DrawingBase* down = i >= 8 ? static_cast<DrawingBase*>(m_slider) : at(i + 4);
      m_lists->add({at(i), at(i - 1), right, at(i - 4), down, TVConfig::MOVE_SCALE_PIC, i + 1, "pressed.png",
                    "lit_chosen.png"});
    }
    m_lists->add({m_slider, nullptr, nullptr, m_buttons[8], m_buttons[0], TVConfig::VOICE_MUSIC_MOVE, 20, "",
                  "lit_chosen.png"});
    m_lists->add({m_table, m_buttons[3], m_buttons[0], m_buttons[3], m_slider, TVConfig::MOVE_SCALE_PIC, 21,
                  "pressed.png", "lit_chosen.png"});
    m_lists->defaultObject = m_buttons[m_random() % 12];
    if (!m_popup) giveRemote();
  }

  void giveRemote() {
    m_highlight.removeCurrentDefaultLists();
    m_highlight.setCurrentDefaultLists(m_popup ? m_popupLists.get() : m_lists.get());
  }

  void openPopup() {
    m_popup = make<Node>();
    m_popup->addToRoot();
    m_popupLists = make<TVFocusList>("popup", 10);
    std::vector<Button*> made;
    for (size_t i = 0; i < 1 + m_random() % 3; ++i) {
      made.push_back(m_popup->addChild(make<Button>("popup.png")));
      made.back()->setSize(100, 50);
      made.back()->setName("popup" + std::to_string(i));
      made.back()->setOnAction(nullptr, [this, i] {
        if (i == 1) {
          openPopup();
        } else {
          closePopup();
        }
      });
    }
    for (size_t i = 0; i < made.size(); ++i) {
      Button* next = made[(i + 1) % made.size()];
      m_popupLists->add(
          {made[i], next, next, next, next, TVConfig::MOVE_SCALE_BG, int(i) + 1, "", "lit_chosen.png"});
    }
    m_popupLists->defaultObject = made[0];
    giveRemote();
  }

  // Half of the popups close without giving the remote back.
  void closePopup() {
    m_popup.reset();
    m_popupLists.reset();
    if (m_random() % 2) giveRemote();
  }

  static int countHighlighted(const nlohmann::json& node) {
    int count = node.value("file", "") == "lit_chosen.png";
    for (const auto& child : node["children"]) count += countHighlighted(child);
    return count;
  }

  void look(int key) {
    const DrawingBase* highlighted = Stage::getInstance().highlighted();
    ASSERT_TRUE(highlighted) << "lost after key " << key;
    EXPECT_TRUE(highlighted->shownWithAncestors()) << highlighted->getName() << " after key " << key;
    EXPECT_EQ(highlighted->getName().starts_with("popup"), bool(m_popup))
        << "in the list that has the remote, key " << key;
    // While OK is pressed, the pressed picture replaces the highlighted one.
    const bool pressed = highlighted->describe().value("file", "") == "pressed.png";
    EXPECT_EQ(countHighlighted(Stage::getInstance().tree()) + pressed, 1)
        << "highlighted widgets after key " << key;
    m_reached.insert(highlighted->getName());
  }

  std::mt19937 m_random{7};
  TestEngine m_play;
  TVTransiver m_highlight;
  Own<Node> m_screen = make<Node>();
  std::array<Button*, 12> m_buttons;
  Slider* m_slider;
  ListView* m_table;
  Rows* m_rows;
  Own<TVFocusList> m_lists, m_popupLists;
  Own<Node> m_popup;
  std::set<std::string> m_reached;
};
}  // namespace

TEST(RandomWalk, neverLosesTheHighlight) {
  Walk walk;
  walk.play(10000);
  std::set<std::string> missing{"slider", "popup0", "popup1", "popup2", "row1"};
  for (int i = 0; i < 12; ++i) missing.insert("button" + std::to_string(i));
  for (const std::string& name : walk.reached()) missing.erase(name);
  EXPECT_TRUE(missing.empty()) << "never reached: " << *missing.begin();
}
