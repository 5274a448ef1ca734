// What a frame of 300 pictures and 60 texts costs here, against handing the same triangles straight to SDL.

#include <cstdio>

#include "Screen.h"
#include "ui/UICreator.h"

int main() {
  Screen screen;
  Own<Node> drawings = make<Node>();
  drawings->addToRoot();
  const char* const pictures[] = {"Common/button.png", "Common/coinMid.png", "StartGame/quickStart.png"};
  for (int i = 0; i < 300; ++i) {
    Image* image = drawings->addChild(UICreator::createImg(pictures[i / 100], i % 30 * 42, i / 30 * 76));
    image->setSize(60, 60);
    if (i % 10 == 0) image->addPropRotate(1, kAnimRepeat, 2000, 0, 0, 360, kCenterDrawing);
  }
  for (int i = 0; i < 60; ++i)
    drawings->addChild(UICreator::createText("四川麻将 " + std::to_string(i * 12345), i % 6 * 210, i / 6 * 80,
                                             0, 0, kAlignLeft, 26, 255, 246, 224));

  std::vector<double> here, plain;
  for (int i = 0; i < 220; ++i) {
    const double frame = milliseconds([&] { screen.frame(); });
    const double triangles = milliseconds([&] { screen.showAgain(); });
    if (i < 20) continue;  // pictures are loaded when they are first shown
    here.push_back(frame);
    plain.push_back(triangles);
  }
  std::printf("a frame here %.3f ms, its triangles alone %.3f ms, in %zu pieces\n", below(0.5, here),
              below(0.5, plain), screen.canvas.batches());
  std::printf("ratio %.2f\n", below(0.5, here) / below(0.5, plain));
}
