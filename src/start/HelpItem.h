#pragma once

#include "core/DrawingBase.h"
#include "core/Json.h"

// A section of the help: titles, the text of terms, and rows. A row has a label with a text beside it, and
// perhaps a picture below.
class HelpItem : public Node {
 public:
  HelpItem(double width, const JsonNode& section);

 private:
  double addBelow(double y, Own<DrawingBase> part);  // returns the part's height
};
