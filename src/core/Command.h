#pragma once

#include <any>
#include <functional>
#include <type_traits>
#include <unordered_map>

// A numbered command between a scene and its controller, with the types of its arguments. The class that
// handles it declares it in its header and registers the handler in the .cpp of the same name:
//
//   static constexpr Command<RoomLevelConfig> goToRoom{2};
//   m_cmds.on(goToRoom, this, &HallGameController::toRoom);
//
// tests/core/CommandsTest.cpp checks this in all of src: it fails for a command without `on(name, ...)`, and
// for a number that a class uses twice.
template <class... Args>
struct Command {
  int number;
};

// The handlers by number. A derived class that registers a number again replaces its base's handler.
class CommandTable {
 public:
  template <class... Args, class T, class R, class C>
  void on(Command<Args...> command, T* obj, R (C::*func)(Args...)) {
    m_handlers[command.number] =
        std::function<void(Args...)>([obj, func](Args... args) { (obj->*func)(args...); });
  }

  // Returns false when no handler is registered for this number and these argument types.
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
