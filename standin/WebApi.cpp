#include "standin/WebApi.h"

#include "standin/RobotPlayers.h"

using namespace web;

Json web::granted(Json reply) {
  reply["status"] = 1;
  return reply;
}

Json web::refused(const std::string& message) {
  return {{"status", 0}, {"msg", message}};
}

int64_t web::number(const Json& object, const char* key, int64_t otherwise) {
  auto member = object.find(key);
  if (member == object.end()) return otherwise;
  if (member->is_number_integer()) return member->get<int64_t>();
  if (!member->is_string()) return otherwise;
  return std::strtoll(member->get_ref<const std::string&>().c_str(), nullptr, 10);
}

std::string web::text(const Json& object, const char* key) {
  auto member = object.find(key);
  return member != object.end() && member->is_string() ? member->get<std::string>() : "";
}

std::string web::photoOf(const Call& call, const Account& player) {
  if (robotPlayer(player.mid))
    return call.context.pictureBaseUrl + "house/" + std::to_string(player.mid - kFirstRobotMid) + ".png";
  return player.sex == 0 ? "default_man.png" : "default_woman.png";
}

WebApi::WebApi(ApiContext context) : m_context(std::move(context)) {
  for (const auto subject : {
           login,
           players,
           rewards,
           dailySignIn,
           tasks,
           buying,
           identity,
           exchange,
           ranks,
           friends,
       })
    for (const Command& command : subject()) m_commands.emplace(command.name, command);
}

Json WebApi::answer(const Json& request, const std::string& target) {
  const std::string method = text(request, "method");
  const auto command = m_commands.find(method);
  if (command == m_commands.end()) return refused("没有这个功能：" + method);
  Call call{m_context, request, request.value("param", Json::object()), target};
  if (!call.param.is_object()) call.param = Json::object();

  Accounts& accounts = m_context.accounts;
  if (command->second.asker == kPlayer) {
    const Account* player = accounts.find(static_cast<int>(number(request, "mid")));
    if (!player || player->mtkey != text(request, "mtkey")) return refused("请重新登录");
    call.player = &accounts.change(player->mid);
    call.player->startDay(m_context.clock());
  }
  const Json reply = command->second.answer(call);
  return accounts.saveOrUndo() ? reply : refused(kNotSaved);
}
