#include "tutorial/TeachRoomScene.h"

#include "core/System.h"
#include "effects/Frames.h"
#include "effects/Sprite.h"
#include "table/HandView.h"
#include "table/RoomScene.h"
#include "table/Seat.h"
#include "ui/Levels.h"
#include "ui/Looks.h"
#include "ui/TextView.h"

namespace {
constexpr TablePad::ByKey<const char*> kKeyNames{"确定", "左", "右", "上", "下"};

AtlasEntry teachPicture(const char* name) {
  return atlasPicture("TeachPin", "TeachPin", name);
}

// Takes all keys but back from the pad, and all touches from the table except taps on the exit button.
class Prompt : public CustomNode {
 public:
  Prompt(Button& exit, std::function<void()> onTap) {
    setLevel(Levels::kWindow);
    cover->setFile("Common/blank.png");
    swallowTouches(*cover);
    cover->setEventTouch(this, [&exit, onTap = std::move(onTap)](const Touch& touch) {
      if (touch.action != kFingerUp) return false;
      const Point at = exit.convertSurfacePointToView(touch.x, touch.y), size = exit.getSize();
      if (Rect{0, 0, size.x, size.y}.contains(at)) {
        exit.click();
      } else if (onTap) {
        onTap();
      }
      return false;
    });
  }

 private:
  bool onBack() override { return false; }
};

// The panda with a tip, and beside it the key to press next.
class Bubble : public Image {
 public:
  // Relative to the middle of the screen. These places cover no tile, no seat and no visible pad.
  static constexpr Rect kBesideTopSeat{-620, -280, 520, 124}, kInPlaceOfPad{-356, -140, 696, 124};
  static Rect abovePad() {
    // Avoids the right seat's flying discard and, on a low screen, the wall count.
    const bool isBelowCount = System::getScreenScaleHeight() > 900;
    return {isBelowCount ? -310. : -218., -290, 620, 124};
  }

  Bubble(const std::string& tip, const Rect& place)
      : Image(teachPicture("teachLayer"), kRGBA8888, kFilterLinear, NinePatch{24, 24, 24, 24}) {
    constexpr double kFigure = 112;
    setName("bubble");
    setPos(System::getScreenScaleWidth() / 2 + place.x, System::getScreenScaleHeight() / 2 + place.y);
    setSize(place.w, place.h);
    Image* figure = addChild(make<Image>(teachPicture("tipPlayer")));
    figure->setSize(kFigure, 98);
    figure->setAlign(kAlignLeft);
    const auto [r, g, b] = Looks::kCream;
    auto* words = addChild(
        make<TextView>(tip, place.w - kFigure - kKeyColumn, 0, kAlignTopLeft, "", Looks::kTextSize, r, g, b));
    words->setPos(kFigure, (place.h - words->getSize().y) / 2);
    words->setPickable(false);
  }

  void nameKey(TablePad::PadKey key, const std::string& deed) { write(*addKey(make<Node>()), key, deed); }

  void addNextMark(const Object* owner, std::function<void()> next) {
    Button* button = addKey(make<Button>("Common/blank.png"));
    button->setName("next");
    button->setOnAction(owner, std::move(next));
    write(*button, TablePad::kOk, "继续");
    button->addChild(make<Image>(teachPicture("tipNextW")))->setPos(101, 64);
    Image* arrow = button->addChild(make<Image>(teachPicture("tipNextH")));
    arrow->setPos(101, 39);
    arrow->addPropTranslate(0, kAnimLoop, 400, 0, {}, {}, 0, 5);
  }

 private:
  static constexpr double kKeyColumn = 192;
  static constexpr Point kKey{140, 80};

  template <class T>
  T* addKey(Own<T> holder) {
    holder->setSize(kKey.x, kKey.y);
    holder->setAlign(kAlignRight);
    holder->setPos(20, 0);
    return addChild(std::move(holder));
  }
  static void write(DrawingBase& holder, TablePad::PadKey key, const std::string& deed) {
    const auto line = [&](const std::string& words, double y) {
      holder.addChild(
          Looks::text(words, Looks::kTextSize, Looks::kLightGold, {0, y, kKey.x, 32}, kAlignCenter));
    };
    line("按" + std::string(kKeyNames[key]) + "键", 8);
    line(deed, 40);
  }
};

Own<Sprite> pointer(SpriteConfig::Type type) {
  auto sprite = make<Sprite>(type);
  sprite->setName("pointer");
  sprite->setPlayMode(kAnimRepeat);
  sprite->play();
  return sprite;
}

void pointFromLeft(DrawingBase& layer, const Rect& target) {
  Sprite* hand = layer.addChild(pointer(SpriteConfig::TYPE_TEACH_READY_TIP));
  hand->setPos(target.x - hand->getSize().x + 36, target.y + (target.h - hand->getSize().y) / 2);
}
}  // namespace

TeachRoomScene* TeachRoomScene::over(RoomScene& room) {
  for (const LocalSeat seat : kLocalSeats) room.seat(seat).setPickable(false);
  TeachRoomScene* layer = room.pad().addChild(make<TeachRoomScene>(room));
  layer->setPickable(false);
  return layer;
}

void TeachRoomScene::askForKey(const std::string& tip, TablePad::PadKey key, const std::string& deed) {
  clear();
  const bool isDealt = m_room.pad().look() != TablePad::kReady;
  addChild(make<Bubble>(tip, isDealt ? Bubble::abovePad() : Bubble::kBesideTopSeat))->nameKey(key, deed);
  if (const Button* button = m_room.pad().buttonOf(key)) pointFromLeft(*this, button->placeOnScreen());
}

void TeachRoomScene::askForKong(const std::string& tip) {
  askForKey(tip, m_room.pad().keyOf(TablePad::Offer::kKong).value_or(TablePad::kOk), "杠牌");
}

void TeachRoomScene::explain(const std::string& tip, std::function<void()> next) {
  clear();
  m_room.pad().suspend({});
  auto prompt = make<Prompt>(exitButton(), next);
  prompt->addChild(make<Bubble>(tip, Bubble::kInPlaceOfPad))->addNextMark(this, next);
  m_prompt = CustomNode::open(std::move(prompt), &m_room);
}

void TeachRoomScene::showEndView(std::function<void()> onClick) {
  constexpr double kTop = 483;
  clear();
  auto prompt = make<Prompt>(exitButton(), nullptr);
  Button* button = prompt->addChild(make<Button>("newHall/quickStartGame.png"));
  button->setName("quickStartGame");
  button->setPos((prompt->getSize().x - button->getSize().x) / 2,
                 kTop * prompt->getSize().y / System::getLayoutHeight());
  button->setOnAction(this, std::move(onClick));
  pointFromLeft(*prompt, button->placeOnScreen());
  m_prompt = CustomNode::open(std::move(prompt), &m_room);
}

Button& TeachRoomScene::exitButton() {
  return *m_room.control<Button>("room_bg/exit_btn");
}

void TeachRoomScene::pointAtDrawnTile() {
  constexpr double kAbove = 170, kTileMiddle = 40;
  removeChild(getChildByName("pointer"));
  const Point tile = MahjongFrame().getCatchFrame(kSeatMine, kMahjongMaxNum - 1, 0);
  Sprite* hand = addChild(pointer(SpriteConfig::TYPE_TEACH_CLICK));
  hand->setPos(tile.x + kTileMiddle - hand->getSize().x / 2, tile.y - kAbove);
}

void TeachRoomScene::tintBySuit(LocalSeat seat) {
  m_room.hand().tiles().tintBySuit(seat);
}

void TeachRoomScene::clear() {
  removeAllChildren();
  if (m_prompt) m_prompt->close();
  m_room.hand().tiles().tintBySuit(std::nullopt);
  m_room.closeProfileForGame();
}
