#pragma once

#include <map>
#include <string>

#include "core/Anim.h"
#include "core/Framework.h"
#include "core/LayoutNode.h"

// Shows one layout and lets a layout editor change it: one command a line on the standard input, such as
// "editor_setPos editor12 40 60". A command that gives something answers with one line.
class Preview : public StageProgram {
 public:
  // The layout's name.
  explicit Preview(std::string layout) : m_layout(std::move(layout)) {}
  void load() override;
  void key(Key key) override;
  void draw(Canvas& canvas) override;
  void failed(const std::string& text) override;

  // Runs one command line and gives its answer. What is wrong with it is a UsageError.
  std::string command(const std::string& line);

  // One picture of each layout; false when any could not be made.
  static bool drawAll(App& app, const std::string& folder);

 private:
  void hearEditor();

  Framework m_framework;
  std::string m_layout;
  TimerAnim m_editor;
  std::string m_typed;
  Own<DrawingBase> m_root;
  // Made by the editor and not yet given a parent.
  std::map<std::string, Own<DrawingBase>> m_made;
};

// The place to store for a widget that the editor dragged: pixels from its parent's top left corner in, the
// offset of its alignment in pixels out.
Point editor_calcSetPos(const DrawingBase& widget, double x, double y);
