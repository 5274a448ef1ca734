#include "hub/LoginRequests.h"

#include "data/OwnAccount.h"
#include "engine/HttpClient.h"

namespace {
constexpr int kPatience = 3;  // frames after which the next request is sent even without an answer
}

void LoginRequests::send(Queue questions) {
  m_requests = std::move(questions);
  m_mid = ownAccount().mid;
  sendNext();
}

void LoginRequests::sendNext() {
  if (m_requests.empty() || m_mid != ownAccount().mid) return m_sendTimer.reset();
  const auto question = std::move(m_requests.front());
  m_requests.pop_front();
  question();
  m_sendTimer = callEachFrame(this, [this](int frames) {
    if (!HttpClient::getInstance().busy() || frames > kPatience) sendNext();
  });
}
