#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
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

TEST_F(Storage, aFullDiskKeepsWhatWasSavedBefore) {
  Session(folder).cache.setDictKey_IntValue(kMap, kSelectOperation, 2, true);
  signal(SIGXFSZ, SIG_IGN);
  rlimit usual;
  getrlimit(RLIMIT_FSIZE, &usual);
  const rlimit full{1000, usual.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  Session(folder).cache.setDictKey_StringValue(kMap, "long", std::string(20000, 'x'), true);
  setrlimit(RLIMIT_FSIZE, &usual);
  EXPECT_EQ(Session(folder).cache.getDictKey_IntValue(kMap, kSelectOperation, 1), 2);
}

TEST_F(Storage, aKillWhileSavingLeavesWholeSettingsAndTheirOrder) {
  const auto saved = [&](const char* dict, const char* key) {
    return Session(folder).cache.getDictKey_IntValue(dict, key);
  };
  long long last = 0;
  for (int round = 0; round < 15; ++round) {
    const pid_t child = fork();
    if (child == 0) {
      Session run(folder);
      for (long long i = last + 1;; ++i) {
        run.cache.setDictKey_IntValue(kMap, "first", i, false);
        run.cache.setDictKey_StringValue(kMap, "long", std::string(20000, 'x'), false);
        run.cache.setDictKey_IntValue(kMap, "second", i, true);
        run.cache.setDictKey_IntValue(kSystemConfigDict, "later", i, true);
        usleep(1000);
      }
    }
    for (int wait = 0; wait < 10000 && saved(kSystemConfigDict, "later") <= last; ++wait) usleep(1000);
    usleep(300 * round);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    const long long first = saved(kMap, "first"), later = saved(kSystemConfigDict, "later");
    EXPECT_EQ(saved(kMap, "second"), first);
    EXPECT_TRUE(later == first || later == first - 1) << later << " after " << first;
    EXPECT_GT(later, last);
    last = later;
  }
}
