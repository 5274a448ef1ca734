#include "table/ShowChatItem.h"

#include "data/Texts.h"
#include "ui/UICreator.h"

namespace {
constexpr double kRead = 2500, kReadEnd = 1000, kPerUnit = 8;  // milliseconds
constexpr double kLeft = 18, kWidth = 250, kHeight = 80, kBeyondEnd = 10;

struct Bubble {
  const char* picture;
  Point chatCoorOffset;  // the avatar's offset from the bubble's corner
  double top;            // y of the text, which is below the bubble's tip
};
constexpr Bubble kBubbles[] = {{"Room/chat/chat_own.png", {-49, 54}, 8},
                               {"Room/chat/chat_right.png", {247, 0}, 8},
                               {"Room/chat/chat_upleft.png", {-28, -75}, 28},
                               {"Room/chat/chat_upleft.png", {-18, -55}, 28}};
}  // namespace

ShowChatItem::ShowChatItem(LocalSeat seat, const std::string& msg)
    : Image(kBubbles[seat].picture), m_seat(seat) {
  const Bubble& bubble = kBubbles[seat];
  Node* area = addChild(make<Node>());
  area->setPos(kLeft, bubble.top);
  area->setClip(kLeft, bubble.top, kWidth, kHeight);
  Text* line = area->addChild(UICreator::createText(stringFormatWithString(msg, kChatMaxCharNum), 0, 0, 0, 40,
                                                    kAlignLeft, 26, 48, 6, 0));
  double life = kRead;
  if (const double dist = line->getSize().x - kWidth + kBeyondEnd; dist > kBeyondEnd) {
    line->addPropTranslate(1, kAnimNormal, dist * kPerUnit, kRead, 0, -dist, {}, {});
    life += dist * kPerUnit + kReadEnd;
  }
  m_closeTimer = callAfter(life, this, [this] { close(); });
}

void ShowChatItem::placeBeside(Point avatar) {
  const Point offset = kBubbles[m_seat].chatCoorOffset;
  setPos(avatar.x - offset.x, avatar.y - offset.y);
}
