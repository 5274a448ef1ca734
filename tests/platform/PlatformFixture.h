#pragma once

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "../hub/FakeServices.h"
#include "core/Dict.h"
#include "core/HostKeys.h"
#include "data/GameData.h"
#include "dialogs/CustomNode.h"
#include "hub/Hub.h"
#include "net/HttpModule.h"
#include "net/SocketManager.h"
#include "platform/PlatformFactory.h"
#include "platform/ProductManager.h"
#include "support/TestEngine.h"
#include "ui/Widgets.h"
#include "wire/WebRequest.h"

// A web API that answers each command with the test's reply.
class FakeWebApi {
 public:
  explicit FakeWebApi(std::map<std::string, std::string>& replies) {
    m_server.Post(".*", [&](const httplib::Request& request, httplib::Response& response) {
      response.set_content(replies[readRequestBody(request.body).value()["method"]], "text/plain");
    });
    m_server.set_keep_alive_max_count(1);
    m_port = m_server.bind_to_any_port("127.0.0.1");
    m_thread = std::thread([this] { m_server.listen_after_bind(); });
    while (!m_server.is_running()) std::this_thread::yield();
  }
  ~FakeWebApi() {
    m_server.stop();
    m_thread.join();
  }
  std::string address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/"; }

 private:
  httplib::Server m_server;
  int m_port;
  std::thread m_thread;
};

// Everything that logins and purchases need, without a screen.
struct PlatformFixture : testing::Test {
  PlatformFixture() {
    registerWidgets();
    data.constants.CommonUrl = web.address();
    data.players.myself().mid = 7;
  }

  // Loads this product list.
  void loadProducts(const std::string& products) {
    services.replies["getProductProxy"] = products;
    ProductManager::getInstance().getProductProxy();
    for (int i = 0; i < 500 && ProductManager::getInstance().getProductList().empty(); ++i) play.frames(1);
  }

  TestEngine play{1280, 800, "tv"};
  GameData data;
  HttpModule api;
  SocketManager connection;
  FakeServices services;
  Hub hub;
  PopupRoot popups;
  PlatformFactory platforms;
  ProductManager products;
  FakeWebApi web{services.replies};
};
