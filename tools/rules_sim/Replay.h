#pragma once

#include <iosfwd>
#include <string>

// Plays the hands that a JSON text describes, walls, coins and the own player's commands, and writes
// every record as a line. Throws std::runtime_error with one line when the text is not such a game.
void replay(const std::string& text, std::ostream& out);
