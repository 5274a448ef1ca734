#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

#include "wire/Io.h"

// The layout of a packet. Numbers are big-endian.
//
//   length     32 bits: how many bytes follow this field
//   command    16 bits
//   version     8 bits
//   subversion  8 bits
//   device      8 bits
//   fields      without names; a text is a 32-bit count of bytes, then UTF-8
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

// Returns the length of the packet at the beginning of `bytes`, including its length field: 0 while too few
// bytes are there to tell, -1 when no packet can have that length.
long packetLength(std::string_view bytes);
// `bytes` must be exactly one packet.
Packet readPacket(std::string_view bytes);

// Cuts a stream of bytes into packets, however the bytes arrive.
class PacketStream {
 public:
  void feed(std::string_view bytes) { m_bytes.append(bytes); }
  // The next whole packet, if it is there.
  std::optional<Packet> next();
  // True when the next bytes are no packet. Then nothing after them can be read either.
  bool broken() const { return packetLength(rest()) < 0; }

 private:
  std::string_view rest() const { return std::string_view(m_bytes).substr(m_read); }

  std::string m_bytes;
  size_t m_read = 0;
};

class PacketWriter : public Io {
 public:
  explicit PacketWriter(int command);
  // Returns the packet with its header, or nullopt when it is longer than a packet may be.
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

// A struct that can be sent as a packet: it has a command and lists its fields.
template <class T>
concept GameMessage = requires(T message, Io& io) {
  T::command;
  message.fields(io);
};

// emptyPacket() makes a packet without fields, packetOf() makes one with the fields of a message.
std::string emptyPacket(int command);
template <GameMessage Message>
std::optional<std::string> packetOf(Message message) {
  PacketWriter writer(Message::command);
  message.fields(writer);
  return writer.finish();
}
