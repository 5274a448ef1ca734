#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

#include "core/EventDispatcher.h"
#include "core/Json.h"

// What the game asks of the television's application, and what that one tells late or by itself. On the
// desktop there is none: questions get neutral answers and nothing else happens.

// The network: "wifi" and others, empty when nobody knows.
std::string publ_getNetType();

// What names this device to the web API.
std::string SystemGetSitemid();
inline std::string SystemGetNickName() {
  return "next";
}
std::string getPhoneIP();

// Percent-encodes. On the desktop the text comes back as it is.
std::string publ_urlEncode(const std::string& text);
std::string publ_cutStringByByte(const std::string& text, int byteLen);
// The application's own field for a text.
void publ_showEditText(const std::string& textValue = "");

// The file that a picture of the net has or will have. When it has to be fetched, HostEvent::pictureReady
// tells that it is there. Empty for the servers' default pictures, for which the game has its own.
std::string publ_downloadImg(const std::string& url);
bool publ_imageIsExsit(const std::string& fileName);
// Has those fetched that are not there, and gives their files.
std::vector<std::string> publ_downloadImgs(const std::vector<std::string>& urls);
void publ_updateImage(const std::string& imageName, const std::string& uploadUrl);
// The player chooses a picture, which the application sends to that address.
void publ_selectImage(const std::string& imageName, const std::string& url = "", const std::string& api = "");
void publ_deleteImageByName(const std::string& imageName, const std::string& prefix = " ");

// The application's volumes of effects and music, where it takes any.
void setSoundValue(double value);
void setBackgroundMusic(double value);
// Once in a run; loadSoundCallback hears the answer.
void preloadSound(const std::string& music, const std::vector<std::string>& effects);

// The platform's own mark over the game.
void showOrHide_sprite(bool show);

// Has packs of sounds and expressions fetched; HostEvent::downloadRes tells how it goes. False when there is
// nobody to do it.
bool publ_downloadRes(const nlohmann::json& packs);

// Tells the application's statistics what happened: one of kUmeng...
void umengStatics(const char* event);

namespace HostCall {

JsonNode getInitValue();  // the start values; empty without an answer
std::string getCurrentVersion();
std::string getPhoneMachineId();

void closeLoadingProe();  // the splash picture
void gameStart();         // a hand begins
void gameOver();
void exit();
void reportError(const std::string& text);
void showTermsWindow(const nlohmann::json& page);
void hideTermsWindow();
void startActivty(const nlohmann::json& page);
void checkLoginPlatform();  // whether the platform's login still holds

// Time-outs also run while the game is in the background. They come as Event::Timeout.
void setOSTimeout(int id, int ms);
void clearOSTimeout(int id);

// Answered by the event of the same name.
void loginPlatform(const nlohmann::json& config);
void payPlatform(const nlohmann::json& order);
void refreshUserNick();
void updateVersion(const nlohmann::json& update);
void umengUpdate(const nlohmann::json& update);
void update();  // installs what was loaded

}  // namespace HostCall

namespace HostEvent {

// Also when the player has switched accounts in the application.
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
inline const auto pictureReady = EventDispatcher::getUserEvent<std::string>();  // the file

struct PackProgress {
  enum Pack { Faces = 1, Sounds = 2 };
  int type = 0;
  int progress = 0;   // percent
  bool tips = false;  // the player is to see it
  int isOver = 0;     // 1 done, -1 failed
};
inline const auto downloadRes = EventDispatcher::getUserEvent<PackProgress>();

struct UpdateProgress {
  std::optional<int> current;  // percent
  long long total_size = 0;    // bytes
};
inline const auto updateVersion = EventDispatcher::getUserEvent<UpdateProgress>();
inline const auto updateSuccess = EventDispatcher::getUserEvent<bool>();  // true during a hand
inline const auto updateFailed = EventDispatcher::getUserEvent<>();

struct UmengReport {
  enum Type { Choice = 1, Download = 2 };
  enum Step { Start = 1, Running, End };
  static constexpr int kChoseUpdate = 5;
  int type = 0;
  int playerActionType = 0;  // of a choice
  int step = 0;              // of a download
  int progress = 0;          // percent
  long long size = 0;        // bytes
  bool succeeded = false;
};
inline const auto umengUpdate = EventDispatcher::getUserEvent<UmengReport>();

inline const auto pushClient = EventDispatcher::getUserEvent<std::string>();  // its id at the push service
inline const auto activityOpened = EventDispatcher::getUserEvent<>();
inline const auto activityClosed = EventDispatcher::getUserEvent<>();

}  // namespace HostEvent

// Turns what the application tells into the events above, into Event::KeyDown for each key of the remote and
// into Event::Timeout.
class HostListener : public Object {
 public:
  HostListener();
  ~HostListener() override;

 private:
  void callEvent();
};
