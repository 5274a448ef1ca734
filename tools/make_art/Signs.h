// Small signs for buttons and marks, drawn in one colour around a point.
#pragma once
#include "Brush.h"

void cross(Brush& b, double x, double y, double r, const Fill& fill, double width);
void tick(Brush& b, double x, double y, double r, const Fill& fill, double width);
void plus(Brush& b, double x, double y, double r, const Fill& fill, double width);
void minus(Brush& b, double x, double y, double r, const Fill& fill, double width);
void gear(Brush& b, double x, double y, double r, const Fill& fill);
void door(Brush& b, double x, double y, double r, const Fill& fill);
void bubble(Brush& b, double x, double y, double r, const Fill& fill);
void speaker(Brush& b, double x, double y, double r, const Fill& fill, int waves);  // 0 waves: muted
void person(Brush& b, double x, double y, double r, const Fill& fill);
void padlock(Brush& b, double x, double y, double r, const Fill& fill);
void clock(Brush& b, double x, double y, double r, const Fill& fill);
void cup(Brush& b, double x, double y, double r, const Fill& fill);
void crown(Brush& b, double x, double y, double r, const Fill& fill);
void heart(Brush& b, double x, double y, double r, const Fill& fill);
void clipboard(Brush& b, double x, double y, double r);
void bag(Brush& b, double x, double y, double r);
