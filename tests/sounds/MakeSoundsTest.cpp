#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "support/Scratch.h"

namespace fs = std::filesystem;

namespace {
std::string read(const fs::path& file) {
  std::ostringstream text;
  text << std::ifstream(file, std::ios::binary).rdbuf();
  return text.str();
}
}  // namespace

TEST(MakeSounds, makesTheEffectsAndTakesOverRecordings) {
  const ScratchFolder scratch("make-sounds");
  const fs::path home = fs::path(scratch.path) / "麻将 game" / std::string(100, 'x');
  const fs::path voice = home / "voices/woman.ogg", played = home / "out/audio/effect/woman.ogg";
  fs::create_directories(voice.parent_path());
  std::ofstream(home / "sounds.json") << R"({"music": {}, "effects": {"BUTTON_CLICK": "click"},
      "mandarin": {}, "sichuanese": {"wAUDIO_PENG": "woman"}})";
  const auto run = [&] {
    const std::string command = "cd '" + home.string() + "' && '" PROGRAMS "/make_sounds' . out 2>errors";
    return WEXITSTATUS(std::system(command.c_str()));
  };
  for (const char* recording : {"碰\r\n", "碰！"}) {
    std::ofstream(voice, std::ios::binary) << recording;
    EXPECT_EQ(run(), 0) << read(home / "errors");
    EXPECT_EQ(read(played), recording);
  }
  EXPECT_GT(fs::file_size(home / "out/audio/effect/click.ogg"), 1000);

  fs::remove(voice);
  EXPECT_EQ(run(), 1);
  EXPECT_NE(read(home / "errors").find("voices/woman.ogg"), std::string::npos) << read(home / "errors");
}
