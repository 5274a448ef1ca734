#pragma once

// Random numbers for effects only: nothing in a hand depends on them.
namespace Random {

double real();           // from 0, below 1
int whole(double most);  // from 1 to the whole part of `most`
double sign();           // 1 or -1

}  // namespace Random
