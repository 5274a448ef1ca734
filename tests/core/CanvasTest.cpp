#include <numeric>
#include <random>

#include "core/DrawingImage.h"
#include "engine/Canvas.h"
#include "engine/Renderer.h"
#include "support/Playground.h"

namespace {
constexpr uint32_t kRed = 0xff0000, kBlue = 0x0000ff, kWhite = 0xffffff, kBlack = 0;

struct Drawn : testing::Test {
  Drawn() { beginOnBlack(); }

  void beginOnBlack() {
    canvas.begin();
    canvas.rectangle({}, canvas.width(), canvas.height(), {0, 0, 0, 1});
  }
  static TexturePtr pictureOf(const std::vector<uint32_t>& row) {
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormat(0, int(row.size()), 1, 32, SDL_PIXELFORMAT_ARGB8888);
    std::ranges::copy(row, rowOf(*surface, 0));
    return TextureStore::getInstance().fromSurface(surface, double(row.size()), 1);
  }
  // Along one row of the screen.
  std::vector<uint32_t> colours(int y, const std::vector<int>& places) {
    canvas.submit();
    const Surface photo(
        SDL_ConvertSurfaceFormat(canvas.renderer().photograph().get(), SDL_PIXELFORMAT_ARGB8888, 0));
    std::vector<uint32_t> found;
    for (const int x : places) found.push_back(rowOf(*photo, y)[x] & kWhite);
    return found;
  }

  Playground play{160, 100};
  Canvas& canvas = Canvas::getInstance();
  const TexturePtr flag = pictureOf({0xff000000 | kRed, 0xff000000 | kBlue, 0x80000000 | kWhite});
};
using Colours = std::vector<uint32_t>;
}  // namespace

TEST_F(Drawn, picturesAreSmoothTintedAndEndWhereTheyShould) {
  canvas.picture(*flag, {0, 0, 3, 1}, Matrix::move(10, 0), 3, 1, {});
  EXPECT_EQ(colours(0, {9, 10, 11, 12, 13}), (Colours{kBlack, kRed, kBlue, 0x808080, kBlack}));
  canvas.picture(*flag, {0, 0, 2, 1}, Matrix::move(10, 10), 21, 5, {});
  EXPECT_EQ(colours(12, {10, 20, 30, 31}), (Colours{kRed, 0x800080, kBlue, kBlack}))
      << "no neighbour shines in";
  canvas.picture(*flag, {0, 0, 2, 1}, Matrix::move(31, 20) * Matrix::scale(-1, 1), 21, 5, {1, 1, 0, 1});
  EXPECT_EQ(colours(22, {10, 30}), (Colours{kBlack, kRed})) << "mirrored, without blue";
  canvas.picture(*flag, {0, 0, 2, 1}, Matrix::move(50, 30) * Matrix::turn(90), 40, 10, {});
  EXPECT_EQ(colours(32, {39, 40, 49, 50}), (Colours{kBlack, kRed, kRed, kBlack})) << "turned";
  canvas.pushClip({20, 80, 7, 10});
  canvas.rectangle({}, 160, 100, {});
  EXPECT_EQ(colours(85, {19, 20, 26, 27}), (Colours{kBlack, kWhite, kWhite, kBlack}));
}

TEST_F(Drawn, trianglesMeetWithoutASeam) {
  canvas.rectangle(Matrix::move(80, -150) * Matrix::turn(45), 280, 280, {1, 1, 1, .5});
  std::vector<int> places(160);
  std::iota(places.begin(), places.end(), 0);
  EXPECT_EQ(colours(50, places), Colours(160, 0x808080));
}

TEST_F(Drawn, onlyWhatIsOpaqueAndFillsTheScreenHidesWhatLiesBelow) {
  const TexturePtr wall = pictureOf({0xff000000 | kRed});
  const struct {
    const Texture& picture;
    double width;
    float alpha;
    size_t batches;
  } cases[] = {{*wall, 160, 1, 1}, {*wall, 159, 1, 2}, {*wall, 160, .9f, 2}, {*flag, 160, 1, 2}};
  for (const auto& [picture, width, alpha, batches] : cases) {
    beginOnBlack();
    canvas.picture(picture, {0, 0, picture.width, 1}, {}, width, 100, {1, 1, 1, alpha});
    EXPECT_EQ(canvas.batches(), batches) << width << " " << alpha;
  }
}

TEST_F(Drawn, noShapeLeavesItsClip) {
  std::mt19937 chance(7);
  const auto any = [&] {
    return std::normal_distribution<>(0, std::pow(10., int(chance() % 8) - 2))(chance);
  };
  const auto corner = [&] { return Canvas::Vertex{{any(), any()}, {any(), any()}, {1, 1, 1, float(any())}}; };
  canvas.pushClip({0, 0, 21, 20});
  for (int i = 0; i < 500; ++i) {
    const Matrix matrix =
        Matrix::move(any(), any()) * Matrix::turn(i % 2 * any()) * Matrix::scale(any(), any());
    canvas.picture(*flag, {any(), any(), any(), any()}, matrix, any(), any(), {});
    canvas.mesh(flag.get(), {corner(), corner(), corner()}, {0, 1, 2}, {});
  }
  EXPECT_EQ(colours(10, {21, 159}), Colours(2, kBlack));
  EXPECT_EQ(colours(20, {0, 10, 20}), Colours(3, kBlack));
}

TEST_F(Drawn, picturesAreOutlinedOnlyWhenAsked) {
  const auto picture = make<DrawingImage>(std::make_shared<ResImage>("Common/blank.png"));
  picture->setSize(20, 20);
  for (const bool on : {true, false}) {
    System::switches().showImageRect = on;
    beginOnBlack();
    picture->draw(canvas, {}, {});
    const uint32_t edge = on ? kRed : kBlack;
    EXPECT_EQ(colours(10, {0, 10, 19}), (std::vector{edge, kBlack, edge}));
  }
}
