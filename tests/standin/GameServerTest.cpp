#include <fstream>

#include "ServerFixture.h"

using GameServerTest = ServerFixture;

TEST_F(GameServerTest, leadsAPlayerToATable) {
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameConnection connection = connect();
  connection.send(HALL_CLIENT_COMMAND_SYNC);
  EXPECT_EQ(connection.receive()->command, HALL_SERVER_COMMAND_SYNC);
  connection.send(client::JoinGame2{.level = 2});
  EXPECT_FALSE(connection.expectMessage<server::JoinGame2>().table.isKnown()) << "nobody has logged in yet";
  connection.send(client::Login{.uid = 77});
  EXPECT_FALSE(connection.expectMessage<server::LoginErr>().msg.empty());
  connection.send(client::Login{.uid = device.mid});
  EXPECT_EQ(connection.expectMessage<server::LoginSuccess>().isInGame, 0);

  connection.send(client::JoinGame2{.level = 6, .money = 1 << 30});
  EXPECT_FALSE(connection.expectMessage<server::JoinGame2>().table.isKnown())
      << "the coins that count are the server's";
  connection.send(client::JoinGame2{.level = 2});
  RoomAddr table = connection.expectMessage<server::JoinGame2>().table;
  ASSERT_TRUE(table.isKnown());
  EXPECT_EQ(table.port, m_standin->gamePort());
  connection.send(client::RoomLeverNum{{1, 2}});
  EXPECT_EQ(connection.expectMessage<server::RoomLeverNum>().levels.at(1).onlineCount, 11);

  client::LoginRoom login{.roomid = table.roomId, .mid = device.mid, .key = "wrong", .userInfo = "{}"};
  connection.send(login);
  EXPECT_EQ(connection.expectMessage<server::LoginRoomErr>().errType, server::LoginRoomErr::kERROR_MTKEY);
  login.key = device.mtkey;
  connection.send(login);
  auto seated = connection.expectMessage<server::LoginRoomSuccess>();
  EXPECT_EQ(seated.playerInfo.size(), 3u);
  EXPECT_EQ(seated.myMoney, Account{}.money);
  for (const auto& other : seated.playerInfo)
    EXPECT_EQ(Json::parse(other.userinfo)["winCount"],
              device.ask("requestDetailFriendInform", {{"search_mid", other.userId}})["info"]["wintimes"]);
  EXPECT_EQ(connection.expectMessage<server::LevelAndName>().changname, "初级场");
  connection.send(CLIENT_COMMAND_READY);
  EXPECT_EQ(connection.expectMessage<server::UserReady>().mid, device.mid);
  m_standin->pass(2000);
  for (int i = 0; i < 3; ++i) connection.expectMessage<server::UserReady>();
  connection.expectMessage<server::ReadyStart>();
  connection.send(CLIENT_COMMAND_LOGOUT);
  EXPECT_EQ(connection.receive()->command, SERVER_COMMAND_LOGOUT_SUCCESS);
}

TEST_F(GameServerTest, keepsOneLineForEachPlayer) {
  start();
  Device device = this->device();
  device.logIn("TV_1");
  GameConnection first = connect(), second = connect();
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
  auto setFaults = [this](const char* faults) { std::ofstream(m_folder / "faults.json") << faults; };
  setFaults(R"([{"command": "HALL_CLIENT_COMMAND_SYNC", "fault": "silence", "times": 1},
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
  GameConnection connection = connect();
  connection.send(HALL_CLIENT_COMMAND_SYNC);
  for (int i = 0; i < 20; ++i) connection.send(HALL_CLIENT_COMMAND_SYNC);
  m_standin->waitForGameReplies();
  m_standin->pass(199);
  EXPECT_TRUE(connection.isSilent());
  m_standin->pass(1);
  for (int i = 0; i < 20; ++i) EXPECT_EQ(connection.receive()->command, HALL_SERVER_COMMAND_SYNC);
  client::Login login{.uid = device.mid};
  connection.send(login);
  connection.expectMessage<server::LoginErr>();
  connection.send(login);
  EXPECT_EQ(connection.expectMessage<server::LoginSuccess>().isInGame, -1);
  connection.send(login);
  connection.send(CLIENT_COMMAND_LOGOUT);
  EXPECT_FALSE(connection.receive());

  EXPECT_EQ(device.ask("getUserInfo")["status"], 0);
  EXPECT_TRUE(device.ask("getUserInfo").is_null());
  setFaults("[]");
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
  GameConnection connection = connectAs(device);
  connection.send(client::JoinGame2{.level = 1});
  connection.send(client::LoginRoom{connection.expectMessage<server::JoinGame2>().table.roomId, device.mid,
                                    device.mtkey});
  connection.expectMessage<server::LoginRoomSuccess>();
  connection.expectMessage<server::LevelAndName>();
  m_standin->stackWall({0x29, 0x29, 0x29});
  connection.send(client::Ready{});
  m_standin->waitForGameReplies();
  for (int ms : {2000, 4000}) m_standin->pass(ms);
  EXPECT_TRUE(connection.isSilent());
  m_standin->pass(1000);
  connection.expectMessage<server::ReadyStart>();
  const auto deal = connection.expectMessage<server::DealCard>();
  EXPECT_EQ(deal.cardList.at(2), 0x29);
  EXPECT_LT(deal.cardList.size(), 13u);

  m_standin->pass(600000);
  while (const auto message = connection.receive()) EXPECT_NE(message->command, SERVER_BROADCAST_STOP_ROUND2);
  const Account saved = Accounts(m_folder / "accounts.json").at(device.mid);
  EXPECT_EQ(saved.handsToday, 1);
  EXPECT_EQ(saved.money, m_standin->coinsOf(device.mid));

  GameConnection again = connectAs(device);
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
  GameConnection connection = connectAs(device);
  const struct {
    int ms;  // since the previous step
    std::vector<int> received;
  } steps[] = {{0, {}}, {1000, {}}, {1900, {}}, {100, {0, 1}}, {900, {2}}, {100, {3}}, {900, {4}}};
  for (int coins = 0; const auto& [ms, received] : steps) {
    m_standin->pass(ms);
    for (const int earlier : received)
      EXPECT_EQ(connection.expectMessage<server::UpdateInfo>().money, earlier);
    EXPECT_TRUE(connection.isSilent()) << coins;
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
  GameConnection connection = connectAs(device);
  const auto expectUpdateOf = [&](int coins) {
    m_standin->setCoins(device.mid, coins);
    EXPECT_EQ(connection.expectMessage<server::UpdateInfo>().money, coins) << "nothing else wakes the server";
  };
  expectUpdateOf(1);
  {
    GameConnection closed = connect();
    closed.send(client::Login{.uid = device.mid});
    closed.send(HALL_CLIENT_COMMAND_SYNC);
  }
  expectUpdateOf(2);
  connection.send(HALL_CLIENT_COMMAND_SYNC);
  EXPECT_EQ(connection.receive()->command, HALL_SERVER_COMMAND_SYNC);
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
  std::vector<GameConnection> connections;
  for (int i = 0; i < kPlayers; ++i) connections.push_back(connect());
  for (int i = 0; i < kPlayers; ++i)
    connections[i].send(client::Login{.uid = mids[i], .ver = "4.1.0", .userName = "牌友"});
  for (GameConnection& it : connections) it.expectMessage<server::LoginSuccess>();
  for (int beat = 0; beat < 3; ++beat) {
    for (GameConnection& it : connections) it.send(HALL_CLIENT_COMMAND_SYNC);
    for (GameConnection& it : connections) ASSERT_EQ(it.receive().value().command, HALL_SERVER_COMMAND_SYNC);
  }
}
