#pragma once

#include "dialogs/SlidingWindow.h"

class EditText;

// The player's own page. A nickname or sex that he changes here goes to the web API when the page closes.
class UserInfoWindow : public SlidingWindow {
 public:
  UserInfoWindow();
  void hide() override;

 private:
  // Also when something of it has changed: coins come, and the answer to what he has chosen here before.
  void initPlayerDataView(UpdateUIParam = {});
  void chooseNick(std::string nick);
  void chooseSex(int sex);
  void showSex(int sex);
  void uploadChanges() const;

  EditText* m_nickField;  // shows a long nickname cut
  Text *m_level, *m_coins;
  Button *m_boyBtn, *m_girlBtn;
  // What the player has chosen here.
  std::optional<std::string> m_nick;
  std::optional<int> m_sex;
};

// Wins, losses and draws, and the share of the wins: "12胜 / 8负 / 0 平 (60%)".
std::string gameRecordText(std::int64_t wins, std::int64_t losses, std::int64_t draws);
