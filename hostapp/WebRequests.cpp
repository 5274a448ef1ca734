#include "hostapp/WebRequests.h"

#include "core/Dict.h"
#include "engine/HttpClient.h"

namespace {
constexpr int kFinished = 3;

Dict dictOf(int id) {
  return Dict("http_request_" + std::to_string(id));
}
}  // namespace

WebRequests::~WebRequests() {
  for (const auto& [id, transfer] : m_running) HttpClient::getInstance().ignoreReply(transfer);
}

void WebRequests::execute(int id) {
  const Dict asked = dictOf(id);
  HttpRequest request;
  request.url = asked.getString("url");
  request.body = asked.getString("data");
  request.post = !request.body.empty();
  request.connectMs = request.readMs = int(asked.getInt("timeout", request.connectMs));
  m_running[id] = HttpClient::getInstance().start(request, [this, id](const HttpReply& answer) {
    m_running.erase(id);
    Dict reply = dictOf(id);
    reply.setInt("error", answer.error);
    reply.setInt("code", answer.code);
    reply.setString("ret", answer.body);
    reply.setInt("step", kFinished);
    Dict("http_response").setInt("id", id);
    m_onReply();
  });
}

void WebRequests::poll() {
  for (const auto& [id, transfer] : m_running)
    if (dictOf(id).getInt("abort") == 1) HttpClient::getInstance().abort(transfer);
}
