#pragma once

// Where the servers of this machine answer unless they are told otherwise.
constexpr int kStandinWebPort = 7080;
constexpr int kStandinGamePort = 7081;
