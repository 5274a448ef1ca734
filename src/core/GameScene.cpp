/*
 * Shows a layout's root in two steps: run() makes it visible but not pickable, and resume() lets
 * it be picked. pause() and stop() undo these in reverse order.
 */
#include "core/GameScene.h"

#include "core/SceneLoader.h"
#include "engine/Log.h"

GameLayer::GameLayer(const LayoutNode& layout) {
  m_root = addChild(SceneLoader::load(layout));
}

bool GameLayer::noSuchCmd() {
  FwLog("Scene, no such cmd");
  return false;
}

GameScene::GameScene(const LayoutNode& layout, GameController& controller)
    : GameLayer(layout), m_controller(&controller) {
  addToRoot();
  setFillParent(true, true);
  // Hidden until run().
  m_root->setVisible(false);
}

void GameScene::onClose() {
  // From here on requestCtrlCmd() returns false instead of calling the controller.
  m_controller = nullptr;
  GameLayer::onClose();
}

void GameScene::run() {
  m_root->setVisible(true);
  m_root->setPickable(false);
}

void GameScene::resume() {
  m_root->setPickable(true);
}

void GameScene::pause() {
  m_root->setPickable(false);
}

void GameScene::stop() {
  m_root->setVisible(false);
}
