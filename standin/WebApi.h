#pragma once
#include <string>

#include "standin/web/Call.h"

// Answers the commands of the web API, whose functions are in web/.
class WebApi {
 public:
  explicit WebApi(web::World world);
  void setPicturesAt(const std::string& address) { m_world.picturesAt = address; }

  // `target` is the request's path with its query, where a purchase names its product.
  web::Json answer(const web::Json& request, const std::string& target);

 private:
  web::World m_world;
  std::map<std::string, web::Command> m_commands;
};
