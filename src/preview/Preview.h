#pragma once

#include <map>
#include <string>

#include "core/Anim.h"
#include "core/Framework.h"
#include "core/LayoutNode.h"

// Shows one layout and lets a layout editor change it: one command per line on the standard input, such as
// "editor_setPos editor12 40 60". A command with a result prints it as one line.
class Preview : public StageProgram {
 public:
  // Takes the layout's name.
  explicit Preview(std::string layout) : m_layout(std::move(layout)) {}
  void load() override;
  void key(Key key) override;
  void draw(Canvas& canvas) override;
  void failed(const std::string& text) override;

  // Runs one command line and returns its result. Throws a UsageError if the line is wrong.
  std::string command(const std::string& line);

  // Saves a picture of each layout in `folder`. Returns false if any could not be made.
  static bool drawAll(App& app, const std::string& folder);

 private:
  void hearEditor();

  Framework m_framework;
  std::string m_layout;
  TimerAnim m_editor;
  std::string m_typed;
  Own<DrawingBase> m_root;
  // Widgets that the editor has made, but not yet given a parent.
  std::map<std::string, Own<DrawingBase>> m_made;
};

// Returns the position to store after the editor has dragged a widget to (x, y), in pixels from its parent's
// top left corner. The result is in pixels from the place that the alignment gives the widget.
Point editor_calcSetPos(const DrawingBase& widget, double x, double y);
