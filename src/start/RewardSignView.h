#pragma once

#include <array>

#include "core/Json.h"
#include "dialogs/SlidingWindow.h"
#include "net/HttpModule.h"
#include "ui/Text.h"

// The three rewards of the day: for coming, for playing and for buying. What is due is claimed here, for the
// rest the player is led to where it is earned.
class RewardSignView : public SlidingWindow {
 public:
  struct Ways {
    std::function<void()> toPlayGame, toMallPay;
  };
  explicit RewardSignView(Ways ways);

 private:
  struct Block {
    Button* button;
    Text *label, *coins;
    bool isDue;
    std::function<void()> way;  // followed when nothing is due
  };

  void onWindowUp() override;
  void linkButtons();
  void onClick(size_t index);
  void requestTVRewards(const WebReply& reply);
  void rewardToYou(const JsonNode& reply);
  void fill(size_t index, const JsonNode& state);

  std::array<Block, 3> m_blocks;
  Button* m_closeBtn;
  std::function<void()> m_pending;  // once the window has left
};
