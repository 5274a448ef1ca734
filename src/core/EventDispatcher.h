#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/Object.h"

// A program-wide event, with the types of its arguments. Its number is never saved or sent.
template <class... Args>
struct EventId {
  int id;
};

namespace Event {
inline constexpr EventId<int, double, double, int> RawTouch{1};
inline constexpr EventId<> Call{2};        // the host has answered a call that had already returned
inline constexpr EventId<int> KeyDown{3};  // the platform's key code
inline constexpr EventId<> Pause{4};
inline constexpr EventId<> Resume{5};
inline constexpr EventId<> Set{6};
inline constexpr EventId<> Network{7};
inline constexpr EventId<> Back{8};
inline constexpr EventId<int> Timeout{9};
inline constexpr int End = 10;
}  // namespace Event

// Calls the listeners of an event in the order of their registration until one of them returns true. A void
// listener never stops the others. Listeners of closed objects are not called.
class EventDispatcher : public Single<EventDispatcher> {
 public:
  // Creates a new event: `inline const auto s_serverState = EventDispatcher::getUserEvent<int>();`
  template <class... Args>
  static EventId<Args...> getUserEvent() {
    return {++userKey()};
  }

  // A function that is registered twice is called twice.
  template <class... Args, class T, class R, class C>
  void registerEvent(EventId<Args...> event, T* obj, R (C::*func)(Args...)) {
    add(event.id, std::make_shared<Member<T, R, C, Args...>>(obj, func));
  }

  // Ends every registration of this object and function.
  template <class... Args, class T, class R, class C>
  void unregister(EventId<Args...> event, T* obj, R (C::*func)(Args...)) {
    const Member<T, R, C, Args...> same(obj, func);
    remove(event.id, same);
  }

  template <class... Args>
  bool dispatch(EventId<Args...> event, std::type_identity_t<Args>... args) {
    return callListeners(
        event.id, [&](Listener& listener) { return static_cast<Typed<Args...>&>(listener).call(args...); });
  }

 private:
  struct Listener {
    virtual ~Listener() = default;
    virtual bool sameAs(const Listener& other) const = 0;
    virtual bool lives() const = 0;
    bool removed = false;
  };
  template <class... Args>
  struct Typed : Listener {
    virtual bool call(const std::decay_t<Args>&... args) = 0;
  };
  template <class T, class R, class C, class... Args>
  struct Member final : Typed<Args...> {
    Member(T* obj, R (C::*func)(Args...)) : obj(obj), func(func) {}
    bool call(const std::decay_t<Args>&... args) override {
      if constexpr (std::is_void_v<R>) {
        (obj.get()->*func)(args...);
        return false;
      } else {
        return (obj.get()->*func)(args...);
      }
    }
    bool sameAs(const Listener& other) const override {
      const auto* same = dynamic_cast<const Member*>(&other);
      return same && same->obj == obj && same->func == func;
    }
    bool lives() const override { return bool(obj); }
    Ref<T> obj;
    R (C::*func)(Args...);
  };
  using ListenerPtr = std::shared_ptr<Listener>;

  static int& userKey() {
    static int last = Event::End;
    return last;
  }
  void add(int event, ListenerPtr listener);
  void remove(int event, const Listener& same);
  bool callListeners(int event, const std::function<bool(Listener&)>& call);
  void cleanUp();

  std::unordered_map<int, std::vector<ListenerPtr>> m_listener;
  std::vector<std::pair<int, ListenerPtr>> m_tmpListener;
  bool m_dispatching = false;
};
