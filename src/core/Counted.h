#pragma once

// Counts the live objects of a kind, for the debug overlay and for tests that look for leaks.
template <class Kind>
class Counted {
 public:
  static int liveCount() { return s_live; }

 protected:
  Counted() { ++s_live; }
  ~Counted() { --s_live; }

 private:
  inline static int s_live = 0;
};
