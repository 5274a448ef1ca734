#pragma once

#include <vector>

#include "core/Json.h"
#include "data/PlatformConfig.h"
#include "dialogs/CustomNode.h"

// Lets the player choose how to log in, with a button for each of a platform's login types. A click clears
// the previous player's data before the login.
class PlatformView : public CustomNode {
 public:
  using LoginTable = std::vector<PlatformConfig::LoginType>;

  explicit PlatformView(const LoginTable& loginTable);

 private:
  Own<DrawingBase> createLoginBtn(const JsonNode& look, PlatformConfig::LoginType loginType);
  void onClick(PlatformConfig::LoginType loginType);
};

struct TrunkPlatformView : PlatformView {
  TrunkPlatformView() : PlatformView({PlatformConfig::GuestLogin}) {}
};

struct MobilePlatformView : PlatformView {
  MobilePlatformView() : PlatformView({PlatformConfig::MobileLogin}) {}
};

// Returns the view for the platform on which the game runs.
Own<CustomNode> getLoginView();
