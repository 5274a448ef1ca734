#pragma once

#include "data/ProductInfo.h"
#include "ui/Adapter.h"

// One product in the mall. Its price is the button that buys it.
class MallListItem : public RowView {
 public:
  explicit MallListItem(ProductInfo product);

 private:
  void onClickBuy() const;

  ProductInfo m_product;
};
