#pragma once

#include <array>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "rules/CardValue.h"
#include "rules/SingleGamePlayer.h"

namespace rules {

// What the server tells the table. Flags are 0 or 1, as they are on the network.

struct LoginSuccess {
  struct PlayerInfo {
    int userId;
    int seatId;
    int isReady;
    std::string userinfo;  // JSON
  };
  Coins tai = 0;
  Coins di = 0;
  int totalQuan = 1;
  int mySeatId = 0;
  Coins myMoney = 0;
  int outCardTimeLimit = 10;
  int operationTime = 10;
  std::vector<PlayerInfo> playerInfo;
};

struct TellLevelAndName {
  int level = 1;
  int tabletype = 1;
  int tableid = 1;
  std::string changname = "单机游戏";
  int fan = 0;
  int diQue = 0;
  int playType = 0;
  int isSwapCard = 0;
  int wanfa = 0;
};

struct ReadyStart {
  int bankSeatId = 0;
};

struct DealCard {
  int bankSeatId = 0;
  int shaiziNum = 10;
  int cardCount = 0;
  std::vector<CardValue> cardList{};
};

/// The own draw.
struct GrabCard {
  int cout = 1;
  CardValue lastCard = 0;
  int operateValue = 0;
  std::vector<CardValue> angang;
  std::vector<CardValue> bugang;
  int grabFinal = 0;
  int none = 0;
  int qxfan = 0;
  int opTime = 0;
};

/// Another seat's draw.
struct CurrentPlayer {
  int userId = 0;
  int cout = 1;
  CardValue card = 0;
  int grabFinal = 1;
};

struct OutCard {
  int userId = 0;
  CardValue card = 0;
  int operateValue = 0;  // what the own seat may claim
  int isUserTing = 0;
  int qxfan = 0;
  int opTime = 0;
};

struct TakeOperation {
  int userId = 0;
  CardValue card = 0;
  int operateValue = 0;
  int beBlockServerSeatId = 0;  // the seat that the tile came from
};

/// Wind and rain.
struct GfxyToTable {
  struct Payer {
    int userId;
    Coins gangMoney;  // below 0
  };
  int userId = 0;
  int gangType = 0;  // 1 wind, 2 rain
  Coins userMoney = 0;
  std::vector<Payer> userList;
};

/// The own seat may rob a kong.
struct OperationHint {
  int type = 0;
  CardValue card = 0;
  int seatId = 0;
};

struct UserAi {
  int userId = 0;
  int aiType = 0;
};

struct UserChat {
  int userId = 0;
  std::string chatinfo;
};

struct SendFace {
  int userId = 0;
  int faceType = 0;
};

/// Wins during the hand.
struct HuToTableRecord {
  struct NormalInfo {
    int huCount = 1;
    int userId = 0;
    int huType = 0;  // 1 on a discard or a robbed kong, 2 self-drawn
    int fanNum = 0;
    int isGangShangPao = 0;
    int isQiangGangHu = 0;
    int isGangShangKaiHua = 0;
    int genNum = 0;
    int gangNum = 0;
    int paiType = 0;
    CardValue huCard = 0;
    int fangPaoUserID = 0;
    Coins hjzyMoney = 0;
  };
  std::vector<NormalInfo> normalInfo;
};

/// The end of the hand.
struct StopRoundRecord {
  struct SeatResult {
    int userId = 0;
    int isHu = 0;
    std::optional<int> huType;
    std::optional<CardValue> huCard;
    int fangPaoUserId = 0;
    int isGangShangPao = 0;
    int isQiangGangHu = 0;
    int isGangShangKaiHua = 0;
    std::optional<int> paiType;
    int fanNum = 0;
    Coins winMoney = 0;
    int siZhangNum = 0;
    int gangShangNum = 0;
    Coins gfxyMoney = 0;
    int isHuaZhu = 0;
    int huaZhuCount = 0;
    std::vector<int> huZhuUid;
    int isDaJiao = 0;
    int dajiaoCount = 0;
    std::vector<int> dajiaoUid;
    std::vector<int> dajiaoFanNum;
    std::vector<Coins> dajiaoMoneyNum;
    int status = 1;
    Coins turnMoney = 0;
    Coins totalMoney = 0;
    int cardNum = 0;
    std::vector<CardValue> cardList{};
  };
  int result = 0;
  int activetime = 0;
  int stopGame = 1;
  std::vector<SeatResult> resuleInfoList;
};

using ServerRecord = std::variant<LoginSuccess, TellLevelAndName, ReadyStart, DealCard, GrabCard,
                                  CurrentPlayer, OutCard, TakeOperation, GfxyToTable, OperationHint,
                                  HuToTableRecord, StopRoundRecord, UserAi, UserChat, SendFace>;

}  // namespace rules
