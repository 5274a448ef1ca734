#include <gtest/gtest.h>

#include "core/SceneLoader.h"
#include "core/Stage.h"
#include "preview/Preview.h"
#include "support/Scratch.h"
#include "ui/TextView.h"

TEST(Preview, doesWhatALayoutEditorAsks) {
  App app({.headless = true, .stepped = true, .data = scratchFolder("preview")});
  Preview preview("button_pin");
  preview.load();
  const auto resultOf = [&](const std::string& line) -> std::string {
    try {
      return preview.command(line);
    } catch (const UsageError& error) {
      return error.what();
    }
  };
  const std::pair<std::string, std::string> commands[] = {
      {"editor_setPos editor1 40 60", ""},
      {"editor_setVisible editor5 0", ""},
      {R"(editor_newClass {"time": 90, "type": 5, "typeName": "TextView", "name": "words", "string": "一"})",
       "editor90"},
      {"editor_setText editor90 200 40 255 0 0 二 三", ""},
      {"editor_addChild editor1 editor90", ""},
      {"editor_addChild editor6 editor90", ""},
      {"editor_addChild editor1 editor1", "a widget cannot lie in itself: editor1"},
      {"editor_addChild editor5 editor1", "a widget cannot lie in itself: editor1"},
      {"editor_removeChild editor1 editor2", ""},
      {"editor_setText editor1 1 1 0 0 0 x", "this widget takes no such command: btn_confirm"},
      {"editor_setPos editor91 1 1", "no such widget: editor91"},
      {"editor_setPos editor1 1", "a number is missing"},
      {"editor_fly editor1", "no such command: editor_fly"},
  };
  for (const auto& [line, result] : commands) EXPECT_EQ(resultOf(line), result) << line;
  const auto* words = dynamic_cast<TextView*>(SceneLoader::editorWidget("editor90"));
  ASSERT_TRUE(words);
  EXPECT_EQ(words->getText(), "二 三");
  EXPECT_EQ(words->getParent(), SceneLoader::editorWidget("editor6"));
  DeletionQueue::deleteAll();
  EXPECT_FALSE(SceneLoader::editorWidget("editor2"));
}
