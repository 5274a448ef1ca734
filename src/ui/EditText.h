#pragma once

#include "ui/EditField.h"
#include "ui/Text.h"
#include "ui/TextView.h"

// One line of text that the player can change. While it is empty, getText() returns a blank.
class EditText : public Text, public EditField {
 public:
  explicit EditText(const std::string& str, double width = 0, double height = 0,
                    std::optional<Align> align = {}, const std::string& fontName = "",
                    OptDouble fontSize = {}, OptDouble r = {}, OptDouble g = {}, OptDouble b = {});

  void setText(const std::string& str, std::optional<double> width = {},
               std::optional<double> height = {}) override;
  void setTextColor(double r, double g, double b) override { setValueColor({r, g, b}); }
  std::string getText() const override { return value().empty() ? " " : value(); }
  bool isUsable() const override { return getEnable(); }
  void onOk() override { openEditor(); }
  std::optional<Rect> highlightArea() const override { return plateUnder(*this); }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnTextChange(owner, [func = std::move(func)](const std::string&) { func(); });
  }

 protected:
  void onClose() override;
  void describeMore(nlohmann::json& node) const override;
  void showText(const std::string& text, const Color& color) override;
  std::string currentText() const override { return getText(); }
};

// Several lines of text that the player can change. While they are empty, getText() returns "".
class EditTextView : public TextView, public EditField {
 public:
  explicit EditTextView(const std::string& str, double width = 0, double height = 0,
                        std::optional<Align> align = {}, const std::string& fontName = "",
                        OptDouble fontSize = {}, OptDouble r = {}, OptDouble g = {}, OptDouble b = {});

  void setText(const std::string& str, std::optional<double> width = {},
               std::optional<double> height = {}) override;
  void setTextColor(double r, double g, double b) override { setValueColor({r, g, b}); }
  std::string getText() const override { return value(); }
  bool isUsable() const override { return getEnable(); }
  void onOk() override { openEditor(); }
  bool takesOk() const override { return true; }
  std::optional<Rect> highlightArea() const override { return plateUnder(*this); }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnTextChange(owner, [func = std::move(func)](const std::string&) { func(); });
  }

 protected:
  void onClose() override;
  void onEventTouch(const Touch& touch) override;
  void showText(const std::string& text, const Color& color) override;
  std::string currentText() const override { return getText(); }
};
