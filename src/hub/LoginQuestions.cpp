#include "hub/LoginQuestions.h"

#include "data/OwnAccount.h"
#include "engine/HttpClient.h"

namespace {
constexpr int kPatience = 3;  // frames after which the next request is sent even without an answer
}

void LoginQuestions::ask(Questions questions) {
  m_questions = std::move(questions);
  m_mid = ownAccount().mid;
  askNext();
}

void LoginQuestions::askNext() {
  if (m_questions.empty() || m_mid != ownAccount().mid) return m_asking.reset();
  const auto question = std::move(m_questions.front());
  m_questions.pop_front();
  question();
  m_asking = callEachFrame(this, [this](int frames) {
    if (!HttpClient::getInstance().busy() || frames > kPatience) askNext();
  });
}
