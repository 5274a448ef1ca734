#include <fstream>

#include "Servers.h"

using GameServerTest = Servers;

TEST_F(GameServerTest, leadsAPlayerToATable) {
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameLine line = this->line();
  line.say(HALL_CLIENT_COMMAND_SYNC);
  EXPECT_EQ(line.hear()->command, HALL_SERVER_COMMAND_SYNC);
  line.say(client::JoinGame2{.level = 2});
  EXPECT_FALSE(line.hearA<server::JoinGame2>().table.isKnown()) << "nobody has logged in yet";
  line.say(client::Login{.uid = 77});
  EXPECT_FALSE(line.hearA<server::LoginErr>().msg.empty());
  line.say(client::Login{.uid = device.mid});
  EXPECT_EQ(line.hearA<server::LoginSuccess>().isInGame, 0);

  line.say(client::JoinGame2{.level = 6, .money = 1 << 30});
  EXPECT_FALSE(line.hearA<server::JoinGame2>().table.isKnown()) << "the coins that count are the server's";
  line.say(client::JoinGame2{.level = 2});
  RoomAddr table = line.hearA<server::JoinGame2>().table;
  ASSERT_TRUE(table.isKnown());
  EXPECT_EQ(table.port, m_standin->gamePort());
  line.say(client::RoomLeverNum{{1, 2}});
  EXPECT_EQ(line.hearA<server::RoomLeverNum>().levels.at(1).onlineCount, 11);

  client::LoginRoom login{.roomid = table.roomId, .mid = device.mid, .key = "wrong", .userInfo = "{}"};
  line.say(login);
  EXPECT_EQ(line.hearA<server::LoginRoomErr>().errType, server::LoginRoomErr::kERROR_MTKEY);
  login.key = device.mtkey;
  line.say(login);
  auto seated = line.hearA<server::LoginRoomSuccess>();
  EXPECT_EQ(seated.playerInfo.size(), 3u);
  EXPECT_EQ(seated.myMoney, Account{}.money);
  for (const auto& other : seated.playerInfo)
    EXPECT_EQ(Json::parse(other.userinfo)["winCount"],
              device.ask("requestDetailFriendInform", {{"search_mid", other.userId}})["info"]["wintimes"]);
  EXPECT_EQ(line.hearA<server::LevelAndName>().changname, "初级场");
  line.say(CLIENT_COMMAND_READY);
  EXPECT_EQ(line.hearA<server::UserReady>().mid, device.mid);
  m_standin->pass(2000);
  for (int i = 0; i < 3; ++i) line.hearA<server::UserReady>();
  line.hearA<server::ReadyStart>();
  line.say(CLIENT_COMMAND_LOGOUT);
  EXPECT_EQ(line.hear()->command, SERVER_COMMAND_LOGOUT_SUCCESS);
}

TEST_F(GameServerTest, keepsOneLineForEachPlayer) {
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameLine first = line(), second = line();
  for (GameLine* it : {&first, &second}) {
    it->say(client::Login{.uid = device.mid});
    it->hearA<server::LoginSuccess>();
  }
  EXPECT_EQ(first.hear()->command, HALL_SERVER_COMMAND_KICK_OUT);
  EXPECT_FALSE(first.hear());
  second.sayBytes("\xff\xff\xff\xff nonsense");
  EXPECT_FALSE(second.hear());
}

TEST_F(GameServerTest, misbehavesOnRequest) {
  auto ask = [this](const char* faults) { std::ofstream(m_folder / "faults.json") << faults; };
  ask(R"([{"command": "HALL_CLIENT_COMMAND_SYNC", "fault": "silence", "times": 1},
          {"command": "HALL_CLIENT_COMMAND_SYNC", "fault": "delay", "seconds": 0.2, "times": 20},
          {"command": "HALL_CLIENT_COMMAND_LOGIN", "fault": "refuse", "times": 1},
          {"command": "HALL_CLIENT_COMMAND_LOGIN", "fault": "cut", "times": 1},
          {"command": "HALL_CLIENT_COMMAND_LOGIN", "fault": "length"},
          {"command": "getUserInfo", "fault": "refuse", "times": 1},
          {"command": "getUserInfo", "fault": "cut"},
          {"command": "CLIENT_COMMAND_LOGOUT", "fault": "drop"}])");
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameLine line = this->line();
  line.say(HALL_CLIENT_COMMAND_SYNC);
  for (int i = 0; i < 20; ++i) line.say(HALL_CLIENT_COMMAND_SYNC);
  m_standin->answerPackets();
  m_standin->pass(199);
  EXPECT_TRUE(line.isSilent());
  m_standin->pass(1);
  for (int i = 0; i < 20; ++i) EXPECT_EQ(line.hear()->command, HALL_SERVER_COMMAND_SYNC);
  client::Login login{.uid = device.mid};
  line.say(login);
  line.hearA<server::LoginErr>();
  line.say(login);
  EXPECT_EQ(line.hearA<server::LoginSuccess>().isInGame, -1);
  line.say(login);
  line.say(CLIENT_COMMAND_LOGOUT);
  EXPECT_FALSE(line.hear());

  EXPECT_EQ(device.ask("getUserInfo")["status"], 0);
  EXPECT_TRUE(device.ask("getUserInfo").is_null());
  ask("[]");
  std::filesystem::last_write_time(m_folder / "faults.json", std::filesystem::file_time_type::clock::now());
  EXPECT_EQ(device.money(), Account{}.money);
}

TEST_F(GameServerTest, misbehavesUnaskedAndSavesAHandThatNobodySaw) {
  std::ofstream(m_folder / "faults.json") << R"([
      {"command": "SERVER_BROADCAST_USER_READY", "fault": "silence"},
      {"command": "SERVER_BROADCAST_READY_START", "fault": "delay", "seconds": 5},
      {"command": "SERVER_COMMAND_DEAL_CARD", "fault": "cut"},
      {"command": "SERVER_BROADCAST_STOP_ROUND2", "fault": "drop"}])";
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameLine line = lineOf(device);
  line.say(client::JoinGame2{.level = 1});
  line.say(client::LoginRoom{line.hearA<server::JoinGame2>().table.roomId, device.mid, device.mtkey});
  line.hearA<server::LoginRoomSuccess>();
  line.hearA<server::LevelAndName>();
  m_standin->stackWall({0x29, 0x29, 0x29});
  line.say(client::Ready{});
  m_standin->answerPackets();
  for (int ms : {2000, 4000}) m_standin->pass(ms);
  EXPECT_TRUE(line.isSilent());
  m_standin->pass(1000);
  line.hearA<server::ReadyStart>();
  const auto deal = line.hearA<server::DealCard>();
  EXPECT_EQ(deal.cardList.at(2), 0x29);
  EXPECT_LT(deal.cardList.size(), 13u);

  m_standin->pass(600000);
  while (const auto message = line.hear()) EXPECT_NE(message->command, SERVER_BROADCAST_STOP_ROUND2);
  const Account saved = Accounts(m_folder / "accounts.json").at(device.mid);
  EXPECT_EQ(saved.handsToday, 1);
  EXPECT_EQ(saved.money, m_standin->coinsOf(device.mid));

  GameLine again = lineOf(device);
  m_standin->cutLine(device.mid);
  EXPECT_FALSE(again.isSilent() || again.hear());
}

TEST_F(GameServerTest, lateMessagesComeInTheirOwnTime) {
  std::ofstream(m_folder / "faults.json") << R"([
      {"command": "HALL_SERVER_UPDATE_INFO", "fault": "delay", "seconds": 3, "times": 1},
      {"command": "HALL_SERVER_UPDATE_INFO", "fault": "delay", "seconds": 1}])";
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameLine line = lineOf(device);
  const struct {
    int ms;  // since the previous step
    std::vector<int> told;
  } steps[] = {{0, {}}, {1000, {}}, {1900, {}}, {100, {0, 1}}, {900, {2}}, {100, {3}}, {900, {4}}};
  for (int coins = 0; const auto& [ms, told] : steps) {
    m_standin->pass(ms);
    for (const int earlier : told) EXPECT_EQ(line.hearA<server::UpdateInfo>().money, earlier);
    EXPECT_TRUE(line.isSilent()) << coins;
    m_standin->setCoins(device.mid, coins++);
  }
}

TEST_F(GameServerTest, aLateLoginOfWhoHasGoneEndsNoOtherLine) {
  std::ofstream(m_folder / "faults.json") << R"([
      {"command": "HALL_CLIENT_COMMAND_LOGIN", "fault": "delay", "seconds": 0.2},
      {"command": "HALL_SERVER_UPDATE_INFO", "fault": "delay", "seconds": 0.3}])";
  m_standin.emplace(Standin::Options{.data = m_folder, .faults = m_folder / "faults.json"});
  Device device = this->device();
  device.logIn("TV_1");
  GameLine line = lineOf(device);
  const auto tellsLate = [&](int coins) {
    m_standin->setCoins(device.mid, coins);
    EXPECT_EQ(line.hearA<server::UpdateInfo>().money, coins) << "nothing else wakes the server";
  };
  tellsLate(1);
  {
    GameLine gone = this->line();
    gone.say(client::Login{.uid = device.mid});
    gone.say(HALL_CLIENT_COMMAND_SYNC);
  }
  tellsLate(2);
  line.say(HALL_CLIENT_COMMAND_SYNC);
  EXPECT_EQ(line.hear()->command, HALL_SERVER_COMMAND_SYNC);
}

TEST_F(GameServerTest, holdsAThousandPlayers) {
  constexpr int kPlayers = 1000;
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
  std::vector<int> mids;
  Accounts accounts(m_folder / "accounts.json");
  for (int i = 0; i < kPlayers; ++i) mids.push_back(accounts.ofDevice("TV_" + std::to_string(i), "牌友").mid);
  accounts.save();
  start();
  std::vector<GameLine> lines;
  for (int i = 0; i < kPlayers; ++i) lines.push_back(line());
  for (int i = 0; i < kPlayers; ++i)
    lines[i].say(client::Login{.uid = mids[i], .ver = "4.1.0", .userName = "牌友"});
  for (GameLine& it : lines) it.hearA<server::LoginSuccess>();
  for (int beat = 0; beat < 3; ++beat) {
    for (GameLine& it : lines) it.say(HALL_CLIENT_COMMAND_SYNC);
    for (GameLine& it : lines) ASSERT_EQ(it.hear().value().command, HALL_SERVER_COMMAND_SYNC);
  }
}
