// Feeds the codec with broken packets and requests: fuzz_wire CORPUS SECONDS [FIRST_SEED]
//
// Every second the program prints the seed it has reached. To repeat a crash at once, pass that seed as
// FIRST_SEED.

#include <chrono>
#include <cstdio>
#include <iostream>
#include <random>

#include "../Corpus.h"
#include "wire/ClientMessages.h"
#include "wire/MessageJson.h"
#include "wire/ServerMsgData.h"
#include "wire/WebRequest.h"

namespace {

class Mutator {
 public:
  explicit Mutator(unsigned seed) : m_random(seed) {}
  size_t below(size_t limit) { return limit == 0 ? 0 : m_random() % limit; }

  void mutate(std::string& bytes) {
    for (size_t times = below(6); times > 0; --times) {
      size_t at = below(bytes.size() + 1);
      size_t size = below(8);
      switch (below(5)) {
        case 0:
          bytes.erase(at, size);
          break;
        case 1:
          bytes.insert(at, bytes.substr(below(bytes.size()), size));
          break;
        case 2:
          bytes.resize(at);
          break;
        case 3:
          if (at < bytes.size()) bytes[at] = static_cast<char>(m_random());
          break;
        case 4: {  // a count that is far too big, or below 0
          const char* counts[] = {"\x7f\xff\xff\xff", "\xff\xff\xff\xff", "\x80\0\0\0", "\0\0\0\x04"};
          if (at + 4 <= bytes.size()) bytes.replace(at, 4, std::string(counts[below(4)], 4));
          break;
        }
      }
    }
  }

 private:
  std::mt19937 m_random;
};

// Whether a message stays the same when it is written and read again.
template <class Data>
bool isStable(const Packet& packet, Data (*read)(const Packet&)) {
  Data record = read(packet);
  std::string json[2];
  for (std::string& text : json) {
    std::optional<std::string> written = std::visit(
        [&](const auto& message) -> std::optional<std::string> {
          if constexpr (std::is_same_v<decltype(message), const std::monostate&>)
            return std::nullopt;
          else
            return packetOf(message);
        },
        record);
    if (!written) return true;
    PacketStream stream;
    stream.feed(*written);
    record = read(*stream.next());
    text = toJson(record).dump();
  }
  return json[0] == json[1];
}

bool survivesPackets(std::string bytes, Mutator& mutator) {
  PacketStream stream;
  while (!bytes.empty()) {
    size_t piece = 1 + mutator.below(bytes.size());
    stream.feed(std::string_view(bytes).substr(0, piece));
    bytes.erase(0, piece);
    while (auto packet = stream.next()) {
      if (!isStable<ServerMsgData>(*packet, readServerMsgData)) return false;
      if (!isStable<ClientCmdParam>(*packet, readClientMessage)) return false;
    }
  }
  return true;
}

bool survivesRequest(const std::string& body) {
  auto request = readRequestBody(body);
  if (!request) return true;
  isSigned(*request);
  return readRequestBody(requestBody(*request)) == request;
}

bool survives(unsigned seed, const std::vector<Input>& corpus) {
  Mutator mutator(seed);
  Input input = corpus[mutator.below(corpus.size())];
  mutator.mutate(input.bytes);
  if (input.name == "request") return survivesRequest(input.bytes);
  // Mostly corrects the length, as otherwise no field would be read.
  if (input.bytes.size() >= kHeaderSize && mutator.below(8) != 0)
    input.bytes.replace(0, kLengthSize,
                        {0, 0, static_cast<char>((input.bytes.size() - kLengthSize) >> 8),
                         static_cast<char>(input.bytes.size() - kLengthSize)});
  return survivesPackets(input.bytes, mutator);
}

}  // namespace

int main(int count, char** arguments) {
  using Clock = std::chrono::steady_clock;
  std::vector<Input> corpus = count > 2 ? readCorpus(arguments[1]) : std::vector<Input>();
  if (corpus.empty()) {
    std::cerr << "fuzz_wire CORPUS SECONDS [FIRST_SEED]: no corpus\n";
    return 2;
  }
  unsigned seed = count > 3 ? std::stoul(arguments[3]) : 0;
  for (int seconds = std::stoi(arguments[2]); seconds > 0; --seconds) {
    std::cout << "seed " << seed << std::endl;
    for (auto end = Clock::now() + std::chrono::seconds(1); Clock::now() < end; ++seed) {
      if (survives(seed, corpus)) continue;
      std::cerr << "seed " << seed << ": a message changed by being written\n";
      return 1;
    }
  }
}
