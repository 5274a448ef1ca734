#pragma once

#include <iosfwd>
#include <string>

// Plays the hands that a JSON text gives as walls, coins and the player's commands. Writes what happens as
// lines of JSON. Throws std::runtime_error if the text is not such a game.
void replay(const std::string& text, std::ostream& out);
