#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "core/Anim.h"
#include "engine/Object.h"

enum class StateStatus { Unloaded = 1, Loading, Loaded, Started, Resumed, Paused, Stoped, Droped };

// The life cycle of one screen. An override must call its base's version of the step.
class State : public Object {
 public:
  // Called once a frame until it returns true.
  virtual bool load() {
    m_status = StateStatus::Loading;
    return false;
  }
  virtual void run() { m_status = StateStatus::Started; }     // the screen is shown
  virtual void resume() { m_status = StateStatus::Resumed; }  // the screen takes touches and keys
  virtual void pause() { m_status = StateStatus::Paused; }
  virtual void stop() { m_status = StateStatus::Stoped; }
  virtual void unload() { m_status = StateStatus::Unloaded; }
  StateStatus getCurStatus() const { return m_status; }
  void setStatus(StateStatus status) { m_status = status; }

 protected:
  void onClose() override { m_status = StateStatus::Droped; }

  StateStatus m_status = StateStatus::Unloaded;
};

// The stack of screens; the last is the current one.
//
// A state may request another screen in any of its steps. The change begins after the step has returned.
class StateMachine : public Single<StateMachine> {
 public:
  using Factory = std::function<Own<State>()>;
  using Finish = std::function<void()>;
  // A transition between two screens. It calls finish when it is over.
  using Style = std::function<void(State& next, State& last, Finish finish)>;

  StateMachine();

  // Sets the factory that makes the state with this number.
  void registerState(int state, Factory factory) { m_factories[state] = std::move(factory); }
  void registerStyle(int key, Style style) { m_styles[key] = std::move(style); }

  // Makes the state the only one in the stack. Does nothing if it is the current one. If it is further down
  // in the stack, it is used again without loading.
  void changeState(int state, std::optional<int> style = {});
  // Puts the state over the current one, which stays visible below a popup state.
  void pushState(int state, std::optional<int> style = {}, bool isPopupState = false);
  void popState(std::optional<int> style = {});

  // Closes all screens at once, without their remaining steps, when the game has ended or failed.
  void dropAll();

  State* current() const { return m_states.empty() ? nullptr : m_states.back().state.get(); }

 private:
  struct Entry {
    int id = 0;
    Own<State> state;
  };
  void enqueueChange(std::function<void()> change);
  bool checkState(int state);
  std::pair<Entry, bool> getNewState(int state);
  void switchState(bool needsLoading, bool isPopup, Entry last, bool releaseLast, std::optional<int> style);
  void loadAndRun();
  void releaseOldStates();
  void runSwitch();
  void onSwitchEnd();
  static void cleanState(Entry entry);
  State* lastState() const;

  std::map<int, Factory> m_factories;
  std::map<int, Style> m_styles;
  std::vector<Entry> m_states;
  Entry m_lastState;               // the screen being left, if it is off the stack
  Ref<State> m_coveredState;       // the screen being left, if it stays below the new one
  std::vector<Entry> m_oldStates;  // screens that an interrupted change was leaving, to be closed
  bool m_isNewStatePopup = false;
  std::optional<int> m_style;
  int m_switchNumber = 0;  // number of changes begun so far
  TimerAnim m_loadingAnim;
  std::deque<std::function<void()>> m_changes;  // the first is in progress
};
