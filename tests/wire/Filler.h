#pragma once
#include <random>

#include "wire/Io.h"

// Fills a message with values that differ from seed to seed, so that every branch of its list of fields is
// taken.
class Filler : public Io {
 public:
  explicit Filler(unsigned seed) : m_random(seed) {}
  bool reading() const override { return true; }

 protected:
  void onNumber(const char*, Width width, int64_t& value) override {
    int64_t greatest = width == U8 ? 255 : INT64_MAX >> (64 - 8 * width);
    int64_t least = width == U8 ? 0 : -greatest - 1;
    int64_t values[] = {
        0, 1, 1, 2, 16, static_cast<int64_t>(m_random() % 14), width == U8 ? 41 : -5000, greatest, least};
    value = values[m_random() % std::size(values)];
  }
  void onText(const char*, std::optional<std::string>& value) override {
    const char* texts[] = {"", "小明 & \"+%\" 🀄", R"({"UID":"7","MONEY":"-12","VIP":"x"})", "127.0.0.1"};
    value = texts[m_random() % std::size(texts)];
  }
  int onCount(Width, int) override { return m_random() % 4; }

 private:
  std::mt19937 m_random;
};
