#pragma once

#include <optional>
#include <set>
#include <vector>

#include "dialogs/CustomNode.h"
#include "net/HttpModule.h"
#include "rewards/Tasks.h"
#include "ui/TableView.h"
#include "wire/ServerMessages.h"

// A drawer with the player's tasks at the table's left edge; a child of the table's scene. It is closed at
// first, and only its tab shows. The tab opens it or, if there are finished tasks, claims them all. The
// remote can reach the drawer only while it is open.
class TaskInRoom : public CustomNode {
 public:
  static constexpr double kSlideTime = 300;  // milliseconds

  TaskInRoom();

  // These slide the drawer open and closed, unless it is moving.
  void show() override;
  void hide() override;

 private:
  void moveFrame(bool out);
  void moveFinish(bool out);
  void updataCompliteTaskUI();

  void requireTaskData();
  void getTaskListCallBack(const WebReply& reply);
  void onServerMsg(ServerMsg message);
  void taskComplitePush(const server::TaskPush& push);
  void createList();

  void getReward(long long taskId);
  void getRewardAuto();
  void claim(const char* command, const nlohmann::json& data, std::set<long long> taskIds);
  void getRewardFinish(const WebReply& reply, const std::set<long long>& taskIds);

  Tasks m_tasks;
  std::optional<std::vector<Task>> m_rows;  // nullopt until they have arrived
  std::vector<Task> m_listed;               // the rows that the list shows
  std::set<long long> m_compliteTaskIds;    // finished tasks without a claim under way
  bool m_beOut = false, m_moving = false;
  DrawingBase *m_panel, *m_loadingImg;
  Button *m_openBtn, *m_closeBtn, *m_claimTab;
  ListView* m_list;
};
