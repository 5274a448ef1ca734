#pragma once
#include <variant>

#include "wire/ServerMessages.h"

// For those who must know every record: the reader, logs and tests. It is slow to compile.

// What comes with a command of the server; nothing for a command without fields.
using ServerMsgData = std::variant<
    std::monostate, server::LoginSuccess, server::LoginErr, server::JoinGame2, server::RoomLeverNum,
    server::UpdateInfo, server::SysConMsg, server::MsgNotify, server::RadioMsg, server::EnterPrivateRoom,
    server::CreatePrivateRoom, server::PrivateRoomList, server::LoginRoomSuccess, server::LoginRoomErr,
    server::OtherErr, server::LevelAndName, server::UserLogin, server::UserLogout, server::ChangeTable,
    server::UserReady, server::ReadyStart, server::DealCard, server::StartGame, server::SwapReqCards,
    server::SwapResCard, server::UserSelectQue, server::SelectPai, server::GrabCard, server::CurrentPlayer,
    server::OutCard, server::TakeOperation, server::OperationHint, server::UserAi, server::GfxyToTable,
    server::ReconnectSuccess, server::ReconnectSuccessScXLCH, server::VipKickPlayer, server::NewMoney,
    server::Bankrupt, server::FcmNotify, server::UserChat, server::SendFace, server::TaskPush,
    server::FriendMessage, server::HuToTableRecord2, server::StopRoundRecord2, server::HuToTableRecord,
    server::StopRoundRecord>;

ServerMsgData readServerRecord(const Packet& packet);
