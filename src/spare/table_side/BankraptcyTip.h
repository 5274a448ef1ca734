#pragma once

#include "data/ProductInfo.h"
#include "dialogs/CustomNode.h"
#include "ui/Button.h"

// A small popup for the table that offers a package of coins. A button shows the next recommended package.
// The owner sets what buying and cancelling do.
class BankraptcyTip : public CustomNode {
 public:
  explicit BankraptcyTip(int level);

  void setOnClickBuyBtn(const Object* owner, std::function<void()> func) {
    m_onBuy = {owner, std::move(func)};
  }
  // `func` is called for the cancel button, the close button and back. Without it the tip hides.
  void setOnClickCancel(const Object* owner, std::function<void()> func) {
    m_onCancel = {owner, std::move(func)};
  }
  // Orders the package that is shown, for this room, and closes the tip.
  void buy(const PayScene& room);

 private:
  bool onBack() override;
  Button* addButton(const std::string& name, const std::string& label, double x);
  void addProductPanel();
  void showProduct();
  void onMore();

  std::optional<ProductInfo> m_product;
  Image* m_window;
  Text *m_name = nullptr, *m_desc = nullptr, *m_price = nullptr;
  Handler<void()> m_onBuy, m_onCancel;
};
