#pragma once

// The screens, by the numbers under which the state machine knows them.
namespace States {
enum Id { StartUp = 1, StartGameState = 2, Room = 3, TeachRoom = 4, SingleRoom = 5, HallGame = 6 };
}
