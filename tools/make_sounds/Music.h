#pragma once

#include "Sound.h"

// The table's music, left and right: a loop of a minute and a half.
Channels makeMusic();
