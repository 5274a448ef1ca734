#include <gtest/gtest.h>

#include "wire/ClientMessages.h"

TEST(PacketStream, findsPacketsHoweverTheyAreSplit) {
  std::string bytes = emptyPacket(HALL_CLIENT_COMMAND_SYNC) + packetOf(client::UserChat{"你好"}).value() +
                      emptyPacket(CLIENT_COMMAND_READY);
  for (size_t piece = 1; piece <= bytes.size(); ++piece) {
    PacketStream stream;
    std::vector<int> commands;
    for (size_t at = 0; at < bytes.size(); at += piece) {
      stream.feed(std::string_view(bytes).substr(at, piece));
      while (auto packet = stream.next()) commands.push_back(packet->command);
    }
    EXPECT_EQ(commands,
              (std::vector<int>{HALL_CLIENT_COMMAND_SYNC, CLIENT_COMMAND_USER_CHAT, CLIENT_COMMAND_READY}));
  }
}

TEST(PacketStream, breaksAtALengthThatNoPacketHas) {
  for (std::string_view length : {std::string_view("\0\0\0\x04", 4), std::string_view("\0\x10\0\x01", 4),
                                  std::string_view("\xff\xff\xff\xff", 4)}) {
    PacketStream stream;
    stream.feed(std::string(length) + emptyPacket(HALL_CLIENT_COMMAND_SYNC));
    EXPECT_FALSE(stream.next());
    EXPECT_TRUE(stream.broken());
  }
  EXPECT_FALSE(packetOf(client::UserChat{std::string(kMaxPacketLength, 'a')}));
}
