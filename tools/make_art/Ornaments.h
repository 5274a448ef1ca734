// What many pictures share: plates, buttons, coins, stars, leaves and light.
#pragma once
#include "Brush.h"

enum class Tone { kGold, kGreen, kRed, kGrey };
enum class Look { kNormal, kPressed, kChosen };

// A window or panel: deep green, a thin gold rim, a soft shadow within the box.
void panel(Brush& b, Box box, double radius = 20);
// A dark field that looks cut into a panel.
void hollow(Brush& b, Box box, double radius = 14, double strength = 0.5);
// A dark plate under a text that is on top of a picture.
void plate(Brush& b, Box box, double radius, double strength = 0.55);
// A line that fades at its ends.
void fadingLine(Brush& b, Box box, Colour colour);

void buttonBody(Brush& b, Box box, Tone tone, Look look = Look::kNormal, double radius = 20);
// The room that a button's body leaves free for its shadow and its highlight.
double buttonMargin(Box whole);
Colour inkOn(Tone tone);
Lettering buttonWords(Tone tone);
// Golden words with a dark edge, standing freely on a picture.
Lettering goldWords(double y, double size, Script script = Script::kBrush);
// Like goldWords, but in pale colours, for lost hands.
Lettering paleWords(double y, double size, Script script = Script::kBrush);

void coin(Brush& b, double x, double y, double r, double turn = 1);
void coinPile(Brush& b, double x, double y, double r, int count);
// Coins that lie on each other, the lowest on `foot`.
void coinStack(Brush& b, double x, double foot, double r, int count);
void gem(Brush& b, double x, double y, double r, Colour colour);
void star(Brush& b, double x, double y, double r);
void sparkle(Brush& b, double x, double y, double r, Colour colour = kWhite);
void glow(Brush& b, double x, double y, double r, Colour colour, double strength = 1);
void rays(Brush& b, double x, double y, double r, Colour colour, int count);
void burst(Brush& b, double x, double y, double r, Colour colour, double share);
void ribbon(Brush& b, Box box, Colour colour);
void leaf(Brush& b, double x, double y, double length, double degrees, Colour colour);
void bambooStalk(Brush& b, double x, double bottom, double top, double width, Colour colour);
void cloud(Brush& b, double x, double y, double width, Colour colour);
void gift(Brush& b, double x, double y, double size);

enum class Direction { kUp, kRight, kDown, kLeft };
void arrow(Brush& b, double x, double y, double size, Direction direction, const Fill& fill);
double degreesOf(Direction direction);
