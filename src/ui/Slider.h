#pragma once

#include <array>

#include "ui/Image.h"

// A bar with a knob that a finger drags; its filled part shows the progress.
class Slider : public Node {
 public:
  // A width or height below 1 means that of the background picture. An empty name means the default picture.
  Slider(double width, double height, const std::string& bgImage = "", const std::string& fgImage = "",
         const std::string& buttonImage = "", std::optional<NinePatch> grid9 = {});

  void setImages(const std::string& bgImage, const std::string& fgImage, const std::string& buttonImage);

  // 0 to 1. Does not call the listener.
  void setProgress(double progress);
  // Moves the knob as the player does: the listener is called.
  void moveTo(double progress);
  double getProgress() const { return m_progress; }

  void setEnable(bool enable) { m_button->setPickable(enable); }
  void setButtonVisible(bool visible) { m_button->setVisible(visible); }
  // `func` is called whenever a finger or the remote moves the knob.
  void setOnChange(const Object* owner, std::function<void(double progress)> func) {
    m_changeCallback = {owner, std::move(func)};
  }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnChange(owner, [func = std::move(func)](double) { func(); });
  }

  bool isUsable() const override { return m_button->getPickable(); }
  bool takesOk() const override { return false; }
  // Moves the knob a step, or to the end on a quick second press. While the key is held, it moves by steps.
  bool onArrow(Arrow arrow) override;
  void onEntered(Arrow) override { m_steps.fill(kNever); }
  std::string pictureFile() const override { return m_fg->pictureFile(); }
  void setStatePicture(PictureState state, const std::string& file) override {
    m_bg->setStatePicture(state, file);
  }

 protected:
  void reviseSize() override;
  void describeMore(nlohmann::json& node) const override;

 private:
  void drag(const Touch& touch);

  Image* m_bg;
  Image* m_fg;
  Image* m_button;
  double m_progress = 1;
  double m_dragingX = 0;
  static constexpr double kNever = -1e9;
  std::array<double, 2> m_steps{kNever, kNever};  // when each arrow last moved the knob
  Handler<void(double)> m_changeCallback;
};
