#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "data/GameConfig.h"
#include "data/MahjongCacheData.h"

namespace {
struct Storage : testing::Test {
  ~Storage() override { std::filesystem::remove_all(folder); }
  const std::string folder =
      (std::filesystem::temp_directory_path() / ("mahjong-storage-" + std::to_string(getpid()))).string();
};

struct Session {
  explicit Session(const std::string& folder) : store(folder) {}
  DictStore store;
  MahjongCacheData cache;
};
}  // namespace

TEST_F(Storage, aFirstWriteKeepsWhatWasSavedBefore) {
  {
    Session first(folder);
    first.cache.setDictKey_DoubleValue(kMap, kMusic, 0.25, false);
    first.cache.setDictKey_IntValue(kMap, kSelectOperation, 2, true);
  }
  {
    Session(folder).cache.setDictKey_IntValue(kMap, kLanguage, kMandarin, true);
  }
  Session third(folder);
  EXPECT_EQ(third.cache.getDictKey_DoubleValue(kMap, kMusic, 0.5), 0.25);
  EXPECT_EQ(third.cache.getDictKey_IntValue(kMap, kSelectOperation, 1), 2);
  EXPECT_EQ(third.cache.getDictKey_IntValue(kMap, kLanguage, kSichuanese), kMandarin);
  EXPECT_EQ(third.cache.getDictKey_StringValue(kMap, "never"), std::nullopt);
}

TEST_F(Storage, aKillWhileSavingLeavesWholeSettings) {
  long long lastSeen = 0;
  for (int round = 0; round < 15; ++round) {
    int saved[2];
    ASSERT_EQ(pipe(saved), 0);
    const pid_t child = fork();
    if (child == 0) {
      Session run(folder);
      for (long long i = lastSeen + 1;; ++i) {
        run.cache.setDictKey_IntValue(kMap, "first", i, false);
        run.cache.setDictKey_StringValue(kMap, "long", std::string(20000, 'x'), false);
        run.cache.setDictKey_IntValue(kMap, "second", i, true);
        if (i == lastSeen + 1 && write(saved[1], "", 1) != 1) _exit(1);
      }
    }
    close(saved[1]);
    char first;
    EXPECT_EQ(read(saved[0], &first, 1), 1);
    usleep(300 * round);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(saved[0]);
    Session after(folder);
    const long long seen = after.cache.getDictKey_IntValue(kMap, "first");
    EXPECT_EQ(after.cache.getDictKey_IntValue(kMap, "second"), seen);
    EXPECT_GT(seen, lastSeen) << "nothing that was saved is lost";
    lastSeen = seen;
  }
}
