#pragma once

// The state machine's numbers for the screens.
namespace States {
enum Id { StartUp = 1, StartGameState = 2, Room = 3, TeachRoom = 4, SingleRoom = 5, HallGame = 6 };
}
