#include "dialogs/LoadingView.h"

#include <random>

#include "core/SceneLoader.h"
#include "data/Texts.h"
#include "ui/Levels.h"
#include "ui/Text.h"

namespace {
constexpr int kLeaveSlot = 1;
constexpr int kDots = 6, kMostRunning = 4;
constexpr double kTick = 100, kSlide = 300;  // milliseconds

std::string anyTip() {
  const JsonNode tips = viewData("CreatingViewUsingData")["commonData"]["loadingText"];
  if (tips.size() == 0) return "";
  std::random_device random;
  return tips[std::uniform_int_distribution<int>(0, int(tips.size()) - 1)(random)].text().value_or("");
}
}  // namespace

void LoadingView::play(DrawingBase* node) {
  if (!instance) instance = open(make<LoadingView>(), node);
}

void LoadingView::stayFor(DrawingBase& screen, std::function<void()> onCancel) {
  if (!instance) return;
  instance->closeWith(screen);
  instance->m_cancel = {&screen, std::move(onCancel)};
}

void LoadingView::hide() {
  close();
  m_cancel.call();
}

void LoadingView::stop() {
  if (instance) instance->close();
}

void LoadingView::slideAway() {
  if (!instance) return;
  LoadingView& leaving = *instance;
  instance = {};
  leaving.removeTVComponent();
  leaving.m_loadingAnim.reset();
  leaving.addPropTranslate(kLeaveSlot, kAnimNormal, kSlide, 0, 0, -leaving.getSize().x, {}, {})[0]->setEvent(
      &leaving, [&leaving](int) { leaving.close(); });
}

LoadingView::LoadingView()
    : m_loadingAnim(callEvery(kTick, this, [this](int ticks) { onTick(ticks); })),
      m_from(StateMachine::getInstance().current()) {
  setLevel(Levels::kLoadingScreen);
  DrawingBase* backdrop = addChild(SceneLoader::load(layoutNamed("roomLoading")))->need("bgImg");
  swallowTouches(*backdrop);
  m_dots = backdrop->need("loadingImg");
  backdrop->need<Text>("tipBg/text")->setText(anyTip());

  auto* cancel = backdrop->need<Button>("cancel");
  // Impatient pressing of OK must not cancel what the player has asked for. The back key cancels at once.
  requirePause(Reaction::kSeeTime);
  setOnMeantClick(*cancel, this, [this] { hide(); });
  beginAt(*cancel);
}

void LoadingView::onTick(int ticks) {
  const State* now = StateMachine::getInstance().current();
  if (!m_cancel && now && now != m_from.get() && now->getCurStatus() == StateStatus::Resumed)
    return slideAway();
  // All six dots at first, then none, one, two, three, four, none, and so on.
  const int running = ticks < 2 ? kDots : (ticks - 2) % (kMostRunning + 1);
  for (int dot = 1; dot <= kDots; ++dot)
    m_dots->need("point" + std::to_string(dot))->setVisible(dot <= running);
}
