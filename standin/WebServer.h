#pragma once
#include <httplib.h>

#include <asio.hpp>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <set>
#include <thread>

#include "standin/Faults.h"
#include "standin/Log.h"
#include "standin/WebApi.h"

// Receives requests on the loopback address, checks their signatures and passes them to the web API. It
// answers them on `io`, which must run for as long as the server exists.
class WebServer {
 public:
  // Port 0 means any free one. Throws std::runtime_error when the port is taken. If isStepped, delayed
  // answers wait for pass(), not for real time.
  WebServer(asio::io_context& io, int port, WebApi& api, Faults& faults, Log& log, bool isStepped);
  ~WebServer();

  int port() const { return m_port; }
  // For picture paths such as "house/0.png".
  std::string pictureBaseUrl() const;
  // Returns when all requests are answered except those that a fault holds back, or after kReplyTimeout.
  void waitForReplies();
  // The number of requests that a fault holds back just now.
  int heldRequests();
  void pass(double ms);

 private:
  class OrderedTaskQueue;
  void listen(int port);
  void answer(const httplib::Request& request, httplib::Response& response);
  void waitForTurn();
  void endTurn();
  void wait(double seconds);
  void keepSilent();
  void addActiveRequests(int more);
  template <class Work>
  auto onIo(Work work) {
    return asio::post(m_io, asio::use_future(std::move(work))).get();
  }

  asio::io_context& m_io;
  WebApi& m_api;
  Faults& m_faults;
  Log& m_log;
  httplib::Server m_server;
  int m_port = 0, m_listenSocket = -1;
  std::thread m_thread;
  std::atomic<bool> m_hasEnded = false;

  std::mutex m_mutex;
  std::condition_variable m_holdEnd;
  bool m_isClosing = false;
  int m_silencedRequests = 0;           // requests left without an answer since the start
  int m_activeRequests = 0;             // requests that are going to be answered
  std::optional<double> m_steppedTime;  // milliseconds
  std::multiset<double> m_dues;         // when each request that is held back will be answered
  std::condition_variable m_workDone;
  std::condition_variable m_nextTurn;
  std::set<int> m_pendingTurns;  // numbers of the requests that have arrived and whose turn is not over
};
