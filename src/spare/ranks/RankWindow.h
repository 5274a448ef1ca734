#pragma once

#include <vector>

#include "dialogs/FullScreenWindow.h"
#include "net/HttpModule.h"
#include "ranks/RankRow.h"
#include "ui/TableView.h"

// The leaderboards for the day, for wealth and for wins; in the game's contest edition, two other boards. The
// player's own line is below each. A board is first requested when its tab is chosen.
class RankWindow : public FullScreenWindow {
 public:
  struct Board;
  RankWindow();

  void hide() override;

 private:
  struct Page {
    const Board* board;
    Button* tab;
    DrawingBase* view;
    ListView* list;
    RankRow* ownLine;
  };

  Page addPage(const Board& board, DrawingBase& tabView);
  void choose(Page& page);
  void showRows(Page& page, std::vector<RankEntry> entries);

  void requestRankList(Page& page);
  void getRankCallBack(Page& page, const WebReply& reply);
  void updateMyDataInfoView(Page& page, const JsonNode& board);
  void showReward(const JsonNode& board, const std::string& tip);
  void requestRankReward();

  void getContestRankCallBack(const WebReply& reply);

  RankRow::OnPhoto opensCard(const std::string& waitText);

  std::vector<Page> m_pages;
  RankEntry m_own{.record = "0胜 0负 0平"};
  Button* m_claimBtn = nullptr;
};
