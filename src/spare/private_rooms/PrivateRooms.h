#pragma once

#include <functional>
#include <vector>

#include "dialogs/FullScreenWindow.h"
#include "private_rooms/InputPswWindow.h"
#include "ui/Adapter.h"
#include "wire/LobbyMessages.h"

using PrivateRoom = server::PrivateRoomList::Room;

// A room of the list: its lock, name, stake, players and rules.
class PrivateRoomItem : public RowView {
 public:
  PrivateRoomItem(const PrivateRoom& room, Point size, std::function<void(const PrivateRoom&)> onTap);
};

// The list of private rooms. Choosing one asks the server to enter it, with a password if it is locked.
class PrivateRoomWindow : public FullScreenWindow {
 public:
  explicit PrivateRoomWindow(std::vector<PrivateRoom> rooms);

 private:
  void enter(const PrivateRoom& room);

  Ref<InputPswWindow> m_password;
};

// Both functions open a window and send the player's input to the game server.
void openRoomCreation(DrawingBase& screen);
void askForPassword(DrawingBase& screen, int roomId);
