#include <fstream>

#include "ServerFixture.h"

using GameServerTest = Servers;

TEST_F(GameServerTest, leadsAPlayerToATable) {
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameConnection line = this->line();
  line.say(HALL_CLIENT_COMMAND_SYNC);
  EXPECT_EQ(line.receive()->command, HALL_SERVER_COMMAND_SYNC);
  line.send(client::JoinGame2{.level = 2});
  EXPECT_FALSE(line.expectMessage<server::JoinGame2>().table.isKnown()) << "nobody has logged in yet";
  line.send(client::Login{.uid = 77});
  EXPECT_FALSE(line.expectMessage<server::LoginErr>().msg.empty());
  line.send(client::Login{.uid = device.mid});
  EXPECT_EQ(line.expectMessage<server::LoginSuccess>().isInGame, 0);

  line.send(client::JoinGame2{.level = 6, .money = 1 << 30});
  EXPECT_FALSE(line.expectMessage<server::JoinGame2>().table.isKnown())
      << "the coins that count are the server's";
  line.send(client::JoinGame2{.level = 2});
  RoomAddr table = line.expectMessage<server::JoinGame2>().table;
  ASSERT_TRUE(table.isKnown());
  EXPECT_EQ(table.port, m_standin->gamePort());
  line.send(client::RoomLeverNum{{1, 2}});
  EXPECT_EQ(line.expectMessage<server::RoomLeverNum>().levels.at(1).onlineCount, 11);

  client::LoginRoom login{.roomid = table.roomId, .mid = device.mid, .key = "wrong", .userInfo = "{}"};
  line.send(login);
  EXPECT_EQ(line.expectMessage<server::LoginRoomErr>().errType, server::LoginRoomErr::kERROR_MTKEY);
  login.key = device.mtkey;
  line.send(login);
  auto seated = line.expectMessage<server::LoginRoomSuccess>();
  EXPECT_EQ(seated.playerInfo.size(), 3u);
  EXPECT_EQ(seated.myMoney, Account{}.money);
  for (const auto& other : seated.playerInfo)
    EXPECT_EQ(Json::parse(other.userinfo)["winCount"],
              device.ask("requestDetailFriendInform", {{"search_mid", other.userId}})["info"]["wintimes"]);
  EXPECT_EQ(line.expectMessage<server::LevelAndName>().changname, "初级场");
  line.say(CLIENT_COMMAND_READY);
  EXPECT_EQ(line.expectMessage<server::UserReady>().mid, device.mid);
  m_standin->pass(2000);
  for (int i = 0; i < 3; ++i) line.expectMessage<server::UserReady>();
  line.expectMessage<server::ReadyStart>();
  line.say(CLIENT_COMMAND_LOGOUT);
  EXPECT_EQ(line.receive()->command, SERVER_COMMAND_LOGOUT_SUCCESS);
}

TEST_F(GameServerTest, keepsOneLineForEachPlayer) {
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameConnection first = line(), second = line();
  for (GameConnection* it : {&first, &second}) {
    it->send(client::Login{.uid = device.mid});
    it->expectMessage<server::LoginSuccess>();
  }
  EXPECT_EQ(first.receive()->command, HALL_SERVER_COMMAND_KICK_OUT);
  EXPECT_FALSE(first.receive());
  second.sendBytes("\xff\xff\xff\xff nonsense");
  EXPECT_FALSE(second.receive());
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
  GameConnection line = this->line();
  line.say(HALL_CLIENT_COMMAND_SYNC);
  for (int i = 0; i < 20; ++i) line.say(HALL_CLIENT_COMMAND_SYNC);
  m_standin->waitForGameReplies();
  m_standin->pass(199);
  EXPECT_TRUE(line.isSilent());
  m_standin->pass(1);
  for (int i = 0; i < 20; ++i) EXPECT_EQ(line.receive()->command, HALL_SERVER_COMMAND_SYNC);
  client::Login login{.uid = device.mid};
  line.send(login);
  line.expectMessage<server::LoginErr>();
  line.send(login);
  EXPECT_EQ(line.expectMessage<server::LoginSuccess>().isInGame, -1);
  line.send(login);
  line.say(CLIENT_COMMAND_LOGOUT);
  EXPECT_FALSE(line.receive());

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
  GameConnection line = lineOf(device);
  line.send(client::JoinGame2{.level = 1});
  line.send(
      client::LoginRoom{line.expectMessage<server::JoinGame2>().table.roomId, device.mid, device.mtkey});
  line.expectMessage<server::LoginRoomSuccess>();
  line.expectMessage<server::LevelAndName>();
  m_standin->stackWall({0x29, 0x29, 0x29});
  line.send(client::Ready{});
  m_standin->waitForGameReplies();
  for (int ms : {2000, 4000}) m_standin->pass(ms);
  EXPECT_TRUE(line.isSilent());
  m_standin->pass(1000);
  line.expectMessage<server::ReadyStart>();
  const auto deal = line.expectMessage<server::DealCard>();
  EXPECT_EQ(deal.cardList.at(2), 0x29);
  EXPECT_LT(deal.cardList.size(), 13u);

  m_standin->pass(600000);
  while (const auto message = line.receive()) EXPECT_NE(message->command, SERVER_BROADCAST_STOP_ROUND2);
  const Account saved = Accounts(m_folder / "accounts.json").at(device.mid);
  EXPECT_EQ(saved.handsToday, 1);
  EXPECT_EQ(saved.money, m_standin->coinsOf(device.mid));

  GameConnection again = lineOf(device);
  m_standin->disconnect(device.mid);
  EXPECT_FALSE(again.isSilent() || again.receive());
}

TEST_F(GameServerTest, lateMessagesComeInTheirOwnTime) {
  std::ofstream(m_folder / "faults.json") << R"([
      {"command": "HALL_SERVER_UPDATE_INFO", "fault": "delay", "seconds": 3, "times": 1},
      {"command": "HALL_SERVER_UPDATE_INFO", "fault": "delay", "seconds": 1}])";
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameConnection line = lineOf(device);
  const struct {
    int ms;  // since the previous step
    std::vector<int> told;
  } steps[] = {{0, {}}, {1000, {}}, {1900, {}}, {100, {0, 1}}, {900, {2}}, {100, {3}}, {900, {4}}};
  for (int coins = 0; const auto& [ms, told] : steps) {
    m_standin->pass(ms);
    for (const int earlier : told) EXPECT_EQ(line.expectMessage<server::UpdateInfo>().money, earlier);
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
  GameConnection line = lineOf(device);
  const auto tellsLate = [&](int coins) {
    m_standin->setCoins(device.mid, coins);
    EXPECT_EQ(line.expectMessage<server::UpdateInfo>().money, coins) << "nothing else wakes the server";
  };
  tellsLate(1);
  {
    GameConnection gone = this->line();
    gone.send(client::Login{.uid = device.mid});
    gone.say(HALL_CLIENT_COMMAND_SYNC);
  }
  tellsLate(2);
  line.say(HALL_CLIENT_COMMAND_SYNC);
  EXPECT_EQ(line.receive()->command, HALL_SERVER_COMMAND_SYNC);
}

TEST_F(GameServerTest, holdsAThousandPlayers) {
  constexpr int kPlayers = 1000;
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
  std::vector<int> mids;
  Accounts accounts(m_folder / "accounts.json");
  for (int i = 0; i < kPlayers; ++i)
    mids.push_back(accounts.findOrCreate("TV_" + std::to_string(i), "牌友").mid);
  accounts.save();
  start();
  std::vector<GameConnection> lines;
  for (int i = 0; i < kPlayers; ++i) lines.push_back(line());
  for (int i = 0; i < kPlayers; ++i)
    lines[i].send(client::Login{.uid = mids[i], .ver = "4.1.0", .userName = "牌友"});
  for (GameConnection& it : lines) it.expectMessage<server::LoginSuccess>();
  for (int beat = 0; beat < 3; ++beat) {
    for (GameConnection& it : lines) it.say(HALL_CLIENT_COMMAND_SYNC);
    for (GameConnection& it : lines) ASSERT_EQ(it.receive().value().command, HALL_SERVER_COMMAND_SYNC);
  }
}
