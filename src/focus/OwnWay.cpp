#include "focus/OwnWay.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/Texture.h"
#include "ui/EditField.h"
#include "ui/GroupNode.h"
#include "ui/Slider.h"
#include "ui/Switch.h"
#include "ui/TabView.h"
#include "ui/TableView.h"

namespace {
constexpr double kLevelWithin = 8;  // centres that differ by less stand level

bool isUsable(DrawingBase* widget) {
  if (const auto* button = dynamic_cast<Button*>(widget)) return button->hasClick();
  return dynamic_cast<EditField*>(widget) || dynamic_cast<Slider*>(widget) ||
         dynamic_cast<TableView*>(widget) || dynamic_cast<GroupItem*>(widget) ||
         dynamic_cast<Switch*>(widget) || dynamic_cast<TabView*>(widget);
}

void collect(const DrawingBase& node, std::vector<DrawingBase*>& found) {
  for (DrawingBase* child : node.getChildren()) {
    if (isUsable(child)) {
      found.push_back(child);
    } else {
      collect(*child, found);
    }
  }
}

// All wide buttons share the pictures of the plain one.
std::string pictureBeside(const Image& image, const char* look) {
  const std::string& file = image.res().fileName();
  const std::string own = file.substr(0, file.rfind('.')) + look;
  if (TextureStore::getInstance().exists(own)) return own;
  return file.starts_with("Common/button") ? std::string("Common/button") + look : "";
}
}  // namespace

std::vector<DrawingBase*> usableWidgets(const DrawingBase& root) {
  std::vector<DrawingBase*> found;
  collect(root, found);
  return found;
}

TVComponent recordByLook(DrawingBase& widget) {
  TVComponent record{.ownObj = &widget};
  if (auto* slider = dynamic_cast<Slider*>(&widget)) {
    record.componentStyle = TVConfig::VOICE_MUSIC_MOVE;
    record.chosenFile = pictureBeside(slider->background(), "_chosen.png");
  } else if (const auto* button = dynamic_cast<Button*>(&widget)) {
    record.chosenFile = pictureBeside(*button, "_chosen.png");
    record.pressedFile = pictureBeside(*button, "_pressed.png");
  }
  if (record.chosenFile.empty() && record.componentStyle == TVConfig::MOVE_SCALE_PIC)
    record.componentStyle = TVConfig::MOVE_FRAME;
  record.closes = record.chosenFile == "Common/close_chosen.png";
  return record;
}

std::vector<DrawingBase*> buttonsOfRow(const DrawingBase& row) {
  std::vector<DrawingBase*> buttons = usableWidgets(row);
  std::erase_if(buttons, [&](const DrawingBase* widget) {
    while (widget != &row && widget->getVisible()) widget = widget->getParent();
    return widget != &row;
  });
  std::ranges::stable_sort(buttons, {}, [](const DrawingBase* button) { return button->getAbsolutePos().x; });
  return buttons;
}

std::optional<size_t> wayFrom(const Rect& start, const std::vector<Rect>& places, bool vertical,
                              bool onward) {
  const auto turned = [&](const Rect& r) { return vertical ? Rect{r.y, r.x, r.h, r.w} : r; };
  const Rect from = turned(start);
  std::optional<size_t> best;
  std::tuple<bool, bool, double> bestRank;
  for (size_t i = 0; i < places.size(); ++i) {
    const Rect to = turned(places[i]);
    const double ahead = (to.x + to.w / 2 - from.x - from.w / 2) * (onward ? 1 : -1);
    const double aside = std::abs(to.y + to.h / 2 - from.y - from.h / 2);
    if (std::abs(ahead) < kLevelWithin) continue;
    const bool aslant = aside >= (from.h + to.h) / 2;
    const std::tuple rank{ahead < 0, aslant, ahead + aside * (aslant ? 2 : 0.1)};
    if (!best || rank < bestRank) best = i, bestRank = rank;
  }
  return best;
}
