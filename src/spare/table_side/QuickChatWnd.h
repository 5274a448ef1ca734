#pragma once

#include <string>
#include <vector>

#include "dialogs/CustomNode.h"
#include "table_side/ChatPhrases.h"

class EditText;
class ListView;

// The table's chat: faces on the left, phrases and the log on the right, and a line to type. Whatever is sent
// hides it. It keeps its tabs and its phrases from one showing to the next.
class QuickChatWnd : public CustomNode {
 public:
  QuickChatWnd();

  using CustomNode::show;
  void show(std::vector<std::string> chatLog);

  // False for what is not sent: a blank text, and any text while there is no line.
  bool sendcheckAndMsg(const std::string& msg);
  void chatClick(const std::string& msg);
  // The faces of each tab count from 1.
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
