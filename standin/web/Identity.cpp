// The identity form. Neither the name nor the number is stored.
#include <chrono>

#include "standin/web/Call.h"

namespace web {
namespace {

Json requestAvoidWallow(Call& call) {
  using namespace std::chrono;
  constexpr int kAdultAge = 18;
  const std::string id = text(call.param, "idcard");
  if (text(call.param, "name").empty() || (id.size() != 15 && id.size() != 18))
    return {{"status", -1}, {"msg", "认证失败，请检查您填写的资料"}};
  // An identity number of 15 digits leaves out the century.
  const int born = std::atoi((id.size() == 15 ? "19" + id.substr(6, 2) : id.substr(6, 4)).c_str());
  const year_month_day today(floor<days>(sys_seconds(seconds(call.context.clock()))));
  const bool isAdult = int(today.year()) - born >= kAdultAge;
  return granted(
      {{"isAdult", int{isAdult}}, {"msg", isAdult ? "认证成功" : "认证成功，未成年玩家的游戏时间受到限制"}});
}

}  // namespace

Commands identity() {
  return {{"requestAvoidWallow", kPlayer, requestAvoidWallow}};
}

}  // namespace web
