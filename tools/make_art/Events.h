// Animations of what happens at the table. `share` runs from 0 at the start to 1 at the end.
#pragma once
#include <string>

#include "Brush.h"

// A word that pops up, swells and settles. From step 3 on it stands still.
void poppingWord(Brush& b, const std::string& word, double x, double y, double size, int step);
void turningLight(Brush& b, int step);

void pengScene(Brush& b, double share);
void windScene(Brush& b, double share);
void blownMoney(Brush& b, double share);
void rainPeople(Brush& b, int step);
void rainCloud(Brush& b, int step);
void cannonScene(Brush& b, double share);
void ownDrawScene(Brush& b, double phase);
void startledMan(Brush& b, double phase);
void pointingWoman(Brush& b, double phase);
void laughingWoman(Brush& b, double phase);
void flowerPig(Brush& b, double phase);
void smokePuff(Brush& b, double share);
void smokeRing(Brush& b, double share);
