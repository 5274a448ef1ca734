#include <gtest/gtest.h>

#include "wire/WebRequest.h"

using nlohmann::json;

TEST(WebRequest, joinsMembersInOrder) {
  struct {
    json value;
    const char* key;
    const char* join;
  } cases[] = {
      {{{"mid", 12}, {"username", "user_12"}}, "", "Kmid=KT12username=KTuser12"},
      {{{"param", {{"lastTime", 1}}}, {"mid", 5}}, "", "Kmid=KT5param=KlastTime=KT1"},
      {{{"mid", 5}, {"param", {{"act", "gif"}}}}, "key_1", "Kmid=KTkey_15param=Kact=KTkey_1gif"},
      {{{"a", true}, {"c", "-"}, {"d", 0.5}, {"none", nullptr}}, "", "Ka=Kc=KTd=KT05"},
      {{{"a", "小明 & co"}, {"B_b", json::object()}}, "k", "KB_b=Ka=KTkco"},
      {{10, -20, 1e15, 99999999999999}, "", "K1=KT102=KT203=KT1e154=KT99999999999999"},
      {nullptr, "k", "K"},
  };
  for (const auto& it : cases) EXPECT_EQ(Joins(it.value, it.key), it.join);
}

TEST(WebRequest, signsWithTheLoginKey) {
  json request = {{"mid", 5}, {"mtkey", "k1"}, {"param", {{"name", "a&b"}}}};
  sign(request);
  EXPECT_EQ(request["sig"], "1844E1087325D9AC9EEB1B3EDF0FDC50");
  EXPECT_TRUE(isSigned(request));
  request["mid"] = 6;
  EXPECT_FALSE(isSigned(request));
  request.erase("sig");
  EXPECT_FALSE(isSigned(request));
  EXPECT_FALSE(isSigned({{"mtkey", 5}, {"sig", "x"}}));
}

TEST(WebRequest, carriesEveryNameWhole) {
  json request = {{"nick", "a&b=c+d %41\\\"&\" 🀄"}, {"big", 1e20}, {"mtkey", ""}};
  sign(request);
  std::string body = requestBody(request);
  EXPECT_EQ(body.find_first_of("&+%"), std::string::npos);
  EXPECT_EQ(readRequestBody(body), request);
  EXPECT_TRUE(isSigned(readRequestBody(body).value()));

  EXPECT_EQ(readRequestBody("api=%7B%22a%22%3A%22%26+b%22%7D"), json({{"a", "& b"}}));
  for (std::string nonsense : {"", "api=", "api=[1]", "x={}", "api={\"a\":", "api=%7"})
    EXPECT_EQ(readRequestBody(nonsense), std::nullopt) << nonsense;
  EXPECT_EQ(readRequestBody("api={\"a\":" + std::string(100000, '[')), std::nullopt);
  EXPECT_EQ(readRequestBody("api={\"a\":" + std::string(50, '[') + std::string(50, ']') + "}"), std::nullopt);
}
