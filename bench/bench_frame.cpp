// What a frame of 300 pictures and 60 texts costs here, against handing the same triangles straight to SDL.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "core/Framework.h"
#include "engine/Canvas.h"
#include "engine/FrameClock.h"
#include "ui/UICreator.h"

namespace {
double milliseconds(const std::function<void()>& work) {
  const auto begun = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begun).count();
}

double median(std::vector<double> values) {
  std::nth_element(values.begin(), values.begin() + values.size() / 2, values.end());
  return values[values.size() / 2];
}
}  // namespace

int main() {
  Options options;
  options.headless = options.stepped = true;
  options.data = (std::filesystem::temp_directory_path() / "mahjong-bench").string();
  App app(options);
  Framework framework;
  Canvas& canvas = Canvas::getInstance();

  Own<Node> screen = make<Node>();
  screen->addToRoot();
  const char* const pictures[] = {"Common/button.png", "Common/coinMid.png", "StartGame/quickStart.png"};
  for (int i = 0; i < 300; ++i) {
    Image* image = screen->addChild(UICreator::createImg(pictures[i / 100], i % 30 * 42, i / 30 * 76));
    image->setSize(60, 60);
    if (i % 10 == 0) image->addPropRotate(1, kAnimRepeat, 2000, 0, 0, 360, kCenterDrawing);
  }
  for (int i = 0; i < 60; ++i)
    screen->addChild(UICreator::createText("四川麻将 " + std::to_string(i * 12345), i % 6 * 210, i / 6 * 80, 0, 0,
                                           kAlignLeft, 26, 255, 246, 224));

  std::vector<double> here, plain;
  for (int i = 0; i < 220; ++i) {
    FrameClock::getInstance().advance(1000.0 / 60);
    const double frame = milliseconds([&] {
      canvas.begin();
      framework.stage.draw(canvas);
      canvas.submit();
      canvas.show();
    });
    const double triangles = milliseconds([&] {
      canvas.submit();
      canvas.show();
    });
    if (i < 20) continue;  // pictures are loaded when they are first shown
    here.push_back(frame);
    plain.push_back(triangles);
  }
  std::printf("a frame here %.3f ms, its triangles alone %.3f ms, in %zu pieces\n", median(here), median(plain),
              canvas.batches());
  std::printf("ratio %.2f\n", median(here) / median(plain));
}
