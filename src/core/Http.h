#pragma once

#include <memory>
#include <string>

#include "core/Constants.h"
#include "engine/Object.h"

enum HttpKind { kHttpPost = 1, kHttpGet = 2 };

// Carries web requests: the engine's own client on the desktop, the host application on the television.
class HttpTransport;

// One web request. Its event is called once, at the start of a frame. If the object is deleted before that,
// the answer is dropped, but the server still gets the request.
class Http {
 public:
  Http(HttpKind kind, const std::string& url);
  ~Http();
  Http(const Http&) = delete;
  Http& operator=(const Http&) = delete;

  void setTimeout(int connectMs, int readMs);
  void setAgent(const std::string& text);
  void addHeader(const std::string& line);
  void setData(const std::string& body);
  void execute();
  void abortRequest();

  // Valid once the request has finished.
  bool isAbort() const;
  int getResponseCode() const;
  std::string getResponse() const;
  int getError() const;  // the transport's error code, 0 for none

  void setEvent(const Object* owner, std::function<void(Http&)> func) { m_event = {owner, std::move(func)}; }

  // Called when the host application has written an answer into the request's dictionary.
  static void onHostReply();

 private:
  friend class HttpTransport;
  HttpTransport& m_transport;
  int m_requestID;
  Handler<void(Http&)> m_event;
};
