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

// What the remote can do with a drawing. Widgets override what applies to them.
class RemoteTarget {
 public:
  virtual ~RemoteTarget() = default;

  // -- Use
  // Whether OK or an arrow can do something with the drawing now. If not, the arrows skip it.
  virtual bool isUsable() const { return false; }
  // Does what a tap does, but without the pressed look, which RemotePress has already shown.
  virtual void onOk() {}
  virtual bool takesOk() const { return isUsable(); }
  // Called for an arrow while the highlight is here. Returns false to let the highlight move on.
  virtual bool onArrow(Arrow) { return false; }
  // Called when an arrow moves the highlight here.
  virtual void onEntered(Arrow) {}
  // Scrolls by a page. Called for an arrow key that should scroll this view and not move the highlight.
  virtual void turnPage(bool /*onward*/) {}

  // -- Look
  static constexpr double kHighlightScale = 1.1;
  // Called when the widget gets or loses the highlight, for changes other than its picture and size.
  virtual void onHighlight(bool /*isHighlighted*/) {}
  // The drawing that shows the highlight and gets OK: the widget, or a part of it such as a list's row.
  // nullptr while there is nothing to highlight.
  virtual DrawingBase* highlightTarget() = 0;
  // The normal picture, `x.png` or `x_normal.png`. It is replaced by `x_chosen.png` under the highlight (if
  // missing: a frame) and by `x_pressed.png` while OK is pressed (if missing: a grey tint).
  virtual std::string pictureFile() const { return ""; }
  // Shows a picture instead of the widget's normal one. An empty file name shows the normal one again.
  enum PictureState { kChosen, kPressed };
  virtual void setStatePicture(PictureState, const std::string& /*file*/) {}
  // The area, in the widget's coordinates, that the highlight's frame surrounds with a gap. For widgets that
  // look larger than getSize(), or that clip their content. nullopt: the frame is close to the widget.
  virtual std::optional<Rect> highlightArea() const { return std::nullopt; }
  // Called when a drawing inside this one gets the highlight: scrolls until it is in view.
  virtual void bringIntoView(const DrawingBase& /*part*/) {}
  // Whether this child can grow and have a frame round it.
  virtual bool hasRoomRound(const DrawingBase& /*child*/) const { return true; }
};
