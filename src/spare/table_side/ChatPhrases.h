#pragma once

#include <string>
#include <vector>

// The phrases that a player can send with one click: eight in the language of the voices, then his own. Each
// change is saved at once.
class ChatPhrases {
 public:
  static constexpr size_t maxSaveMsgNum = 20;

  // Loads the phrases of the player who is logged in.
  ChatPhrases();

  const std::vector<std::string>& curMsg() const { return m_curMsg; }
  static bool isCanned(const std::string& msg);

  // Both return false if nothing has changed. If the player may not change the phrases, the banner says why.
  bool addNormalAction(const std::string& msg);
  bool removeAction(const std::string& msg);

 private:
  std::string ofPlayer(const char* name) const { return name + std::to_string(m_curPlayerMid); }
  void load();
  void save() const;

  int m_curPlayerMid;
  std::vector<std::string> m_curMsg;
};
