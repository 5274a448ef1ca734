#pragma once
#include <nlohmann/json.hpp>
#include <variant>

#include "wire/Packet.h"

using MessageJson = nlohmann::ordered_json;

// Lists a message's fields as JSON, by their names. Secrets that are not empty appear as "(hidden)".
class JsonWriter : public Io {
 public:
  MessageJson take() { return std::move(m_open.front()); }

 protected:
  void onNumber(const char* name, Width width, int64_t& value) override;
  void onText(const char* name, std::optional<std::string>& value) override;
  void onSecret(const char* name, std::optional<std::string>& value) override;
  int onCount(Width, int size) override { return size; }
  void openList(const char* name) override { open(name, MessageJson::array()); }
  void openRecord(const char* name) override { open(name, MessageJson::object()); }
  void close() override;

 private:
  void open(const char* name, MessageJson empty);
  void add(const std::string& name, MessageJson value);

  std::vector<MessageJson> m_open{MessageJson::object()};  // the message, and unfinished parts of it
  std::vector<std::string> m_names;
};

template <class Message>
MessageJson toJson(Message message) {
  JsonWriter writer;
  message.fields(writer);
  return writer.take();
}
template <class... Messages>
MessageJson toJson(const std::variant<std::monostate, Messages...>& record) {
  return std::visit(
      [](const auto& message) {
        if constexpr (std::is_same_v<decltype(message), const std::monostate&>)
          return MessageJson::object();
        else
          return toJson(message);
      },
      record);
}

// The fields of a server's packet as JSON.
MessageJson serverPacketToJson(const Packet& packet);
