#pragma once

#include <optional>
#include <stdexcept>
#include <string>

// The keys of a remote.
enum class Key { Up, Down, Left, Right, Ok, Back, Menu, VolumeUp, VolumeDown };

// The key that scripts call by this name, such as "up", "ok" or "volup".
std::optional<Key> keyNamed(const std::string& name);

enum FingerAction { kFingerDown = 0, kFingerMove = 1, kFingerUp = 2, kFingerCancel = 3 };

// Gets all keys and letters while a text is edited. The program gets none of them meanwhile.
class TextSink {
 public:
  enum class Edit { Erase, EraseNext, Home, End };

  virtual ~TextSink() = default;
  virtual void typed(const std::string& utf8) = 0;
  virtual void edit(Edit edit) = 0;
  virtual void key(Key key) = 0;
};

// A wrong switch, script line or file. The program prints the text to standard error and exits with code 2.
class UsageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
