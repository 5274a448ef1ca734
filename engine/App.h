#pragma once

#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

#include "engine/CommandLine.h"
#include "engine/Geometry.h"
#include "engine/Input.h"
#include "engine/Object.h"
#include "engine/Script.h"

class Audio;
class Canvas;
class DictStore;
class FrameClock;
class HttpClient;
class TextPainter;
class TextureStore;
class WorkerPool;

// The program that the engine runs. Its functions are called one at a time, never inside one another. If
// one throws, the text of the exception is passed to onError().
class Program {
 public:
  virtual ~Program() = default;
  virtual void load() = 0;
  virtual void pause() {}
  virtual void resume() {}
  virtual void key(Key key) = 0;
  virtual void finger(FingerAction action, double x, double y) = 0;  // pixels
  virtual void draw(Canvas& canvas) = 0;
  virtual void endFrame() {}  // called even if nothing was drawn
  virtual nlohmann::json tree() = 0;
  virtual void onError(const std::string& text) = 0;
};

struct Options {
  std::string title = "Mahjong";
  int width = 1280, height = 720;
  bool wholeScreen = false;
  bool headless = false;
  bool stepped = false;         // frames run without waiting, and each advances the time by 1/60 s
  std::string platform = "tv";  // "tv", "tv2" or "desktop"
  std::string data;             // where settings are stored
  std::string share;            // folder with layouts, pictures and sounds
  std::vector<ScriptStep> script;
  // Without a window, prepareFrame() runs once in this many frames, to find errors in drawing code. 0: never.
  int prepareFrameEvery = 0;
  // Pictures and sounds load on other threads, as in a real-time window. For benches and tests.
  bool asyncLoading = false;
  // For servers inside this process: called in each frame, returns when they have answered everything.
  // Without it, stepped frames give the game server some time to answer.
  std::function<void()> waitForServers;
  std::map<std::string, std::string> switchValues;  // the program's own switches and their values

  // Throws UsageError. The program's own switches go into `more`.
  static Options parse(int argc, char** argv, const std::string& usage = "",
                       std::vector<ProgramSwitch> own = {});
};

// The engine: one window, one clock, and one thread for the game.
class App : public Single<App> {
 public:
  static constexpr double kDesignWidth = 1280, kDesignHeight = 800;

  explicit App(Options options);
  ~App();

  // Runs frames until quit() is called, and returns its code.
  int run(Program& program);
  // Runs one frame: answers, input, animations and timers, deletion of closed objects, drawing.
  void frame(Program& program);
  // Gathers the frame's triangles, but draws no pixels. Walks all drawings and asks for their pictures.
  void prepareFrame(Program& program);
  void quit(int code = 0) { m_exitCode = code; }

  const Options& options() const { return m_options; }
  // Pixels per layout unit.
  double scale() const { return m_scale; }

  // Handles a press of a key of the remote or, with `isHeld`, its repeat. Only arrows and volume repeat.
  void press(Program& program, Key key, bool isHeld = false);
  // Whether the last key was a repeat of a held key.
  bool keyIsHeld() const { return m_keyIsHeld; }

  // While a text is edited, keys and letters go to `sink`. nullptr ends the editing.
  void editText(TextSink* sink);
  bool isEditing() const { return m_sink; }

 private:
  struct Drag {
    Point from, to;
    double begun, ms;
  };
  // When a key of the remote last went down and up.
  struct KeyTimes {
    double down = -HUGE_VAL, up = -HUGE_VAL;
  };
  void waitForFrame();
  void pollNetwork();
  void handleKey(Program& program, Key key, bool isRepeat);
  void handleWindowEvents(Program& program);
  void followScript(Program& program);
  void draw(Program& program);
  void drawToCanvas(Program& program, bool skipMissing);
  template <class Call>
  void guarded(Program& program, Call call);

  Options m_options;
  std::unique_ptr<FrameClock> m_clock;
  std::unique_ptr<Canvas> m_canvas;
  std::unique_ptr<TextureStore> m_textures;
  std::unique_ptr<TextPainter> m_painter;
  std::unique_ptr<Audio> m_audio;
  std::unique_ptr<HttpClient> m_http;
  std::unique_ptr<DictStore> m_dicts;
  std::unique_ptr<WorkerPool> m_workerPool;  // destroyed before the members above, which its jobs may use

  double m_scale;
  std::optional<int> m_exitCode;
  double m_lastFrame = 0;
  int m_framesMissing = 0;  // frames in a row that lacked a picture
  bool m_keyIsHeld = false;
  std::map<Key, KeyTimes> m_keyTimes;
  TextSink* m_sink = nullptr;
  bool m_fingerDown = false;
  bool m_isMinimized = false;

  size_t m_scriptAt = 0;
  double m_scriptWait = 0;
  std::optional<Drag> m_drag;
  std::string m_shot, m_tree;
};
