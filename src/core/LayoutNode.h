#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

// One node of a layout: a widget's kind, place, pictures or text, and its children in order. Lengths are
// layout units, colours 0 to 255. A field that a layout does not give is absent.
struct LayoutNode {
  std::optional<std::string> name, typeName;
  std::optional<int> type;
  int time = 0;  // the layout editor's number of the node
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

// The layouts by name, read once. A layout that is missing or no layout is a GameError.
const LayoutNode& layoutNamed(const std::string& name);
// Beside the frames, so that no window has to when it opens.
void readLayoutsAhead();
