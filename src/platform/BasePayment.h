#pragma once

#include "core/Json.h"
#include "data/PlatformConfig.h"
#include "data/ProductInfo.h"
#include "dialogs/Loading.h"
#include "engine/Object.h"
#include "net/HttpModule.h"

// Turns a purchase into an order of the web API, reports where it started, and hands the order to the
// television's application, with which the player then pays. A purchase that started nowhere ends with the
// order.
class BasePayment : public Object {
 public:
  void pay(const ProductInfo& product);
  // The same, unknown to the application's statistics.
  void quickPay(const ProductInfo& product);

 protected:
  explicit BasePayment(PlatformConfig::PayType payType, const char* umengEvent);

  // What has been ordered.
  struct Order {
    std::string id;
    long long pmode = 0;
    Yuan pamount;
    long long pcoins = 0, pchips = 0;
  };
  // Adds what only this platform's payment needs. False when it cannot charge such an order.
  virtual bool addBilling(nlohmann::json&, const Order&) const { return true; }

  ProductInfo m_curProductData;

 private:
  void commonCreateOrder();
  void onResultCreateOrder(const WebReply& reply);
  nlohmann::json orderParams(const Order& order) const;
  void uploadPayScenePHP(const Order& order) const;
  void onPaid(std::optional<std::string> balance);

  PlatformConfig::PayType m_payType;
  const char* m_umengEvent;
  Ref<Loading> m_wait;
};

// Of the main TV platform, in its own currency.
class VeskoPayment : public BasePayment {
 public:
  VeskoPayment();
};

// With the mobile operator's bill. Each price has a code there, and another one for premium coins.
class MobilePayment : public BasePayment {
 public:
  MobilePayment();

 private:
  bool addBilling(nlohmann::json& params, const Order& order) const override;
};
