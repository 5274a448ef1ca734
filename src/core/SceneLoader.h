#pragma once

#include <functional>
#include <string>

#include "core/DrawingBase.h"
#include "core/LayoutNode.h"
#include "core/Res.h"

// Turns a layout into a tree of widgets. The kinds of widgets are registered with registLoadFunc().
class SceneLoader {
 public:
  using Loader = std::function<Own<DrawingBase>(const LayoutNode&)>;

  // Returns the tree, which is on the Stage until it gets a parent. Throws a GameError for a faulty layout.
  static Own<DrawingBase> load(const LayoutNode& node);
  // Makes the widget of one node without its children. editorWidget() finds it, but it is not on the Stage.
  static Own<DrawingBase> loadOne(const LayoutNode& node);

  static void registLoadFunc(const std::string& kind, Loader loader);

  // Sets what most widgets take from their node: name, fill, place, size, visibility.
  static void setBaseInfo(DrawingBase& widget, const LayoutNode& node);
  // Sets a text's name, place and visibility from its node.
  static void setTextInfo(DrawingBase& widget, const LayoutNode& node);

  // Returns the picture file or atlas entry that a field of the node names, or nullopt if there is none.
  static std::optional<PictureSource> getResPath(const LayoutNode& node,
                                                 const std::optional<std::string>& path);

  // The pictures of a layout's images and buttons, for decoding them before they are shown.
  static std::vector<PictureSource> picturesIn(const LayoutNode& node);

  // Returns the widget of a node by its name in the layout editor: "editor" and the node's number.
  static DrawingBase* editorWidget(const std::string& name);
  static void registerForEditor(const LayoutNode& node, DrawingBase* widget);
};

// The packed pictures of an atlas module, such as "MahjongPinTu/roomPin", by map and picture name. Read once.
class AtlasMaps {
 public:
  // Returns nullptr if the map has no such picture. Throws a GameError if the module or map is missing.
  static const AtlasEntry* find(const std::string& module, const std::string& map,
                                const std::string& picture);
  // Returns the pictures "1.png", "2.png" and so on. If the map is missing, there are none.
  static std::vector<AtlasEntry> numbered(const std::string& module, const std::string& map);
  static void readAhead();  // all of them, on other threads
};
