#pragma once

#include <array>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Constants.h"
#include "core/Counted.h"
#include "core/Press.h"
#include "core/Prop.h"
#include "core/RemoteTarget.h"
#include "engine/Geometry.h"
#include "engine/Object.h"

class Canvas;
class DoubleClick;
class ResText;

// A finger on the screen. x and y are layout units from the screen's top left corner; `firstID` and
// `currentID` are the ids of the drawings where the touch began and where the finger is now.
struct Touch {
  FingerAction action = kFingerDown;
  double x = 0, y = 0;
  int firstID = 0, currentID = 0;
  Press press;
};

// The base of everything visible: a place in a parent, an appearance, children, properties in numbered slots,
// and touch handlers. All lengths are layout units.
//
// A parent owns its children. A top-level drawing is owned by its creator; the Stage only refers to it.
class DrawingBase : public Object, public Counted<DrawingBase>, public RemoteTarget {
 public:
  DrawingBase();
  ~DrawingBase() override;

  int getID() const { return m_drawingID; }
  std::string className() const;  // the object's actual class, as Stage::tree() shows it

  // -- Place. An offset from a right or bottom edge points inwards.
  virtual void setAlign(Align align);
  Align getAlign() const { return m_align; }
  virtual void setPos(std::optional<double> x, std::optional<double> y);
  virtual Point getPos() const { return basePos(); }
  Point getUnalignPos() const { return {m_x, m_y}; }  // the top left corner in the parent
  Point getAbsolutePos() const { return convertPointToSurface(0, 0); }
  virtual void setSize(std::optional<double> w, std::optional<double> h);
  virtual Point getSize() const { return baseSize(); }
  virtual void setFillParent(bool width, bool height);
  std::pair<bool, bool> getFillParent() const { return {m_fillParentWidth, m_fillParentHeight}; }
  virtual void setFillRegion(bool doFill, double left = 0, double top = 0, double right = 0,
                             double bottom = 0);
  struct Region {
    double left, top, right, bottom;
  };
  const std::optional<Region>& getFillRegion() const { return m_fillRegion; }

  // -- Appearance
  void setColor(std::optional<double> r, std::optional<double> g, std::optional<double> b);  // 0 to 255
  std::array<double, 3> getColor() const { return {m_r, m_g, m_b}; }
  void setTransparency(double alpha) { m_alpha = alpha; }  // 1 or below 0: opaque, 0: invisible
  double getTransparency() const { return m_alpha; }
  virtual void setVisible(bool visible) { m_visible = visible; }
  bool getVisible() const { return m_visible; }
  void setLevel(int level);  // siblings of a higher level are drawn over lower ones
  virtual int getLevel() const { return m_level; }
  void setName(const std::string& name) { m_name = name; }
  const std::string& getName() const { return m_name; }
  // In the parent's coordinates. Nothing of the drawing and its children is drawn outside this rectangle.
  virtual void setClip(double x, double y, double w, double h) { m_clip = Rect{x, y, w, h}; }
  const std::optional<Rect>& getClip() const { return m_clip; }

  // -- The tree
  template <class T>
  T* addChild(Own<T> child) {
    T* added = child.get();
    if (added) attach(castOwn<DrawingBase>(std::move(child)));
    return added;
  }
  // Detaches the child and returns it: it closes unless the caller keeps it. nullptr: no such child.
  virtual Own<DrawingBase> removeChild(DrawingBase* child);
  virtual void removeAllChildren();
  virtual std::vector<DrawingBase*> getChildren() const;
  virtual DrawingBase* getChildByName(std::string_view name) const;  // direct children only
  DrawingBase* getParent() const { return m_parent; }
  // Finds a descendant by the names that lead to it, such as "head/frame/picture". Returns nullptr when there
  // is none, or when it is not a T.
  template <class T = DrawingBase>
  T* find(std::string_view path) const {
    return dynamic_cast<T*>(findPath(path));
  }
  // Like find(), but throws a GameError that names the path when there is no such drawing.
  template <class T = DrawingBase>
  T* need(std::string_view path) const {
    T* found = find<T>(path);
    if (!found) throwMissing(path);
    return found;
  }
  std::vector<std::string> getFullName() const { return *getRelativeName(nullptr); }
  std::optional<std::vector<std::string>> getRelativeName(const DrawingBase* relativeRoot) const;
  // Puts the drawing directly on the Stage, which does not own it. Fails when the drawing has a parent.
  void addToRoot();
  // Closes the drawing, whoever owns it.
  void removeFromSuper();

  // -- Property slots. Adding to a taken slot fails: it logs a line and returns false or null pointers.
  bool addProp(std::unique_ptr<PropBase> prop, int sequence);
  bool removeProp(int sequence);
  bool hasProp(int sequence) const { return m_props.count(sequence) > 0; }
  using Values = std::array<AnimBase*, 3>;
  using OptDouble = std::optional<double>;
  AnimBase* addPropTransparency(int sequence, AnimType type, double duration, double delay, double start,
                                double end);
  Values addPropTranslate(int sequence, AnimType type, double duration, double delay, OptDouble startX,
                          OptDouble endX, OptDouble startY, OptDouble endY);
  AnimBase* addPropRotate(int sequence, AnimType type, double duration, double delay, double start,
                          double end, Pivot center = kNotCenter, double x = 0, double y = 0);
  Values addPropScale(int sequence, AnimType type, double duration, double delay, OptDouble startX,
                      OptDouble endX, OptDouble startY, OptDouble endY, Pivot center = kNotCenter,
                      double x = 0, double y = 0);
  Values addPropColor(int sequence, AnimType type, double duration, double delay, OptDouble rStart,
                      OptDouble rEnd, OptDouble gStart, OptDouble gEnd, OptDouble bStart, OptDouble bEnd);
  void addPropTranslateSolid(int sequence, double x, double y);
  void addPropRotateSolid(int sequence, double angle360, Pivot center = kNotCenter, double x = 0,
                          double y = 0);
  void addPropScaleSolid(int sequence, double scaleX, double scaleY, Pivot center = kNotCenter, double x = 0,
                         double y = 0);

  // -- Fingers. A touch handler returns true to pass the touch on to the drawings below.
  using TouchHandler = std::function<bool(const Touch&)>;
  // Limits touches to the points, in the drawing's coordinates, for which `contains` returns true.
  void setTouchArea(std::function<bool(Point)> contains) { m_touchArea = std::move(contains); }
  void setPickable(bool pickable) { m_pickable = pickable; }
  bool getPickable() const { return m_pickable; }
  void setEventTouch(const Object* owner, TouchHandler func) { m_touch = {owner, std::move(func)}; }
  void setEventDrag(const Object* owner, std::function<void(const Touch&)> func) {
    m_drag = {owner, std::move(func)};
  }
  void setEventDoubleClick(const Object* owner, std::function<void(const Touch&)> func);
  void setEventFocus(const Object* owner, std::function<void(FocusAction)> func) {
    m_focus = {owner, std::move(func)};
  }
  void onEventFocus(FocusAction action);
  // Binds the widget's main event: a button's click, a slider's change; otherwise any press, move or release.
  virtual void setOnAction(const Object* owner, std::function<void()> func);

  // -- Screen coordinates, with properties applied. convertSurfacePointToView() ignores scale and rotation.
  Point convertPointToSurface(double x, double y) const;
  Point convertSurfacePointToView(double x, double y) const;
  Rect placeOnScreen() const;

  // -- The visible tree
  // Returns the first visible drawing that fits, in drawing order: this one or a descendant. Else nullptr.
  const DrawingBase* findShown(const std::function<bool(const DrawingBase&)>& fits) const;
  virtual const ResText* shownText() const { return nullptr; }
  // The rectangle, in the drawing's coordinates, to which the drawing and its children are clipped. nullopt:
  // no clipping.
  virtual std::optional<Rect> childClip() const { return std::nullopt; }

  // -- The remote
  DrawingBase* highlightTarget() override { return this; }
  // The number of this widget's record in the remote's focus list.
  std::optional<int> componentID;

  // -- For the Stage
  bool isTouchable() const { return m_touch || m_doubleClick; }
  bool isDraggable() const { return bool(m_drag); }
  bool handleTouch(const Touch& touch);
  void handleDrag(const Touch& touch) { m_drag.call(touch); }
  void draw(Canvas& canvas, const Matrix& outside, const Tint& tint);
  // Adds the pickable drawings under the point to `hit`, topmost first.
  void collectHit(Point point, std::vector<DrawingBase*>& hit);
  nlohmann::json describe() const;
  bool shownWithAncestors() const;

 protected:
  void onClose() override;

  // Adds the child after the others. A widget with a separate content node adds it to that node.
  virtual void attach(Own<DrawingBase> child);
  virtual void drawSelf(Canvas& canvas, const Matrix& matrix, double width, double height, const Tint& tint,
                        std::optional<int> imageIndex);
  // Adds the fields that only this kind of drawing has in Stage::tree().
  virtual void describeMore(nlohmann::json& node) const;

  // Resizes the children that fill this drawing, and places all children anew.
  virtual void reviseSize();
  virtual void revisePos();

  Point basePos() const;
  Point baseSize() const;
  double m_width = 0, m_height = 0;

 private:
  friend class Stage;
  DrawingBase* findPath(std::string_view path) const;
  [[noreturn]] void throwMissing(std::string_view path) const;
  void setParent(DrawingBase* parent);
  bool fills() const { return m_fillParentWidth || m_fillParentHeight || m_fillRegion; }
  Point parentSize() const;
  const std::vector<DrawingBase*>& drawnOrder() const;
  PropEffect effect() const;
  Matrix localMatrix(const PropEffect& effect) const;
  Matrix screenMatrix() const;
  bool slotIsFree(int sequence) const;
  Values attachAnimated(int sequence, std::unique_ptr<PropBase> prop, const std::array<AnimPtr, 3>& anims);

  int m_drawingID;
  DrawingBase* m_parent = nullptr;
  std::vector<Own<DrawingBase>> m_children;
  mutable std::vector<DrawingBase*> m_drawnOrder;
  mutable bool m_orderKnown = false;

  Align m_align = kAlignTopLeft;
  double m_alignX = 0, m_alignY = 0;
  double m_x = 0, m_y = 0;
  bool m_fillParentWidth = false, m_fillParentHeight = false;
  std::optional<Region> m_fillRegion;

  double m_r = 255, m_g = 255, m_b = 255, m_alpha = 1;
  bool m_visible = true, m_pickable = true;
  int m_level = 0;
  std::string m_name;
  std::optional<Rect> m_clip;

  std::map<int, std::unique_ptr<PropBase>> m_props;

  std::function<bool(Point)> m_touchArea;
  Handler<bool(const Touch&)> m_touch;
  Handler<void(const Touch&)> m_drag;
  Handler<void(FocusAction)> m_focus;
  std::unique_ptr<DoubleClick> m_doubleClick;
};

// An empty drawing that only holds children: the base of containers, rows and popups.
class Node : public DrawingBase {};
using DrawingEmpty = Node;
