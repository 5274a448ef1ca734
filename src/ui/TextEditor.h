#pragma once

#include <string>
#include <vector>

#include "engine/Input.h"
#include "ui/Button.h"

// A small text editor over the screen. Letters are typed on a keyboard, or chosen on the editor's keys with
// the remote's arrows and OK. While the editor is open, it gets all keys.
class TextEditor : public Node, public TextSink, public Single<TextEditor> {
 public:
  // A maxLength below 0 means no limit. `confirm` gets the text that the player has confirmed.
  TextEditor(const std::string& text, int maxLength, std::function<void(const std::string& text)> confirm,
             std::function<void()> cancel, TextLines lines = kTextSingleLine);

  // Shown in Stage::tree() in place of a secret text.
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
  const double m_openedAt = FrameClock::getInstance().now();
};
