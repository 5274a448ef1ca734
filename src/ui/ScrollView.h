#pragma once

#include "ui/ScrollableNode.h"

// A frame over a content of any length. What is added to the view goes into the content.
class ScrollView : public ScrollableNode {
 public:
  // With autoPositionChildren, children stand one after another; else they keep the places they were given.
  ScrollView(double x, double y, double w = 1, double h = 1, bool autoPositionChildren = false);

  // The content. Its owner may move it; the view places it anew at the next scrolling.
  Node* mainNode() const { return m_mainNode; }

  // Hears the start and the stop of a rebound to a margin, and at which side of the view it is.
  void setOnMarginRebounding(const Object* owner,
                             std::function<void(ScrollerStatus status, Align side)> func) {
    m_marginCallback = {owner, std::move(func)};
  }

  Own<DrawingBase> removeChild(DrawingBase* child) override;
  void removeAllChildren() override;
  std::vector<DrawingBase*> getChildren() const override { return m_mainNode->getChildren(); }
  DrawingBase* getChildByName(std::string_view name) const override {
    return m_mainNode->getChildByName(name);
  }

 protected:
  void attach(Own<DrawingBase> child) override;
  double getViewLength() const override;
  void showOffset(double offset) override;
  void onScroll(ScrollerStatus status, double offset) override;
  void reviseSize() override;

 private:
  bool m_autoPositionChildren;
  Node* m_mainNode;
  std::optional<Align> m_reboundsTo;  // the side of a rebound to a margin
  Handler<void(ScrollerStatus, Align)> m_marginCallback;
};
