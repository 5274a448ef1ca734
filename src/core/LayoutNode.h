#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

// One node of a layout: a widget's kind, place, pictures or text, and its children in order. Lengths are
// layout units, colours 0 to 255. Optional fields are empty if the layout does not give them.
struct LayoutNode {
  std::optional<std::string> name, typeName;
  std::optional<int> type;
  int time = 0;  // the node's number in the layout editor
  double x = 0, y = 0;
  std::optional<double> width, height;
  int visible = 0;
  std::optional<int> nodeAlign;
  int fillParentWidth = 0, fillParentHeight = 0;
  std::optional<double> fillTopLeftX, fillTopLeftY, fillBottomRightX, fillBottomRightY;

  std::optional<std::string> file, file2, packFile;
  std::optional<int> fmt, filter;
  std::optional<double> gridLeft, gridRight, gridTop, gridBottom;
  std::optional<std::string> bgFile, fgFile, buttonFile, onFile, offFile;

  std::string string;
  std::optional<double> fontSize;
  std::optional<int> textAlign, align;
  std::optional<double> colorRed, colorGreen, colorBlue;
  std::optional<std::string> customName;

  std::vector<LayoutNode> children;

  static LayoutNode fromJson(const nlohmann::json& json);
};

// Returns a layout by its name. Each is read only once. Throws a GameError if it is missing or broken.
const LayoutNode& layoutNamed(const std::string& name);
// Reads all layouts on other threads, so that opening a window need not wait for its layout.
void preloadLayouts();
