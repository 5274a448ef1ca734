#include "standin/Log.h"

#include <chrono>
#include <stdexcept>

using OrderedJson = nlohmann::ordered_json;

namespace {

void hideSecrets(OrderedJson& told) {
  if (told.contains("idcard")) told["name"] = "(hidden)";  // his legal name
  // Login keys, device ids, identity numbers and postal addresses.
  for (const char* secret : {"mtkey", "sitemid", "imei", "macAddress", "vkey", "idcard", "remark"})
    if (told.contains(secret)) told[secret] = "(hidden)";
  if (told.is_structured())
    for (OrderedJson& part : told) hideSecrets(part);
}

}  // namespace

Log::Log(const std::filesystem::path& file) {
  if (file.empty()) return;
  m_stream.open(file, std::ios::app);
  if (!m_stream) throw std::runtime_error("cannot write " + file.string());
}

void Log::write(const std::string& from, const std::string& command, OrderedJson told) {
  if (!isOn()) return;
  hideSecrets(told);
  using namespace std::chrono;
  int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
  OrderedJson line = {{"at", now}, {"from", from}, {"command", command}, {"told", std::move(told)}};
  m_stream << line.dump(-1, ' ', false, OrderedJson::error_handler_t::replace) << std::endl;
}
