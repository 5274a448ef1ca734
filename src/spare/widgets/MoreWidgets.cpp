#include "widgets/MoreWidgets.h"

#include "ui/Widgets.h"
#include "widgets/GroupNode.h"
#include "widgets/Switch.h"
#include "widgets/ViewPager.h"

namespace {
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
}  // namespace

void registerMoreWidgets() {
  SceneLoader::registLoadFunc("ViewPager", [](const LayoutNode& node) {
    return withBaseInfo(make<ViewPager>(node.x, node.y, node.width.value_or(0), node.height.value_or(0)),
                        node);
  });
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
}
