#pragma once

#include "dialogs/SlidingWindow.h"

class EditText;

// The player's profile. When the window closes, a changed nickname or sex is sent to the web API.
class UserInfoWindow : public SlidingWindow {
 public:
  UserInfoWindow();
  void hide() override;

 private:
  // Shows the player's data. Called again when the data change, but keeps what he has chosen here.
  void initPlayerDataView(UpdateUIParam = {});
  void chooseNick(std::string nick);
  void chooseSex(int sex);
  void showSex(int sex);
  void uploadChanges() const;

  EditText* m_nickField;  // shows only the beginning of a long nickname
  Text *m_level, *m_coins;
  Button *m_boyBtn, *m_girlBtn;
  // What the player has chosen here; nullopt if unchanged.
  std::optional<std::string> m_nick;
  std::optional<int> m_sex;
};

// Wins, losses, draws and the win rate: "12胜 / 8负 / 0 平 (60%)".
std::string gameRecordText(std::int64_t wins, std::int64_t losses, std::int64_t draws);
