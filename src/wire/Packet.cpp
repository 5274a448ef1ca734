#include "wire/Packet.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

uint64_t bigEndian(std::string_view bytes) {
  uint64_t value = 0;
  for (unsigned char byte : bytes) value = value << 8 | byte;
  return value;
}

int64_t greatest(Io::Width width) {
  switch (width) {
    case Io::U8:
      return UINT8_MAX;
    case Io::I16:
      return INT16_MAX;
    case Io::I32:
      return INT32_MAX;
    default:
      return INT64_MAX;
  }
}

int64_t least(Io::Width width) {
  return width == Io::U8 ? 0 : -greatest(width) - 1;
}

// Replaces every broken byte sequence, so that code that shows or stores the text need not check it.
std::string validUtf8(std::string_view bytes) {
  using nlohmann::json;
  std::string quoted = json(bytes).dump(-1, ' ', false, json::error_handler_t::replace);
  return json::parse(quoted).get<std::string>();
}

}  // namespace

long packetLength(std::string_view bytes) {
  if (bytes.size() < kLengthSize) return 0;
  size_t length = bigEndian(bytes.substr(0, kLengthSize));
  bool isPossible = length >= kHeaderSize - kLengthSize && length <= kMaxPacketLength;
  return isPossible ? static_cast<long>(kLengthSize + length) : -1;
}

Packet readPacket(std::string_view bytes) {
  return {static_cast<int>(bigEndian(bytes.substr(kLengthSize, 2))), std::string(bytes.substr(kHeaderSize))};
}

std::optional<Packet> PacketStream::next() {
  long length = packetLength(rest());
  if (length <= 0 || rest().size() < static_cast<size_t>(length)) return std::nullopt;
  Packet packet = readPacket(rest().substr(0, length));
  m_read += length;
  if (m_read == m_bytes.size() || m_read > kMaxPacketLength) {
    m_bytes.erase(0, m_read);
    m_read = 0;
  }
  return packet;
}

PacketWriter::PacketWriter(int command) {
  put(0, kLengthSize);
  put(command, 2);
  put(kProtocalVersion, 1);
  put(kProtocalSubversion, 1);
  put(kDeviceTypeANDROID, 1);
}

std::optional<std::string> PacketWriter::finish() {
  size_t length = m_bytes.size() - kLengthSize;
  if (length > kMaxPacketLength) return std::nullopt;
  for (size_t i = 0; i < kLengthSize; ++i)
    m_bytes[i] = static_cast<char>(length >> 8 * (kLengthSize - 1 - i));
  return std::move(m_bytes);
}

void PacketWriter::put(int64_t value, int bytes) {
  while (bytes-- > 0) m_bytes += static_cast<char>(value >> 8 * bytes);
}

void PacketWriter::onNumber(const char*, Width width, int64_t& value) {
  put(std::clamp(value, least(width), greatest(width)), width);
}

void PacketWriter::onText(const char*, std::optional<std::string>& value) {
  put(value ? static_cast<int64_t>(value->size()) : 0, 4);
  if (value) m_bytes += *value;
}

int PacketWriter::onCount(Width width, int size) {
  int64_t count = std::min<int64_t>(size, greatest(width));
  put(count, width);
  return static_cast<int>(count);
}

void PacketReader::onNumber(const char*, Width width, int64_t& value) {
  if (m_fields.size() < static_cast<size_t>(width)) {
    m_fields = {};
    value = -1;
    return;
  }
  value = static_cast<int64_t>(bigEndian(m_fields.substr(0, width)));
  if (width != U8 && value > greatest(width)) value -= (greatest(width) + 1) * 2;
  m_fields.remove_prefix(width);
}

void PacketReader::onText(const char*, std::optional<std::string>& value) {
  int64_t size = 0;
  onNumber("", I32, size);
  if (size < 0 || static_cast<size_t>(size) > m_fields.size()) {
    m_fields = {};
    value.reset();
    return;
  }
  value = validUtf8(m_fields.substr(0, size));
  m_fields.remove_prefix(size);
}

int PacketReader::onCount(Width width, int) {
  int64_t count = 0;
  onNumber("", width, count);
  return static_cast<int>(std::max<int64_t>(count, 0));
}

std::string emptyPacket(int command) {
  return *PacketWriter(command).finish();
}
