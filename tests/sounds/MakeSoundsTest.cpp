#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "support/Scratch.h"

namespace fs = std::filesystem;

TEST(MakeSounds, speaksInAFolderWithALongNameAndSpaces) {
  const fs::path scratch = scratchFolder("make-sounds");
  const fs::path home = scratch / "麻将 game" / std::string(100, 'x');
  fs::create_directories(home);
  fs::create_directory_symlink(TEST_FILES "/../../tools/make_sounds/voices", home / "voices");
  std::ofstream(home / "sounds.json") << R"({"music": {}, "effects": {"BUTTON_CLICK": "click"},
      "mandarin": {"M_AUDIO_PENG": "man"}, "sichuanese": {"W_AUDIO_PENG": "woman"}})";
  const std::string command = "cd '" + home.string() + "' && '" PROGRAMS "/make_sounds' . voices out";
  EXPECT_EQ(std::system(command.c_str()), 0);
  for (const char* name : {"click", "man", "woman"})
    EXPECT_TRUE(fs::exists(home / "out/audio/effect" / (std::string(name) + ".ogg"))) << name;
  fs::remove_all(scratch);
}
