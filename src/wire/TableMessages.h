#pragma once
#include <array>

#include "wire/Commands.h"
#include "wire/Io.h"

// What the server says at a table. Tiles are CardValue bytes (0: face down or none), seats are numbered as on
// the server, operations are OperatType flags, times are seconds (0 or less: the table's usual limit).
namespace server {

// One seated player, as others see him.
struct RoomMemberRecord {
  int userId = 0, seatId = 0, isReady = 0;
  std::string userinfo;  // the player's profile as JSON
  int64_t money = 0;
  void fields(Io& io) {
    io.i32("userId", userId).i32("seatId", seatId).i32("isReady", isReady).text("userinfo", userinfo);
    io.i32("money", money);
  }
};

// Sitting down and getting up.

struct LoginRoomSuccess {
  static constexpr int command = SERVER_COMMAND_LOGIN_SUCCESS;
  int64_t tai = 0, di = 0;
  int totalQuan = 0, mySeatId = 0;
  int64_t myMoney = 0;
  std::vector<RoomMemberRecord> playerInfo;
  int outCardTimeLimit = 0, operationTime = 0;
  void fields(Io& io) {
    io.i32("tai", tai).i32("di", di).i16("totalQuan", totalQuan).i32("mySeatId", mySeatId);
    io.i32("myMoney", myMoney).records("playerInfo", Io::I32, playerInfo);
    io.i16("outCardTimeLimit", outCardTimeLimit).i16("operationTime", operationTime);
  }
};

struct LoginRoomErr {
  static constexpr int command = SERVER_COMMAND_LOGIN_ERR;
  enum Type {
    kERROR_USERKEY = 1,
    kERROR_MTKEY,
    kERROR_MYSQL,
    kERROR_NO_THIS_MAHJONG_TYPE,
    kERROR_TABLE_NOT_EXIST,
    kERROR_MATCH_ROOM_NOT_EXIST,
    kERROR_USER_NOT_LOGIN_TABLE,
    kERROR_TABLE_MAX_COUNT,
    kERROR_NO_EMPTY_SEAT,
    kERROR_NOT_ENOUCH_MONEY,
    kERROR_UNKNOWN,
    kERROR_KICK_OTHER_USER,
    kERROR_SAME_IP,
    kERROR_TOO_MANY_MONEY,
    kERROR_FCM = 16,
  };
  int errType = 0;
  int fcmTime = 0;  // seconds played, with kERROR_FCM only
  void fields(Io& io) {
    io.i32("errType", errType);
    if (errType == kERROR_FCM) io.i32("fcmTime", fcmTime);
  }
};

struct OtherErr {
  static constexpr int command = SERVER_COMMAND_OTHER_ERR;
  enum Type { HasToLeave = 2 };
  int errType = 0;
  void fields(Io& io) { io.i32("errType", errType); }
};

struct LevelAndName {
  static constexpr int command = SERVER_COMMAND_TELL_LEVEL_AND_NAME;
  enum Wanfa { MissingSuit = 1, BloodFlow = 2, SwapThree = 4, AddedFan = 8 };
  int level = 0, tabletype = 0, tableid = 0;
  std::string changname;
  int fan = 0, diQue = 0, playType = 0, isSwapCard = 0;
  int wanfa = 0;
  void fields(Io& io) {
    io.i32("level", level).i32("tabletype", tabletype).i32("tableid", tableid).text("changname", changname);
    io.i32("fan", fan).i16("diQue", diQue).u8("playType", playType).u8("isSwapCard", isSwapCard);
    io.i32("wanfa", wanfa);
  }
};

using LogoutSuccess = BareMessage<SERVER_COMMAND_LOGOUT_SUCCESS>;
// The player has too few coins for this level: KickOut removes him, NotEnoughMoney only refuses his "ready".
using KickOut = BareMessage<SERVER_COMMAND_KICK_OUT>;
using NotEnoughMoney = BareMessage<SERVER_NOT_ENOUGH_MONEY>;

struct UserLogin : RoomMemberRecord {
  static constexpr int command = SERVER_BROADCAST_USER_LOGIN;
};

struct UserLogout {
  static constexpr int command = SERVER_BROADCAST_USER_LOGOUT;
  int mid = 0;
  void fields(Io& io) { io.i32("mid", mid); }
};

struct ChangeTable {
  static constexpr int command = CLIENT_COMMAND_RSP_LOGOUT;
  int mid = 0;
  int result = 0;  // 0: done
  void fields(Io& io) { io.i32("mid", mid).i16("result", result); }
};

// The start of a hand.

struct UserReady {
  static constexpr int command = SERVER_BROADCAST_USER_READY;
  int mid = 0;
  void fields(Io& io) { io.i32("mid", mid); }
};

struct ReadyStart {
  static constexpr int command = SERVER_BROADCAST_READY_START;
  int bankSeatId = 0;  // the dealer's seat
  void fields(Io& io) { io.i32("bankSeatId", bankSeatId); }
};

struct DealCard {
  static constexpr int command = SERVER_COMMAND_DEAL_CARD;
  int bankSeatId = 0, shaiziNum = 0;
  std::vector<int> cardList;
  int addFanCard = 0;
  std::optional<int64_t> serviceFee;
  void fields(Io& io) {
    io.u8("bankSeatId", bankSeatId).i16("shaiziNum", shaiziNum).bytes("cardList", Io::I32, cardList);
    io.u8("addFanCard", addFanCard).i32("serviceFee", serviceFee);
  }
};

struct StartGame {
  static constexpr int command = SERVER_BROADCAST_START_GAME;
  struct Hand {
    int userId = 0;
    std::vector<int> cards;
    void fields(Io& io) { io.i32("userId", userId).bytes("cards", Io::I32, cards); }
  };
  std::array<Hand, 4> hands;
  void fields(Io& io) { io.records("hands", hands); }
};

struct SwapReqCards {
  static constexpr int command = SERVER_COMMAND_SWAP_REQ_CARDS;
  int swapTime = 0;
  std::vector<int> swapCard;  // tiles that the server proposes to swap
  void fields(Io& io) {
    int cardNum = io.count(Io::U8, swapCard);
    io.u8("swapTime", swapTime).bytes("swapCard", cardNum, swapCard);
  }
};

struct SwapResCard {
  static constexpr int command = SERVER_COMMAND_SWAP_RES_CARD;
  std::vector<int> handCard;  // all of the player's tiles after the swap
  std::vector<int> swapCard;  // the tiles that he received
  void fields(Io& io) { io.bytes("handCard", Io::U8, handCard).bytes("swapCard", Io::U8, swapCard); }
};

struct UserSelectQue {
  static constexpr int command = SERVER_COMMAND_USER_SELECT_QUE;
  int recQue = 0;  // the suit that the server recommends
  void fields(Io& io) { io.u8("recQue", recQue); }
};

struct SelectPai {
  static constexpr int command = SERVER_COMMAND_SELECT_PAI;
  struct Choice {
    int id = 0, type = 0;
    void fields(Io& io) { io.i32("id", id).u8("type", type); }
  };
  std::vector<Choice> choices;
  void fields(Io& io) { io.records("choices", Io::U8, choices); }
};

// Turns and claims.

struct GrabCard {
  static constexpr int command = SERVER_COMMAND_GRAB_CARD;
  std::optional<int> lastCard;  // the drawn tile
  int operateValue = 0;
  std::array<int, 4> angang{}, bugang{};  // tiles of possible kongs; 0 or less: no tile
  int grabFinal = 0, none = 0, qxfan = 0;
  int opTime = 0;
  void fields(Io& io) {
    std::vector<int> drawn;
    if (lastCard) drawn.push_back(*lastCard);
    io.bytes("drawn", Io::I32, drawn);
    if (!drawn.empty()) lastCard = drawn.back();
    io.i32("operateValue", operateValue);
    io.bytes("angang", angang).bytes("bugang", bugang);
    io.u8("grabFinal", grabFinal).u8("none", none).u8("qxfan", qxfan).i32("opTime", opTime);
  }
};

struct CurrentPlayer {
  static constexpr int command = SERVER_BROADCAST_CURRENT_PLAYER;
  int userId = 0;
  std::vector<int> cards;
  int grabFinal = 0;
  void fields(Io& io) { io.i32("userId", userId).bytes("cards", Io::I32, cards).u8("grabFinal", grabFinal); }
};

struct OutCard {
  static constexpr int command = SERVER_BROADCAST_OUT_CARD;
  int userId = 0, card = 0;
  int operateValue = 0;  // what the receiver may claim
  int isUserTing = 0, qxfan = 0;
  int opTime = 0;
  void fields(Io& io) {
    io.i32("userId", userId).u8("card", card).i32("operateValue", operateValue).u8("isUserTing", isUserTing);
    io.u8("qxfan", qxfan).i32("opTime", opTime);
  }
};

struct TakeOperation {
  static constexpr int command = SERVER_BROADCAST_TAKE_OPERATION;
  int userId = 0, operateValue = 0, card = 0;
  int beBlockServerSeatId = -1;  // the seat whose tile was taken; below 0: nobody's
  void fields(Io& io) {
    io.i32("userId", userId).i32("operateValue", operateValue).u8("card", card);
    io.i32("beBlockServerSeatId", beBlockServerSeatId);
  }
};

// The server has refused the receiver's last move.
using InvalidOperation = BareMessage<SERVER_COMMAND_INVALID_OPERATION>;

// Tells the receiver that he may rob a kong. Also repeats an open offer when he returns to the table.
struct OperationHint {
  static constexpr int command = SERVER_COMMAND_OPEERATION_HINT;
  int type = 0, card = 0, seatId = 0, fanShu = 0;
  void fields(Io& io) { io.i16("type", type).u8("card", card).u8("seatId", seatId).u8("fanShu", fanShu); }
};

struct UserAi {
  static constexpr int command = SERVER_BROADCAST_USER_AI;
  int userId = 0;
  int aiType = 0;  // 1: the server plays for the player
  void fields(Io& io) { io.i32("userId", userId).i32("aiType", aiType); }
};

// The payments for a kong, which players call wind or rain.
struct GfxyToTable {
  static constexpr int command = SERVER_BROADCAST_GFXY_TO_TABLE;
  enum GangType { Wind = 1, Rain };
  struct Payer {
    int userId = 0;
    int64_t gangMoney = 0;  // coins that he pays, as a negative number
    void fields(Io& io) { io.i32("userId", userId).i32("gangMoney", gangMoney); }
  };
  int userId = 0;
  int64_t userMoney = 0;
  int gangType = Wind;
  int ziGang = 0;               // 1: a kong on a discard; `userList` begins with the discarder
  std::vector<Payer> userList;  // who pays
  void fields(Io& io);
};

// The whole table, for a player who comes back to it.

struct ReconnectSuccess {
  static constexpr int command = SERVER_COMMAND_RECONNECT_SUCCESS;
  struct Win {
    int huType = 0, paiType = 0, huCard = 0;
    void fields(Io& io) { io.i32("huType", huType).i32("paiType", paiType).u8("huCard", huCard); }
  };
  struct Gang {
    int card = 0, isAnGang = 0;
    void fields(Io& io) { io.u8("card", card).u8("isAnGang", isAnGang); }
  };
  struct Discard {
    enum Symbol { Plain, Claimed, WonOn };
    int card = 0, symbol = Plain;
    void fields(Io& io) { io.u8("card", card).u8("symbol", symbol); }
  };
  // One player's melds, discards and wins.
  struct Seat {
    int isHu = 0, huType = 0, huCard = 0;
    std::vector<Win> huInfo;    // every win of the hand, in blood-flow play only
    std::vector<int> pengList;  // one tile of each peng
    std::vector<Gang> gangList;
    std::vector<Discard> outCardList;
    int isDingQue = 0;
    std::optional<int> dingQueType;
  };
  struct Player : Seat {
    int userId = 0, seatId = 0, isAi = 0, isTing = 0;
    int cardCount = 0;
    std::string userinfo;
    int64_t money = 0;
  };
  struct Self : Seat {
    std::vector<int> cardList;
  };

  int mjType = 0, mySeatId = 0;
  int64_t myMoney = 0;
  int myIsTing = 0;
  int64_t tai = 0;
  int64_t di = 0;  // 0 in a private room, whose stake the client has saved
  int outCardTimeLimit = 0, operationTime = 0, bankSeatId = 0, diceCount = 0, remainCardCount = 0;
  std::vector<Player> playerInfo;
  Self selfInfo;
  int isXueLiu = 0, isSwap = 0, addFanCard = 0;
  void fields(Io& io) { fields(io, false); }

 protected:
  void fields(Io& io, bool bloodFlow);
};

struct ReconnectSuccessScXLCH : ReconnectSuccess {
  static constexpr int command = SERVER_COMMAND_RECONNECT_SUCCESS_SC_XLCH;
  void fields(Io& io) { ReconnectSuccess::fields(io, true); }
};

// Coins, kicks and notices.

struct VipKickPlayer {
  static constexpr int command = SERVER_COMMAND_VIP_KICK_PLAYER;
  int kickVIPKey = 0;  // 1: the other fields follow
  int state = 0;       // 0: the player was removed
  int VIPMid = 0, kickMid = 0;
  std::string strMsg;
  void fields(Io& io) {
    io.i16("kickVIPKey", kickVIPKey);
    if (kickVIPKey != 1) return;
    io.i16("state", state).i32("VIPMid", VIPMid).i32("kickMid", kickMid).text("strMsg", strMsg);
  }
};

// The coins of the players at the table. A value that was not sent, or is no number, is nullopt.
struct NewMoney {
  static constexpr int command = SERVER_COMMAND_GET_NEW_MONEY;
  struct Balance {
    int uid = 0;
    std::optional<int64_t> money, vip;
  };
  std::vector<Balance> balances;
  void fields(Io& io);
};

struct Bankrupt {
  static constexpr int command = SERVERGB_BROADCAST_BANKRUPT;
  std::vector<int> userIds;
  void fields(Io& io) { io.ints("userIds", Io::I16, userIds); }
};

// A notice about the limit on playing time.
struct FcmNotify {
  static constexpr int command = SERVER_COMMAND_FCM_NOTIFY;
  int isT = 0;  // 1: the player is removed from the table
  std::string isWhyStr;
  int playerGameTime = 0, surplusTime = 0;
  void fields(Io& io) {
    io.i32("isT", isT).text("isWhyStr", isWhyStr).i32("playerGameTime", playerGameTime);
    io.i32("surplusTime", surplusTime);
  }
};

// Talk and tasks.

struct UserChat {
  static constexpr int command = CLIENT_COMMAND_USER_CHAT;
  int userId = 0;
  std::string chatinfo;
  void fields(Io& io) { io.i32("userId", userId).text("chatinfo", chatinfo); }
};

struct SendFace {
  static constexpr int command = CLIENT_COMMAND_SEND_FACE;
  int userId = 0, faceType = 0;
  void fields(Io& io) { io.i32("userId", userId).i32("faceType", faceType); }
};

struct TaskPush {
  static constexpr int command = SERVER_COMMAND_TASK_PUSH;
  int mid = 0, subCmd = 0;
  int taskId = 0, result = 0;  // only for a completed task
  void fields(Io& io) {
    io.i32("mid", mid).i16("subCmd", subCmd);
    if (subCmd == SERVER_SUB_COMMAND_TASK_COMPLITE) io.i32("taskId", taskId).i16("result", result);
  }
};

}  // namespace server
