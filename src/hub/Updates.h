#pragma once

#include <optional>

#include "data/HostCalls.h"
#include "hub/RetryTimer.h"
#include "hub/Services.h"

// Finds new versions and packs of sounds and expressions. The host application downloads and installs them.
class Updates : public Object, public Single<Updates> {
 public:
  Updates();

  // Checks for a new version. `manual`: the player has asked for it, and is also told if there is none.
  void requestVersionInfo(bool manual);
  // Shows a forced update, if there is one. Call it after leaving a table, where no update window opens.
  void showForcedUpdate();
  bool canGetUpdateRewardOrHasUpdate() const;
  // The two buttons of the update window.
  void onClickUpdate();
  void onGetUpdateReward();

  // Downloads the packs. `isActivityDownload`: the player has asked for it, and is told if it cannot start.
  void getDownloadResInfo(bool isActivityDownload = false);
  void showDownloadPopuFrame();

 private:
  void getUpdataInfo(const WebReply& reply);
  void updateRewardBack(const WebReply& reply);
  void show();
  void startGameUpdate();
  void startOrCheckUmengUpdate(bool start);
  void updateDownload(HostEvent::UpdateProgress progress);
  void updateSuccess(bool isInGame);
  void updatingAlert();
  void umengCallback(HostEvent::UmengReport report);

  void getDownloadInfoComplite(const WebReply& reply);
  void downloadEvent(HostEvent::PackProgress progress);

  void getGeTuiClientId(std::string clientId);
  void uploadGeTuiCid();
  void geTuiCidUploaded(const JsonNode& reply);

  std::optional<UpdateInfo> m_updateInfoBuffer;
  int m_rewardMid = 0;  // id of the player whose reward is in m_updateInfoBuffer
  bool m_manual = false;
  bool m_isUpdating = false;
  long long m_totalSize = 0;
  bool m_isLoadingPacks = false;
  bool m_isActivityDownload = false;
  std::string m_geTuiClientId;
  RetryTimer m_uploadRetry;
};
