#pragma once

#include "Sound.h"

// The table's music, left and right: a minute and a half that ends where it begins.
Channels makeMusic();
