#pragma once

#include <string>

// The screen, the device and the folders. The design is 1280 × 800 layout units; it always fits the screen,
// and the other dimension has room to spare.
namespace System {

int getScreenWidth();  // pixels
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
size_t getTextureMemory();  // bytes

void setFrameRate(double fps = 60);

std::string getStorageImagePath();  // downloaded pictures
std::string getStorageUserPath();   // all that is saved
std::string getStorageTempPath();

bool removeFile(const std::string& path);
bool copyFile(const std::string& from, const std::string& to);
long long getFileSize(const std::string& path);  // -1 when it can't be told

}  // namespace System
