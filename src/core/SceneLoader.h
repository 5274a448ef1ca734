#pragma once

#include <functional>
#include <string>

#include "core/DrawingBase.h"
#include "core/LayoutNode.h"
#include "core/Res.h"

// Turns a layout into a tree of widgets. The kinds of widgets are registered by whoever brings them.
class SceneLoader {
 public:
  using Loader = std::function<Own<DrawingBase>(const LayoutNode&)>;

  // The tree, hung on the screen until it gets a parent. What a layout does wrong is a GameError.
  static Own<DrawingBase> load(const LayoutNode& node);
  // One node without its children, published but not hung.
  static Own<DrawingBase> loadOne(const LayoutNode& node);

  static void registLoadFunc(const std::string& kind, Loader loader);

  // What most kinds take: names, fill, place, size, visibility.
  static void setBaseInfo(DrawingBase& widget, const LayoutNode& node);
  // What the text kinds take instead.
  static void setTextInfo(DrawingBase& widget, const LayoutNode& node);

  // A picture field's file, or its entry in the node's atlas. None when the node has no such picture.
  static std::optional<PictureSource> getResPath(const LayoutNode& node,
                                                 const std::optional<std::string>& path);

  // Of its images and buttons, for a caller who wants them decoded before they show.
  static std::vector<PictureSource> picturesIn(const LayoutNode& node);

  // The widget of a layout editor's node, under "editor" and the node's number.
  static DrawingBase* published(const std::string& name);
  static void publish(const LayoutNode& node, DrawingBase* widget);
};

// The packed pictures of an atlas module, such as "MahjongPinTu/roomPin", by map and picture name. Read once.
class AtlasMaps {
 public:
  // None when the map has no such picture; a missing module or map is a GameError.
  static const AtlasEntry* find(const std::string& module, const std::string& map,
                                const std::string& picture);
  static void readAhead();  // all of them, beside the frames
};
