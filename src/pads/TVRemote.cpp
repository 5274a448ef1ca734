#include "pads/TVRemote.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "core/RowOf.h"
#include "engine/Log.h"
#include "ui/Looks.h"

using namespace std::string_literals;

// How OK looks when it can be pressed. The pictures are named without folder or extension.
struct TVRemote::Centre {
  const char *button, *picture;
  double width, height;
};

namespace {
constexpr int kRingSlot = 3, kWordSlot = 1;
constexpr double kWidestWord = 66;
constexpr double kPlainWord = 0.8;  // scale of all words except "peng" and "kong"
constexpr double kRedRingSeconds = 3;
constexpr double kRaisedForSuits = -48;  // moves the pad up, away from the table's suit buttons below it

constexpr TablePad::PadKey kSides[] = {TablePad::kLeft, TablePad::kRight, TablePad::kUp, TablePad::kDown};
constexpr TablePad::ByKey<const char*> kSideNames{nullptr, "left", "right", "up", "down"};
constexpr TablePad::ByKey<const char*> kPreviews{nullptr, "peng", "rightGang", "upGang", nullptr};

// An arrow key shows a word, or one of these: a grey arrow or a normal one.
constexpr const char *kGrey = nullptr, *kArrow = "";
constexpr const char* kOfferWords[] = {kGrey, kGrey, "碰", "杠", "过"};  // by Offer::Kind

std::string picture(const std::string& name) {
  return "Room/control/" + name + ".png";
}

// Returns the key at this distance from the pad's middle. The arrows are quarters of a ring around OK.
TablePad::PadKey keyAt(Point fromMiddle, double okRadius) {
  const auto [x, y] = fromMiddle;
  if (std::hypot(x, y) <= okRadius) return TablePad::kOk;
  if (std::abs(x) > std::abs(y)) return x < 0 ? TablePad::kLeft : TablePad::kRight;
  return y < 0 ? TablePad::kUp : TablePad::kDown;
}

// Lists the pictures that the looks use and the layout does not name.
FrameList picturesOfAllLooks() {
  FrameList pictures{picture("room_btn_gray")};
  for (const std::string centre : {"room_btn_g", "room_btn_y", "ready", "out_card", "hu"})
    pictures.insert(pictures.end(), {picture(centre), picture(centre + "_pressed")});
  for (const TablePad::PadKey key : kSides)
    for (const char* part : {"_control", "_arrow"})
      for (const char* shade : {"", "_gray", "_pressed"})
        pictures.push_back(picture(kSideNames[key] + std::string(part) + shade));
  return pictures;
}
}  // namespace

TVRemote::TVRemote()
    : TablePad("room_control", TVConfig::TVListsNameAndLevel::remote, TVConfig::NOT_MOVE_ONLY_CLICK,
               picturesOfAllLooks()),
      m_control(part("control")),
      m_leftHalf(part<Image>("control/view_circle/view_left/circle")),
      m_rightHalf(part<Image>("control/view_circle/view_right/circle")) {
  m_keys[kOk] = m_control->need<Button>("control_certain");
  m_signs[kOk] = m_keys[kOk]->need<Image>("ready");
  for (const PadKey key : kSides) {
    const std::string side = kSideNames[key];
    m_keys[key] = m_control->need<Button>(side + "_button");
    m_signs[key] = m_keys[key]->need<Image>(side + "_view/" + side + "_arrow");
  }
  // The rectangles of the keys' pictures overlap.
  const double radius = m_keys[kOk]->getSize().x / 2;
  const Point ok = m_keys[kOk]->getUnalignPos();
  for (const PadKey key : kKeys) {
    const Point corner = m_keys[key]->getUnalignPos();
    m_keys[key]->setTouchArea([=, x = ok.x + radius - corner.x, y = ok.y + radius - corner.y](Point point) {
      return keyAt({point.x - x, point.y - y}, radius) == key;
    });
  }
  // Each half of the ring is clipped to its own side, so that it disappears as it turns.
  for (DrawingBase* view : {m_leftHalf->getParent(), m_rightHalf->getParent()})
    view->setClip(view->getPos().x, view->getPos().y, view->getSize().x, view->getSize().y);
}

// ---- Looks

TablePad::ByKey<TablePad::Offer> TVRemote::offersByKey(const Actions& actions) const {
  ByKey<Offer> offers;
  if (actions.win) offers[kOk] = {Offer::kWin, 0, actions.win};
  if (actions.peng) offers[kLeft] = {Offer::kPeng, actions.peng.tile, actions.peng.action};
  constexpr PadKey kKongKeys[] = {kRight, kUp, kLeft};
  for (size_t i = 0; i < std::min(actions.kongs.size(), std::size(kKongKeys)); ++i)
    offers[kKongKeys[i]] = {Offer::kKong, actions.kongs[i].tile, actions.kongs[i].action};
  offers[kDown] = {Offer::kPass, 0, actions.pass};
  return offers;
}

TablePad::ByKey<Button*> TVRemote::showLook(Look look, const ByKey<Offer>& offers,
                                            std::optional<rules::Suit>) {
  static constexpr Centre kReadyKey{"room_btn_g", "ready", 130, 84};
  static constexpr Centre kDiscardKey{"room_btn_g", "out_card", 130, 84};
  static constexpr Centre kWinKey{"room_btn_y", "hu", 94, 102};
  struct Row {
    Look look;
    const Centre* centre;  // nullptr: grey
    const char *left, *right, *up, *down;
  };
  const auto offered = [&](PadKey key) { return kOfferWords[offers[key].kind]; };
  const Row rows[] = {
      {kReady, &kReadyKey, kGrey, kGrey, kGrey, kGrey},
      {kMissingSuit, nullptr, "万", "条", kGrey, "筒"},
      {kSwapThree, &kReadyKey, "提示", "提示", kGrey, kGrey},
      {kDiscard, &kDiscardKey, kArrow, kArrow, kArrow, kGrey},
      {kClaim, offers[kOk] ? &kWinKey : nullptr, offered(kLeft), offered(kRight), offered(kUp),
       offered(kDown)},
  };
  const Row& row = rowOf(rows, &Row::look, look);

  showCentre(row.centre);
  showSide(kLeft, row.left);
  showSide(kRight, row.right);
  showSide(kUp, row.up);
  showSide(kDown, row.down);
  for (const PadKey key : {kLeft, kRight, kUp}) showPreview(key, offers[key]);
  m_control->need("guo")->setVisible(look == kClaim);
  for (const char* mark : {"que_wan", "que_tong", "que_tiao"})
    m_control->need(mark)->setVisible(look == kMissingSuit);
  m_control->setPos(0, look == kMissingSuit ? kRaisedForSuits : 0);
  return m_keys;
}

void TVRemote::showCentre(const Centre* centre) {
  m_centre = centre;
  Button& button = *m_keys[kOk];
  button.setFile(picture(centre ? centre->button : "room_btn_gray"));
  button.setEnable(centre != nullptr);
  m_signs[kOk]->setVisible(centre != nullptr);
  if (!centre) return;
  m_signs[kOk]->setFile(picture(centre->picture));
  m_signs[kOk]->setSize(centre->width, centre->height);
}

void TVRemote::showSide(PadKey key, const char* word) {
  Button& button = *m_keys[key];
  const std::string side = kSideNames[key], shade = word == kGrey ? "_gray" : "";
  const bool hasWord = word != kGrey && *word;
  button.setFile(picture(side + "_control" + shade));
  button.setEnable(word != kGrey, false);
  m_signs[key]->setFile(picture(side + "_arrow" + shade));
  m_signs[key]->setVisible(!hasWord);
  Text& content = *button.need<Text>(side + "_view/" + side + "_content");
  content.setVisible(hasWord);
  if (!hasWord) return;
  const bool isClaim = word == kOfferWords[Offer::kPeng] || word == kOfferWords[Offer::kKong];
  const Looks::Colour colour = isClaim ? Looks::kLightGold : Looks::kCream;
  content.setTextColor(colour.r, colour.g, colour.b);
  content.setFont(kFontTextBold);
  content.setText(word, 0, 0);
  const double fit = std::min(isClaim ? 1 : kPlainWord, kWidestWord / content.getSize().x);
  content.removeProp(kWordSlot);
  content.addPropScaleSolid(kWordSlot, fit, fit, kCenterDrawing);
}

void TVRemote::showPreview(PadKey key, const Offer& offer) {
  Image& plate = *m_control->need<Image>(kPreviews[key]);
  plate.setVisible(bool(offer));
  if (!offer) return;
  plate.setFile(offer.kind == Offer::kPeng ? "Room/operator/operat_peng.png"
                                           : "Room/operator/operat_gang.png");
  showTileFace(*plate.need<Image>("pai"), getShowCenterImageFileBySeat(kSeatMine, offer.tile, false));
}

void TVRemote::showPressed(RemotePress& press, PadKey key, Button& button) {
  if (key != kOk) {
    press.show(&button, picture(kSideNames[key] + "_control_pressed"s));
    if (button.getEnable()) press.show(m_signs[key], picture(kSideNames[key] + "_arrow_pressed"s));
  } else if (m_centre) {
    press.show(&button, picture(m_centre->button + "_pressed"s));
    press.show(m_signs[key], picture(m_centre->picture + "_pressed"s));
  }
}

void TVRemote::beforeOk() {
  stop();
  hideUntilEntered();
}

// ---- The ring

// The ring empties clockwise from the top. It takes half a second longer than `seconds`.
void TVRemote::play(double seconds) {
  FwLog("响应时间:time--->");
  stop();
  showAgain();
  m_redRingTimer =
      callAfter(std::max(0., seconds - kRedRingSeconds) * 1000, this, [this] { colourRing(true); });
  turnHalf(*m_rightHalf, 0, (seconds + 1) * 500, [this, seconds] {
    m_rightHalf->setVisible(false);
    turnHalf(*m_leftHalf, m_leftHalf->getSize().x, seconds * 500, [this] {
      stop();
      onOutTimeEvent();
    });
  });
}

void TVRemote::colourRing(bool isRed) {
  for (Image* half : {m_leftHalf, m_rightHalf}) half->setColor(255, isRed ? 70 : 255, isRed ? 60 : 255);
}

void TVRemote::turnHalf(Image& half, double pivotX, double ms, std::function<void()> then) {
  half.addPropRotate(kRingSlot, kAnimNormal, ms, 0, 0, 180, kCenterXY, pivotX, half.getSize().y / 2)
      ->setEvent(this, [then = std::move(then)](int) { then(); });
}

void TVRemote::stop() {
  m_redRingTimer.reset();
  colourRing(false);
  for (Image* half : {m_leftHalf, m_rightHalf}) {
    half->removeProp(kRingSlot);
    half->setVisible(true);
  }
}
