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
  size_t maxReplyBytes = 4u << 20;
};

struct HttpReply {
  int error = 0;  // curl's error code, 0 for none
  int code = 0;   // the HTTP status
  std::string body;
};

// Whether the address begins with http:// or https://. HttpClient refuses all others.
bool isWebAddress(const std::string& url);

// Runs web requests in parallel. Their answers are reported by poll(), never inside start().
class HttpClient : public Single<HttpClient> {
 public:
  using ReplyCallback = std::function<void(const HttpReply&)>;

  HttpClient();
  ~HttpClient();

  int start(const HttpRequest& request, ReplyCallback callback);  // the request's id, from 1
  void abort(int id);                                             // reports an error in the next frame
  void ignoreReply(int id);                                       // the request goes on, but reports nothing

  bool busy() const;
  // Whether a request that began less than `withinMs` ago is still unanswered.
  bool hasNewRequest(int withinMs = 20) const;
  // Continues the requests for at most `waitMs` without reporting answers. Returns how many are unfinished.
  int performTransfers(int waitMs);
  // Waits for at most `waitMs` until something happens, then reports the finished requests.
  void poll(int waitMs);

 private:
  struct Transfer;
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
