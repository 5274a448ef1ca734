#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <optional>
#include <stdexcept>
#include <string>

#include "Replay.h"
#include "Run.h"
#include "engine/CommandLine.h"
#include "rules/HandType.h"

namespace {
constexpr const char* kUsage =
    "rules_sim run --hands N --seed N [--threads N]: robots play, and what came of it is counted.\n"
    "rules_sim replay FILE: plays the walls and commands of a JSON file (- for standard input), a record a "
    "line.";

void runCommand(std::int64_t hands, std::uint64_t seed, int threads) {
  const auto start = std::chrono::steady_clock::now();
  const Tally tally = run(hands, seed, threads);
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;

  std::printf("hands: %lld\n", (long long)(tally.hands));
  std::printf("wins by type:");
  for (const rules::HandType& type : rules::kHandTypes) {
    std::printf(" %s %lld", type.name, (long long)(tally.winsByType[type.paiType - 1]));
  }
  std::printf("\nmean draws a hand: %.3f\n", double(tally.draws) / tally.hands);
  std::printf("sum of all coins won and lost: %lld\n", (long long)(tally.coins));
  std::printf("hands a second: %.0f\n", tally.hands / seconds.count());
}

std::string textOf(const std::string& path) {
  std::ifstream file;
  if (path != "-") {
    file.open(path, std::ios::binary);
    if (!file || std::filesystem::is_directory(path)) throw std::runtime_error("cannot read " + path);
  }
  std::istream& in = path == "-" ? std::cin : file;
  return {std::istreambuf_iterator<char>(in), {}};
}
}  // namespace

int main(int argc, char** argv) {
  try {
    std::optional<std::int64_t> hands;
    std::optional<std::uint64_t> seed;
    int threads = 1;
    const auto words = readSwitches(
        argc, argv, kUsage,
        {numberSwitch<std::int64_t>("--hands", "how many are played", hands, 1, 1'000'000'000'000),
         numberSwitch<std::uint64_t>("--seed", "the same hands each time", seed),
         numberSwitch<int>("--threads", "how many play side by side", threads, 1, 256)},
        2);
    if (words.size() == 1 && words[0] == "run" && hands && seed) {
      runCommand(*hands, *seed, threads);
    } else if (words.size() == 2 && words[0] == "replay" && argc == 3) {
      replay(textOf(words[1]), std::cout);
    } else {
      throw UsageError("run needs --hands and --seed, replay a file (--help tells more)");
    }
    if (std::fflush(stdout) != 0 || std::ferror(stdout)) throw std::runtime_error("cannot write the result");
  } catch (const std::exception& error) {
    std::cerr << "rules_sim: " << error.what() << '\n';
    return 2;
  }
  return 0;
}
