// Checks the game's data as the build makes it: every layout, picture and packed sheet.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "core/LayoutNode.h"
#include "core/SceneLoader.h"
#include "data/TilePictures.h"
#include "engine/Files.h"
#include "engine/Texture.h"
#include "preview/Preview.h"
#include "support/TestEngine.h"

namespace fs = std::filesystem;

namespace {
std::vector<std::string> namesIn(const std::string& folder) {
  std::vector<std::string> names;
  for (const auto& file : fs::directory_iterator(App::getInstance().options().share + "/" + folder))
    names.push_back(file.path().stem());
  return names;
}

void expectPictures(const LayoutNode& node, const std::string& layout) {
  for (const auto& file : {node.file, node.file2, node.bgFile, node.fgFile, node.buttonFile}) {
    if (!file) continue;
    const auto picture = SceneLoader::getResPath(node, file);
    const auto* path = picture ? std::get_if<std::string>(&*picture) : nullptr;
    EXPECT_TRUE(picture && (!path || TextureStore::getInstance().exists(*path)))
        << layout << " shows " << *file;
  }
  for (const LayoutNode& child : node.children) expectPictures(child, layout);
}

const LayoutNode* find(const LayoutNode* node, const std::string& path) {
  std::istringstream steps(path);
  for (std::string name; node && std::getline(steps, name, '/');) {
    const auto& children = node->children;
    const auto child =
        std::find_if(children.begin(), children.end(), [&](const LayoutNode& c) { return c.name == name; });
    node = child == children.end() ? nullptr : &*child;
  }
  return node;
}
}  // namespace

TEST(Assets, layoutsHoldWhatScreensLookUp) {
  TestEngine play;
  std::ifstream table(TEST_FILES "/controls.txt");
  ASSERT_TRUE(table);
  for (std::string line; std::getline(table, line);) {
    std::istringstream words(line);
    std::string layout, place, name;
    if (!(words >> layout >> place) || layout == "#") continue;
    const LayoutNode& root = layoutNamed(layout);
    const LayoutNode* from = place == "." ? &root : find(&root, place);
    while (words >> name) EXPECT_TRUE(find(from, name)) << layout << ": " << place << "/" << name;
  }
}

TEST(Assets, everyPictureIsThere) {
  TestEngine play;
  for (const std::string& layout : namesIn("view/SC_800_480")) expectPictures(layoutNamed(layout), layout);
  const auto views = readFile(play.app.options().share + "/view/CreatingViewUsingData.json");
  const auto values = nlohmann::json::parse(*views).flatten();
  for (const auto& [place, value] : values.items()) {
    const std::string text = value.is_string() ? value : "";
    EXPECT_TRUE(!text.ends_with(".png") || TextureStore::getInstance().exists(text)) << place << ": " << text;
  }

  for (const std::string& atlas : namesIn("MahjongPinTu")) {
    const auto text = readFile(play.app.options().share + "/MahjongPinTu/" + atlas + ".json");
    const auto maps = nlohmann::json::parse(*text);
    for (const auto& [map, pictures] : maps.items())
      for (const auto& [name, entry] : pictures.items()) {
        const std::string sheet = entry["file"];
        const Point size = TextureStore::getInstance().sizeOf(sheet);
        const Rect place = AtlasMaps::find("MahjongPinTu/" + atlas, map, name)->areaInSheet();
        const bool inside =
            place.x >= 0 && place.y >= 0 && place.x + place.w <= size.x && place.y + place.h <= size.y;
        EXPECT_TRUE(inside && !place.empty() && TextureStore::getInstance().exists(sheet))
            << map << ": " << name;
      }
  }
}

TEST(Assets, everySeatSeesEveryTile) {
  TestEngine play;
  for (const LocalSeat seat : kLocalSeats)
    for (const bool vip : {false, true}) {
      std::set<std::pair<double, double>> faces;
      for (const rules::Suit suit : rules::kSuits)
        for (int rank = 1; rank <= 9; ++rank) {
          const CardValue tile = rules::cardOf(suit, rank);
          for (const auto open : {getShowCenterImageFileBySeat, getOutCardImageFileBySeat,
                                  getPengGangImageFileBySeat, getGameOverCardImageFileBySeat})
            EXPECT_TRUE(open(seat, tile, vip).face) << "seat " << seat << ", tile " << tile;
          for (const auto own : {getInHandImageFileBySeat, getHuCardImageFileBySeat})
            EXPECT_EQ(own(seat, tile, vip).face.has_value(), seat == kSeatMine) << "seat " << seat;
          const AtlasEntry face = *getOutCardImageFileBySeat(seat, tile, vip).face;
          faces.insert({face.x, face.y});
        }
      EXPECT_EQ(faces.size(), 27u);
    }
  EXPECT_EQ(getAnGangImageFileBySeat(kSeatLeft, false).base,
            getAnGangImageFileBySeat(kSeatRight, false).base);
  EXPECT_NE(getAnGangImageFileBySeat(kSeatLeft, true).base, getAnGangImageFileBySeat(kSeatRight, true).base);
  EXPECT_FALSE(getInHandImageFileBySeat(kSeatMine, 0, false).face);
}

TEST(Assets, everyLayoutIsDrawn) {
  Options options;
  options.headless = options.stepped = true;
  options.width = 320, options.height = 200;
  const fs::path folder = fs::temp_directory_path() / ("layouts-" + std::to_string(getpid()));
  options.data = folder / "data";
  App app(options);
  EXPECT_TRUE(Preview::drawAll(app, folder));
  const auto ground = readFile(folder / "playmethod_view.png");  // the picture of an empty layout
  for (const std::string& layout : namesIn("view/SC_800_480"))
    EXPECT_EQ(readFile(folder / (layout + ".png")) == ground, layout == "playmethod_view") << layout;
  fs::remove_all(folder);
}
