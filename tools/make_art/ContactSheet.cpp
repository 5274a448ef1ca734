#include "ContactSheet.h"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "Files.h"

namespace {

constexpr double kMargin = 12;

struct Shown {
  std::vector<std::string> layers;  // drawn over each other
  Size size;
  std::string name;
};

Size packedSize(const Assets& assets, const std::string& path) {
  for (const Sheet& sheet : assets.sheets())
    for (size_t i = 0; i < sheet.keys.size(); ++i)
      if (pathInSheet(sheet, sheet.keys[i]) == path) return {double(sheet.cells[i].w), double(sheet.cells[i].h)};
  return {};
}

std::vector<Shown> tiles(const Assets& assets) {
  struct Place {
    const char *base, *face;
  };
  const Place places[] = {{"front_block_2", "own_hand"}, {"front_block", "own_block"},
                          {"out_big_bg", "out_big"},     {"own_out_bg", "own_out"},
                          {"left-right_block", "r_out"}, {"oppo_block", "oppo_p"},
                          {"left-right_block", "l_out"}};
  const char* backs[] = {"own_gang",  "own_gang_vip",  "l_r_gang",  "right_block_back_vip", "left_block_back_vip",
                         "top_gang",  "oppo_block_back_vip", "top_hand", "oppo_hand_vip",   "r_hand",
                         "right_hand_vip", "l_hand", "left_hand_vip"};
  std::vector<Shown> all;
  for (const char* skin : {"", "_vip"}) {
    for (const Place& place : places) {
      const std::string base = std::string("roomPin/") + place.base + skin + ".png";
      for (int i = 0; i < 27; ++i) {
        char face[64];
        std::snprintf(face, sizeof face, "roomPin/%s_0x%02x.png", place.face, i / 9 * 16 + i % 9 + 1);
        all.push_back({{base, face}, packedSize(assets, base), ""});
      }
    }
  }
  for (const char* back : backs) {
    const std::string path = std::string("roomPin/") + back + ".png";
    all.push_back({{path}, packedSize(assets, path), ""});
  }
  return all;
}

std::vector<Shown> matching(const Studio& studio, const Gallery& gallery, const Assets& assets, const std::string& what) {
  std::vector<Shown> all;
  const auto add = [&](const std::string& path, Size size) {
    const Picture* picture = gallery.find(path);
    if (what == "all" || path.find(what) != std::string::npos || (picture && picture->subject == what))
      all.push_back({{path}, size, path.substr(path.rfind('/') + 1)});
  };
  for (const auto& [path, size] : studio.singles()) add(path, size);
  for (const Sheet& sheet : assets.sheets())
    for (size_t i = 0; i < sheet.keys.size(); ++i)
      add(pathInSheet(sheet, sheet.keys[i]), {double(sheet.cells[i].w), double(sheet.cells[i].h)});
  return all;
}

}  // namespace

void drawContactSheet(const Studio& studio, const Gallery& gallery, const Assets& assets, const std::string& what,
                      const std::filesystem::path& file) {
  const std::vector<Shown> all = what == "tiles" ? tiles(assets) : matching(studio, gallery, assets, what);
  std::vector<Cell> cells;
  for (const Shown& shown : all) {
    const double label = shown.name.empty() ? 0 : 14;
    cells.push_back({int(std::max(shown.size.w, label * 6) + kMargin), int(shown.size.h + label + kMargin)});
  }
  const SheetSize size = pack(cells);
  Brush sheet({double(size.w), double(size.h)});
  sheet.paint(kFeltLight);
  for (size_t i = 0; i < all.size(); ++i) {
    for (const std::string& layer : all[i].layers) {
      const Surface picture = studio.draw(layer, all[i].size);
      cairo_save(sheet.cr());
      cairo_translate(sheet.cr(), cells[i].x, cells[i].y);
      cairo_scale(sheet.cr(), 1 / kPixelsPerUnit, 1 / kPixelsPerUnit);
      cairo_set_source_surface(sheet.cr(), picture.get(), 0, 0);
      cairo_paint(sheet.cr());
      cairo_restore(sheet.cr());
    }
    if (!all[i].name.empty())
      sheet.words(all[i].name, cells[i].x + cells[i].w / 2.0 - kMargin / 2, cells[i].y + all[i].size.h + 8, 11,
                  {.fill = kSage, .weight = 0}, cells[i].w - 4.0);
  }
  writePng(file, sheet.surface());
}
