#pragma once

#include <optional>
#include <string>

#include "core/Constants.h"
#include "engine/Geometry.h"

class DrawingBase;

// An arrow key of the remote.
struct Arrow {
  Direction axis;
  bool onward;  // to the right, or down
};

// What a drawing tells the remote. A widget overrides what is true of it; a plain drawing is passed over.
class RemoteTarget {
 public:
  virtual ~RemoteTarget() = default;

  // -- Use
  // OK or an arrow does something here now: the arrows lead here.
  virtual bool isUsable() const { return false; }
  // What a tap does; the widget has looked pressed until now.
  virtual void onOk() {}
  virtual bool takesOk() const { return isUsable(); }
  // An arrow while the highlight is here. False when it leads on to another widget.
  virtual bool onArrow(Arrow) { return false; }
  // An arrow has led here.
  virtual void onEntered(Arrow) {}
  // An arrow that is linked to it while it has no record of its own: a page on or back.
  virtual void turnPage(bool /*onward*/) {}

  // -- Look
  static constexpr double kLitGrowth = 1.1;  // of what has the highlight
  // What the widget changes of its own while it has the highlight.
  virtual void onLit(bool /*isLit*/) {}
  // What wears the highlight and gets OK: the widget, or a part of it such as a list's row. None while there
  // is nothing to light.
  virtual DrawingBase* litPart() = 0;
  // The picture at rest. `x_chosen.png` and `x_pressed.png` beside `x.png` or `x_normal.png` are the looks
  // under the highlight and while OK is pressed; without them there is a frame, and grey.
  virtual std::string pictureFile() const { return ""; }
  // A picture in front of the widget's own, until it is taken off with an empty file.
  enum Cover { kChosen, kPressed };
  virtual void setCover(Cover, const std::string& /*file*/) {}
  // What the player sees as the widget, in its own space, where that is more than the widget or cuts off what
  // lies round it. The frame keeps clear of it.
  virtual std::optional<Rect> framedPlace() const { return std::nullopt; }
  // The highlight has come to something in it, which may be out of view.
  virtual void bringIntoView(const DrawingBase& /*part*/) {}
  // Whether this child can grow and have a frame round it.
  virtual bool hasRoomRound(const DrawingBase& /*child*/) const { return true; }
};
