#pragma once

#include "ui/Image.h"

// A switch: a knob that a finger drags from one side to the other. It is on at first.
class Switch : public Node {
 public:
  // Keeps the proportions of its "on" picture and is at least as large as `width` and `height`. 0 stands for
  // the picture's own size, an empty file name for the default picture.
  explicit Switch(double width = 0, double height = 0, const std::string& onFile = "",
                  const std::string& offFile = "", const std::string& buttonFile = "");

  bool isChecked() const { return m_state; }
  // Calls no listener.
  void setChecked(bool checked);
  // Switches as the player does, and calls the listener.
  void flip();

  void setOnChange(const Object* owner, std::function<void(bool checked)> func) {
    m_eventCallback = {owner, std::move(func)};
  }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnChange(owner, [func = std::move(func)](bool) { func(); });
  }

  bool isUsable() const override { return true; }
  void onOk() override { flip(); }
  std::optional<Rect> highlightArea() const override { return childClip(); }

  // Size and clip are set by the constructor alone.
  void setSize(std::optional<double>, std::optional<double>) override {}
  void setClip(double, double, double, double) override {}

  std::optional<Rect> childClip() const override { return Rect{0, 0, m_width, m_height}; }

 protected:
  void describeMore(nlohmann::json& node) const override;

 private:
  double travel() const { return m_width - m_buttonImage->getSize().x; }
  void putKnobAt(double x);
  void drag(const Touch& touch);

  Image *m_onImage, *m_offImage, *m_buttonImage;
  bool m_state = true;
  double m_dragingX = 0;
  Handler<void(bool)> m_eventCallback;
};
