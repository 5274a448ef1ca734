#pragma once

#include "rules/HandResult.h"
#include "rules/Players.h"
#include "rules/ServerRecords.h"

namespace rules {

/// The result of a hand in the older form of the settlement messages.
HuToTableRecord::NormalInfo normalInfoOf(const WinResult& win);
GfxyToTable gfxyToTableOf(const KongResult& kong);
StopRoundRecord stopRoundRecordOf(const Players& players, const HandResult& result);

}  // namespace rules
