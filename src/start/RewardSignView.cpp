#include "start/RewardSignView.h"

#include "data/PlayerManager.h"
#include "data/Texts.h"
#include "dialogs/AskAndWait.h"
#include "hub/GlobalDataManager.h"
#include "ui/Levels.h"

namespace {
enum RewardId { Sign, PlayGame, BuyCoins };
struct Reward {
  const char *act, *button, *label, *coins;
  long long money;  // the reward, if the server does not send it
};
constexpr Reward kRewards[] = {
    {"gif", "sign_bg/reward_btn", "Text2", "sign_bg/Image1/reward_coin", 400},
    {"round", "play_game/play_game_btn", "Text3", "play_game/Image2/playgame_coin", 1000},
    {"pay", "add_charge/add_charge_btn", "Text1", "add_charge/Image3/addcharge_coin", 2000},
};

void showClaimed(Button& button, Text& label) {
  button.setEnable(false, false);
  button.setFile("Common/button.png", kRGBGray);
  button.setIsGray(true);
  button.movingText = {};
  label.setText("已领取");
  label.setTextColor(255, 255, 255);
}
}  // namespace

RewardSignView::RewardSignView(Callbacks callbacks)
    : SlidingWindow("rewardView", "bg"), m_closeBtn(bind("close_btn", [this] { popWindowUp(); })) {
  endWhenHidden();
  hideOnLogout();
  setLevel(Levels::kPopup);
  for (size_t i = 0; i < m_blocks.size(); ++i) {
    const Reward& reward = kRewards[i];
    Button* button = bind(reward.button, [this, i] { onClick(i); });
    m_blocks[i] = {.button = button,
                   .label = button->find<Text>(reward.label),
                   .coins = &part<Text>(reward.coins),
                   .isDue = i == Sign};
    button->movingText = m_blocks[i].label;
  }
  m_blocks[PlayGame].openScreen = std::move(callbacks.toPlayGame);
  m_blocks[BuyCoins].openScreen = std::move(callbacks.toMallPay);
  linkButtons();
  show();
  askAndWait(*this, "正在加载领奖信息...", "requestTVRewards", {{"mid", myself().mid}},
             callbackTo(this, &RewardSignView::requestTVRewards));
}

void RewardSignView::onWindowUp() {
  const auto pending = std::move(m_pending);
  hide();
  if (pending) pending();
}

// The arrows skip the buttons of claimed rewards.
void RewardSignView::linkButtons() {
  Button *first = nullptr, *last = nullptr;
  const size_t count = m_blocks.size();
  for (size_t i = 0; i < count; ++i) {
    Button* button = m_blocks[i].button;
    Button *before = m_blocks[(i + count - 1) % count].button, *after = m_blocks[(i + 1) % count].button;
    focusRecord(*button).setLinks(before, after, m_closeBtn, m_closeBtn);
    if (!button->getEnable()) continue;
    last = button;
    if (!first) first = button;
  }
  if (!last) first = last = m_closeBtn;
  focusRecord(*m_closeBtn).setLinks(last, m_closeBtn, last, last);
  beginAt(*first);
}

void RewardSignView::onClick(size_t index) {
  if (!m_blocks[index].isDue) {
    m_pending = m_blocks[index].openScreen;
    return popWindowUp();
  }
  GlobalDataManager::getInstance().claim("rewardToYou", {{"mid", myself().mid}, {"act", kRewards[index].act}},
                                         callbackTo(this, &RewardSignView::rewardToYou));
}

void RewardSignView::requestTVRewards(const WebReply& reply) {
  if (!reply.granted()) return;
  for (size_t i = 0; i < m_blocks.size(); ++i) fill(i, reply["data"][kRewards[i].act]);
  linkButtons();
}

void RewardSignView::fill(size_t index, const JsonNode& state) {
  Block& block = m_blocks[index];
  block.coins->setText(std::to_string(GetIntFromJsonTable(state, "money", kRewards[index].money)) +
                       commonWord("coinStr"));
  const long long award = GetIntFromJsonTable(state, "award");
  if (index == PlayGame) {
    const long long total = GetIntFromJsonTable(state, "total", 10),
                    current = GetIntFromJsonTable(state, "current");
    for (const char* text : {"total1", "total2"})
      part<Text>("play_game/play_game_title/" + std::string(text)).setText(std::to_string(total));
    part<Text>("play_game/play_game_title/current").setText(std::to_string(current));
    block.isDue = current >= total;
  } else if (index == BuyCoins) {
    block.isDue = award == 1;
  }
  if (award == 2) {
    showClaimed(*block.button, *block.label);
  } else if (block.isDue && index != Sign) {
    block.label->setText("去领奖");
  }
}

void RewardSignView::rewardToYou(const JsonNode& reply) {
  if (!reply.isPresent()) return showMsg(PromptMessage("netWorkError"));
  if (const std::string msg = GetStrFromJsonTable(reply, "msg"); !msg.empty()) showMsg(msg);
  hide();
}
