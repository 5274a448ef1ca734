#include "engine/PictureFolders.h"

#include <sys/stat.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/PictureFile.h"

namespace {
// Paths come from data files and from servers. They must not lead out of the folders.
bool staysInside(const std::string& path) {
  return !path.empty() && path[0] != '/' && path.find("..") == std::string::npos;
}

std::string identityOf(const struct stat& file) {
  std::string identity;
  for (const long long part : {(long long)file.st_dev, (long long)file.st_ino, (long long)file.st_size,
                               (long long)file.st_mtim.tv_sec, (long long)file.st_mtim.tv_nsec})
    identity += std::to_string(part) + " ";
  return identity;
}
}  // namespace

void PictureFolders::pushFront(const std::string& folder) {
  m_folders.insert(m_folders.begin(), folder);
  m_frameFiles.clear();
  std::ifstream file(folder + "/sizes.json");
  if (!file) return;
  const auto sizes = nlohmann::json::parse(file, nullptr, false);
  if (!sizes.is_object()) return;
  for (const auto& [path, size] : sizes.items())
    if (size.is_array() && size.size() == 2 && size[0].is_number() && size[1].is_number())
      m_sizes[folder + "/" + path] = {size[0], size[1]};
}

PictureFolders::File PictureFolders::find(const std::string& path) {
  if (const auto known = m_frameFiles.find(path); known != m_frameFiles.end()) return known->second;
  struct stat info;
  for (const std::string& folder : m_folders) {
    const std::string fullPath = folder + "/" + path;
    if (!staysInside(path) || stat(fullPath.c_str(), &info) != 0 || !S_ISREG(info.st_mode)) continue;
    const File file{fullPath, identityOf(info)};
    if (&folder == &m_folders.back()) m_frameFiles[path] = file;
    return file;
  }
  return {"", "no " + path};
}

Point PictureFolders::sizeOf(const File& file) const {
  if (const auto known = m_sizes.find(file.fullPath); known != m_sizes.end()) return known->second;
  const SDL_Point size = sizeOfPicture(file.fullPath).value_or(SDL_Point{kPlaceholderSide, kPlaceholderSide});
  return {double(size.x), double(size.y)};
}
