// Small servers to run the game against: a web API and a game server, on this machine only.

#include <charconv>
#include <csignal>
#include <cstdlib>
#include <iostream>

#include "standin/Standin.h"
#include "wire/StandinPorts.h"

namespace {

constexpr char kUsage[] =
    "standin [--web-port N] [--game-port N] [--data DIR] [--faults FILE] [--log FILE] [--pace N] [--seed N]\n"
    "  ports      0 picks a free one\n"
    "  --data     where the accounts are kept\n"
    "  --faults   what is to go wrong; the file may change while the servers run\n"
    "  --log      what is said, one JSON object a line\n"
    "  --pace     the house plays N times as fast as usual; the players' limits stay\n"
    "  --seed     the same walls and house players each time\n";

template <class Number>
Number numberFrom(const std::string& text, const std::string& what, Number least = 0) {
  Number number = 0;
  const char* end = text.data() + text.size();
  auto [rest, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || rest != end || number < least)
    throw std::invalid_argument(text + " is no " + what);
  return number;
}

std::filesystem::path dataFolder() {
  const char* shared = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  std::filesystem::path base = shared && *shared ? std::filesystem::path(shared)
                                                 : std::filesystem::path(home ? home : ".") / ".local/share";
  return base / "mahjong-standin";
}

Standin::Options optionsFrom(int count, char** arguments) {
  Standin::Options options{.webPort = kStandinWebPort,
                           .gamePort = kStandinGamePort,
                           .data = dataFolder(),
                           .seed = std::random_device()()};
  for (int i = 1; i < count; i += 2) {
    std::string name = arguments[i];
    if (i + 1 == count) throw std::invalid_argument(name + " needs a value");
    std::string value = arguments[i + 1];
    if (name == "--web-port")
      options.webPort = numberFrom<uint16_t>(value, "port");
    else if (name == "--game-port")
      options.gamePort = numberFrom<uint16_t>(value, "port");
    else if (name == "--data")
      options.data = value;
    else if (name == "--faults")
      options.faults = value;
    else if (name == "--log")
      options.log = value;
    else if (name == "--pace")
      options.pace = numberFrom<uint16_t>(value, "pace", 1);
    else if (name == "--seed")
      options.seed = numberFrom<uint32_t>(value, "seed");
    else
      throw std::invalid_argument("no such switch: " + name);
  }
  return options;
}

}  // namespace

int main(int count, char** arguments) {
  // Blocked before any thread starts, so that all threads leave the signals to `sigwait`.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  sigprocmask(SIG_BLOCK, &ends, nullptr);
  std::signal(SIGPIPE, SIG_IGN);
  try {
    Standin standin(optionsFrom(count, arguments));
    std::cout << "web 127.0.0.1:" << standin.webPort() << "\ngame 127.0.0.1:" << standin.gamePort()
              << "\nready" << std::endl;
    int signal = 0;
    sigwait(&ends, &signal);
  } catch (const std::invalid_argument& error) {
    std::cerr << error.what() << "\n" << kUsage;
    return 2;
  } catch (const std::exception& error) {
    std::cerr << "standin: " << error.what() << "\n";
    return 1;
  }
}
