#pragma once
#include <type_traits>
#include <variant>

#include "wire/Packet.h"

// The record, of those that `Data` can hold, that belongs to the packet's command; std::monostate if there is
// none.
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
