// A name server that never answers.
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <thread>

#include "engine/HttpClient.h"
#include "engine/TcpLink.h"
#include "wire/Packet.h"

namespace {
constexpr const char* kSilent = "silent.example";
using Clock = std::chrono::steady_clock;
}  // namespace

// Replaces the system's function: a look-up of kSilent takes 30 seconds.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
  if (name && std::string_view(name) == kSilent) std::this_thread::sleep_for(std::chrono::seconds(30));
  static const auto usual = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  return usual(name, service, hints, found);
}

TEST(Names, thatAreNeverFoundHoldUpNeitherAFrameNorTheEnd) {
  const auto lookUp = [] {
    bool isAnswered = false;
    Clock::duration longest{};
    {
      HttpClient web;
      TcpLink line(packetLength, [](TcpLink::Event, std::string_view) {});
      web.start({.url = std::string("http://") + kSilent + "/", .connectMs = 200, .readMs = 0},
                [&](const HttpReply&) { isAnswered = true; });
      line.open(kSilent, 1);
      for (int frame = 0; frame < 60; ++frame) {
        const auto begun = Clock::now();
        web.poll(0);
        TcpLink::pollAll(false);
        longest = std::max(longest, Clock::now() - begun);
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
      }
    }
    std::exit(isAnswered && longest < std::chrono::seconds(1) ? 0 : 1);
  };
  const auto begun = Clock::now();
  EXPECT_EXIT(lookUp(), testing::ExitedWithCode(0), "");
  EXPECT_LT(Clock::now() - begun, std::chrono::seconds(10));
}
