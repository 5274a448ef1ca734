#pragma once

#include <string>
#include <vector>

#include "engine/Input.h"
#include "ui/Button.h"

// A small editor over the screen. Letters come from a keyboard, or from the editor's own keys, which the
// remote's arrows and OK reach. While it is open, all keys are its own.
class TextEditor : public Node, public TextSink, public Single<TextEditor> {
 public:
  // A maxLength below 0 is none. The function hears a confirmed text; a cancelled one is forgotten.
  TextEditor(const std::string& text, int maxLength, std::function<void(const std::string& text)> confirm,
             std::function<void()> cancel, TextLines lines = kTextSingleLine);

  // In a `tree` this stands for a text that is secret.
  static constexpr const char* kHidden = "(hidden)";
  void setSecret();

  void typed(const std::string& utf8) override;
  void edit(Edit edit) override;
  void key(Key key) override;

 protected:
  void onClose() override;

 private:
  struct Line;
  struct EditorKey {
    std::string label;
    double width;
    std::function<void()> press;
    Button* button = nullptr;
  };
  void addRow(double y, std::vector<EditorKey> keys);
  std::vector<EditorKey> letters(const std::string& row);
  void choose(size_t row, size_t column);
  void chooseConfirm() { choose(m_keys.size() - 1, m_keys.back().size() - 1); }
  void chooseInRow(size_t row);
  void insert(const std::string& utf8);
  void change(Edit edit);
  void show();

  std::vector<std::string> m_characters;
  size_t m_caret;
  int m_maxLength;
  std::function<void(const std::string&)> m_confirm;
  std::function<void()> m_cancel;

  Image* m_panel;
  Node* m_line;
  Line* m_text;
  Image* m_caretMark;
  std::vector<std::vector<EditorKey>> m_keys;
  size_t m_row = 0, m_column = 0;
  double m_takesOkFrom = 0;  // unless another key is chosen before
};
