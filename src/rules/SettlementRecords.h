#pragma once

#include "rules/HandResult.h"
#include "rules/Players.h"
#include "rules/ServerRecord.h"

namespace rules {

int huTypeOf(const WinResult& win);

// The results of a hand as messages to the table.
server::HuToTableRecord::Win normalInfoOf(const WinResult& win);
server::GfxyToTable gfxyToTableOf(const KongResult& kong);
server::StopRoundRecord stopRoundRecordOf(const Players& players, const HandResult& result);

}  // namespace rules
