#pragma once

#include "ui/Image.h"

// On or off: a knob that a finger drags from one side to the other. It begins on.
class Switch : public Node {
 public:
  // It keeps the shape of its on picture, and is at least as large as asked; a side of 0 asks for the
  // picture's. Without a picture it takes the default.
  explicit Switch(double width = 0, double height = 0, const std::string& onFile = "",
                  const std::string& offFile = "", const std::string& buttonFile = "");

  bool isChecked() const { return m_state; }
  // Tells nobody.
  void setChecked(bool checked);
  // As the player does it: the listener hears it.
  void flip();

  void setOnChange(const Object* owner, std::function<void(bool checked)> func) {
    m_eventCallback = {owner, std::move(func)};
  }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnChange(owner, [func = std::move(func)](bool) { func(); });
  }

  bool isUsable() const override { return true; }
  void onOk() override { flip(); }
  std::optional<Rect> framedPlace() const override { return window(); }

  // Both follow from its making.
  void setSize(std::optional<double>, std::optional<double>) override {}
  void setClip(double, double, double, double) override {}

  std::optional<Rect> window() const override { return Rect{0, 0, m_width, m_height}; }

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
