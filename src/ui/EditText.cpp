#include "ui/EditText.h"

#include <nlohmann/json.hpp>

EditText::EditText(const std::string& str, double width, double height, std::optional<Align> align,
                   const std::string& fontName, OptDouble fontSize, OptDouble r, OptDouble g, OptDouble b)
    : Text(str, width, height, align, fontName, fontSize, r, g, b),
      EditField(str, res().look(), UIConfig::current().editText) {
  setEventTouch(this, [this](const Touch& touch) {
    onTap(touch);
    return false;
  });
}

void EditText::setText(const std::string& str, std::optional<double> width, std::optional<double> height) {
  setValue(str);
  if (width || height) Text::setText(Text::getText(), width, height);
}

void EditText::showText(const std::string& text, const Color& color) {
  Text::setTextColor(color[0], color[1], color[2]);
  Text::setText(text);
}

void EditText::describeMore(nlohmann::json& node) const {
  Text::describeMore(node);
  if (isSecret() && !value().empty()) node["text"] = TextEditor::kHidden;
}

void EditText::onClose() {
  closeEditor();
  Text::onClose();
}

EditTextView::EditTextView(const std::string& str, double width, double height, std::optional<Align> align,
                           const std::string& fontName, OptDouble fontSize, OptDouble r, OptDouble g,
                           OptDouble b)
    : TextView(str, width, height, align, fontName, fontSize, r, g, b),
      EditField(str, res().look(), UIConfig::current().editTextView) {}

void EditTextView::setText(const std::string& str, std::optional<double> width,
                           std::optional<double> height) {
  setValue(str);
  if (width || height) TextView::setText(TextView::getText(), width, height);
}

void EditTextView::onEventTouch(const Touch& touch) {
  TextView::onEventTouch(touch);
  onTap(touch);
}

void EditTextView::showText(const std::string& text, const Color& color) {
  TextView::setTextColor(color[0], color[1], color[2]);
  TextView::setText(text);
}

void EditTextView::onClose() {
  closeEditor();
  TextView::onClose();
}
