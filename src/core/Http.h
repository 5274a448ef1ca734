#pragma once

#include <memory>
#include <string>

#include "core/Constants.h"
#include "engine/Object.h"

enum HttpKind { kHttpPost = 1, kHttpGet = 2 };

// Carries web requests: the engine's own client on the desktop, the host application on the television.
class HttpTransport;

// One web request. Its answer comes once, between frames. Whoever lets go of a request hears nothing of it
// any more, but the server still gets it.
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

  // Of a finished request.
  bool isAbort() const;
  int getResponseCode() const;
  std::string getResponse() const;
  int getError() const;  // of the transport, 0 for none

  void setEvent(const Object* owner, std::function<void(Http&)> func) { m_event = {owner, std::move(func)}; }

  // The host application has written an answer into its dictionary.
  static void hostAnswered();

 private:
  friend class HttpTransport;
  HttpTransport& m_transport;
  int m_requestID;
  Handler<void(Http&)> m_event;
};
