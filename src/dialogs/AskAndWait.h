#pragma once

#include "dialogs/Loading.h"
#include "hub/Neighbours.h"
#include "ui/FillList.h"

// A request and its wait are one thing. The wait hangs on the window, and only its own request closes it.
// `answered` hears exactly one answer, after the web time-out at the latest; it hears nothing when the player
// has cancelled the wait or the window has closed, so it may capture the window.
//
// Where the wait is given back, its caller can hear of a cancel.

Ref<Loading> askAndWait(DrawingBase& window, const std::string& title, const std::string& command,
                        const nlohmann::json& data, Servers::Answered answered);

// For what may give or take coins: see GlobalDataManager::claim. `anyhow` hears the server's answer first,
// and also when nobody waits for it any more. While another claim of this command is under way none is sent
// and neither hears anything: the banner says so.
void claimAndWait(DrawingBase& window, const std::string& title, const std::string& command,
                  const nlohmann::json& data, Servers::Answered answered, Servers::Answered anyhow = {},
                  const std::string& address = "");

// For an answer that comes another way: `ask` is given the function to call with it.
Ref<Loading> waitFor(DrawingBase& window, const std::string& title,
                     const std::function<void(Servers::Answered)>& ask, Servers::Answered answered);

// For the rows of a list. It says that they are on their way until `answered` has filled it by `fillList`, or
// else that they did not come, and offers to ask again.
void askForRows(TableView& list, const std::string& command, const nlohmann::json& data,
                Servers::Answered answered);
// The same behind a wait. `data` is called each time that the player asks: an answer may have changed it.
void askForRows(DrawingBase& window, const std::string& title, TableView& list, const std::string& command,
                std::function<nlohmann::json()> data, Servers::Answered answered);
