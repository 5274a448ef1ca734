#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "WindowFixture.h"

// Another player's connection to the game server.
class SecondPlayer {
 public:
  using FriendMessage = server::FriendMessage;

  SecondPlayer(int port, int mid) : m_socket(socket(AF_INET, SOCK_STREAM, 0)) {
    const sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    EXPECT_EQ(connect(m_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    const int atOnce = 1;
    setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    send(client::Login{.uid = mid});
  }
  ~SecondPlayer() { close(m_socket); }

  template <class Message>
  void send(const Message& message) {
    const std::string bytes = packetOf(message).value();
    EXPECT_EQ(::send(m_socket, bytes.data(), bytes.size(), 0), std::ssize(bytes));
  }
  void sendFriendMessage(int secondcmd, int whom, int result = 0) {
    // The user id is wrong on purpose: the server must use that of the login.
    send(client::FriendMessage{.secondcmd = secondcmd, .userId = 100, .friendId = whom, .result = result});
  }
  // Returns the newest message of this kind. For a friend message, `secondcmd` has to match too.
  template <class Message = FriendMessage>
  std::optional<Message> lastReceived(int secondcmd = 0) {
    char bytes[4096];
    for (ssize_t size; (size = recv(m_socket, bytes, sizeof bytes, MSG_DONTWAIT)) > 0;)
      m_stream.feed({bytes, size_t(size)});
    while (const auto packet = m_stream.next()) m_received.push_back(readServerMessage(*packet));
    for (auto msg = m_received.rbegin(); msg != m_received.rend(); ++msg)
      if (msg->as<Message>() &&
          (!msg->as<FriendMessage>() || msg->as<FriendMessage>()->secondcmd == secondcmd))
        return *msg->as<Message>();
    return std::nullopt;
  }

 private:
  int m_socket;
  PacketStream m_stream;
  std::vector<ServerMsg> m_received;
};

// The player at the television, and another one on the same servers.
struct TwoPlayerFixture : WindowFixture {
  static constexpr int kOther = 1001, kMe = 1002;

  TwoPlayerFixture() {
    servers.reset();
    Accounts accounts(folder + "/accounts.json");
    otherKey = accounts.findOrCreate("another television", "阿花").mtkey;
    accounts.save();
    startServers();
  }
  // Lets the servers answer the other player's packets. The base class GameFixture waits only for the game's.
  void frame() override {
    if (other) servers->waitForGameReplies();
    WindowFixture::frame();
  }
  void connectOther(int mid = kOther) {
    other.emplace(servers->gamePort(), mid);
    pass(300);
  }
  int seatOther(int level) {
    other->send(client::JoinGame2{.level = level});
    pass(300);
    const int roomId = other->lastReceived<server::JoinGame2>().value().table.roomId;
    other->send(client::LoginRoom{roomId, kOther, otherKey, R"({"nickName":"阿花"})"});
    pass(300);
    return roomId;
  }

  std::string otherKey;
  std::optional<SecondPlayer> other;
};
