#pragma once

#include "ui/ScrollableNode.h"

// A frame over a content of any length. What is added to the view goes into the content.
class ScrollView : public ScrollableNode {
 public:
  // With autoPositionChildren, children stand one after another; else they keep the places they were given.
  ScrollView(double x, double y, double w = 1, double h = 1, bool autoPositionChildren = false);

  // The content. Its owner may move it; the view places it anew at the next scrolling.
  Node* mainNode() const { return m_mainNode; }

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
  void reviseSize() override;

 private:
  bool m_autoPositionChildren;
  Node* m_mainNode;
};
