// What a frame costs while a list of 10,000 rows is scrolled to its end, a page of new rows in every frame: near
// the end against near the start.

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>

#include "core/Framework.h"
#include "engine/Canvas.h"
#include "engine/FrameClock.h"
#include "ui/TableView.h"
#include "ui/UICreator.h"

namespace {
constexpr int kRows = 10000, kRowsInView = 4;
constexpr double kRowHeight = 155;

struct Row : RowView {
  explicit Row(const int& number) {
    setSize(1200, kRowHeight);
    addChild(UICreator::createImgContainsWH("mall/payBg.png", 0, 0, 1190, 150));
    addChild(UICreator::createImg("mall/coinIcon.png", 15, 15));
    addChild(UICreator::createText(std::to_string(number) + " 万金币", 145, 30, 300, 34, kAlignLeft, 32, 255, 255, 255));
    addChild(UICreator::createTextBtn("Common/button.png", 900, 25, std::to_string(number) + "元", 28, 255, 255, 255).button);
  }
};

// Of this program alone: others on the machine do not count.
double milliseconds() { return std::clock() * 1000.0 / CLOCKS_PER_SEC; }

// What this share of the frames stays below.
double below(double share, std::vector<double> frames) {
  std::sort(frames.begin(), frames.end());
  return frames[size_t(share * double(frames.size() - 1))];
}
}  // namespace

int main() {
  Options options;
  options.headless = options.stepped = true;
  options.data = (std::filesystem::temp_directory_path() / "mahjong-bench").string();
  App app(options);
  Framework framework;
  Canvas& canvas = Canvas::getInstance();

  std::vector<int> numbers(kRows);
  for (int i = 0; i < kRows; ++i) numbers[i] = i + 1;
  auto list = make<ListView>(40, 60, 1200, kRowsInView * kRowHeight);
  list->setAdapter(std::make_unique<CacheAdapter<Row, int>>(numbers));
  list->addToRoot();

  std::vector<double> frames;
  for (int row = 1; row <= kRows; row += kRowsInView) {
    const double begun = milliseconds();
    list->setShowingIndex(row);
    FrameClock::getInstance().advance(1000.0 / 60);
    canvas.begin();
    framework.stage.draw(canvas);
    canvas.submit();
    canvas.show();
    frames.push_back(milliseconds() - begun);
  }
  const auto part = frames.size() / 10;
  const double start = below(0.5, {frames.begin(), frames.begin() + part});
  const double end = below(0.5, {frames.end() - part, frames.end()});
  std::printf("a frame near the start %.2f ms, near the end %.2f ms; 99 of 100 within %.2f ms of %.2f\n", start, end,
              below(0.99, frames), 1000.0 / 60);
  std::printf("ratio %.2f\n", end / start);
}
