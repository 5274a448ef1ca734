#include "rewards/Tasks.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "data/OwnAccount.h"
#include "data/Texts.h"

namespace {
Task taskOf(const JsonNode& state, const JsonNode& contents) {
  Task task{.taskId = GetIntFromJsonTable(state, "id"),
            .status = GetIntFromJsonTable(state, "status"),
            .process = GetIntFromJsonTable(state, "process", -1),
            .reward = GetIntFromJsonTable(state, "reward")};
  const std::string id = std::to_string(task.taskId);
  const JsonNode content = contents["list"][id];
  if (!content.isPresent()) return task;
  task.goal = GetIntFromJsonTable(content, "goal", -1);
  task.jump = GetIntFromJsonTable(content, "jump", Task::kLobby);
  if (task.reward == 0) task.reward = GetIntFromJsonTable(content, "reward");
  task.taskName = GetStrFromJsonTable(content, "type_name");
  task.desc = GetStrFromJsonTable(content, "desc");
  if (const std::string prefix = GetStrFromJsonTable(contents, "img_prefix"); !prefix.empty())
    task.img = prefix + id + ".png";
  return task;
}

// Returns the entries in order. The server sends an array, or an object with numbers as keys.
std::vector<JsonNode> inOrder(const JsonNode& entries) {
  std::vector<JsonNode> ordered;
  if (entries.isArray()) {
    entries.each([&](const std::string&, const JsonNode& entry) { ordered.push_back(entry); });
  } else {
    for (const auto& [key, entry] : pairsByKeys(entries)) ordered.push_back(entry);
  }
  return ordered;
}
}  // namespace

double Task::doneShare() const {
  return goal > 0 ? std::clamp(double(process) / goal, 0.0, 1.0) : isFinished();
}

std::string Task::progress(const std::string& between) const {
  const auto figure = [](long long count) {
    return count < 100'000 ? std::to_string(count) : trunNumberIntoThreeOneFormWithInt(count, true);
  };
  return figure(process) + between + figure(goal);
}

// With a "time" of 0 or 1 the server sends the contents of the tasks too.
nlohmann::json Tasks::request() const {
  return {{"mid", ownAccount().mid}, {"time", m_noneCame ? 1 : m_contents.time()}};
}

std::vector<Task> Tasks::read(const JsonNode& reply) {
  if (reply["time"].isPresent()) m_contents.store(reply);
  std::vector<Task> tasks;
  for (const JsonNode& state : inOrder(reply["user_task"])) tasks.push_back(taskOf(state, m_contents.get()));
  m_noneCame = tasks.empty();
  const auto isUnknown = [&](const Task& task) {
    return !m_contents.get()["list"][std::to_string(task.taskId)].isPresent();
  };
  if (m_noneCame || std::ranges::any_of(tasks, isUnknown)) m_contents.store({});
  return tasks;
}
