#pragma once

#include "data/ProductInfo.h"
#include "ui/Adapter.h"

// One product in the mall. The button that buys it shows its price.
class MallListItem : public RowView {
 public:
  explicit MallListItem(ProductInfo product);

 private:
  void onClickBuy() const;

  ProductInfo m_product;
};
