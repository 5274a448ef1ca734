#pragma once

// Where the servers of this machine answer unless they are told otherwise.
constexpr char kStandinAddress[] = "127.0.0.1";
constexpr int kStandinWebPort = 7080;
constexpr int kStandinGamePort = 7081;
