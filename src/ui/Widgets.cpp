#include "ui/Widgets.h"

#include "engine/Log.h"
#include "ui/Button.h"
#include "ui/EditText.h"
#include "ui/ScrollView.h"
#include "ui/Slider.h"
#include "ui/TableView.h"

namespace {
std::optional<NinePatch> grid(const LayoutNode& node) {
  if (!node.gridLeft || !node.gridRight || !node.gridTop || !node.gridBottom) return std::nullopt;
  return NinePatch{*node.gridLeft, *node.gridRight, *node.gridTop, *node.gridBottom};
}

template <class Enum>
std::optional<Enum> as(std::optional<int> number) {
  return number ? std::optional(Enum(*number)) : std::nullopt;
}

PictureSource neededPicture(const LayoutNode& node) {
  const auto file = SceneLoader::getResPath(node, node.file);
  if (!file) throw GameError("a layout node has no picture: " + node.name.value_or("?"));
  return *file;
}

template <class Widget>
Own<DrawingBase> makeText(const LayoutNode& node) {
  const auto align = as<Align>(node.textAlign ? node.textAlign : node.align);
  Own<Widget> widget = make<Widget>(node.string, node.width.value_or(0), node.height.value_or(0), align, "",
                                    node.fontSize, node.colorRed, node.colorGreen, node.colorBlue);
  SceneLoader::setTextInfo(*widget, node);
  return widget;
}

}  // namespace

void registerWidgets() {
  SceneLoader::registLoadFunc("Image", [](const LayoutNode& node) {
    const ImageFilter filter = node.filter == kFilterNearest ? kFilterNearest : kFilterLinear;
    return withBaseInfo(make<Image>(neededPicture(node), std::nullopt, filter, grid(node)), node);
  });
  SceneLoader::registLoadFunc("Button", [](const LayoutNode& node) {
    return withBaseInfo(make<Button>(neededPicture(node), SceneLoader::getResPath(node, node.file2),
                                     as<ImageFormat>(node.fmt), kFilterLinear, grid(node)),
                        node);
  });
  SceneLoader::registLoadFunc("Text", makeText<Text>);
  SceneLoader::registLoadFunc("TextView", makeText<TextView>);
  SceneLoader::registLoadFunc("EditText", makeText<EditText>);
  SceneLoader::registLoadFunc("EditTextView", makeText<EditTextView>);

  for (const bool stacking : {false, true}) {
    SceneLoader::registLoadFunc(stacking ? "AutoScrollView" : "ScrollView", [stacking](
                                                                                const LayoutNode& node) {
      return withBaseInfo(
          make<ScrollView>(node.x, node.y, node.width.value_or(0), node.height.value_or(0), stacking), node);
    });
  }
  SceneLoader::registLoadFunc("ListView", [](const LayoutNode& node) {
    return withBaseInfo(make<ListView>(node.x, node.y, node.width.value_or(0), node.height.value_or(0)),
                        node);
  });
  SceneLoader::registLoadFunc("Slider", [](const LayoutNode& node) {
    return withBaseInfo(
        make<Slider>(node.width.value_or(0), node.height.value_or(0), node.bgFile.value_or(""),
                     node.fgFile.value_or(""), node.buttonFile.value_or("")),
        node);
  });
}
