#pragma once
#include <type_traits>
#include <variant>

#include "wire/Packet.h"

// Reads a packet into the struct for its command. Returns std::monostate if `Data` has no such struct.
template <class Data>
struct RecordReader;

template <class... Records>
struct RecordReader<std::variant<std::monostate, Records...>> {
  using Data = std::variant<std::monostate, Records...>;

  static Data read(const Packet& packet) {
    Data data;
    (readAs<Records>(packet, data) || ...);
    return data;
  }

 private:
  template <class Record>
  static bool readAs(const Packet& packet, Data& data) {
    if (packet.command != Record::command) return false;
    PacketReader reader(packet.fields);
    data.template emplace<Record>().fields(reader);
    return true;
  }
};
