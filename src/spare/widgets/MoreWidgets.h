#pragma once

// Registers more widgets with the layout loader. No layout of the game uses them.
void registerMoreWidgets();
