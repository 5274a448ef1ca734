#pragma once

#include <map>

#include "hub/Services.h"

// Implements the hub's interfaces for tests: gives the test's replies and records most calls.
struct FakeServices : Servers, Messages, Dialogs, Shop {
  void request(const std::string& command, const nlohmann::json& data, ReplyCallback onReply,
               const std::string& address) override {
    if (!address.empty()) return HttpModule::getInstance().execute(command, data, onReply, address);
    requests += command + data.dump() + " ";
    ++requestCounts[command];
    if (replies[command] == "silence") return;
    onReply(json::decode_node(replies[command]));
  }
  void reconnect() override { calls += "reconnect "; }
  void requestTableCoins() override { calls += "newMoney "; }
  void showMsg(const std::string& text) override { calls += text + " "; }
  void showSticky(const std::string& text) override { calls += "[" + text + "] "; }
  void hideSticky() override { calls += "[] "; }
  void playDropCoins() override { calls += "coins fall "; }
  void showAwardTip(const std::string& text) override { calls += "award " + text + " "; }
  bool needToShowUpdataView() const override { return true; }
  void ask(const std::string&, const std::string&, std::function<void()> onYes) override { onYes(); }
  void showNotice(const std::string& title, const std::string& text) override { calls += title + text + " "; }
  void showUpdate(const UpdateInfo& info) override { calls += "update " + info.version + " "; }
  void setUpdateProgress(int percent, long long) override { calls += std::to_string(percent) + "% "; }
  void setUpdateReward(bool) override {}
  void requestFirstChargeData() override { calls += "firstCharge "; }
  std::optional<ProductInfo> getProductByPamount(Yuan amount) override {
    return amount != 0 ? std::optional(ProductInfo{.pamount = amount}) : std::nullopt;
  }
  std::optional<ProductInfo> getRecommendProduct(int level) override {
    return getProductByPamount(6 * level);
  }
  void pay(const ProductInfo& product) override {
    calls += "pay " + std::to_string(product.payScene.scene_id) + " ";
  }
  void quickRecharge(const ProductInfo& product) override {
    calls += "recharge " + product.pamount.text() + " ";
  }

  std::string takeCalls() { return std::exchange(calls, ""); }
  std::map<std::string, std::string> replies;
  std::map<std::string, int> requestCounts;
  std::string requests, calls;
};
