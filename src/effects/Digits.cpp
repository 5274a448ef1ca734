#include "effects/Digits.h"

#include "ui/Image.h"

namespace {
std::string fileOf(char letter, bool gain) {
  const std::string name = letter == '+'   ? "plus"
                           : letter == '-' ? "minus"
                                           : letter + std::string(gain ? "" : "_G");
  return "Room/moneyAnim/" + name + ".png";
}
}  // namespace

FrameList Digits::pictures() {
  FrameList all;
  for (const char letter : std::string("+-0123456789"))
    for (const bool gain : {true, false}) all.push_back(fileOf(letter, gain));
  return all;
}

Own<Node> Digits::row(const std::string& text, bool gain) {
  Own<Node> row = make<Node>();
  row->setName(text);
  Point size;
  for (const char letter : text) {
    Image* image = row->addChild(make<Image>(fileOf(letter, gain)));
    image->setPos(size.x, 0);
    size = {size.x + image->getSize().x, std::max(size.y, image->getSize().y)};
  }
  row->setSize(size.x, size.y);
  return row;
}
