#pragma once

#include "data/ProductInfo.h"

class DrawingBase;

// What the offers do alike with a package of coins.

inline constexpr const char* kPackagesNotHere = "正在获取数据，请稍候。";

// Writes name, price and description on a layout's product card.
void showPackage(DrawingBase& card, const ProductInfo& product);

// Orders this very package. An offer is chosen among what the device's carrier charges, so the carriers that
// the product names decide whether it goes on the bill, whatever it costs. Elsewhere the price decides:
// `GlobalDataManager::buy`.
void buyPackage(ProductInfo product, const PayScene& payScene);

// The payment scene of a purchase that starts at `sceneId` and is meant for this room.
PayScene boughtFor(const PayScene& room, PlatformConfig::PaySceneId sceneId);
