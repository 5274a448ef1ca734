#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/Json.h"
#include "data/GameConfig.h"
#include "ui/Adapter.h"

// One player on a leaderboard.
struct RankEntry {
  long long rank = 0;  // 0: not on the board
  long long mid = 0;
  std::string nick;
  long long sex = kSexMan;
  std::string photo;  // a web address
  Coins money = 0, winmoney = 0;
  std::string level;
  long long title = 1;  // the level of wealth
  std::string record;   // text with the games won, lost and drawn
  long long times = 0;  // games played in the contest

  static RankEntry parse(const JsonNode& entry);
};

// The differences between the boards' rows.
struct RankRowKind {
  const char* layout;
  const char* waitText;  // shown while a player's profile is loading
  void (*writeFigures)(DrawingBase& item, const RankEntry& entry);
};
extern const RankRowKind TopRankItem, PaiJuRankListItem, WinRankListItem, PropertyRankItem, OneJuRankItem;

// A player's place, photo, name and figures, either in a list or in the player's own line below it.
class RankRow : public RowView {
 public:
  using OnPhoto = std::function<void(const RankEntry&)>;
  RankRow(const RankEntry& entry, const RankRowKind* kind, OnPhoto onPhoto);

  // Makes the player's own line, at first as if he were not on the board. The contest shows no photo.
  static Own<RankRow> ownLine(const RankRowKind* kind, OnPhoto onPhoto);
  void showOwn(const RankEntry& own);
  // Like showOwn(), for the contest, where the badges are smaller.
  void showOwnInContest(const RankEntry& own);

 private:
  void showPlace(long long rank);

  const RankRowKind* m_kind;
  DrawingBase* m_item;
};
