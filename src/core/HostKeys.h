#pragma once

// The names of the calls between the game and the television's application. Each call has a dictionary of the
// same name, which usually holds the argument under NAME_parm and the answer under NAME_result.
inline constexpr const char* kparmPostfix = "_parm";
inline constexpr const char* kResultPostfix = "_result";

// For answers that arrive after the call has returned
inline constexpr const char* kCallResult = "CallResult";  // -1 if there is no result
inline constexpr const char* kcallEvent = "CallEvent";    // the call's name

// The device
inline constexpr const char* kgetInitValue = "GetInitValue";
inline constexpr const char* kVersion_sync = "Version_sync";
inline constexpr const char* kversionName = "versionName";
inline constexpr const char* kGetPhoneMachineId = "GetPhoneMachineId";
inline constexpr const char* kGetNetType = "GetNetType";
inline constexpr const char* kurlEncode = "urlEncode";
inline constexpr const char* kurlEncode_str = "urlEncode_str";
inline constexpr const char* kGetPhoneNetIp = "GetPhoneNetIp";
inline constexpr const char* kcutStringByByte = "cutStringByByte";
inline constexpr const char* kcutStringByByte_str = "cutStringByByte_str";
inline constexpr const char* kcutStringByByte_len = "cutStringByByte_len";

// Pictures and sounds
inline constexpr const char* kImageIsExsit = "ImageIsExsit";
inline constexpr const char* kImageIsExsit_name = "Image_args1";
inline constexpr const char* kDownloadImageOne = "DownloadImageOne";
inline constexpr const char* kDownLoadImages = "DownLoadImages";
inline constexpr const char* kUpLoadImage = "UpLoadImage";
inline constexpr const char* kSelectImage = "SelectImage";
inline constexpr const char* kDeleteImageByName = "DeleteImageByName";
inline constexpr const char* kDownloadRes = "DownloadRes";
inline constexpr const char* kLoadSoundRes = "LoadSoundRes";
inline constexpr const char* ksetBgSound = "setBgSound";
inline constexpr const char* kbgSoundsync = "bgSoundsync";
inline constexpr const char* ksetBgMusic = "setBgMusic";
inline constexpr const char* kbgMusicsync = "bgMusicsync";

// The account and its purchases
inline constexpr const char* kLoginPlatform = "LoginPlatform";
inline constexpr const char* kSwitchPlatform = "SwitchPlatform";
inline constexpr const char* kLogoutPlatform = "LogoutPlatform";
inline constexpr const char* kCheckLoginPlatform = "CheckLoginPlatform";
inline constexpr const char* kPayPlatform = "PayPlatform";
inline constexpr const char* kSubmitPay = "SubmitPay";
inline constexpr const char* kRefreshUserNick = "RefreshUserNick";

// Updates
inline constexpr const char* kUmengUpdate = "UmengUpdate";
inline constexpr const char* kumengUpdataCallback = "umengUpdataCallback";
inline constexpr const char* kUpdateVersion = "UpdateVersion";
inline constexpr const char* kUpdateSuccess = "UpdateSuccess";
inline constexpr const char* kUpdating = "Updating";
inline constexpr const char* kUpdate = "Update";

// Windows of the application, over the game
inline constexpr const char* kCloseLoadingProe = "CloseLoadingProe";
inline constexpr const char* kShowEditText = "ShowEditText";
inline constexpr const char* kShowSpritePlatform = "ShowSpritePlatform";
inline constexpr const char* kHideSpritePlatform = "HideSpritePlatform";
inline constexpr const char* kShowTermsWindow = "ShowTermsWindow";
inline constexpr const char* kHideTermsWindow = "HideTermsWindow";
inline constexpr const char* kStartActivty = "StartActivty";
inline constexpr const char* kupdateactivityNum = "updateactivityNum";
inline constexpr const char* kactivityClose = "activityClose";

// Remote keys, start and end of a hand, exit, push messages, statistics
inline constexpr const char* kTVListener = "TVListener";
inline constexpr const char* kGameStart = "GameStart";
inline constexpr const char* kGameOver = "GameOver";
inline constexpr const char* kGeTuiGetClientId = "GeTuiGetClientId";
inline constexpr const char* kGeTuiGetMessage = "GeTuiGetMessage";
inline constexpr const char* kGeTuiCell = "GeTuiCell";
inline constexpr const char* kUmengStatistics = "UmengStatistics";
inline constexpr const char* kUmengError = "UmengError";
inline constexpr const char* kExit = "Exit";

// Time-outs that also run while the game is in the background
inline constexpr const char* kSetOSTimeout = "SetOSTimeout";
inline constexpr const char* kClearOSTimeout = "ClearOSTimeout";
inline constexpr const char* kOSTimeout = "OSTimeout";  // the dictionary with "id" and "ms"

// Web requests
inline constexpr const char* kHostHttpPost = "HttpPost";
