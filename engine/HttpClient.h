#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Object.h"

struct HttpRequest {
  std::string url;
  bool post = true;
  std::string body;
  std::vector<std::string> headers;
  std::string agent;
  int connectMs = 10000, readMs = 10000;
  size_t longestAnswer = 4u << 20;
};

struct HttpAnswer {
  int error = 0;  // of the transport, 0 for none
  int code = 0;   // the HTTP status
  std::string body;
};

// The only addresses that a request goes to.
bool isWebAddress(const std::string& url);

// Web requests, side by side. Answers come between frames, never from inside start().
class HttpClient : public Single<HttpClient> {
 public:
  using Answered = std::function<void(const HttpAnswer&)>;

  HttpClient();
  ~HttpClient();

  int start(const HttpRequest& request, Answered answered);  // the request's id, from 1
  void abort(int id);                                        // it answers with an error, in the next frame
  void forget(int id);                                       // it goes on, and nobody hears of it

  bool busy() const;
  // Some request is so new that its server may not have noticed it yet.
  bool justAsked(int withinMs = 20) const;
  // Carries the requests on for at most so long, and reports nothing. How many are still not over.
  int carry(int waitMs);
  // Waits for at most so long for something to happen, then reports what has finished.
  void poll(int waitMs);

 private:
  struct Transfer;
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
