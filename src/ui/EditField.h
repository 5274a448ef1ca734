#pragma once

#include <array>
#include <optional>
#include <string>

#include "core/DrawingBase.h"
#include "ui/TextEditor.h"
#include "ui/UIConfig.h"

// Makes a text editable: a hint shows while it is empty, a tap opens the editor, and a handler is called when
// the player has confirmed a text.
class EditField {
 public:
  virtual ~EditField() = default;

  using Channel = std::optional<double>;
  void setHintText(const std::string& str, Channel r = {}, Channel g = {}, Channel b = {});
  void setMaxClickOffset(double offset) { m_maxClickOffset = offset; }
  void setMaxLength(int maxLength) { m_maxLength = maxLength; }
  // Hides the text from Stage::tree(). On the screen it still shows.
  void setSecret() { m_isSecret = true; }
  // A disabled field looks the same and opens no editor.
  void setEnable(bool enable) { m_enable = enable; }
  bool getEnable() const { return m_enable; }
  // `func` is called with the new text when the player has confirmed it.
  void setOnTextChange(const Object* owner, std::function<void(const std::string& text)> func) {
    m_textChangeCallback = {owner, std::move(func)};
  }

  // Opens the editor, as a tap does.
  void openEditor();

 protected:
  using Color = std::array<double, 3>;
  EditField(const std::string& text, const ResText::Look& look, const UIConfig::Field& defaults);

  // Sets the player's text. If it is empty, a blank or the hint itself, the hint shows.
  void setValue(const std::string& text);
  const std::string& value() const { return m_value; }
  // Colours the player's text, not the hint.
  void setValueColor(const Color& color);
  bool isSecret() const { return m_isSecret; }
  void onTap(const Touch& touch);
  // The plate behind the field. The highlight's gold frame surrounds the plate: on it, gold hardly shows.
  static std::optional<Rect> plateUnder(const DrawingBase& field);
  void closeEditor() { m_editor.reset(); }

  virtual void showText(const std::string& text, const Color& color) = 0;
  virtual std::string currentText() const = 0;  // returns getText()

 private:
  const UIConfig::Field& m_defaults;
  std::string m_value;
  Color m_textColor;
  TextLines m_lines;
  std::string m_hintText;
  Color m_hintTextColor;
  double m_maxClickOffset;
  int m_maxLength = -1;
  bool m_enable = true, m_isSecret = false;
  std::optional<Point> m_press;
  Handler<void(const std::string&)> m_textChangeCallback;
  Own<TextEditor> m_editor;
};
