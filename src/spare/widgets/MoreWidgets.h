#pragma once

// Makes the layout loader know the widgets that no layout of the game has.
void registerMoreWidgets();
