#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/Dict.h"
#include "core/GameString.h"
#include "core/Http.h"
#include "core/Json.h"
#include "core/Res.h"
#include "core/SceneLoader.h"
#include "core/Socket.h"
#include "core/StateMachine.h"
#include "core/System.h"
#include "engine/FrameClock.h"
#include "wire/WebRequest.h"

// Other names for parts of the framework, for modules that use these names. Member functions become functions
// that take the object first.
namespace compatible {

inline constexpr Align kTextAlignCenter = kAlignCenter, kTextAlignTop = kAlignTop,
                       kTextAlignTopRight = kAlignTopRight, kTextAlignRight = kAlignRight,
                       kTextAlignBottomRight = kAlignBottomRight, kTextAlignBottom = kAlignBottom,
                       kTextAlignBottomLeft = kAlignBottomLeft, kTextAlignLeft = kAlignLeft,
                       kTextAlignTopLeft = kAlignTopLeft;

using dict = Dict;
using ::Joins;
inline constexpr auto& getNumFromJsonTable = GetNumFromJsonTable;
inline constexpr auto& getStrFromJsonTable = GetStrFromJsonTable;
inline constexpr auto& getBlooeanFromJsonTable = GetBooleanFromJsonTable;
inline JsonNode getTableFromJsonTable(const JsonNode& node, const char* key, const JsonNode& otherwise = {}) {
  return node[key].isTable() ? node[key] : otherwise;
}

inline constexpr auto& convert = GameString::convert2Platform;
inline const auto registerStyles = std::mem_fn(&StateMachine::registerStyle);
inline const auto reconnect = std::mem_fn(&Socket::setReconnectParam);
inline const auto setOnEvent = std::mem_fn(&Socket::setEvent);
inline int getAbort(const Http& request) {
  return request.isAbort();
}

inline constexpr auto& getTextureAlloc = System::getTextureMemory;
inline constexpr auto& getTextureSwitch = System::getTextureSwitchTimes;
inline int getFrameTime() {  // milliseconds
  return int(1000 / FrameClock::getInstance().frameRate());
}
inline void setAnimInterval(double seconds = 1. / 60) {
  System::setFrameRate(1 / seconds);
}
inline void setShowImageRect(bool on) {
  System::switches().showImageRect = on;
}
inline void setEventTouchRaw(bool on) {
  System::switches().eventTouchRaw = on;
}
inline void setEventResume(bool on) {
  System::switches().eventResume = on;
}
inline void setEventPause(bool on) {
  System::switches().eventPause = on;
}

// Joins the lists in their order.
template <class T>
std::vector<T> MegerTables(const std::vector<std::vector<T>>& tables) {
  std::vector<T> all;
  for (const auto& table : tables) all.insert(all.end(), table.begin(), table.end());
  return all;
}
// Joins the maps. If several have the same key, the value of the last map counts.
template <class Map>
Map CombineTables(const std::vector<Map>& tables) {
  Map all;
  for (auto table = tables.rbegin(); table != tables.rend(); ++table)
    all.insert(table->begin(), table->end());
  return all;
}
// Removes one equal element from `from` for each element of `taken`.
template <class T>
std::vector<T> SubtractArray(std::vector<T> from, const std::vector<T>& taken) {
  for (const T& element : taken)
    if (const auto found = std::ranges::find(from, element); found != from.end()) from.erase(found);
  return from;
}

// Loads a layout, which is closed with this object.
class Scene {
 public:
  static constexpr auto& registLoadFunc = SceneLoader::registLoadFunc;
  static constexpr auto& load = SceneLoader::load;

  explicit Scene(const LayoutNode& layout) : m_root(load(layout)) {}
  DrawingBase* getRoot() const { return m_root.get(); }

 private:
  Own<DrawingBase> m_root;
};

// The format of pictures for which the code gives none: by file name, else by a pattern found in the path,
// else the default.
struct ResourceConfig {
  std::map<std::string, ImageFormat> files, folders;
  ImageFormat defaultFormat = kRGBA8888;

  ImageFormat formatOf(const std::string& file) const {
    if (files.contains(file)) return files.at(file);
    for (const auto& [pattern, format] : folders)
      if (file.find(pattern) != std::string::npos) return format;
    return defaultFormat;
  }
};

// From this call on, the paths of pictures get no prefix, and `config` gives the formats.
inline void installPickers(const ResourceConfig& config = {}) {
  ResConfig::current().prefixPicker = nullptr;
  ResConfig::current().formatPicker = [config](const std::string&, const std::string& file) {
    return config.formatOf(file);
  };
}

}  // namespace compatible
