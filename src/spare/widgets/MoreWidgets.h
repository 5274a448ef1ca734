#pragma once

// Registers the widgets that no layout of the game uses with the layout loader.
void registerMoreWidgets();
