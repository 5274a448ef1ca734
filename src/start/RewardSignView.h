#pragma once

#include <array>

#include "core/Json.h"
#include "dialogs/SlidingWindow.h"
#include "net/HttpModule.h"
#include "ui/Text.h"

// The three daily rewards: for signing in, for playing and for buying. A button claims a reward that is
// due, or leads to where the player can earn it.
class RewardSignView : public SlidingWindow {
 public:
  struct Callbacks {
    std::function<void()> toPlayGame, toMallPay;
  };
  explicit RewardSignView(Callbacks callbacks);

 private:
  struct Block {
    Button* button;
    Text *label, *coins;
    bool isDue;
    std::function<void()> openScreen;  // called on a click while the reward is not due
  };

  void onWindowUp() override;
  void linkButtons();
  void onClick(size_t index);
  void requestTVRewards(const WebReply& reply);
  void rewardToYou(const JsonNode& reply);
  void fill(size_t index, const JsonNode& state);

  std::array<Block, 3> m_blocks;
  Button* m_closeBtn;
  std::function<void()> m_pending;  // called once the window is hidden
};
