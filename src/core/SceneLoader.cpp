#include "core/SceneLoader.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "core/ParsedFiles.h"
#include "engine/Log.h"

namespace {
std::map<std::string, SceneLoader::Loader>& loaders() {
  static std::map<std::string, SceneLoader::Loader> table;
  return table;
}

std::map<std::string, Ref<DrawingBase>>& registry() {
  static std::map<std::string, Ref<DrawingBase>> widgets;
  return widgets;
}

std::string describe(const LayoutNode& node) {
  return node.typeName.value_or("?") + "|" + node.name.value_or("?");
}

std::string lastPart(const std::string& path) {
  return path.substr(path.rfind('/') + 1);
}

using Atlas = std::map<std::string, std::map<std::string, AtlasEntry>>;  // by map and picture

Atlas atlasFrom(const nlohmann::json& json) {
  Atlas maps;
  for (const auto& [name, entries] : json.items())
    for (const auto& [key, e] : entries.items())
      maps[name][key] = {e.at("file"),         e.at("x"),           e.at("y"),          e.at("width"),
                         e.at("height"),       e.value("left", 0.), e.value("top", 0.), e.value("right", 0.),
                         e.value("bottom", 0.)};
  return maps;
}

ParsedFiles<Atlas> atlases("atlas", "", atlasFrom);
}  // namespace

void SceneLoader::registLoadFunc(const std::string& kind, Loader loader) {
  loaders()[kind] = std::move(loader);
}

Own<DrawingBase> SceneLoader::loadOne(const LayoutNode& node) {
  if (!node.type) throw GameError("a layout node has no type: " + describe(node));
  const auto loader = loaders().find(node.typeName.value_or(""));
  Own<DrawingBase> widget;
  if (loader != loaders().end()) {
    widget = loader->second(node);
    if (!widget) throw GameError("a layout node makes no widget: " + describe(node));
  } else {
    if (*node.type > 0) throw GameError("a layout names an unknown kind: " + describe(node));
    widget = make<Node>();
    setBaseInfo(*widget, node);
  }
  registerForEditor(node, widget.get());
  return widget;
}

Own<DrawingBase> SceneLoader::load(const LayoutNode& node) {
  Own<DrawingBase> widget = loadOne(node);
  for (const LayoutNode& child : node.children) widget->addChild(load(child));
  widget->addToRoot();
  return widget;
}

void SceneLoader::setBaseInfo(DrawingBase& widget, const LayoutNode& node) {
  if (!node.typeName || !node.name || !node.width || !node.height)
    throw GameError("a layout node has no kind, name or size: " + describe(node));
  widget.setName(*node.name);
  widget.setFillParent(node.fillParentWidth == 1, node.fillParentHeight == 1);
  if (node.fillTopLeftX && node.fillTopLeftY && node.fillBottomRightX && node.fillBottomRightY)
    widget.setFillRegion(true, *node.fillTopLeftX, *node.fillTopLeftY, *node.fillBottomRightX,
                         *node.fillBottomRightY);
  widget.setPos(node.x, node.y);
  widget.setAlign(Align(node.nodeAlign.value_or(kAlignTopLeft)));
  widget.setSize(*node.width > 0 ? node.width : std::nullopt, *node.height > 0 ? node.height : std::nullopt);
  widget.setVisible(node.visible == 1);
}

void SceneLoader::setTextInfo(DrawingBase& widget, const LayoutNode& node) {
  widget.setName(node.name.value_or(""));
  widget.setPos(node.x, node.y);
  widget.setAlign(Align(node.nodeAlign.value_or(kAlignTopLeft)));
  widget.setVisible(node.visible == 1);
}

std::optional<PictureSource> SceneLoader::getResPath(const LayoutNode& node,
                                                     const std::optional<std::string>& path) {
  if (!path) return std::nullopt;
  if (!node.packFile) return *path;
  const size_t dot = node.packFile->find('.');
  if (dot == std::string::npos) throw GameError("a layout names no atlas: " + describe(node));
  const std::string module = node.packFile->substr(0, dot);
  const AtlasEntry* entry = AtlasMaps::find(module, lastPart(module) + "_map", lastPart(*path));
  return entry ? std::optional<PictureSource>(*entry) : std::nullopt;
}

std::vector<PictureSource> SceneLoader::picturesIn(const LayoutNode& node) {
  std::vector<PictureSource> pictures;
  if (const auto picture = getResPath(node, node.file)) pictures.push_back(*picture);
  for (const LayoutNode& child : node.children)
    std::ranges::move(picturesIn(child), std::back_inserter(pictures));
  return pictures;
}

DrawingBase* SceneLoader::editorWidget(const std::string& name) {
  const auto found = registry().find(name);
  return found == registry().end() ? nullptr : found->second.get();
}

void SceneLoader::registerForEditor(const LayoutNode& node, DrawingBase* widget) {
  registry()["editor" + std::to_string(node.time)] = widget;
}

const AtlasEntry* AtlasMaps::find(const std::string& module, const std::string& map,
                                  const std::string& picture) {
  const Atlas& maps = atlases.get(module);
  const auto found = maps.find(map);
  if (found == maps.end()) throw GameError("the atlas " + module + " has no map " + map);
  const auto entry = found->second.find(picture);
  return entry == found->second.end() ? nullptr : &entry->second;
}

std::vector<AtlasEntry> AtlasMaps::numbered(const std::string& module, const std::string& map) {
  std::vector<AtlasEntry> pictures;
  if (!atlases.get(module).contains(map)) return pictures;
  while (const AtlasEntry* entry = find(module, map, std::to_string(pictures.size() + 1) + ".png"))
    pictures.push_back(*entry);
  return pictures;
}

void AtlasMaps::readAhead() {
  atlases.preload("MahjongPinTu/");
}
