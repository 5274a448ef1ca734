#include "start/HelpView.h"

#include "core/SceneLoader.h"
#include "data/HostCalls.h"
#include "data/Texts.h"
#include "net/HttpModule.h"
#include "net/ServerSettings.h"
#include "start/HelpItem.h"
#include "ui/UICreator.h"

namespace {
enum TabId { PlayMethod, CalculateFan, UserRule, ServiceRule };

struct TabRow {
  const char *button, *view;
};
constexpr TabRow kTabs[] = {{"playmethod", "scrollview_playmethod"},
                            {"cal_fan", "scrollview_calcufan"},
                            {"user_rule", "scrollview_userrule"},
                            {"service_rule", "scrollview_service"}};

constexpr const char* kLitTab = "Common/subViewTag_chosen.png";
constexpr int kLevel = 10;
constexpr double kFontSize = 30;
constexpr double kGap = 10;  // between sections
// Keeps the text out of the rim that a television may cut off. On the right the scroll bar runs in it.
constexpr double kMargin = 20;
}  // namespace

HelpView::HelpView() : m_layout(addChild(SceneLoader::load(layoutNamed("help_view")))) {
  endWhenHidden();
  setLevel(kLevel);
  swallowTouches(*cover);
  m_layout->need<Button>("bg/sub_bg/return_bg")->setOnAction(this, [this] { hide(); });
  addTabs();
  giveList();
}

void HelpView::onClose() {
  HostCall::hideTermsWindow();
  CustomNode::onClose();
}

void HelpView::addTabs() {
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    const std::string name = kTabs[i].button;
    auto* button = m_layout->need<Button>("bg/sub_bg/" + name);
    m_tabs[i] = {.button = button,
                 .chosen = button->need<Text>(name + "_choose_text"),
                 .notChosen = button->need<Text>(name + "_notchoose_text"),
                 .view = m_layout->need<ScrollView>(std::string("bg/sub_view_bg/down_bg/") + kTabs[i].view)};
    ScrollView& view = *m_tabs[i].view;
    view.setSize(view.getSize().x - kMargin, {});
    view.setScrollBarWidth(5);
    view.keepScrollBar();
    button->setOnAction(this, [this, i] { showTab(i); });
  }
}

// Each tab stands in the list twice: the arrows that lead to its page come back to the tab, and that turns
// the page.
void HelpView::giveList() {
  auto lists = make<TVFocusList>("HelpLists", kLevel);
  const int count = int(m_tabs.size());
  for (int id = 1; id <= 2 * count; ++id) {
    const int tab = (id - 1) % count;
    ScrollView* view = m_tabs[tab].view;
    lists->add({.ownObj = m_tabs[tab].button,
                .leftObj = m_tabs[(tab + count - 1) % count].button,
                .rightObj = m_tabs[(tab + 1) % count].button,
                .upObj = view,
                .downObj = view,
                .componentStyle = TVConfig::MOVE_CLICK,
                .componentID = id,
                .chosenFile = kLitTab});
    view->componentID = id;
  }
  lists->defaultObject = m_tabs[PlayMethod].button;
  addTVComponent(std::move(lists));
}

void HelpView::showTab(size_t chosen) {
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    const Tab& tab = m_tabs[i];
    tab.button->setFile(i == chosen ? kLitTab : "Common/blank.png");
    tab.chosen->setVisible(i == chosen);
    tab.notChosen->setVisible(i != chosen);
    tab.view->setVisible(i == chosen);
  }
  switch (chosen) {
    case PlayMethod:
      return showSections(*m_tabs[chosen].view, "BaseSkillConfig");
    case CalculateFan:
      return showSections(*m_tabs[chosen].view, "FanStyleCalcConfig");
    case UserRule:
      return showTerms(*m_tabs[chosen].view, "userRule", "privacy_policy", 2);
    case ServiceRule:
      return showTerms(*m_tabs[chosen].view, "serverRule", "terms_of_service", 1);
  }
}

void HelpView::showSections(ScrollView& view, const std::string& table) {
  HostCall::hideTermsWindow();
  if (!view.getChildren().empty()) return;
  double y = 0;
  viewData(table).each([&](const std::string&, const JsonNode& section) {
    auto item = make<HelpItem>(view.getSize().x - 2 * kMargin, section);
    item->setPos(kMargin, y);
    y += view.addChild(std::move(item))->getSize().y + kGap;
  });
}

// The application's window covers the line, where there is one.
void HelpView::showTerms(ScrollView& view, const char* method, const char* page, int flag) {
  const Point size = view.getSize();
  if (view.getChildren().empty())
    view.addChild(UICreator::createText("条款的全文在电视的网页窗口里显示。", 0, 0, size.x - kMargin, size.y,
                                        kAlignCenter, kFontSize, 191, 216, 202));
  HostCall::showTermsWindow({{"top", m_layout->need("bg/sub_bg")->getSize().y},
                             {"data",
                              {{"api", HttpModule::postParam(method, "")},
                               {"url", ServerSettings::load().terms + page},
                               {"flag", flag}}}});
}
