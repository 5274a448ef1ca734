#pragma once
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/resource.h>

#include <asio.hpp>
#include <optional>

#include "standin/Standin.h"
#include "support/Scratch.h"
#include "wire/ClientMessages.h"
#include "wire/ServerMessages.h"
#include "wire/WebRequest.h"

using Json = nlohmann::json;

// A player's device: signs its requests to the web API.
class Device {
 public:
  explicit Device(int webPort) : m_client("127.0.0.1", webPort) { m_client.set_read_timeout(2); }

  // Returns the reply, or null if there is none or it is no JSON.
  Json ask(const std::string& method, Json param = Json::object(), const std::string& target = "/") {
    Json request = {{"method", method}, {"mid", mid}, {"mtkey", mtkey}, {"param", std::move(param)}};
    sign(request);
    auto result = m_client.Post(target, requestBody(request), "application/x-www-form-urlencoded");
    return result ? Json::parse(result->body, nullptr, false) : Json();
  }
  int statusOf(const std::string& body) {
    return m_client.Post("/", body, "application/x-www-form-urlencoded")->status;
  }
  Json logIn(const std::string& id, const std::string& name = "小明") {
    Json user = ask("requestLogin", {{"sitemid", id}, {"nick", name}}).at("userinfo");
    mid = user.at("mid");
    mtkey = user.at("mtkey");
    return user;
  }
  int64_t money() { return ask("getUserInfo").at("money"); }

  int mid = 0;
  std::string mtkey;

 private:
  httplib::Client m_client;
};

// A connection to the game server.
class GameConnection {
 public:
  explicit GameConnection(int gamePort) : m_socket(s_io) {
    m_socket.connect({asio::ip::address_v4::loopback(), static_cast<uint16_t>(gamePort)});
    timeval timeout{3, 0};
    setsockopt(m_socket.native_handle(), SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
  }

  template <class Message>
  void send(const Message& message) {
    sendBytes(packetOf(message).value());
  }
  void send(GameCommand command) { sendBytes(emptyPacket(command)); }
  void sendBytes(const std::string& bytes) { asio::write(m_socket, asio::buffer(bytes)); }
  // Waits for the next message. Returns nullopt if the connection is closed, broken or silent.
  std::optional<ServerMsg> receive() {
    while (true) {
      if (auto packet = m_stream.next()) return readServerMessage(*packet);
      char bytes[4096];
      ssize_t size = recv(m_socket.native_handle(), bytes, sizeof bytes, 0);
      if (size <= 0 || m_stream.broken()) return std::nullopt;
      m_stream.feed({bytes, static_cast<size_t>(size)});
    }
  }
  // Whether nothing has arrived, not even the end of the connection.
  bool isSilent() {
    char byte = 0;
    return recv(m_socket.native_handle(), &byte, 1, MSG_PEEK | MSG_DONTWAIT) < 0;
  }
  template <class Message>
  Message expectMessage() {
    auto message = receive();
    if (message && message->template as<Message>()) return *message->template as<Message>();
    ADD_FAILURE() << "received " << (message ? commandName(message->command.value_or(0)) : "nothing");
    return {};
  }

 private:
  static inline asio::io_context s_io;
  asio::ip::tcp::socket m_socket;
  PacketStream m_stream;
};

// Both servers with an empty data folder and a clock that the test sets.
class ServerFixture : public testing::Test {
 protected:
  ServerFixture() {
    std::filesystem::remove_all(m_folder);
    std::filesystem::create_directories(m_folder);
  }
  ~ServerFixture() override {
    m_standin.reset();
    std::filesystem::remove_all(m_folder);
  }
  void start() {
    m_standin.reset();
    Standin::Options options{.data = m_folder, .clock = [this] { return m_now.load(); }, .isStepped = true};
    if (std::filesystem::exists(m_folder / "faults.json")) options.faults = m_folder / "faults.json";
    m_standin.emplace(options);
  }
  Device device() { return Device(m_standin->webPort()); }
  GameConnection connect() { return GameConnection(m_standin->gamePort()); }
  // Returns a connection of this device, logged in to the lobby.
  GameConnection connectAs(const Device& device) {
    GameConnection connection = connect();
    connection.send(client::Login{.uid = device.mid});
    connection.expectMessage<server::LoginSuccess>();
    return connection;
  }

  std::filesystem::path m_folder = scratchFolder("standin");
  std::atomic<int64_t> m_now = 1'700'000'000;
  std::optional<Standin> m_standin;
};
