#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

// Lives and deaths.
//
// Screens close themselves inside their own clicks, timers end themselves. So closing and freeing are
// two steps: an Own closes its object at once, and the memory goes at the end of the frame.

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  // Ends the object for everybody who looks at it: its Refs are empty from here on. A second call does
  // nothing.
  void close();
  bool closed() const { return m_closed; }

  // True while the object lives; shared with whoever keeps a Ref.
  std::shared_ptr<const bool> life() const;

 protected:
  // What others can notice: focus lists, listeners, log-outs. A derived class does its own part first and
  // then calls its base. Nothing may be thrown from here.
  virtual void onClose() {}

 private:
  bool m_closed = false;
  mutable std::shared_ptr<bool> m_life;
};

// Frees what was closed. The frame does this once, after the timers.
class Graveyard {
 public:
  static void bury(Object* object);
  static void free();
};

struct Retire {
  void operator()(Object* object) const {
    object->close();
    Graveyard::bury(object);
  }
};

template <class T>
using Own = std::unique_ptr<T, Retire>;

template <class T, class... Args>
Own<T> make(Args&&... args) {
  return Own<T>(new T(std::forward<Args>(args)...));
}

// Changes the type of an owner when the object is known to be of the derived type.
template <class T, class U>
Own<T> castOwn(Own<U> object) {
  return Own<T>(static_cast<T*>(object.release()));
}

// Looks at an object without owning it; empty as soon as the object is closed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(T* object) : m_object(object), m_life(object ? object->life() : nullptr) {}
  template <class U>
  Ref(const Own<U>& object) : Ref(object.get()) {}

  T* get() const { return m_life && *m_life ? m_object : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return get() != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

 private:
  T* m_object = nullptr;
  std::shared_ptr<const bool> m_life;
};

// A function that falls silent when its owner closes. Without an owner it lives as long as whoever keeps it.
// A handler may replace or delete the place where it is kept while it runs: call() works on a copy.
template <class Signature>
class Handler;

template <class R, class... Args>
class Handler<R(Args...)> {
 public:
  using Function = std::function<R(Args...)>;

  Handler() = default;
  Handler(const Object* owner, Function function)
      : m_life(owner ? owner->life() : nullptr), m_owned(owner != nullptr), m_function(std::move(function)) {}

  explicit operator bool() const { return m_function && (!m_owned || *m_life); }

  template <class... Given>
  void call(Given&&... args) const
    requires std::is_void_v<R>
  {
    if (!*this) return;
    const Function function = m_function;
    function(std::forward<Given>(args)...);
  }

  // The function's result, or the given value when nobody is there to answer.
  template <class Otherwise, class... Given>
  R call(Otherwise otherwise, Given&&... args) const
    requires(!std::is_void_v<R>)
  {
    if (!*this) return otherwise;
    const Function function = m_function;
    return function(std::forward<Given>(args)...);
  }

 private:
  std::shared_ptr<const bool> m_life;
  bool m_owned = false;
  Function m_function;
};

// The one object of its kind. Somebody owns it; everybody reaches it. It exists as long as its owner says,
// so a game that starts anew starts with new ones.
template <class T>
class Single {
 public:
  static T& getInstance() { return *static_cast<T*>(s_instance); }
  static bool exists() { return s_instance != nullptr; }

 protected:
  Single() { s_instance = this; }
  ~Single() {
    if (s_instance == this) s_instance = nullptr;
  }

 private:
  inline static Single* s_instance = nullptr;
};
