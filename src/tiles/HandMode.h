#pragma once

// What the player may do with his own tiles. A hand that has won and is out, or lies open, is light and takes
// neither keys nor fingers, whatever the mode.
enum class HandMode {
  Wait,          // shaded; a finger may raise a tile to see which of its kind are on the table
  Locked,        // shaded and out of reach: a claim is offered, the suit is chosen, auto-play
  OutCard,       // his turn: the missing suit while he holds any, else every tile; one of them stands up
  OutDrawnCard,  // his turn after a win in blood flow: only the tile just drawn
  Swap,          // light; keys and fingers choose three tiles
  SwapSent,      // the chosen tiles stay up, out of reach, until the result takes them away
  OutAnyCard,    // his turn, and every tile may go whatever the missing suit
};
