// make_art ASSETS OUT [--art DIR]
// make_art ASSETS --sheet FILE.png WHAT
#include <chrono>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>
#include <vector>

#include "Assets.h"
#include "ContactSheet.h"
#include "Files.h"
#include "Gallery.h"
#include "Studio.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kUsage =
    "make_art ASSETS OUT [--art DIR]\n"
    "  Copies the data files of ASSETS to OUT and draws every picture that the game needs to OUT/images.\n"
    "  --art DIR   real pictures, which go before drawn ones: DIR/Common/button.png for a single picture,\n"
    "              DIR/roomPin/own_gang.png for \"own_gang.png\" of the sheet roomPin.png\n"
    "make_art ASSETS --sheet FILE.png WHAT\n"
    "  Draws pictures side by side to look at them: tiles, buttons, all, or a part of their paths.\n";

int drawSet(const fs::path& assetFolder, const fs::path& out, const fs::path& realArt) {
  const auto start = std::chrono::steady_clock::now();
  const Gallery gallery;
  Assets assets(assetFolder);
  const Studio studio(gallery, assets, realArt);

  const fs::path stampFile = out / "images" / "stamp";
  const std::string stamp = studio.stamp();
  const bool fresh = fs::exists(stampFile) && readFile(stampFile) == stamp;
  const fs::path marginsFile = out / "images" / "margins.json";
  if (!fresh) {
    fs::remove(stampFile);
    writeFile(marginsFile, nlohmann::json(studio.findMargins()).dump());
  }
  assets.trim(nlohmann::json::parse(readFile(marginsFile)).get<MarginsByPath>());
  assets.writeTo(out);
  if (!fresh) {
    studio.drawTo(out / "images");
    writeFile(stampFile, stamp);
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
    std::printf("Drew %zu pictures and %zu sheets in %.1f s\n", studio.singles().size(),
                assets.sheets().size(), took.count());
  }
  if (!studio.unknown().empty()) {
    std::printf("%zu pictures are only plain plates, because nothing draws them:\n", studio.unknown().size());
    for (const std::string& path : studio.unknown()) std::printf("  %s\n", path.c_str());
  }
  return 0;
}

}  // namespace

int main(int count, char** values) {
  const std::vector<std::string> words(values + 1, values + count);
  try {
    if (words.size() == 4 && words[1] == "--sheet") {
      const Gallery gallery;
      const Assets assets(words[0]);
      drawContactSheet(Studio(gallery, assets, {}), gallery, assets, words[3], words[2]);
      return 0;
    }
    if (words.size() == 2) return drawSet(words[0], words[1], {});
    if (words.size() == 4 && words[2] == "--art") return drawSet(words[0], words[1], words[3]);
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "make_art: %s\n", fault.what());
    return 1;
  }
  std::fputs(kUsage, stderr);
  return 2;
}
