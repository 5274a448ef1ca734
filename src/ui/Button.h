#pragma once

#include <optional>

#include "ui/Image.h"
#include "ui/Text.h"

// A click by touch has the release; one by remote has none.
struct Click {
  std::optional<Touch> touch;
};
using ClickHandler = Handler<void(const Click&)>;

// The pressed look is the disabled look: the second picture, or a grey tint where there is none.
class Button : public Images {
 public:
  explicit Button(const PictureSource& normalFile, std::optional<PictureSource> disableFile = {},
                  std::optional<ImageFormat> fmt = {}, ImageFilter filter = kFilterLinear,
                  std::optional<NinePatch> grid9 = {});

  // Where another picture says enough, a disabled button need not be dark, words and highlight included.
  void setEnable(bool enable, bool isDark = true);
  bool getEnable() const { return m_enable; }

  // Without a function the button has no handler.
  void setOnClick(const Object* owner, std::function<void(const Click&)> func,
                  ResponseType responseType = kButtonUpInside);
  void setOnAction(const Object* owner, std::function<void()> func) override;
  bool hasClick() const { return bool(m_eventCallback); }
  // What the remote does: the handler runs, whatever a finger would have to do.
  void click() { m_eventCallback.call(Click{}); }
  bool isUsable() const override { return m_enable && hasClick(); }
  void onOk() override {
    if (m_enable) click();
  }
  void onLit(bool isLit) override;

  // What the remote changes together with the button. Screens set what they have.
  Ref<Image> headImg;    // an avatar that the button frames, beside it in the same parent
  Ref<Text> movingText;  // a label that is brighter while the button holds the highlight

 protected:
  virtual void onClick(const Touch& touch);
  void describeMore(nlohmann::json& node) const override;
  int shownIndex() const override;
  void showEnable(bool enable);
  // Shows the normal look and clicks if the release counts.
  void release(const Touch& touch);

 private:
  bool m_enable = true;
  bool m_hasDisabledPicture;
  ResponseType m_responseType = kButtonUpInside;
  ClickHandler m_eventCallback;
};

// Refuses a click when the finger has travelled: the button may lie on something that scrolls.
class MahjongButton : public Button {
 public:
  using Button::Button;

  double actionOffset = 5;
  Direction dir = kVertical;

 protected:
  void onClick(const Touch& touch) override;

 private:
  double m_clickOffset = 0;
};
