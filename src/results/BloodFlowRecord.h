#pragma once

#include <cstdint>
#include <vector>

namespace server {

// The end of a blood-flow hand in the older settlement, where a seat may have won many times. No message
// carries it.
struct BloodFlowRecord {
  struct Win {
    int huType = 0, pai_Type = 0;
    int64_t huMoney = 0;
    int fangpaoID = 0;            // who pays for a win on a discard
    int gangNum = 0, genNum = 0;  // fan of kongs and of roots
  };
  struct Seat {
    int userId = 0;
    int64_t gfxyMoney = 0;
    std::vector<Win> huinfoList;
    int64_t turnMoney = 0, totalMoney = 0;
    std::vector<int> cardList;
  };
  std::vector<Seat> resuleInfoList;
};

}  // namespace server
