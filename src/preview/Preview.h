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
  void onError(const std::string& text) override;

  // Runs one command line and returns its result. Throws if the line is wrong.
  std::string command(const std::string& line);

  // Saves pictures of all layouts to `folder`. Returns false if one of them could not be saved.
  static bool drawAll(App& app, const std::string& folder);

 private:
  void readCommands();

  Framework m_framework;
  std::string m_layout;
  TimerAnim m_editor;
  std::string m_typed;
  Own<DrawingBase> m_root;
  // Widgets that the editor has made, but not yet given a parent.
  std::map<std::string, Own<DrawingBase>> m_made;
};

// Converts (x, y), where the editor has dragged a widget, into the position to store. (x, y) is in pixels
// from the parent's top left corner, the result in pixels from where the widget's alignment puts it.
Point editor_calcSetPos(const DrawingBase& widget, double x, double y);
