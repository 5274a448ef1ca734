#pragma once

#include "data/ProductInfo.h"

class DrawingBase;

// Functions for a package of coins, shared by all offers.

inline constexpr const char* kLoadingPackages = "正在获取数据，请稍候。";

// Writes name, price and description on a layout's product card.
void showPackage(DrawingBase& card, const ProductInfo& product);

// Orders this package: by Shop::quickRecharge() if the package lists the device's carrier, else by pay().
// GlobalDataManager::buy() decides by the package's price.
void buyPackage(ProductInfo product, const PayScene& payScene);

// The payment scene of a purchase that starts at `sceneId` and is meant for this room.
PayScene makePayScene(const PayScene& room, PlatformConfig::PaySceneId sceneId);
