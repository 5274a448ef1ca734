#include "hub/LoginRequests.h"

#include "data/OwnAccount.h"
#include "engine/HttpClient.h"

namespace {
constexpr int kMaxFrames = 3;  // frames after which the next request is sent even without an answer
}

void LoginRequests::send(Queue requests) {
  m_requests = std::move(requests);
  m_mid = ownAccount().mid;
  sendNext();
}

void LoginRequests::sendNext() {
  if (m_requests.empty() || m_mid != ownAccount().mid) return m_sendTimer.reset();
  const auto request = std::move(m_requests.front());
  m_requests.pop_front();
  request();
  m_sendTimer = callEachFrame(this, [this](int frames) {
    if (!HttpClient::getInstance().busy() || frames > kMaxFrames) sendNext();
  });
}
