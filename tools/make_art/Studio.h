// Draws the whole set, with many hands.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Assets.h"
#include "Gallery.h"

class Studio {
 public:
  // Pictures found below the folder of real art are taken instead of drawn ones; it may be empty.
  // Its "sizes.json" may give their sizes in units, which are else their pixels.
  Studio(const Gallery& gallery, const Assets& assets, std::filesystem::path realArt);

  // Pictures that are wanted and that neither the gallery nor the real art knows.
  const std::vector<std::string>& unknown() const { return m_unknown; }
  const std::map<std::string, Size>& singles() const { return m_singles; }

  Surface draw(const std::string& path, Size size) const;

  // Of all frames of the animations, found by drawing them.
  MarginsByPath findMargins() const;

  // Changes when any picture would.
  std::string stamp() const;
  // Removes what an earlier drawing left there and this one does not draw: the game finds the looks of a
  // button by their names.
  void removeUnwanted(const std::filesystem::path& images) const;
  void drawTo(const std::filesystem::path& images) const;

 private:
  std::filesystem::path realFile(const std::string& path) const;
  Size naturalSize(const std::string& path, Size asked) const;
  void drawSingle(const std::string& path, const std::filesystem::path& images) const;
  void drawSheet(const Sheet& sheet, const std::filesystem::path& images) const;
  nlohmann::json sizes() const;

  const Gallery& m_gallery;
  const Assets& m_assets;
  std::filesystem::path m_realArt;
  std::map<std::string, Size> m_realSizes;
  std::map<std::string, Size> m_singles;
  std::vector<std::string> m_unknown;
};
