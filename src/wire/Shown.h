#pragma once
#include <nlohmann/json.hpp>
#include <variant>

#include "wire/Packet.h"

using ShownMessage = nlohmann::ordered_json;

// Lists a message's fields as JSON, by their names. Secrets that are not empty appear as "(hidden)".
class FieldLister : public Io {
 public:
  ShownMessage take() { return std::move(m_open.front()); }

 protected:
  void onNumber(const char* name, Width width, int64_t& value) override;
  void onText(const char* name, std::optional<std::string>& value) override;
  void onSecret(const char* name, std::optional<std::string>& value) override;
  int onCount(Width, int size) override { return size; }
  void openList(const char* name) override { open(name, ShownMessage::array()); }
  void openRecord(const char* name) override { open(name, ShownMessage::object()); }
  void close() override;

 private:
  void open(const char* name, ShownMessage empty);
  void add(const std::string& name, ShownMessage value);

  std::vector<ShownMessage> m_open{ShownMessage::object()};  // the message, and unfinished parts of it
  std::vector<std::string> m_names;
};

template <class Message>
ShownMessage shown(Message message) {
  FieldLister lister;
  message.fields(lister);
  return lister.take();
}
template <class... Messages>
ShownMessage shown(const std::variant<std::monostate, Messages...>& record) {
  return std::visit(
      [](const auto& message) {
        if constexpr (std::is_same_v<decltype(message), const std::monostate&>)
          return ShownMessage::object();
        else
          return shown(message);
      },
      record);
}

// The fields of a server's packet as JSON.
ShownMessage shownServerPacket(const Packet& packet);
