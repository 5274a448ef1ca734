#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Object.h"

// A connection for packets. The listener is called at the start of a frame, never inside a call to the link.
class TcpLink {
 public:
  enum class Event {
    Connected,
    ConnectFailed,  // could not connect, or the connection was lost
    Packet,
  };
  using Listener = std::function<void(Event, std::string_view packet)>;
  // Returns the length of the packet at the beginning of these bytes: 0 when more bytes are needed to tell,
  // -1 if they are not a packet; the connection is then closed.
  using PacketLengthCallback = std::function<long(std::string_view bytes)>;

  TcpLink(PacketLengthCallback framing, Listener listener);
  ~TcpLink();
  TcpLink(const TcpLink&) = delete;
  TcpLink& operator=(const TcpLink&) = delete;

  // Closes the previous connection, then looks up the host and connects without blocking.
  void open(const std::string& host, int port);
  // Packets that were sent before still go out. The listener is not called again until open().
  void close();
  bool isOpen() const;
  // Without a connection, the packet is dropped with one line in the log.
  void send(std::string_view packet);

  // Called once a frame, for all links. `awaitsReplies`: gives the servers some time to answer.
  static void pollAll(bool awaitsReplies);
  // Whether a link is connecting, or has sent something since the last pollAll().
  static bool isAnyBusy();

 private:
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
