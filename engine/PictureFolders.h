#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Geometry.h"

// The folders that are searched for picture files.
class PictureFolders {
 public:
  struct File {
    std::string fullPath;  // empty if no folder has the file
    std::string identity;  // the same for all links to one file
  };

  // Adds a folder that is searched before the others. Its sizes.json gives the pictures' sizes in layout
  // units. Without a size there, a pixel counts as a unit.
  void pushFront(const std::string& folder);
  File find(const std::string& path);
  // The picture's size in layout units, or the placeholder's if the file is no picture.
  Point sizeOf(const File& file) const;
  // To be called once a frame: a downloaded picture may have replaced one of the game's own.
  void startFrame() { m_frameFiles.clear(); }

 private:
  std::vector<std::string> m_folders;
  std::unordered_map<std::string, Point> m_sizes;  // by full path
  // The game's own files that this frame has needed, by path: all rows of a list need the same ones.
  std::unordered_map<std::string, File> m_frameFiles;
};
