#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Visits the fields that a message lists: reads them from a packet, writes them into one, or logs them.
//
//   void fields(Io& io) { io.i32("userId", userId).u8("card", card).bytes("cards", Io::I16, cards); }
//
// A number beyond the end of its packet is read as -1. A number too big for its field is written as the
// biggest that fits: coins never wrap. A list ends where its packet ends, whatever its count.
class Io {
 public:
  enum Width { U8 = 1, I16 = 2, I32 = 4, I64 = 8 };

  virtual ~Io() = default;

  template <class T>
  Io& u8(const char* name, T& value) {
    return number(name, value, U8);
  }
  template <class T>
  Io& i16(const char* name, T& value) {
    return number(name, value, I16);
  }
  template <class T>
  Io& i32(const char* name, T& value) {
    return number(name, value, I32);
  }
  template <class T>
  Io& i64(const char* name, T& value) {
    return number(name, value, I64);
  }

  // A text beyond the end of its packet is read as nullopt. The second function reads it as an empty text.
  Io& text(const char* name, std::optional<std::string>& value);
  Io& text(const char* name, std::string& value);
  // A text that no log may show.
  Io& secret(const char* name, std::string& value);

  // Lists. With a Width as `size`, the count is sent before the list. With a number, only the list is sent.
  template <class Size>
  Io& bytes(const char* name, Size size, std::vector<int>& values) {
    return list(name, size, values, [this](int& value) { u8("", value); });
  }
  template <class Size>
  Io& shorts(const char* name, Size size, std::vector<int>& values) {
    return list(name, size, values, [this](int& value) { i16("", value); });
  }
  template <class Size>
  Io& ints(const char* name, Size size, std::vector<int>& values) {
    return list(name, size, values, [this](int& value) { i32("", value); });
  }
  template <class Size>
  Io& texts(const char* name, Size size, std::vector<std::string>& values) {
    return list(name, size, values, [this](std::string& value) { text("", value); });
  }
  template <class Size, class Record>
  Io& records(const char* name, Size size, std::vector<Record>& values) {
    return list(name, size, values, [this](Record& value) { record("", value); });
  }
  // For records without a fields() of their own: `fields` lists their fields.
  template <class Size, class Record, class Fields>
  Io& records(const char* name, Size size, std::vector<Record>& values, Fields fields) {
    return list(name, size, values, [&](Record& value) {
      openRecord("");
      fields(value);
      close();
    });
  }
  // Lists of a fixed length, sent without a count.
  template <size_t size>
  Io& bytes(const char* name, std::array<int, size>& values) {
    openList(name);
    for (int& value : values) u8("", value);
    close();
    return *this;
  }
  template <class Record, size_t size>
  Io& records(const char* name, std::array<Record, size>& values) {
    openList(name);
    for (Record& value : values) record("", value);
    close();
    return *this;
  }
  template <class Record>
  Io& record(const char* name, Record& value) {
    openRecord(name);
    value.fields(*this);
    close();
    return *this;
  }
  template <class T, class Each>
  Io& list(const char* name, Width width, std::vector<T>& values, Each each) {
    return list(name, count(width, values), values, each);
  }
  template <class T, class Each>
  Io& list(const char* name, int count, std::vector<T>& values, Each each) {
    openList(name);
    if (reading()) values.clear();
    for (int i = 0; i < count && !atEnd(); ++i) {
      if (reading()) values.emplace_back();
      each(values[i]);
    }
    close();
    return *this;
  }

  // Reads or writes only the count of a list, so that the list can follow later.
  template <class T>
  int count(Width width, const std::vector<T>& values) {
    return onCount(width, static_cast<int>(values.size()));
  }

  virtual bool reading() const { return false; }

 protected:
  virtual void onNumber(const char* name, Width width, int64_t& value) = 0;
  virtual void onText(const char* name, std::optional<std::string>& value) = 0;
  virtual void onSecret(const char* name, std::optional<std::string>& value) { onText(name, value); }
  virtual int onCount(Width width, int size) = 0;
  virtual bool atEnd() const { return false; }
  virtual void openList(const char*) {}
  virtual void openRecord(const char*) {}
  virtual void close() {}

 private:
  template <class T>
  Io& number(const char* name, T& value, Width width) {
    int64_t wide = value;
    onNumber(name, width, wide);
    value = static_cast<T>(wide);
    return *this;
  }
  // nullopt is -1 on the wire.
  template <class T>
  Io& number(const char* name, std::optional<T>& value, Width width) {
    T plain = value.value_or(-1);
    number(name, plain, width);
    value = plain == -1 ? std::nullopt : std::optional<T>(plain);
    return *this;
  }
};

// A message that has no fields.
template <int number>
struct BareMessage {
  static constexpr int command = number;
  void fields(Io&) {}
};
