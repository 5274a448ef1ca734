#include <charconv>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>

#include "Replay.h"
#include "Run.h"
#include "rules/HandType.h"

namespace {

constexpr const char* kUsage =
    "usage: rules_sim run --hands N --seed S [--threads T] | rules_sim replay FILE (- for standard input)";

template <class Number>
Number numberOf(std::string_view name, std::string_view text, Number least, Number most) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < least || number > most) {
    throw std::runtime_error(std::string(name) + " wants a number from " + std::to_string(least) + " to " +
                             std::to_string(most));
  }
  return number;
}

void runCommand(int count, char** options) {
  std::int64_t hands = 0;
  std::uint64_t seed = 0;
  bool hasSeed = false;
  int threads = 1;
  for (int i = 0; i < count; i += 2) {
    const std::string_view name = options[i];
    if (i + 1 == count) throw std::runtime_error(kUsage);
    if (name == "--hands") {
      hands = numberOf<std::int64_t>(name, options[i + 1], 1, 1'000'000'000'000);
    } else if (name == "--seed") {
      seed = numberOf<std::uint64_t>(name, options[i + 1], 0, UINT64_MAX);
      hasSeed = true;
    } else if (name == "--threads") {
      threads = numberOf(name, options[i + 1], 1, 256);
    } else {
      throw std::runtime_error(kUsage);
    }
  }
  if (hands == 0 || !hasSeed) throw std::runtime_error(kUsage);

  const auto start = std::chrono::steady_clock::now();
  const Tally tally = run(hands, seed, threads);
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;

  std::printf("hands: %lld\n", static_cast<long long>(tally.hands));
  std::printf("wins by type:");
  for (const rules::HandType& type : rules::kHandTypes) {
    std::printf(" %s %lld", type.name, static_cast<long long>(tally.winsByType[type.paiType - 1]));
  }
  std::printf("\nmean draws a hand: %.3f\n", static_cast<double>(tally.draws) / tally.hands);
  std::printf("sum of all coins won and lost: %lld\n", static_cast<long long>(tally.coins));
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
    const std::string_view command = argc > 1 ? argv[1] : "";
    if (command == "run") {
      runCommand(argc - 2, argv + 2);
    } else if (command == "replay" && argc == 3) {
      replay(textOf(argv[2]), std::cout);
    } else {
      throw std::runtime_error(kUsage);
    }
    if (std::fflush(stdout) != 0 || std::ferror(stdout)) throw std::runtime_error("cannot write the result");
  } catch (const std::exception& error) {
    std::cerr << "rules_sim: " << error.what() << '\n';
    return 2;
  }
  return 0;
}
