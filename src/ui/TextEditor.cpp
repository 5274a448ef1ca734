#include "ui/TextEditor.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/Press.h"
#include "core/Sound.h"
#include "core/Stage.h"
#include "engine/App.h"
#include "engine/FrameClock.h"
#include "engine/TextPainter.h"
#include "engine/Utf8.h"
#include "ui/Levels.h"
#include "ui/Looks.h"

namespace {
constexpr double kMargin = 48, kGap = 8, kKeyWidth = 84, kKeyHeight = 68, kLineHeight = 72, kTextSize = 40;
constexpr double kInnerWidth = 10 * kKeyWidth + 9 * kGap;
constexpr const char* kLineBreakSign = "¶";
constexpr NinePatch kKeyBorders{30, 30, 34, 34};

double widthOf(const std::string& text) {
  TextLook look;
  look.size = kTextSize;
  return TextPainter::getInstance().widthOf(text, look);
}
}  // namespace

struct TextEditor::Line : Text {
  Line()
      : Text("", 0, kLineHeight, kAlignLeft, "", kTextSize, Looks::kCream.r, Looks::kCream.g,
             Looks::kCream.b) {}
  void describeMore(nlohmann::json& node) const override {
    Text::describeMore(node);
    if (isSecret) node["text"] = kHidden;
  }
  bool isSecret = false;
};

TextEditor::TextEditor(const std::string& text, int maxLength,
                       std::function<void(const std::string&)> confirm, std::function<void()> cancel,
                       TextLines lines)
    : m_maxLength(maxLength), m_confirm(std::move(confirm)), m_cancel(std::move(cancel)) {
  for (const std::string_view character : utf8Split(text)) m_characters.emplace_back(character);
  m_caret = m_characters.size();

  setFillParent(true, true);
  setLevel(Levels::kEditor);
  addChild(make<Image>("Common/zhezhao.png"))->setFillParent(true, true);
  // Keeps touches from everything below the editor.
  setEventTouch(this, [](const Touch&) { return false; });
  setEventDrag(this, [](const Touch&) {});

  m_panel = addChild(make<Image>("ui/editPanel.png"));
  m_panel->setAlign(kAlignCenter);
  auto* plate = m_panel->addChild(make<Image>("ui/editLine.png"));
  plate->setPos(kMargin, kMargin);
  m_line = plate->addChild(make<Node>());
  m_line->setPos(20, 0);
  m_line->setSize(kInnerWidth - 40, kLineHeight);
  m_line->setClip(16, 0, kInnerWidth - 32, kLineHeight);
  m_text = m_line->addChild(make<Line>());
  m_caretMark = m_line->addChild(make<Image>("ui/editCaret.png"));
  m_caretMark->setAlign(kAlignLeft);

  const double top = kMargin + kLineHeight + 2 * kGap, step = kKeyHeight + kGap;
  addRow(top, letters("1234567890"));
  addRow(top + step, letters("qwertyuiop"));
  addRow(top + 2 * step, letters("asdfghjkl"));
  auto last = letters("zxcvbnm");
  last.push_back({"空格", 1.5 * kKeyWidth, [this] { insert(" "); }});
  last.push_back({"删除", 1.5 * kKeyWidth, [this] { change(Edit::Erase); }});
  addRow(top + 3 * step, std::move(last));
  std::vector<EditorKey> ends = {{"取消", 3 * kKeyWidth, [this] { m_cancel(); }},
                                 {"确定", 3 * kKeyWidth, [this] {
                                    std::string whole;
                                    for (const std::string& character : m_characters) whole += character;
                                    m_confirm(whole);
                                  }}};
  if (lines == kTextMultiLines)
    ends.insert(ends.begin() + 1, {"换行", 3 * kKeyWidth, [this] { insert("\n"); }});
  addRow(top + 4 * step, std::move(ends));
  chooseConfirm();
  show();
  addToRoot();
  App::getInstance().editText(this);
}

void TextEditor::setSecret() {
  m_text->isSecret = true;
}

void TextEditor::onClose() {
  App::getInstance().editText(nullptr);
  Node::onClose();
}

std::vector<TextEditor::EditorKey> TextEditor::letters(const std::string& row) {
  std::vector<EditorKey> keys;
  for (const char letter : row) {
    const std::string text(1, letter);
    keys.push_back({text, kKeyWidth, [this, text] { insert(text); }});
  }
  return keys;
}

void TextEditor::addRow(double y, std::vector<EditorKey> keys) {
  double width = -kGap;
  for (const EditorKey& key : keys) width += key.width + kGap;
  double x = kMargin + (kInnerWidth - width) / 2;
  const size_t row = m_keys.size();
  for (size_t column = 0; column < keys.size(); ++column) {
    EditorKey& key = keys[column];
    key.button = m_panel->addChild(
        make<Button>("ui/editKey.png", std::nullopt, kRGBA8888, kFilterLinear, std::optional(kKeyBorders)));
    key.button->setPos(x, y);
    key.button->setSize(key.width, kKeyHeight);
    key.button->addChild(Looks::text(key.label, Looks::kNameSize, Looks::kCream,
                                     {0, 0, double(key.width), kKeyHeight}, kAlignCenter));
    key.button->setOnAction(this, [this, row, column] {
      choose(row, column);
      const auto press = m_keys[row][column].press;
      press();
    });
    x += key.width + kGap;
  }
  m_keys.push_back(std::move(keys));
}

void TextEditor::choose(size_t row, size_t column) {
  m_keys[m_row][m_column].button->setStatePicture(Image::kChosen, "");
  m_row = row, m_column = column;
  Presses::getInstance().onHighlightMoved();
  Button* chosen = m_keys[row][column].button;
  chosen->setStatePicture(Image::kChosen, "ui/editKey_chosen.png");
  Stage::getInstance().setHighlighted(chosen);
}

// Chooses the key in this row that is horizontally nearest to the current key.
void TextEditor::chooseInRow(size_t row) {
  const auto middle = [](const EditorKey& key) { return key.button->getPos().x + key.width / 2; };
  const double from = middle(m_keys[m_row][m_column]);
  const auto& keys = m_keys[row];
  const auto nearest =
      std::min_element(keys.begin(), keys.end(), [&](const EditorKey& a, const EditorKey& b) {
        return std::abs(middle(a) - from) < std::abs(middle(b) - from);
      });
  choose(row, nearest - keys.begin());
}

void TextEditor::key(Key key) {
  const size_t rows = m_keys.size(), columns = m_keys[m_row].size();
  Presses& presses = Presses::getInstance();
  presses.onKey();
  GameEffect::getInstance().play("BUTTON_CLICK");
  // The player may have pressed OK twice to open the editor: the second press must not confirm the text.
  if (key == Key::Ok && !presses.last().isMeantFor(m_openedAt)) return;
  switch (key) {
    case Key::Left:
      return choose(m_row, (m_column + columns - 1) % columns);
    case Key::Right:
      return choose(m_row, (m_column + 1) % columns);
    case Key::Up:
      return chooseInRow((m_row + rows - 1) % rows);
    case Key::Down:
      return chooseInRow((m_row + 1) % rows);
    case Key::Ok:
      return m_keys[m_row][m_column].button->click();
    case Key::Back:
      presses.onBack();
      return m_cancel();
    default:
      return;
  }
}

// After typing on a keyboard, the confirm key is chosen, so that enter confirms the text.
void TextEditor::typed(const std::string& utf8) {
  insert(utf8);
  chooseConfirm();
}

void TextEditor::edit(Edit edit) {
  change(edit);
  chooseConfirm();
}

void TextEditor::insert(const std::string& utf8) {
  for (const std::string_view character : utf8Split(utf8)) {
    if (m_maxLength >= 0 && int(m_characters.size()) >= m_maxLength) break;
    m_characters.emplace(m_characters.begin() + m_caret++, character);
  }
  show();
}

void TextEditor::change(Edit edit) {
  const auto eraseAt = [this](size_t place) {
    if (place < m_characters.size()) m_characters.erase(m_characters.begin() + place);
  };
  switch (edit) {
    case Edit::Erase:
      if (m_caret > 0) eraseAt(--m_caret);
      break;
    case Edit::EraseNext:
      eraseAt(m_caret);
      break;
    case Edit::Home:
      m_caret = 0;
      break;
    case Edit::End:
      m_caret = m_characters.size();
      break;
  }
  show();
}

void TextEditor::show() {
  std::string whole, before;
  for (size_t i = 0; i < m_characters.size(); ++i) {
    whole += m_characters[i] == "\n" ? kLineBreakSign : m_characters[i];
    if (i < m_caret) before = whole;
  }
  const double caret = widthOf(before), room = m_line->getSize().x;
  // A long text moves so that the caret stays in view.
  const double x = std::min(0., room - caret - m_caretMark->getSize().x);
  m_text->setText(whole, 0, kLineHeight);
  m_text->setPos(x, 0);
  m_caretMark->setPos(x + caret, 0);
}
