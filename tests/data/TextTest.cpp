#include <gtest/gtest.h>

#include "data/Texts.h"

TEST(Texts, coinsAreShortOnLabels) {
  const struct {
    std::int64_t value;
    bool units;
    const char* shown;
  } cases[] = {
      {0, true, "0"},
      {1500, true, "1,500"},
      {999999, true, "999,999"},
      {1001000, true, "100.1万"},
      {1000500, true, "100.1万"},
      {1050000, true, "105万"},
      {1299500, true, "130.0万"},
      {1234567, true, "123.5万"},
      {-2500000, true, "-250万"},
      {123456789, true, "1.3亿"},
      {150000000, true, "1.5亿"},
      {1234567, false, "1,234,567"},
      {-1000, false, "-1,000"},
  };
  for (const auto& it : cases)
    EXPECT_EQ(trunNumberIntoThreeOneFormWithInt(it.value, it.units), it.shown) << it.value;
}

TEST(Texts, namesAreCutByTheirWidth) {
  const struct {
    const char* name;
    int width;
    bool dots;
    const char* shown;
  } cases[] = {
      {"abcdefghij", 8, true, "abcdef.."},
      {"abcdefghij", 8, false, "abcdefgh"},
      {"abcdefgh", 8, true, "abcdefgh"},
      {"四川麻将好", 8, true, "四川麻.."},
      {"四川麻将", 8, true, "四川麻将"},
      {"a四川", 4, false, "a四川"},
      {"", 8, true, ""},
  };
  for (const auto& it : cases)
    EXPECT_EQ(stringFormatWithString(it.name, it.width, it.dots), it.shown) << it.name;
  EXPECT_EQ(std::pair(getStringLen(""), getStringLen("a川")), std::pair(0, 4));
}

TEST(Texts, piecesOfATextKeepTheirPlaces) {
  using Pieces = std::vector<std::string>;
  EXPECT_EQ(publ_stringSplit("10.0.0.1:7000", ':'), (Pieces{"10.0.0.1", "7000"}));
  EXPECT_EQ(publ_stringSplit("a::", ':'), (Pieces{"a", "", ""}));
  EXPECT_EQ(publ_stringSplit("", ':'), Pieces{""});
  EXPECT_EQ(publ_trim("\t 四川 麻将\r\n"), "四川 麻将");
  EXPECT_EQ(publ_trim(" \n"), "");
}

TEST(Texts, februaryFollowsTheLeapYears) {
  for (const auto& [year, days] : {std::pair{1900, 28}, {2000, 29}, {2024, 29}, {2026, 28}})
    EXPECT_EQ(publ_getMaxDaysInMonth(year, 2), days) << year;
}
