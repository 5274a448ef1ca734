#pragma once

#include "core/Json.h"
#include "data/PlatformConfig.h"
#include "data/ProductInfo.h"
#include "dialogs/Loading.h"
#include "engine/Object.h"
#include "net/HttpModule.h"

// Creates an order at the web API, reports where the purchase started, and passes the order to the host
// application, where the player pays. Without a PayScene::scene_id the order is created but never paid.
class BasePayment : public Object {
 public:
  void pay(const ProductInfo& product);
  // Like pay(), but not reported to the host application's statistics.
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

// The payment of the main TV platform, in the platform's currency.
class VeskoPayment : public BasePayment {
 public:
  VeskoPayment();
};

// Payment on the mobile operator's bill. Each price needs a billing code, and premium coins a separate one.
class MobilePayment : public BasePayment {
 public:
  MobilePayment();

 private:
  bool addBilling(nlohmann::json& params, const Order& order) const override;
};
