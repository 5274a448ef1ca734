#include "exchange/OldMallWindow.h"

#include "data/OwnAccount.h"
#include "data/Texts.h"
#include "effects/Sprite.h"
#include "exchange/OldMallRows.h"
#include "hub/GlobalDataManager.h"
#include "ui/FillList.h"
#include "ui/Looks.h"

namespace {
constexpr double kAskAgain = 5000;  // milliseconds
}  // namespace

OldMallWindow::OldMallWindow()
    : m_layout(addLayout("mallLayout")),
      m_coins(addPage("payTag", "payScrollView")),
      m_exchange(addPage("exchangeTag", "exchangeScrollView")),
      m_nothingToExchange(Looks::label(*m_exchange.view, "", Looks::kName, Looks::kSage)) {
  EventDispatcher& events = EventDispatcher::getInstance();
  events.registerEvent(updateSceneEvent, this, &OldMallWindow::updateCoin);
  events.registerEvent(ProductManager::updateSceneEvent, this, &OldMallWindow::creatCoinsListView);
  events.registerEvent(ProductManager::getExchanegeCallbackEvent, this,
                       &OldMallWindow::creatExchangeListView);
  m_askAgain = callEvery(kAskAgain, this, [](int) { ProductManager::getInstance().getProductProxy(); });
  GlobalDataManager::getInstance().onRequestMyItemList();  // some items have a limit
  updateCoin();
  creatCoinsListView();
  beginAt(*m_coins.list);
  addTabs({{m_coins.tab, m_coins.view, m_coins.tab->need("payTagImg")},
           {m_exchange.tab, m_exchange.view, m_exchange.tab->need("exchangeTagImg")}},
          [this](size_t index) { onClickTagWithTagType(index == 0 ? State_Coins : State_Exchange); })
      ->show(0);
}

OldMallWindow::Page OldMallWindow::addPage(const char* tab, const char* view) {
  DrawingBase& page = *m_layout->need("mainView")->need(view);
  auto* list = page.addChild(make<GridView>(0, 0, page.getSize().x, page.getSize().y));
  auto* loading = page.addChild(make<Sprite>(SpriteConfig::TYPE_LOADING_ANIM));
  loading->setAlign(kAlignCenter);
  loading->setPlayMode(kAnimRepeat);
  loading->play();
  return {m_layout->need("tagView")->need<Button>(tab), &page, list, loading};
}

void OldMallWindow::onClickTagWithTagType(State state) {
  for (const Page* page : {&m_coins, &m_exchange}) {
    page->tab->need("tagTextL")->setVisible(page->view->getVisible());
    page->tab->need("tagTextD")->setVisible(!page->view->getVisible());
  }
  if (state != State_Exchange) return;
  ProductManager::getInstance().getExchangeList(answerTo(this, &OldMallWindow::onExchangeListAnswered));
  creatExchangeListView();
}

void OldMallWindow::creatCoinsListView() {
  const auto& products = ProductManager::getInstance().getProductList();
  fillList<OldMallListItem>(*m_coins.list, m_coins.loading, products);
}

void OldMallWindow::creatExchangeListView() {
  const ProductManager& shop = ProductManager::getInstance();
  m_exchange.loading->setVisible(!shop.m_exchangeFlag);
  m_nothingToExchange->setText(shop.m_exchangeFlag ? "暂无可以兑换的物品。" : "");
  fillList<ExchangeListItem>(*m_exchange.list, m_nothingToExchange, shop.getExchangeInfoList(), this);
}

void OldMallWindow::onExchangeListAnswered(const WebReply& reply) {
  if (ProductManager::getInstance().m_exchangeFlag) return;
  m_exchange.loading->setVisible(false);
  m_nothingToExchange->setText("获取数据失败!");
  showMsg(reply.words(""));
}

void OldMallWindow::updateCoin(UpdateUIParam) {
  const auto write = [this](const char* path, Coins balance) {
    m_layout->need("bottomView")->need<Text>(path)->setText(trunNumberIntoThreeOneFormWithInt(balance));
  };
  write("coinBg/coinText", ownAccount().money);
  write("talvoBg/talvoText", ownAccount().talvocoin);
}
