#pragma once

#include <string>

// The screen, the device and the folders. The design of 1280 × 800 layout units is scaled to fit the screen;
// a screen of another shape has more units.
namespace System {

std::string getResolution();  // "1920x1080"
int getScreenWidth();         // pixels
int getScreenHeight();
double getLayoutWidth();
double getLayoutHeight();
double getLayoutScale();       // pixels per layout unit
double getScreenScaleWidth();  // the screen in layout units
double getScreenScaleHeight();

std::string getPlatform();  // kPlatformAndroid or kPlatformWin32
std::string getLanguage();
std::string getCountry();
// A unique id of this device. Never logged.
std::string getGuid();
// A random id, made once and saved, for devices without an id of their own.
std::string getInstallationId();
// True if the installation id could not be saved and so lasts only for this run.
bool isInstallationIdUnsaved();

// Figures for the debug overlay.
int getFrameRate();
int getResNum();
int getAnimNum();
int getPropNum();
int getDrawingNum();
size_t getTextureMemory();    // bytes
int getTextureSwitchTimes();  // in the last frame that was drawn
long long getTickTime();      // milliseconds since the start

void setFrameRate(double fps = 60);

struct Switches {
  bool showImageRect = false;                  // an outline round every picture
  bool eventTouchRaw = false;                  // dispatches Event::RawTouch for every touch
  bool eventPause = true, eventResume = true;  // pause the game in the background, resume it on return
};
Switches& switches();

std::string getStorageImagePath();  // downloaded pictures
std::string getStorageAudioPath();
std::string getStorageFontPath();
std::string getStorageDictPath();
std::string getStorageUserPath();  // all that is saved
std::string getStorageTempPath();

// Files in this folder are used before others of the same name. Files already loaded are kept.
void pushFrontImageSearchPath(const std::string& path);
void pushFrontAudioSearchPath(const std::string& path);
void pushFrontFontSearchPath(const std::string& path);
std::string getAudioFullPath(const std::string& file);

bool removeFile(const std::string& path);
bool moveFile(const std::string& from, const std::string& to);  // a copy: `from` stays
long long getFileSize(const std::string& path);                 // -1 on an error

}  // namespace System
