// Draws all pictures, on all processors.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Assets.h"
#include "Gallery.h"

class Studio {
 public:
  // `realArt` is a folder whose pictures replace drawn ones, or empty. The folder's "sizes.json" gives their
  // sizes in units. For a picture that it does not list, a pixel counts as a unit.
  Studio(const Gallery& gallery, const Assets& assets, std::filesystem::path realArt);

  // Pictures that the game needs, but that neither the gallery nor the real art has.
  const std::vector<std::string>& unknown() const { return m_unknown; }
  const std::map<std::string, Size>& singles() const { return m_singles; }

  Surface draw(const std::string& path, Size size) const;

  // Returns the empty margins of all animation frames, found by drawing them.
  MarginsByPath findMargins() const;

  // Returns a text that changes with this program, the assets and the real art.
  std::string stamp() const;
  // Removes pictures that an earlier run has drawn and this run will not draw. The game finds a button's
  // looks by file name, so it would still use the old ones.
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
