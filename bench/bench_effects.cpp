// A hand's worth of events over a table with its tiles at 1920 × 1080: the worst frame against the median
// one.

#include <cstdio>

#include "Screen.h"
#include "core/System.h"
#include "data/GameData.h"
#include "data/Sounds.h"
#include "effects/AnimationDropCoins.h"
#include "effects/HeldSheets.h"
#include "effects/ResultAnimations.h"
#include "effects/TableEffects.h"
#include "tiles/MahjongManager.h"

using namespace SpriteConfig;

namespace {
struct Happening {
  const char* name;
  int frames;
  void (*start)(DrawingBase& layer);
};

void pay(DrawingBase& layer, Type kind, LocalSeat seat) {
  playGameAnim(layer, kind, seat, seat % 2);
  for (const LocalSeat at : kLocalSeats) showChangMoneyAnim(layer, at, at == seat ? 3600 : -1200);
}

const Happening kHand[] = {
    {"dice", 80, [](DrawingBase& layer) { playShaiziAnim(layer); }},
    {"peng", 140, [](DrawingBase& layer) { playGameAnim(layer, TYPE_PENG, kSeatRight, kSexMan); }},
    {"wind", 170, [](DrawingBase& layer) { pay(layer, TYPE_GUAFENG, kSeatTop); }},
    {"rain", 230, [](DrawingBase& layer) { pay(layer, TYPE_XIAYU, kSeatLeft); }},
    {"deal-in", 170, [](DrawingBase& layer) { pay(layer, TYPE_FANGPAO, kSeatRight); }},
    {"bankruptcy", 130, [](DrawingBase& layer) { playBankruptAnim(layer, kSeatRight); }},
    {"self-draw, banner", 170,
     [](DrawingBase& layer) {
       pay(layer, TYPE_ZIMO, kSeatMine);
       playDaFanXin(layer, 3, kSeatMine);
     }},
    {"checks", 240,
     [](DrawingBase& layer) {
       playGameAnim(layer, TYPE_CHADAJIAO, kSeatTop, kSexMan);
       playGameAnim(layer, TYPE_CHAHUAZHU, kSeatLeft, kSexMan);
     }},
    {"coins", 100, [](DrawingBase&) { AnimationDropCoins::play(); }},
    {"result", 120, [](DrawingBase& layer) {
       layer.addChild(make<AnimationWin>(Point{460, 80}))->play();
     }}};

TableTiles midHand() {
  TableTiles tiles;
  for (TableTiles::Seat& seat : tiles.seats) {
    seat.hand = {0x01, 0x02, 0x03, 0x05, 0x05, 0x12, 0x13, 0x14, 0x17, 0x18};
    seat.melds = {{0x09}};
    for (CardValue tile = 0x21; tile <= 0x29; ++tile) seat.discards.push_back({tile});
  }
  return tiles;
}

std::vector<double> framesOf(const Happening& event, Screen& screen, DrawingBase& table) {
  Node* layer = table.addChild(make<Node>());
  std::vector<double> frames{milliseconds([&] {
    event.start(*layer);
    screen.frame();
  })};
  while (int(frames.size()) < event.frames) frames.push_back(milliseconds([&] { screen.frame(); }));
  layer->close();
  return frames;
}

// A busy machine spoils single frames, so each counts with its least of three plays. The frame in which the
// event begins counts as it was the first time.
std::vector<std::vector<double>> calmFramesOfHand(Screen& screen, DrawingBase& table) {
  std::vector<std::vector<double>> least;
  for (const Happening& event : kHand) least.push_back(framesOf(event, screen, table));
  for (int play = 1; play < 3; ++play)
    for (size_t event = 0; event < least.size(); ++event) {
      const std::vector<double> again = framesOf(kHand[event], screen, table);
      for (size_t i = 1; i < again.size(); ++i) least[event][i] = std::min(least[event][i], again[i]);
    }
  return least;
}
}  // namespace

int main() {
  Screen screen(1920, 1080);
  GameData data;
  initDownloadAudio();
  AnimationDropCoins coins;
  const RoomCoor spots(RoomCoor::seatsOf(MahjongFrame()));
  const Own<Image> table = make<Image>("Room/sc_room_bg.png");
  table->setFillParent(true, true);
  table->addToRoot();
  table->addChild(make<MahjongManager>())->showTiles(midHand());
  screen.frame();

  const size_t before = System::getTextureMemory();
  const EventSheets events;
  while (!events.ready()) screen.frame();
  const size_t withEvents = System::getTextureMemory();
  const ResultSheets results;
  while (!results.ready()) screen.frame();
  std::printf("held: %.1f MB for the events, %.1f MB for the result\n", double(withEvents - before) / 1e6,
              double(System::getTextureMemory() - withEvents) / 1e6);

  const int decodes = TextureStore::getInstance().decodes();
  std::vector<double> all;
  const Happening* event = kHand;
  for (const std::vector<double>& frames : calmFramesOfHand(screen, *table)) {
    std::printf("%-18s first %5.2f ms, median %5.2f, worst %5.2f\n", event++->name, frames[0],
                below(0.5, frames), below(1, frames));
    all.insert(all.end(), frames.begin(), frames.end());
  }
  std::printf("pictures decoded meanwhile: %d\n", TextureStore::getInstance().decodes() - decodes);
  std::printf("ratio %.2f\n", below(1, all) / below(0.5, all));
}
