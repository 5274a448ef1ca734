#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

#include "wire/Io.h"

// How a packet lies on the wire. Numbers are big-endian.
//
//   length     32 bits, of all that follows this field
//   command    16 bits
//   version     8 bits
//   subversion  8 bits
//   device      8 bits
//   fields      without names; a text is a 32-bit count of bytes and UTF-8
constexpr int kProtocalVersion = 1;
constexpr int kProtocalSubversion = 1;
constexpr int kDeviceTypeANDROID = 1;
constexpr size_t kLengthSize = 4;
constexpr size_t kHeaderSize = 9;
constexpr size_t kMaxPacketLength = 1 << 20;

// A received packet.
struct Packet {
  int command = 0;
  std::string fields;
};

// How long the packet at the beginning of these bytes is, with its length field: 0 when that cannot be told
// yet, -1 when no packet is that long.
long packetLength(std::string_view bytes);
// A whole packet.
Packet readPacket(std::string_view bytes);

// Cuts a stream of bytes into packets, however the bytes arrive.
class PacketStream {
 public:
  void feed(std::string_view bytes) { m_bytes.append(bytes); }
  // The next whole packet, if it is there.
  std::optional<Packet> next();
  // True when what comes next is no packet. Nothing behind it can be understood.
  bool broken() const { return packetLength(rest()) < 0; }

 private:
  std::string_view rest() const { return std::string_view(m_bytes).substr(m_read); }

  std::string m_bytes;
  size_t m_read = 0;
};

class PacketWriter : public Io {
 public:
  explicit PacketWriter(int command);
  // The packet with its header, or nothing when it is longer than a packet may be.
  std::optional<std::string> finish();

 protected:
  void onNumber(const char* name, Width width, int64_t& value) override;
  void onText(const char* name, std::optional<std::string>& value) override;
  int onCount(Width width, int size) override;

 private:
  void put(int64_t value, int bytes);

  std::string m_bytes;
};

class PacketReader : public Io {
 public:
  // The fields must outlive the reader.
  explicit PacketReader(std::string_view fields) : m_fields(fields) {}
  bool reading() const override { return true; }

 protected:
  void onNumber(const char* name, Width width, int64_t& value) override;
  void onText(const char* name, std::optional<std::string>& value) override;
  int onCount(Width width, int size) override;
  bool atEnd() const override { return m_fields.empty(); }

 private:
  std::string_view m_fields;
};

// A struct that is said as a packet: it knows its command and lists its fields.
template <class T>
concept GameMessage = requires(T message, Io& io) {
  T::command;
  message.fields(io);
};

// A packet without fields, and one with the fields of a message.
std::string emptyPacket(int command);
template <GameMessage Message>
std::optional<std::string> packetOf(Message message) {
  PacketWriter writer(Message::command);
  message.fields(writer);
  return writer.finish();
}
