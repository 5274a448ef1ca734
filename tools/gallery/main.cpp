#include <cstdio>

#include "Gallery.h"
#include "core/Framework.h"
#include "data/GameData.h"
#include "effects/AnimationDropCoins.h"
#include "engine/CommandLine.h"
#include "engine/Log.h"
#include "extension/Toast.h"
#include "focus/TVTransiver.h"

namespace {
constexpr const char* kUsage =
    "gallery [switches]: every widget and effect, for the remote, fingers and scripts.";

class GalleryProgram : public StageProgram {
 public:
  void load() override { m_gallery = make<Gallery>(); }
  void key(Key key) override { m_gallery->key(key); }
  void onError(const std::string& text) override {
    std::fprintf(stderr, "gallery: %s\n", text.c_str());
    App::getInstance().quit(1);
  }

 private:
  Framework m_framework;
  GameData m_data;
  AnimationDropCoins m_coins;
  Toast m_toast;
  TVTransiver m_highlight;
  Own<Gallery> m_gallery;
};
}  // namespace

int main(int count, char** values) {
  try {
    Options options = Options::parse(count, values, kUsage);
    options.title = "Gallery";
    App app(std::move(options));
    GalleryProgram program;
    return app.run(program);
  } catch (const UsageError& error) {
    std::fprintf(stderr, "gallery: %s\n", error.what());
    return 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "gallery: %s\n", error.what());
    return 1;
  }
}
