#pragma once
#include "wire/Commands.h"
#include "wire/Io.h"

// Wins and the end of a hand. Losses are negative, but `huazhuMoney` and `dajiaoMoney` are positive.
namespace server {

enum HuType { WonOnDiscard = 1, SelfDrawn };

// Wins that happen at the same time, in turn order.
struct HuToTableRecord2 {
  static constexpr int command = SERVER_BROADCAST_HU_TO_TABLE2;
  struct Payer {
    int mid = 0;
    int64_t loseMoney = 0;
    void fields(Io& io) { io.i32("mid", mid).i64("loseMoney", loseMoney); }
  };
  struct Win {
    int mid = 0, huType = 0, huCard = 0;
    std::vector<Payer> beHu;
    std::string paiTypeStr;  // the hand type's name
    int paiTypeFanShu = 0;
    std::vector<std::string> extraFanStr;
    int totalFanShu = 0;
    int isQiangGangHu = 0;  // 1: the win robbed a kong
    int64_t hjzy = 0;       // kong money that goes to the winner
    int64_t winMoney = 0;
    void fields(Io& io) {
      io.i32("mid", mid).i16("huType", huType).u8("huCard", huCard).records("beHu", Io::I16, beHu);
      io.text("paiTypeStr", paiTypeStr).i16("paiTypeFanShu", paiTypeFanShu);
      io.texts("extraFanStr", Io::I16, extraFanStr).i16("totalFanShu", totalFanShu);
      io.u8("isQiangGangHu", isQiangGangHu).i64("hjzy", hjzy).i64("winMoney", winMoney);
    }
  };
  std::vector<Win> wins;
  void fields(Io& io) { io.records("wins", Io::I16, wins); }
};

struct StopRoundRecord2 {
  static constexpr int command = SERVER_BROADCAST_STOP_ROUND2;
  struct Block {
    int cardValue = 0, blockType = 0;  // a tile of the peng or kong, and its operation flag
    void fields(Io& io) { io.u8("cardValue", cardValue).u8("blockType", blockType); }
  };
  struct Payer {
    int mid = 0;
    int64_t tempLoseMoney = 0, loseMoney = 0;
    void fields(Io& io) {
      io.i32("mid", mid).i64("tempLoseMoney", tempLoseMoney).i64("loseMoney", loseMoney);
    }
  };
  struct Win {
    int huType = 0, huCard = 0, isQiangGangHu = 0;
    std::vector<Payer> beHu;
    std::string paiTypeStr;
    int paiTypeFan = 0;
    std::vector<std::string> extraTypeStr;
    int totalFanShu = 0;
    int64_t tempWinMoney = 0, winMoney = 0;
    void fields(Io& io) {
      io.u8("huType", huType).u8("huCard", huCard).u8("isQiangGangHu", isQiangGangHu);
      io.records("beHu", Io::I16, beHu).text("paiTypeStr", paiTypeStr).u8("paiTypeFan", paiTypeFan);
      io.texts("extraTypeStr", Io::I16, extraTypeStr).i16("totalFanShu", totalFanShu);
      io.i64("tempWinMoney", tempWinMoney).i64("winMoney", winMoney);
    }
  };
  struct Player {
    int mid = 0, seatId = 0;
    std::vector<Block> blockInfo;
    std::vector<int> cards;
    std::vector<Win> huInfo;
    int64_t tempGfxyMoney = 0, gfxyMoney = 0;  // kong money: due, paid
    int64_t tempHjzyMoney = 0, hjzyMoney = 0;  // the part of the kong money passed on to a winner: due, paid
    int64_t tempTurnMoney = 0, turnMoney = 0;  // gain or loss in the whole hand: due, paid
    int64_t totalMoney = 0;                    // coins after the hand
    int topWin = 0;                            // 1: the player's best result ever
    void fields(Io& io) {
      io.i32("mid", mid).u8("seatId", seatId).records("blockInfo", Io::I16, blockInfo);
      io.bytes("cards", Io::I16, cards).records("huInfo", Io::I16, huInfo);
      io.i64("tempGfxyMoney", tempGfxyMoney).i64("gfxyMoney", gfxyMoney);
      io.i64("tempHjzyMoney", tempHjzyMoney).i64("hjzyMoney", hjzyMoney);
      io.i64("tempTurnMoney", tempTurnMoney).i64("turnMoney", turnMoney);
      io.i64("totalMoney", totalMoney).u8("topWin", topWin);
    }
  };
  // A player who held all three suits at the end (`beiChaMid`) pays `mid`.
  struct Huazhu {
    int mid = 0, beiChaMid = 0;
    int64_t tempHuazhuMoney = 0, huazhuMoney = 0;
    void fields(Io& io) {
      io.i32("mid", mid).i32("beiChaMid", beiChaMid).i64("tempHuazhuMoney", tempHuazhuMoney);
      io.i64("huazhuMoney", huazhuMoney);
    }
  };
  // A player who was more than one tile from winning (`beiChaMid`) pays `mid`.
  struct Dajiao {
    int mid = 0, beiChaMid = 0, dajiaoFan = 0;
    int64_t tempDajiaoMoney = 0, dajiaoMoney = 0;
    void fields(Io& io) {
      io.i32("mid", mid).i32("beiChaMid", beiChaMid).i16("dajiaoFan", dajiaoFan);
      io.i64("tempDajiaoMoney", tempDajiaoMoney).i64("dajiaoMoney", dajiaoMoney);
    }
  };

  int roundResult = 0, roundTime = 0;
  std::vector<Player> playerList;
  std::vector<Huazhu> huazhuList;
  std::vector<Dajiao> dajiaoList;
  void fields(Io& io) {
    io.i16("roundResult", roundResult).i32("roundTime", roundTime).records("playerList", Io::I32, playerList);
    io.records("huazhuList", Io::I16, huazhuList).records("dajiaoList", Io::I16, dajiaoList);
  }
};

// Only single-player sends these messages; from a server they count as unknown. Nothing sends `xueLiuInfo` or
// BloodFlowRecord.

struct HuToTableRecord {
  static constexpr int command = SERVER_BROADCAST_HU_TO_TABLE;
  struct Win {
    int userId = 0, huType = 0, huCount = 1, fanNum = 0;
    int isGangShangPao = 0, isQiangGangHu = 0, isGangShangKaiHua = 0;
    int genNum = 0, gangNum = 0;  // roots and kongs
    int paiType = 0, huCard = 0;
    int fangPaoUserID = 0;  // who pays for a win on a discard
    int64_t hjzyMoney = 0;  // kong money that goes to the winner
    std::vector<int> handCard;
    // Set by the local rules; not part of the packet.
    std::vector<HuToTableRecord2::Payer> beHu;  // what each payer loses, including kong money
    int64_t winMoney = 0;                       // excluding kong money
    void fields(Io& io);
  };
  // In blood-flow play: who won, and who paid. `normalInfo` has the tile and the hand type.
  struct XueLiuWin {
    int winUserId = 0;
    int64_t winMoney = 0;
    int paoId = 0;  // who pays for a win on a discard
    int huType = 0;
    void fields(Io& io) {
      io.i32("winUserId", winUserId).i32("winMoney", winMoney).i32("paoId", paoId).u8("huType", huType);
    }
  };
  std::vector<Win> normalInfo;
  std::vector<XueLiuWin> xueLiuInfo;
  void fields(Io& io);
};

struct StopRoundRecord {
  static constexpr int command = SERVER_BROADCAST_STOP_ROUND;
  struct Seat {
    int userId = 0, isHu = 0;
    int isFangPao = 0;                           // not used; always 0
    std::optional<int> huType, huCard, paiType;  // only for a seat that has won
    int fangPaoUserId = 0;                       // who pays for a win on a discard
    int isGangShangPao = 0, isQiangGangHu = 0, isGangShangKaiHua = 0;
    int fanNum = 0, siZhangNum = 0, gangShangNum = 0;  // fan of the hand type, of roots, of kongs
    int64_t winMoney = 0, gfxyMoney = 0;
    int isHuaZhu = 0;
    std::vector<int> huZhuUid;                                 // whom this seat paid, as it held 3 suits
    int isDaJiao = 0;                                          // 1: paid, being more than 1 tile from winning
    std::vector<int> dajiaoUid, dajiaoFanNum, dajiaoMoneyNum;  // who got how much: id, fan, coins
    int status = 1;                                            // 1: online
    int64_t turnMoney = 0, totalMoney = 0;
    std::vector<int> cardList;
    int64_t hjzyMoney = 0;  // kong money passed on to a winner; not part of the packet
    void fields(Io& io);
  };
  std::vector<Seat> resuleInfoList;
  int result = 0, activetime = 0, stopGame = 1;
  void fields(Io& io);
};

// Sample data for work on the result window: player 1 of 4 has won on a self-drawn tile.
StopRoundRecord broadcastStopRoundTest();

// The end of a blood-flow hand, where a seat may have won many times.
struct BloodFlowRecord {
  static constexpr int command = SERVER_BROADCAST_STOP_ROUND_SC_XLCH2;
  struct Win {
    int huType = 0, pai_Type = 0;
    int64_t huMoney = 0;
    int fangpaoID = 0;            // who pays for a win on a discard
    int gangNum = 0, genNum = 0;  // fan of kongs and of roots
    int fanNum = 0, huCard = 0;
    void fields(Io& io);
  };
  struct Seat {
    int userId = 0;
    int64_t gfxyMoney = 0;
    std::vector<Win> huinfoList;
    int64_t turnMoney = 0, totalMoney = 0;
    std::vector<int> cardList;
    int isHu = 0, isFangPao = 0, status = 1;
    void fields(Io& io);
  };
  std::vector<Seat> resuleInfoList;
  int result = 0, activetime = 0, stopGame = 1;
  void fields(Io& io);
};

}  // namespace server
