#pragma once

#include <optional>
#include <string>

std::optional<std::string> readFile(const std::string& path);

// Writes beside the file and renames, so that a reader, a kill or a power cut finds the old text or the new
// one. Makes the folder when it is missing. Waits for the disk.
bool writeFileWhole(const std::string& path, const std::string& text);
// The same for what can be had again: nobody waits, and a power cut may damage it.
bool writeFileQuickly(const std::string& path, const std::string& text);

// A path from the folder that holds the program's own, such as "share" beside "bin".
std::string besideProgram(const std::string& path);

// The MD5 digest as 32 lower-case hexadecimal digits.
std::string md5(const std::string& text);
