// Reads the data files of the game, finds out which pictures they need, and writes the files again with the
// places of the packed pictures.
#pragma once
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <vector>

#include "Brush.h"
#include "Packing.h"

struct Sheet {
  std::string file;
  std::vector<std::string> keys;
  std::vector<Cell> cells;  // one for each of `keys`
  SheetSize size;

  // Animations are stored without their margins and with only one pixel per unit: they have many large
  // frames, and nobody looks closely at what moves.
  bool isAnimation() const { return file.starts_with("playCardsAnim/"); }
};

// The path of a sheet's picture, as Gallery.h describes it.
std::string pathInSheet(const Sheet& sheet, const std::string& key);

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Margins, left, top, right, bottom)
using MarginsByPath = std::map<std::string, Margins>;

class Assets {
 public:
  // The folder "previews" is only for --preview. Without `hasPreviews` it is left out, together with the
  // single pictures that its "pictures.json" names.
  Assets(const std::filesystem::path& folder, bool hasPreviews);

  const std::vector<Sheet>& sheets() const { return m_sheets; }
  // Single pictures with the size that all layouts give them, or 0 × 0 if there is no such size.
  const std::map<std::string, Size>& singles() const { return m_singles; }
  bool leavesOut(const std::string& single) const { return m_leftOut.contains(single); }

  // Packs the animations' sheets again, without these margins. Throws when a sheet is then still too large.
  void trim(const MarginsByPath& margins);

  // Writes the files that have changed and removes those that are gone from the assets.
  void writeTo(const std::filesystem::path& out) const;

 private:
  void add(const std::filesystem::path& file, const std::string& text, const nlohmann::ordered_json& content);
  void readMaps(const nlohmann::ordered_json& maps);
  void readNames(const nlohmann::ordered_json& node);
  void want(const std::string& file, const nlohmann::ordered_json& node);
  std::string completed(const nlohmann::ordered_json& maps) const;

  std::map<std::filesystem::path, nlohmann::ordered_json> m_maps;
  std::map<std::filesystem::path, std::string> m_others;  // contents by path
  std::set<std::string> m_leftOut;
  std::vector<Sheet> m_sheets;
  std::map<std::string, Size> m_singles;
};
