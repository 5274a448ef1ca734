#pragma once

#include "dialogs/Loading.h"
#include "hub/Services.h"
#include "ui/FillList.h"

// Sends a request and shows a loading popup on `window` until the answer arrives. `onReply` is called once,
// after the web time-out at the latest. If the player cancels or logs out, or the window closes, it is not
// called at all, so it may capture the window.
//
// To be told when the player cancels, call setCloseActionCallback on the returned popup.

Ref<Loading> askAndWait(DrawingBase& window, const std::string& title, const std::string& command,
                        const nlohmann::json& data, Servers::ReplyCallback onReply);

// For a request that may give or take coins: see GlobalDataManager::claim. `evenIfCancelled` gets the answer
// before `onReply` does, even if the player has cancelled. While an earlier claim of this command is under
// way, this only shows a message.
void claimAndWait(DrawingBase& window, const std::string& title, const std::string& command,
                  const nlohmann::json& data, Servers::ReplyCallback onReply,
                  Servers::ReplyCallback evenIfCancelled = {}, const std::string& address = "");

// Like askAndWait(), but `ask` sends the request. It gets the function to call with the answer.
Ref<Loading> waitFor(DrawingBase& window, const std::string& title,
                     const std::function<void(Servers::ReplyCallback)>& ask, Servers::ReplyCallback onReply);

// Requests the rows of a list, which shows that they are loading. `onReply` must fill the list with
// fillList(). Otherwise the list shows an error, and a button to ask again.
void askForRows(TableView& list, const std::string& command, const nlohmann::json& data,
                Servers::ReplyCallback onReply);
// Like askForRows() above, with a loading popup. `data` is called for each request: its result may change.
void askForRows(DrawingBase& window, const std::string& title, TableView& list, const std::string& command,
                std::function<nlohmann::json()> data, Servers::ReplyCallback onReply);
