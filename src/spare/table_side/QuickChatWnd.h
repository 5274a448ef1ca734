#pragma once

#include <string>
#include <vector>

#include "dialogs/CustomNode.h"
#include "table_side/ChatPhrases.h"

class EditText;
class ListView;

// The table's chat: faces on the left, phrases and the log on the right, and a field to type in. Sending
// anything hides the window, but its chosen tabs are kept.
class QuickChatWnd : public CustomNode {
 public:
  QuickChatWnd();

  using CustomNode::show;
  void show(std::vector<std::string> chatLog);

  // Returns false if the text was not sent, because it is blank or there is no connection.
  bool sendcheckAndMsg(const std::string& msg);
  void chatClick(const std::string& msg);
  // `number` counts the faces of a tab from 1.
  void faceClick(int number, bool isVip);

 private:
  class ChatItem;
  class FaceItem;

  Tabs::Tab tabOf(int number, DrawingBase* page) const;
  DrawingBase* addFaces(bool isVip);
  ListView* addList(const char* name);
  void addInputPopu();
  void showAddPopu();
  void addPhrase(const std::string& msg);
  void removePhrase(const std::string& msg);
  void recreateChatNode();
  void recreateChatLogNode();

  ChatPhrases m_phrases;
  std::vector<std::string> m_chatLog;
  DrawingBase* m_layout;
  EditText* m_inputText;
  ListView *m_chatNode, *m_chatLogNode;
  Ref<CustomNode> m_inputPopu;
  EditText* m_addinput = nullptr;
};
