#pragma once

#include <iosfwd>
#include <string>

// Plays the hands that a JSON text describes by walls, coins and the player's commands, and writes the
// records of the play as lines. Throws std::runtime_error if the text is not such a game.
void replay(const std::string& text, std::ostream& out);
