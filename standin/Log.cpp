#include "standin/Log.h"

#include <chrono>
#include <stdexcept>

using OrderedJson = nlohmann::ordered_json;

namespace {

void hideSecrets(OrderedJson& content) {
  if (content.contains("idcard")) content["name"] = "(hidden)";  // his legal name
  // Login keys, device ids, identity numbers and postal addresses.
  for (const char* secret : {"mtkey", "sitemid", "imei", "macAddress", "vkey", "idcard", "remark"})
    if (content.contains(secret)) content[secret] = "(hidden)";
  if (content.is_structured())
    for (OrderedJson& part : content) hideSecrets(part);
}

}  // namespace

Log::Log(const std::filesystem::path& file) {
  if (file.empty()) return;
  m_stream.open(file, std::ios::app);
  if (!m_stream) throw std::runtime_error("cannot write " + file.string());
}

void Log::write(const std::string& from, const std::string& command, OrderedJson content) {
  if (!isOn()) return;
  hideSecrets(content);
  using namespace std::chrono;
  int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
  OrderedJson line = {{"at", now}, {"from", from}, {"command", command}, {"told", std::move(content)}};
  m_stream << line.dump(-1, ' ', false, OrderedJson::error_handler_t::replace) << std::endl;
}
