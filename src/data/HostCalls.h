#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

#include "core/EventDispatcher.h"
#include "core/Json.h"

// Calls to the host application (the television's program around the game), and events from it. On the
// desktop, which has none, most functions do nothing and return neutral values. But exit() ends the game.

// The type of the network, such as "wifi"; empty if unknown.
std::string publ_getNetType();

// Identifies this device to the web API.
std::string SystemGetSitemid();
inline std::string SystemGetNickName() {
  return "next";
}
std::string getPhoneIP();

// Percent-encodes. On the desktop the text is returned unchanged.
std::string publ_urlEncode(const std::string& text);
std::string publ_cutStringByByte(const std::string& text, int byteLen);
// Opens the host application's field for entering a text.
void publ_showEditText(const std::string& textValue = "");

// Returns the file name of a picture from the web, and downloads it if it is missing: HostEvent::pictureReady
// follows. Empty for the servers' default pictures, which the game replaces by its own.
std::string publ_downloadImg(const std::string& url);
bool publ_imageIsExsit(const std::string& fileName);
// Downloads the pictures that are missing, and returns their file names.
std::vector<std::string> publ_downloadImgs(const std::vector<std::string>& urls);
void publ_updateImage(const std::string& imageName, const std::string& uploadUrl);
// Lets the player choose a picture, which the host application uploads to `url`.
void publ_selectImage(const std::string& imageName, const std::string& url = "", const std::string& api = "");
void publ_deleteImageByName(const std::string& imageName, const std::string& prefix = " ");

// Set the host application's volumes of effects and music, if it accepts any.
void setSoundValue(double value);
void setBackgroundMusic(double value);
// Makes the host application load the sounds, unless it already has. Its answer calls loadSoundCallback.
void preloadSound(const std::string& music, const std::vector<std::string>& effects);

// Shows or hides the platform's logo over the game.
void showOrHide_sprite(bool show);

// Starts the download of packs of sounds and expressions; HostEvent::downloadRes reports its progress. False
// without a host application.
bool publ_downloadRes(const nlohmann::json& packs);

// Reports an event to the host application's statistics: one of the kUmeng constants.
void umengStatics(const char* event);

namespace HostCall {

JsonNode getInitValue();  // the start values; empty without an answer
std::string getCurrentVersion();
std::string getPhoneMachineId();

void closeLoadingProe();  // removes the splash picture
void gameStart();         // a hand begins
void gameOver();
void exit();
void reportError(const std::string& text);
void showTermsWindow(const nlohmann::json& page);
void hideTermsWindow();
void startActivty(const nlohmann::json& page);
void checkLoginPlatform();  // checks that the platform's login is still valid
void update();              // installs the downloaded version

// These time-outs also run while the game is in the background. They end with Event::Timeout.
void setOSTimeout(int id, int ms);
void clearOSTimeout(int id);

// Answered by the HostEvent of the same name.
void loginPlatform(const nlohmann::json& config);
void payPlatform(const nlohmann::json& order);
void refreshUserNick();
void updateVersion(const nlohmann::json& update);
void umengUpdate(const nlohmann::json& update);

}  // namespace HostCall

namespace HostEvent {

// The answer to HostCall::loginPlatform. Also sent when the player switches accounts in the host application.
struct Login {
  std::optional<int> loginType;
  std::string imei, name;
  std::string balance;  // in the currency of the TV's pay platform, as the application writes it
};
inline const auto loginPlatform = EventDispatcher::getUserEvent<Login>();
inline const auto logoutPlatform = EventDispatcher::getUserEvent<std::optional<int>>();  // the login type
inline const auto payPlatform =
    EventDispatcher::getUserEvent<std::optional<std::string>>();  // the new balance
inline const auto refreshUserNick = EventDispatcher::getUserEvent<std::string>();
inline const auto pictureReady = EventDispatcher::getUserEvent<std::string>();  // the file name

struct PackProgress {
  enum Pack { Faces = 1, Sounds = 2 };
  int type = 0;
  int progress = 0;   // percent
  bool tips = false;  // show the progress to the player
  int isOver = 0;     // 1 done, -1 failed
};
inline const auto downloadRes = EventDispatcher::getUserEvent<PackProgress>();

struct UpdateProgress {
  std::optional<int> current;  // percent
  long long total_size = 0;    // bytes
};
inline const auto updateVersion = EventDispatcher::getUserEvent<UpdateProgress>();
inline const auto updateSuccess = EventDispatcher::getUserEvent<bool>();  // true: call HostCall::update()
inline const auto updateFailed = EventDispatcher::getUserEvent<>();

struct UmengReport {
  enum Type { Choice = 1, Download = 2 };
  enum Step { Start = 1, Running, End };
  static constexpr int kChoseUpdate = 5;
  int type = 0;
  int playerActionType = 0;  // for Choice
  int step = 0;              // for Download
  int progress = 0;          // percent
  long long size = 0;        // bytes
  bool succeeded = false;
};
inline const auto umengUpdate = EventDispatcher::getUserEvent<UmengReport>();

inline const auto pushClient = EventDispatcher::getUserEvent<std::string>();  // device id at the push service
inline const auto activityOpened = EventDispatcher::getUserEvent<>();
inline const auto activityClosed = EventDispatcher::getUserEvent<>();

}  // namespace HostEvent

// Turns the host application's messages into events: those of HostEvent, Event::KeyDown and Event::Timeout.
class HostListener : public Object {
 public:
  HostListener();
  ~HostListener() override;

 private:
  void callEvent();
};
