#include "ui/Widgets.h"

#include "core/SceneLoader.h"
#include "engine/Log.h"
#include "ui/Button.h"
#include "ui/EditText.h"
#include "ui/GroupNode.h"
#include "ui/ScrollView.h"
#include "ui/Slider.h"
#include "ui/Switch.h"
#include "ui/TableView.h"
#include "ui/ViewPager.h"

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
Own<DrawingBase> withBaseInfo(Own<Widget> widget, const LayoutNode& node) {
  SceneLoader::setBaseInfo(*widget, node);
  return widget;
}

template <class Widget>
Own<DrawingBase> makeText(const LayoutNode& node) {
  const auto align = as<Align>(node.textAlign ? node.textAlign : node.align);
  Own<Widget> widget = make<Widget>(node.string, node.width.value_or(0), node.height.value_or(0), align, "",
                                    node.fontSize, node.colorRed, node.colorGreen, node.colorBlue);
  SceneLoader::setTextInfo(*widget, node);
  return widget;
}

template <class Group>
Own<DrawingBase> makeGroup(const LayoutNode& node) {
  return withBaseInfo(make<Group>(), node);
}

template <class Item>
Own<DrawingBase> makeGroupItem(const LayoutNode& node) {
  std::vector<PictureSource> files;
  if (node.file && node.file2) files = {*node.file, *node.file2};
  return withBaseInfo(make<Item>(files), node);
}

template <class List>
Own<DrawingBase> makeList(const LayoutNode& node) {
  return withBaseInfo(make<List>(node.x, node.y, node.width.value_or(0), node.height.value_or(0)), node);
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
  SceneLoader::registLoadFunc("ListView", makeList<ListView>);
  SceneLoader::registLoadFunc("ViewPager", makeList<ViewPager>);

  SceneLoader::registLoadFunc("CheckBoxGroup", makeGroup<CheckBoxGroup>);
  SceneLoader::registLoadFunc("CheckBox", makeGroupItem<CheckBox>);
  SceneLoader::registLoadFunc("RadioButtonGroup", makeGroup<RadioButtonGroup>);
  SceneLoader::registLoadFunc("RadioButton", makeGroupItem<RadioButton>);
  SceneLoader::registLoadFunc("Switch", [](const LayoutNode& node) {
    return withBaseInfo(
        make<Switch>(node.width.value_or(0), node.height.value_or(0), node.onFile.value_or(""),
                     node.offFile.value_or(""), node.buttonFile.value_or("")),
        node);
  });
  SceneLoader::registLoadFunc("Slider", [](const LayoutNode& node) {
    return withBaseInfo(
        make<Slider>(node.width.value_or(0), node.height.value_or(0), node.bgFile.value_or(""),
                     node.fgFile.value_or(""), node.buttonFile.value_or("")),
        node);
  });
}
