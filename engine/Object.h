#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

// How objects are closed and freed.
//
// Screens close themselves in their own click handlers, and timers end themselves. So there are two steps:
// an Own that is destroyed closes its object, and DeletionQueue deletes the object later.

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  // Ends the object: from here on, all its Refs are empty. A second call does nothing.
  void close();
  bool closed() const { return m_closed; }

  // True until the object is closed; shared with its Refs.
  std::shared_ptr<const bool> life() const;

 protected:
  // Ends what must not last until the object is deleted, such as focus lists and listeners. An override must
  // call its base's version. Must not throw.
  virtual void onClose() {}

 private:
  bool m_closed = false;
  mutable std::shared_ptr<bool> m_life;
};

// Deletes closed objects, once a frame after the timers.
class DeletionQueue {
 public:
  static void add(Object* object);
  static void deleteAll();
};

struct DeferredDeleter {
  void operator()(Object* object) const {
    object->close();
    DeletionQueue::add(object);
  }
};

template <class T>
using Own = std::unique_ptr<T, DeferredDeleter>;

template <class T, class... Args>
Own<T> make(Args&&... args) {
  return Own<T>(new T(std::forward<Args>(args)...));
}

// Turns an Own<U> into an Own<T>. The object must be a T.
template <class T, class U>
Own<T> castOwn(Own<U> object) {
  return Own<T>(static_cast<T*>(object.release()));
}

// Points to an object without owning it; empty as soon as the object is closed.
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

// A function that is not called any more once its owner is closed. Without an owner it always works. While it
// runs, it may replace or delete the Handler that holds it: call() runs a copy.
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

  // Returns the function's result, or `otherwise` if there is no function or its owner is closed.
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

// Base of classes that have one object, reached by getInstance(). The object exists as long as its owner
// keeps it, so a restarted game gets new ones.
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
