#pragma once

#include <any>
#include <functional>
#include <type_traits>
#include <unordered_map>

// A numbered command between a scene and its controller, with the kinds of what comes along. Whoever
// takes it declares it in the header of his class and gives it a handler in the .cpp of the same name:
//
//   static constexpr Command<RoomLevelConfig> goToRoom{2};
//   m_cmds.on(goToRoom, this, &HallGameController::toRoom);
//
// tests/core/CommandsTest.cpp reads all of src for this: it fails for a command without `on(name, ...)`, and
// for a number that one class gives twice.
template <class... Args>
struct Command {
  int number;
};

// Number to handler. A derived class that names a number again replaces its base's handler.
class CommandTable {
 public:
  template <class... Args, class T, class R, class C>
  void on(Command<Args...> command, T* obj, R (C::*func)(Args...)) {
    m_handlers[command.number] =
        std::function<void(Args...)>([obj, func](Args... args) { (obj->*func)(args...); });
  }

  // False when nobody handles the number with these arguments.
  template <class... Args>
  bool call(Command<Args...> command, std::type_identity_t<Args>... args) const {
    const auto handler = m_handlers.find(command.number);
    if (handler == m_handlers.end()) return false;
    const auto* function = std::any_cast<std::function<void(Args...)>>(&handler->second);
    if (!function) return false;
    const auto copy = *function;
    copy(args...);
    return true;
  }

  bool has(int number) const { return m_handlers.count(number) > 0; }

 private:
  std::unordered_map<int, std::any> m_handlers;
};
