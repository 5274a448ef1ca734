#pragma once

#include <algorithm>
#include <any>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "net/HeartBeat.h"
#include "wire/Packet.h"

class GameSocket;

// Readers, writers and processors form a GameSocket's chains. Derived classes fill their maps. A reader
// returns a packet's content as a std::any of the type that the processors expect, or an empty one.
class SocketReader : public Object {
 public:
  std::any readPacket(int cmd, Io& io) const;

 protected:
  std::map<int, std::function<std::any(Io&)>> m_severCmdFunMap;
};

class SocketWriter : public Object {
 public:
  bool writePacket(int cmd, Io& io, const std::any& info) const;  // false for a command that it does not know

 protected:
  std::map<int, std::function<void(Io&, const std::any& info)>> m_clientCmdFunMap;
};

class SocketProcesser : public Object {
 public:
  // Returns nullopt only for an unknown command. The result of a processed packet may be an empty std::any.
  std::optional<std::any> onReceivePacket(int cmd, const std::any& info) const;
  // Called with the result of a kCommon processor (see Scope). Returns false for an unknown command.
  bool onCommonCmd(int cmd, const std::any& result) const;
  void setSocketManager(GameSocket& socket);

 protected:
  std::map<int, std::function<std::any(const std::any& info)>> m_severCmdEventFuncMap;
  std::map<int, std::function<void(const std::any& result)>> m_commonCmdHandlerFuncMap;
  Ref<GameSocket> m_socket;
};

// A base for connections: messages go out through a chain of writers, packets come in through chains of
// readers and processors, and a heartbeat finds out when the server has gone silent.
class GameSocket : public Object {
 public:
  explicit GameSocket(const std::string& socketType);

  void openSocket(const std::string& ip, int port);  // does nothing while it is open
  void closeSocketSync();
  void closeSocketAsync();  // it counts as open until onSocketClosed
  bool isSocketOpen() const { return m_isSocketOpen; }
  // A command that no writer knows is sent without fields. Returns false if the message is too long.
  bool sendMsg(int cmd, const std::any& info = {});

  // Interval and command take effect at the next connection. But the time for an answer, three quarters of
  // the interval, changes at the next heartbeat. Without a command there is no heartbeat.
  void setHeartBeatInterval(double milliSecond);
  void setHeartBeatCmd(int cmd) { m_heartBeatCmd = cmd; }
  void setReconnectParam(int times, double interval) { m_socket->setReconnectParam(times, interval); }

  // In a chain, the member added last is tried first, and all kOwn members before the kCommon ones, which
  // other connections may share. A chain does not own its members, and skips closed ones.
  enum Scope { kOwn, kCommon };
  void addSocketReader(SocketReader& reader, Scope scope = kOwn) { add(m_readers[scope], reader); }
  void addSocketWriter(SocketWriter& writer, Scope scope = kOwn) { add(m_writers[scope], writer); }
  void addSocketProcesser(SocketProcesser& processer, Scope scope = kOwn);
  void removeSocketReader(SocketReader& reader, Scope scope = kOwn) { std::erase(m_readers[scope], &reader); }
  void removeSocketWriter(SocketWriter& writer, Scope scope = kOwn) { std::erase(m_writers[scope], &writer); }
  void removeSocketProcesser(SocketProcesser& processer, Scope scope = kOwn) {
    std::erase(m_processers[scope], &processer);
  }

 protected:
  void onClose() override;

  // A derived class that overrides one of these must call its base's version.
  virtual void onReceivePacket(int cmd, const std::any& info);
  virtual void onSocketConnected();
  virtual void onSocketReconnecting() {}
  virtual void onSocketConnectivity() {}
  virtual void onSocketConnectFailed() { m_isSocketOpen = false; }
  virtual void onSocketClosed() { m_isSocketOpen = false; }
  // Called if nothing arrives in time after a heartbeat. The derived class decides whether to close.
  virtual void onTimeout() { m_isSocketOpen = false; }

 private:
  template <class T>
  using Chain = std::vector<Ref<T>>;
  template <class T>
  static void add(Chain<T>& chain, T& member) {
    if (std::find(chain.begin(), chain.end(), &member) == chain.end()) chain.insert(chain.begin(), &member);
  }

  void onSocketEvent(SocketEvent event, std::string_view packet);
  void receive(const Packet& packet);
  void startHeartBeat();
  void stopHeartBeat() { m_heartBeat.reset(); }

  std::optional<Socket> m_socket;  // emptied by onClose(), since only one Socket of each type may exist
  bool m_isSocketOpen = false;
  Chain<SocketReader> m_readers[2];  // by Scope
  Chain<SocketWriter> m_writers[2];
  Chain<SocketProcesser> m_processers[2];

  double m_heartBeatInterval = 10000;
  std::optional<int> m_heartBeatCmd;
  Own<HeartBeat> m_heartBeat;
};
