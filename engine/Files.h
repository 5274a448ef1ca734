#pragma once

#include <optional>
#include <string>

std::optional<std::string> readFile(const std::string& path);

// Writes a new file and renames it, so that readers find the old text or the new one, even after a kill or a
// power cut. Makes a missing folder. Waits for the disk.
bool writeFileAtomically(const std::string& path, const std::string& text);
// Does not wait for the disk, so a power cut may damage the file. For files that can be made again.
bool writeFileQuickly(const std::string& path, const std::string& text);

// The full path of something beside the program's folder, such as "share" beside "bin".
std::string besideProgramFolder(const std::string& path);

// The MD5 digest as 32 lower-case hexadecimal digits.
std::string md5(const std::string& text);
