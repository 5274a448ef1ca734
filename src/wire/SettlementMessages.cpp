#include "wire/SettlementMessages.h"

namespace server {

namespace {

// A list whose length is not sent, since it is always `count`. Missing records are sent as empty ones.
template <class Record>
void exactly(Io& io, const char* name, size_t count, std::vector<Record>& records) {
  records.resize(count);
  io.records(name, int(count), records);
}

template <class Record>
void endFields(Io& io, Record& end) {
  constexpr size_t kSeats = 4;
  io.i16("result", end.result).i32("activetime", end.activetime);
  exactly(io, "resuleInfoList", kSeats, end.resuleInfoList);
  io.u8("stopGame", end.stopGame);
}

void winFields(Io& io, StopRoundRecord::Seat& seat) {
  io.u8("huType", seat.huType).u8("huCard", seat.huCard);
  if (seat.huType == WonOnDiscard) {
    io.i32("fangPaoUserId", seat.fangPaoUserId).u8("isGangShangPao", seat.isGangShangPao);
    io.u8("isQiangGangHu", seat.isQiangGangHu);
  } else {
    io.u8("isGangShangKaiHua", seat.isGangShangKaiHua);
  }
  io.u8("paiType", seat.paiType).u8("fanNum", seat.fanNum).i32("winMoney", seat.winMoney);
  io.u8("siZhangNum", seat.siZhangNum).u8("gangShangNum", seat.gangShangNum);
}

// The lists of ids, fan and coins are sent as one, with three numbers in each entry.
void dajiaoFields(Io& io, StopRoundRecord::Seat& seat) {
  size_t paid = 0;
  io.list("dajiao", Io::U8, seat.dajiaoUid, [&](int& uid) {
    for (std::vector<int>* list : {&seat.dajiaoFanNum, &seat.dajiaoMoneyNum})
      list->resize(seat.dajiaoUid.size());
    io.i32("uid", uid).i32("fanNum", seat.dajiaoFanNum[paid]).i32("moneyNum", seat.dajiaoMoneyNum[paid]);
    ++paid;
  });
}

}  // namespace

void HuToTableRecord::Win::fields(Io& io) {
  io.i32("userId", userId).i16("huType", huType).u8("fanNum", fanNum).i32("isGangShangPao", isGangShangPao);
  io.u8("isQiangGangHu", isQiangGangHu).i32("isGangShangKaiHua", isGangShangKaiHua);
  io.i32("genNum", genNum).i32("gangNum", gangNum).u8("paiType", paiType).i32("huCard", huCard);
  if (huType == WonOnDiscard) io.i32("fangPaoUserID", fangPaoUserID);
  if (huType == WonOnDiscard && isGangShangPao == 1) io.i32("hjzyMoney", hjzyMoney);
  io.bytes("handCard", Io::I32, handCard);
}

void HuToTableRecord::fields(Io& io) {
  io.records("normalInfo", Io::U8, normalInfo);
  exactly(io, "xueLiuInfo", normalInfo.size(), xueLiuInfo);
  if (!io.reading()) return;
  for (Win& win : normalInfo) win.huCount = int(normalInfo.size());
}

void StopRoundRecord::Seat::fields(Io& io) {
  io.i32("userId", userId).u8("isHu", isHu).u8("isFangPao", isFangPao);
  if (isHu == 1) {
    winFields(io, *this);
  } else if (io.reading()) {
    huType = 0;
  }
  io.i32("gfxyMoney", gfxyMoney).u8("isHuaZhu", isHuaZhu);
  if (isHuaZhu == 1) io.ints("huZhuUid", Io::U8, huZhuUid);
  io.u8("isDaJiao", isDaJiao);
  if (isDaJiao == 1) dajiaoFields(io, *this);
  io.i16("status", status).i32("totalMoney", totalMoney).i32("turnMoney", turnMoney);
  io.bytes("cardList", Io::I32, cardList);
}

void StopRoundRecord::fields(Io& io) {
  endFields(io, *this);
}

StopRoundRecord broadcastStopRoundTest() {
  constexpr int64_t kEach = 200, kPurse = 10000;
  StopRoundRecord end{{{.userId = 1,
                        .isHu = 1,
                        .huType = 2,
                        .huCard = 0x15,
                        .paiType = 13,
                        .fanNum = 1,
                        .winMoney = 3 * kEach,
                        .turnMoney = 3 * kEach,
                        .totalMoney = kPurse + 3 * kEach}}};
  for (const int userId : {2, 3, 4})
    end.resuleInfoList.push_back({.userId = userId, .turnMoney = -kEach, .totalMoney = kPurse - kEach});
  return end;
}

void BloodFlowRecord::Win::fields(Io& io) {
  io.u8("huType", huType).u8("fanNum", fanNum).i32("pai_Type", pai_Type).i32("huCard", huCard);
  io.i32("huMoney", huMoney).i32("fangpaoID", fangpaoID).i32("gangNum", gangNum).i32("genNum", genNum);
}

void BloodFlowRecord::Seat::fields(Io& io) {
  io.i32("userId", userId).u8("isHu", isHu).u8("isFangPao", isFangPao).i32("gfxyMoney", gfxyMoney);
  io.i16("status", status).i32("totalMoney", totalMoney).i32("turnMoney", turnMoney);
  io.bytes("cardList", Io::I32, cardList).records("huinfoList", Io::U8, huinfoList);
}

void BloodFlowRecord::fields(Io& io) {
  endFields(io, *this);
}

}  // namespace server
