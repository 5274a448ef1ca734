#pragma once
#include <string>

#include "standin/web/Call.h"

// Answers the commands of the web API, whose functions are in web/.
class WebApi {
 public:
  explicit WebApi(web::ApiContext context);
  void setPictureBaseUrl(const std::string& address) { m_context.pictureBaseUrl = address; }

  // `target` is the request's path with its query, where a purchase names its product.
  web::Json answer(const web::Json& request, const std::string& target);

 private:
  web::ApiContext m_context;
  std::map<std::string, web::Command> m_commands;
};
