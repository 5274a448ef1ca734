#include <atomic>
#include <random>

#include "core/GameController.h"
#include "core/SceneLoader.h"
#include "core/System.h"
#include "data/HostCalls.h"
#include "data/RoomData.h"
#include "data/States.h"
#include "data/Texts.h"
#include "game/Television.h"
#include "net/SocketManager.h"
#include "offers/BankraptcyTip.h"
#include "offers/BankruptcyDlg.h"
#include "offers/FirstChargeView.h"
#include "offers/MallWindow.h"
#include "offers/Offers.h"
#include "offers/RechargeTip.h"

namespace {
using Json = nlohmann::json;
constexpr Key U = Key::Up, D = Key::Down, L = Key::Left, R = Key::Right, OK = Key::Ok, Back = Key::Back;

template <class T>
const T* shown() {
  return dynamic_cast<const T*>(
      Stage::getInstance().findShown([](const DrawingBase& it) { return dynamic_cast<const T*>(&it); }));
}

std::string digitsOf(const DrawingBase& row) {
  std::string digits;
  for (const std::string slot : {"img_mm_bg", "img_m_bg", "img_ss_bg", "img_s_bg"})
    digits += row.need<Image>(slot + "/img_num")->res().fileName().substr(std::strlen("bankraptcy/br_"), 1);
  return digits;
}

struct Offers : Television {
  // The player has been here before. He comes back to an account with these changes, and puts the reward of
  // the day aside.
  void comeIn(Json changes = Json::object(), const std::string& faults = "[]") {
    turnOn();
    ASSERT_TRUE(until([&] { return myself().mid > 0; }));
    comeBack(changes, faults);
    ASSERT_TRUE(until([&] { return SocketManager::getInstance().isOpen() && shows("每日签到礼包"); }));
    if (!FirstChargeView::instance) go({Back});
  }
  void comeBack(Json changes, const std::string& faults) {
    game.reset();
    servers.reset();
    Json changed = account();
    changed["noticeSeen"] = 1;
    changed.update(changes);
    std::ofstream(folder + "/accounts.json") << Json::array({changed});
    setFaults(faults);
    servers.emplace(Standin::Options{.webPort = webPort,
                                     .data = folder,
                                     .faults = folder + "/faults",
                                     .log = folder + "/log",
                                     .clock = [this] { return kToday + secondsLater; }});
    turnOn();
  }
  // Each key when the window before it stands.
  void go(const std::vector<Key>& keys) {
    for (const Key key : keys) {
      press(key);
      if (key == OK || key == Back) pass(450);
    }
  }
  void sitDown() {
    go({D, OK, OK});
    ASSERT_TRUE(until([&] { return constants().isInRoom && RoomData::getInstance().di > 0; }));
    pass(500);
    RoomData::getInstance().level = 2;
  }
  bool checkCoinsAtTable() {
    const bool isEnough = judgeMoneyAndShowChargeWnd(constants().curGameSceneRef.get(),
                                                     [] { GameState::changeState(States::HallGame); });
    pass(450);
    return isEnough;
  }

  Json account() const { return Json::parse(std::ifstream(folder + "/accounts.json")).at(0); }
  // The server has so many coins, and the player sees them.
  bool has(Coins money) {
    return until([&] {
      return account()["money"] == money && myself().money == money &&
             shows(trunNumberIntoThreeOneFormWithInt(money));
    });
  }
  // The parameters of all requests of a command so far.
  std::vector<Json> told(const std::string& command) const {
    std::vector<Json> all;
    std::ifstream log(folder + "/log");
    for (std::string line; std::getline(log, line) && !log.eof();)
      if (const Json entry = Json::parse(line); entry["from"] == "client" && entry["command"] == command)
        all.push_back(entry["told"].value("param", Json()));
    return all;
  }
  // Scene, kind of room, level, stake and bankruptcy of the last purchase.
  Json reported() const {
    const Json report = told("reportOrder").at(told("reportOrder").size() - 1);
    return {report["scene_id"], report["party_type"], report["party_level"], report["basechip"],
            report["bankrupt"]};
  }
  static std::string fault(const std::string& command, const std::string& kind, double seconds = 0) {
    return Json::array({{{"command", command}, {"fault", kind}, {"seconds", seconds}, {"times", 1}}}).dump();
  }
  static const RoomLevelConfig& room(int level) { return constants().HallConfig.at(level - 1); }

  ~Offers() override { game.reset(), servers.reset(); }

  const int64_t kToday = std::time(nullptr);
  std::atomic<int> secondsLater = 0;
};
}  // namespace

// ---- The mall

TEST_F(Offers, theMallOrdersThePackageOnTheButtonAlsoOfTwoAtOnePrice) {
  comeIn({{"money", 20000}, {"hasFirstChargeGift", true}});
  constants().simType = 1;
  go({L, OK, U, L, R});
  EXPECT_EQ(lit(), "buy1");
  EXPECT_TRUE(shows("6Vesko币"));
  go({D, D, D, D, D, D, D, D});
  EXPECT_EQ(lit(), "buy7");
  go({OK});
  EXPECT_TRUE(has(20000 + 360000));
  EXPECT_TRUE(until([&] { return shows("970"); }));
  EXPECT_EQ(reported(), Json({PlatformConfig::MallCoinBuyForPay, 0, 0, 0, 0}));
  EXPECT_EQ(lit(), "buy7") << "the wait gives the highlight back to its row";
  go({Back});
  EXPECT_EQ(lit(), "add_money");
}

TEST_F(Offers, theMallFillsItselfWhenTheProductsCome) {
  comeIn(Json::object(), R"([{"command": "getProductProxy", "fault": "drop", "times": 2}])");
  go({L, OK});
  EXPECT_TRUE(shows("正在获取数据"));
  EXPECT_EQ(lit(), "return_bg");
  EXPECT_TRUE(until([&] { return lit() == "buy1"; }));
  EXPECT_FALSE(shows("正在获取数据"));
}

TEST_F(Offers, aRowSpeaksOfThePlatformsMoney) {
  turnOn();
  const struct {
    int platform;
    const char *caption, *price, *description;
  } cases[] = {{PlatformConfig::platformTrunk, "", "6Vesko币", "1Vesko币=1万，2Vesko币"},
               {PlatformConfig::platformTrunk, "六个", "六个", "1Vesko币=1万，2Vesko币"},
               {PlatformConfig::platformMobile, "", "￥6", "￥1元=1万，2元"},
               {PlatformConfig::platformMobile, "5.9", "￥5.9", "￥1元=1万，2元"}};
  for (const auto& it : cases) {
    constants().platformType = it.platform;
    const auto row =
        make<MallListItem>(ProductInfo{.pamount = 6, .getothername1 = it.caption, .desc = "￥1元=1万，2元"});
    row->addToRoot();
    EXPECT_EQ(textWith(it.price).value_or(Shown{}).text, it.price);
    EXPECT_TRUE(shows(it.description)) << it.description;
  }
}

// ---- The relief

TEST_F(Offers, theReliefCountsDownAndIsClaimedOnce) {
  comeIn({{"money", 999}, {"reliefTime", kToday + 3}});
  go({D, OK, OK});
  ASSERT_TRUE(shown<BankruptcyDlg>());
  const DrawingBase& row =
      *Stage::getInstance().findShown([](const auto& it) { return it.getName() == "view_time"; });
  EXPECT_TRUE(until([&] { return digitsOf(row) == "0003"; }));
  EXPECT_TRUE(shows("6万金币 = ￥6"));
  go({U});
  EXPECT_EQ(lit(), "btn_close") << "nothing to claim yet";
  EXPECT_TRUE(until([&] { return digitsOf(row) == "0001"; }, 3000));
  EXPECT_TRUE(until([&] { return row.need("btn_get")->getPickable(); }, 1100));
  EXPECT_EQ(lit(), "btn_close");
  secondsLater = 4;
  go({D});
  game->key(OK);
  go({OK});
  EXPECT_TRUE(has(2999));
  EXPECT_TRUE(until([&] { return lit() == "room1"; }));
  EXPECT_EQ(told("newBankruptcyGet").size(), 1u);
}

TEST_F(Offers, theClockKnowsOfTheTimeInTheBackground) {
  turnOn();
  const auto layout = SceneLoader::load(layoutNamed("bankruptcyWnd"));
  DrawingBase& row = *layout->need("img_win_bg/img_inner_bg/view_time");
  BankraptcyClock::Time now;
  BankraptcyClock clock(row, [&] { return now; });
  const struct {
    int wait, away;
    const char *before, *after;
  } cases[] = {{125, 120, "0205", "0005"},
               {600, 2, "1000", "1000"},
               {6100, 120, "9959", "9940"},
               {60, 120, "0100", "0000"}};
  for (const auto& it : cases) {
    int ends = 0;
    clock.start(it.wait, [&] { ++ends; });
    EXPECT_EQ(digitsOf(row), it.before);
    now += std::chrono::seconds(it.away);
    pass(1100);
    EXPECT_EQ(digitsOf(row), it.after);
    pass(1100);
    EXPECT_EQ(ends, it.away > it.wait);
  }
}

TEST_F(Offers, whatIsGrantedIsSeenWhateverBecomesOfWindowAndAnswer) {
  const struct {
    const char* command;
    Json account;
    std::vector<Key> keys;
    Coins money;
  } claims[] = {
      {"newBankruptcyGet", {{"hasPaid", false}}, {Back, D, OK, OK, U}, 2500},
      {"rewardToYou", {{"hasPaid", false}}, {}, 2500},
      {"requestFirstChargeAward", {{"hasPaid", true}}, {D}, 30500},
  };
  comeIn();
  for (const auto& claim : claims) {
    for (const std::string kind : {"delay", "cut"}) {
      SCOPED_TRACE(kind + " " + claim.command);
      Json poor = {{"money", 500}, {"day", 0}, {"hasFirstChargeGift", false}};
      poor.update(claim.account);
      comeBack(poor, fault(claim.command, kind, 0.3));
      ASSERT_TRUE(until([&] { return SocketManager::getInstance().isOpen(); }));
      pass(500);
      go(claim.keys);
      press(OK);
      game->key(Back);
      game->key(Back);
      EXPECT_TRUE(has(claim.money));
    }
  }
}

TEST_F(Offers, aReliefThatTheGameServerHasToldOfIsNotAddedAgain) {
  comeIn({{"money", 500}}, R"([{"command": "newBankruptcyGet", "fault": "delay", "seconds": 0.3},
                               {"command": "getUserInfo", "fault": "drop"}])");
  go({D, OK, OK, U});
  game->key(OK);
  ASSERT_TRUE(until([&] { return !told("newBankruptcyGet").empty(); }));
  myself().setMoney(2500);
  EXPECT_TRUE(until([&] { return shows("领取成功"); }));
  EXPECT_EQ(myself().money, 2500);
}

// ---- The tip

TEST_F(Offers, aRoomThatIsTooDearSellsItsPackage) {
  comeIn({{"money", 20000}, {"hasFirstChargeGift", true}});
  go({D, OK, D, OK});
  EXPECT_TRUE(
      shows("您的金币需要高于" + trunNumberIntoThreeOneFormWithInt(room(4).require) + "才能进入该游戏场。"));
  go({Back});
  EXPECT_EQ(lit(), "room4");
  go({OK});
  EXPECT_TRUE(shows("60万金币 = ￥50"));
  go({OK});
  EXPECT_TRUE(has(620000));
  EXPECT_EQ(reported(), Json({PlatformConfig::RechargeBuyForPay, 1, 4, room(4).value, 0}));
}

TEST_F(Offers, aTipWithNothingToSellIsALineInTheBanner) {
  comeIn({{"money", 20000}}, R"([{"command": "getProductProxy", "fault": "drop"}])");
  go({D, OK, D, OK});
  EXPECT_FALSE(shown<RechargeTip>());
  EXPECT_TRUE(shows("才能进入该游戏场。"));
  EXPECT_EQ(lit(), "room4");
}

TEST_F(Offers, whoStaysAtHisTableKeepsItsStake) {
  comeIn({{"money", 20000}});
  sitDown();
  EXPECT_TRUE(checkCoinsAtTable());
  myself().money = constants().bankruptMoney;
  EXPECT_FALSE(checkCoinsAtTable());
  go({Back});
  EXPECT_FALSE(shown<RechargeTip>() || shown<BankruptcyDlg>());

  --myself().money;
  for (const std::vector<Key>& closing : {std::vector{Back}, {U, OK}}) {
    closeOffers();
    checkCoinsAtTable();
    go(closing);
    pass(300);
    EXPECT_EQ(lit(), "btn_confirm") << "the relief";
  }
  showRelief(nullptr, getRoomInformWhenInRoom());
  pass(450);
  go({OK});
  EXPECT_TRUE(until([&] { return !told("reportOrder").empty(); }));
  EXPECT_EQ(reported(), Json({PlatformConfig::BankRuptBuyForPay, 1, 2, room(2).value, 1}));
  EXPECT_FALSE(shown<BankruptcyDlg>()) << "the second had taken the place of the first";
  EXPECT_TRUE(constants().isInRoom);
  EXPECT_EQ(RoomData::getInstance().di, room(2).value);
}

TEST_F(Offers, whoBuysAtATableLeavesItAndIsHelpedWhenHeGivesUp) {
  comeIn({{"money", 20000}}, fault("getOrderData", "silence"));
  sitDown();
  myself().money = 999;
  checkCoinsAtTable();
  go({OK});
  EXPECT_TRUE(until([&] { return !constants().isInRoom && shows("人在线"); }));
  pass(1000);
  EXPECT_TRUE(shown<Loading>());
  go({Back});
  myself().money = 999;
  game->pause();
  game->resume();
  EXPECT_EQ(lit(), "btn_confirm");
}

TEST_F(Offers, noneIsMadeInSinglePlayer) {
  comeIn({{"money", 500}, {"hasPaid", true}});
  closeOffers();
  constants().isSingleGame = constants().brankInRoomFlg = true;
  game->resume();
  showRecharge(nullptr, {.level = 1}, 5000);
  FirstCharge::getInstance().onClickToShowView();
  EXPECT_FALSE(shown<BankruptcyDlg>() || shown<RechargeTip>() || shown<FirstChargeView>());
}

TEST_F(Offers, theSmallTipLeafsThroughThePackages) {
  comeIn({{"money", 20000}});
  auto* tip = CustomNode::open(make<BankraptcyTip>(1));
  tip->setOnClickBuyBtn(tip, [tip] { tip->buy({.level = 1}); });
  go({U, OK});
  EXPECT_TRUE(shows("￥12"));
  go({D, OK});
  EXPECT_TRUE(has(150000));
  BankruptcyDlg::toRoom(3);
  EXPECT_TRUE(until([&] { return constants().isInRoom; }));
}

// ---- The first charge

TEST_F(Offers, theFirstChargeIsBoughtAndItsGiftClaimed) {
  comeIn({{"money", 20000}});
  go({U, OK, OK});
  ASSERT_TRUE(has(22000));
  comeBack(Json::object(), "[]");
  ASSERT_TRUE(until([&] { return SocketManager::getInstance().isOpen(); }));
  EXPECT_TRUE(shows("首充大礼包") && shows("补签卡"));
  EXPECT_EQ(lit(), "btn_close");
  go({OK, L, OK});
  EXPECT_TRUE(shows("立即充值"));

  FirstCharge::getInstance().buy(7);
  go({D, OK});
  EXPECT_TRUE(has(82000));
  EXPECT_EQ(told("getOrderData").size(), 1u) << "no package costs 7";
  EXPECT_EQ(reported()[0], PlatformConfig::HallBuyForPay);
  pass(500);
  EXPECT_EQ(lit(), "add_money") << "it does not come back by itself";
  go({OK});
  EXPECT_TRUE(shows(FirstChargeView::kClaimLabel));
  go({D, OK});
  EXPECT_TRUE(has(112000));
  go({OK});
  EXPECT_TRUE(shown<MallWindow>());
}

TEST_F(Offers, theFirstChargeWaitsForTheEndOfTheHand) {
  comeIn({{"hasPaid", true}}, fault("requestFirstChargeData", "drop"));
  FirstCharge& offer = FirstCharge::getInstance();
  myself().isIngame = true;
  offer.requestFirstChargeData();
  EXPECT_TRUE(until([&] { return offer.isFirstCharge(); }));
  EXPECT_FALSE(shown<FirstChargeView>());
  myself().isIngame = false;
  offer.requestFirstChargeData();
  EXPECT_TRUE(until([&] { return shown<FirstChargeView>(); }));
}

TEST_F(Offers, aLoginInTheLobbyDoesNotAskForTheFirstCharge) {
  comeIn();
  go({D, OK});
  const size_t asked = told("requestFirstChargeData").size();
  EventDispatcher::getInstance().dispatch(HostEvent::loginPlatform,
                                          {.loginType = 1, .imei = "B2", .name = "老张"});
  ASSERT_TRUE(until([&] { return shows("老张") && SocketManager::getInstance().isOpen(); }));
  EXPECT_EQ(told("requestFirstChargeData").size(), asked);
}

TEST_F(Offers, threeGiftsShowAndGetTheirPicturesWhenTheseCome) {
  turnOn();
  const std::string url = "nowhere", file = publ_downloadImg(url);
  const auto view = make<FirstChargeView>(
      FirstChargeOffer{.goods = {{url, "一"}, {"elsewhere", "二"}, {url, "三"}, {url, "第四份"}}});
  const auto picture = [&](const std::string& slot) {
    const std::string path =
        "firstchargeview/img_win_bg/img_win_inner_bg/img_good_" + slot + "/image_good_" + slot;
    return view->need<Image>(path)->res().fileName();
  };
  EXPECT_NE(picture("1"), file);
  std::filesystem::create_directories(System::getStorageImagePath());
  std::filesystem::copy_file(PROGRAMS "/../share/images/mall/coinIcon.png",
                             System::getStorageImagePath() + "/" + file);
  EventDispatcher::getInstance().dispatch(HostEvent::pictureReady, file);
  EXPECT_EQ(picture("1"), file);
  EXPECT_NE(picture("2"), file);
  EXPECT_EQ(picture("3"), file);
}
