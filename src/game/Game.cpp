#include "game/Game.h"

#include "core/KeyCodes.h"
#include "core/System.h"
#include "data/States.h"
#include "hostapp/BuiltInHost.h"
#include "lobby/HallGameState.h"
#include "start/StartGameState.h"
#include "start/StartUpState.h"
#include "table/RoomState.h"
#include "table/SingleRoomState.h"

Game::Game(BuiltInHost* host) : m_host(host) {
  const auto& switches = App::getInstance().options().switchValues;
  const auto web = switches.find("--web");
  m_data.constants.CommonUrl = web == switches.end() ? m_netConfig.firstDefaultDomain() : web->second;

  if (m_host)
    m_host->setGameCallbacks([this] { return m_data.constants.CommonUrl; }, [] { return myself().isIngame; },
                             [this] { resume(); });

  StateMachine& states = m_framework.states;
  states.registerState(States::StartUp, [] { return make<StartUpState>(); });
  states.registerState(States::StartGameState, [] { return make<StartGameState>(); });
  states.registerState(States::Room, [] { return make<RoomState>(); });
  states.registerState(States::SingleRoom, [] { return make<SingleRoomState>(); });
  states.registerState(States::HallGame, [] { return make<HallGameState>(); });
  states.changeState(States::StartUp);
  if (const auto open = switches.find("--open"); open != switches.end())
    m_launcher.launch(openerNamed(open->second));
}

// The screens are closed first, while everything that they use still exists.
Game::~Game() {
  if (m_host) m_host->setGameCallbacks({}, {});
  m_framework.states.dropAll();
  DeletionQueue::deleteAll();
}

// With a host, all keys but back reach the game through the host.
void Game::key(Key key) {
  EventDispatcher& events = m_framework.events;
  if (key == Key::Back) {
    events.dispatch(Event::Back);
  } else if (m_host) {
    m_host->press(key);
  } else {
    events.dispatch(Event::KeyDown, codeOfKey(key, false));
  }
}
