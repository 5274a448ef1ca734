#include "core/LayoutNode.h"

#include <nlohmann/json.hpp>

#include "core/ParsedFiles.h"

namespace {
ParsedFiles<LayoutNode> layouts("layout", "view/SC_800_480/", LayoutNode::fromJson);

template <class T>
void take(const nlohmann::json& json, const char* field, T& value) {
  const auto found = json.find(field);
  if (found == json.end() || found->is_null()) return;
  if constexpr (requires {
                  typename T::value_type;
                  value.has_value();
                }) {
    value = found->template get<typename T::value_type>();
  } else {
    value = found->template get<T>();
  }
}
}  // namespace

LayoutNode LayoutNode::fromJson(const nlohmann::json& json) {
  LayoutNode n;
  const auto all = [&](auto&&... pairs) { (take(json, pairs.first, pairs.second), ...); };
  const auto f = [](const char* field, auto& value) {
    return std::pair<const char*, decltype(value)>(field, value);
  };
  all(f("name", n.name), f("typeName", n.typeName), f("type", n.type), f("time", n.time), f("x", n.x),
      f("y", n.y), f("width", n.width), f("height", n.height), f("visible", n.visible),
      f("nodeAlign", n.nodeAlign), f("fillParentWidth", n.fillParentWidth),
      f("fillParentHeight", n.fillParentHeight), f("fillTopLeftX", n.fillTopLeftX),
      f("fillTopLeftY", n.fillTopLeftY), f("fillBottomRightX", n.fillBottomRightX),
      f("fillBottomRightY", n.fillBottomRightY));
  all(f("file", n.file), f("file2", n.file2), f("packFile", n.packFile), f("gridLeft", n.gridLeft),
      f("gridRight", n.gridRight), f("gridTop", n.gridTop), f("gridBottom", n.gridBottom),
      f("bgFile", n.bgFile), f("fgFile", n.fgFile), f("buttonFile", n.buttonFile), f("onFile", n.onFile),
      f("offFile", n.offFile), f("fmt", n.fmt), f("filter", n.filter));
  all(f("string", n.string), f("fontSize", n.fontSize), f("textAlign", n.textAlign), f("align", n.align),
      f("colorRed", n.colorRed), f("colorGreen", n.colorGreen), f("colorBlue", n.colorBlue),
      f("customName", n.customName));
  if (const auto children = json.find("children"); children != json.end())
    for (const nlohmann::json& child : *children) n.children.push_back(fromJson(child));
  return n;
}

const LayoutNode& layoutNamed(const std::string& name) {
  return layouts.get(name);
}

void preloadLayouts() {
  layouts.preload();
}
