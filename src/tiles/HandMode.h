#pragma once

// What the player may do with his own tiles. Once they are laid down, after his win or at the end of the
// hand, they are not shaded and ignore keys and fingers, whatever the mode.
enum class HandMode {
  Wait,          // shaded; a finger may raise a tile, which tints the equal ones on the table
  Locked,        // shaded and out of reach, as during a claim, the choice of a suit or auto-play
  OutCard,       // his turn: he discards the missing suit first; one playable tile is raised
  OutDrawnCard,  // his turn after a win in blood flow: he can discard only the drawn tile
  Swap,          // not shaded; keys and fingers choose three tiles
  SwapSent,      // the chosen tiles stay raised, out of reach, until the result of the swap
  OutAnyCard,    // his turn: he can discard any tile, whatever the missing suit
};
