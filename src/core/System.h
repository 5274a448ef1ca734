#pragma once

#include <string>

// The screen, the device and the folders. The design is 1280 × 800 layout units; it always fits the screen,
// and the other dimension has room to spare.
namespace System {

std::string getResolution();  // "1920x1080"
int getScreenWidth();         // pixels
int getScreenHeight();
double getLayoutWidth();
double getLayoutHeight();
double getLayoutScale();       // pixels of a layout unit
double getScreenScaleWidth();  // the screen in layout units
double getScreenScaleHeight();

std::string getPlatform();  // kPlatformAndroid or kPlatformWin32
std::string getLanguage();
std::string getCountry();
// What tells this device from others. Never logged.
std::string getGuid();
// Random, made once and saved: for devices that have nothing of their own to tell.
std::string getInstallationId();
// The id was needed and could not be saved: it lasts for this run only.
bool isInstallationIdUnsaved();

// What is live, for the debug overlay.
int getFrameRate();
int getResNum();
int getAnimNum();
int getPropNum();
int getDrawingNum();
size_t getTextureMemory();    // bytes
int getTextureSwitchTimes();  // of the frame that was drawn last
long long getTickTime();      // milliseconds since the start

void setFrameRate(double fps = 60);

struct Switches {
  bool showImageRect = false;                  // an outline round every picture
  bool eventTouchRaw = false;                  // every finger is told as Event::RawTouch
  bool eventPause = true, eventResume = true;  // the game is told when it leaves the screen and comes back
};
Switches& switches();

std::string getStorageImagePath();  // downloaded pictures
std::string getStorageAudioPath();
std::string getStorageFontPath();
std::string getStorageDictPath();
std::string getStorageUserPath();  // all that is saved
std::string getStorageTempPath();

// A file in this folder comes before all others of its name. What is loaded already stays.
void pushFrontImageSearchPath(const std::string& path);
void pushFrontAudioSearchPath(const std::string& path);
void pushFrontFontSearchPath(const std::string& path);
std::string getAudioFullPath(const std::string& file);

bool removeFile(const std::string& path);
bool moveFile(const std::string& from, const std::string& to);  // a copy: `from` stays
long long getFileSize(const std::string& path);                 // -1 when it can't be told

}  // namespace System
