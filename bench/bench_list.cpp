#include <cstdio>

#include "Screen.h"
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
    addChild(UICreator::createText(std::to_string(number) + " 万金币", 145, 30, 300, 34, kAlignLeft, 32, 255,
                                   255, 255));
    addChild(UICreator::createTextBtn("Common/button.png", 900, 25, std::to_string(number) + "元", 28, 255,
                                      255, 255)
                 .button);
  }
};
}  // namespace

int main(int argc, char** argv) {
  explain(argc, argv,
          "bench_list: what a frame costs while a list of 10,000 rows is scrolled to its end, a page of new "
          "rows\n"
          "in every frame: near the end against near the start.");
  Screen screen;
  std::vector<int> numbers(kRows);
  for (int i = 0; i < kRows; ++i) numbers[i] = i + 1;
  auto list = make<ListView>(40, 60, 1200, kRowsInView * kRowHeight);
  list->setAdapter(std::make_unique<CacheAdapter<Row, int>>(numbers));
  list->addToRoot();

  std::vector<double> frames;
  for (int row = 1; row <= kRows; row += kRowsInView)
    frames.push_back(milliseconds([&] {
      list->setShowingIndex(row);
      screen.frame();
    }));
  const auto part = frames.size() / 10;
  const double start = below(0.5, {frames.begin(), frames.begin() + part});
  const double end = below(0.5, {frames.end() - part, frames.end()});
  std::printf("a frame near the start %.2f ms, near the end %.2f ms; 99 of 100 within %.2f ms of %.2f\n",
              start, end, below(0.99, frames), 1000.0 / 60);
  std::printf("ratio %.2f\n", end / start);
}
