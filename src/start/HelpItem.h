#pragma once

#include "core/DrawingBase.h"
#include "core/Json.h"

// A section of the help: a title, and rows of a label with a text beside it.
class HelpItem : public Node {
 public:
  HelpItem(double width, const JsonNode& section);

 private:
  double addRow(double y, const std::string& label, const std::string& text);
};
