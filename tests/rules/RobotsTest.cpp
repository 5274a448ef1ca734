#include <gtest/gtest.h>

#include <random>
#include <set>

#include "rules/Robots.h"
#include "rules/SingleGameServer.h"

using namespace rules;

namespace {
TEST(Rules, RobotsIntroduceThemselvesAndChatUntilTheSecondHand) {
  std::minstd_rand random;
  const RandomInt randomInt = [&](int count) { return std::uniform_int_distribution(0, count - 1)(random); };
  server::LoginRoomSuccess login;
  int remarks = 0;
  int hands = 0;
  SingleGameServer server(
      seatRobots(randomInt), [&] { return generateCard(randomInt); },
      [&](const ServerRecord& record) {
        if (const auto* known = std::get_if<server::LoginRoomSuccess>(&record)) login = *known;
        remarks += std::holds_alternative<server::UserChat>(record) ||
                   std::holds_alternative<server::SendFace>(record);
        hands += std::holds_alternative<server::StopRoundRecord>(record);
      });
  server.create(0, randomInt);

  EXPECT_EQ(login.myMoney, 10000000);
  std::set<std::string> names;
  for (const auto& robot : login.playerInfo) {
    const Profile& profile = server.getPlayers()[robot.seatId - 1].profile;
    names.insert(profile.name);
    EXPECT_TRUE(profile.userMoney >= 1000000 && profile.userMoney <= 50000000) << profile.userMoney;
    EXPECT_EQ(robot.userinfo, "{\"money\":\"" + std::to_string(profile.userMoney) + "\",\"sex\":\"" +
                                  std::to_string(profile.sex) +
                                  "\",\"level\":\"100\",\"levelName\":\"初级士兵\",\"nickName\":\"" +
                                  profile.name + "\"}");
  }
  EXPECT_EQ(names.size(), 3u);

  for (Millis at : {18000, 36000, 54000}) {
    EXPECT_EQ(server.nextStepAt(), at);
    server.takeStep(at);
  }
  EXPECT_EQ(remarks, 3);

  Millis now = 54000;
  for (int hand = 1; hand <= 2; ++hand) {
    server.onMsgServerDeal(now, client::Ready{});
    server.onMsgServerDeal(now, client::RequestAi{1});
    remarks = 0;
    while (hands < hand) server.takeStep(now = *server.nextStepAt());
    EXPECT_EQ(remarks > 0, hand == 1);
  }
  EXPECT_FALSE(server.nextStepAt());
}
}  // namespace
