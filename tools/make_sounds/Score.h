#pragma once
#include <string_view>
#include <vector>

// Tunes are written in numbers, as players of the zither read them: 1 to 7 are the notes of the
// scale and 0 a rest, each a beat long. ' is an octave up, a comma an octave down; _ halves a note
// and - holds it for another beat; | ends a bar of four beats.
struct Note {
  double beat, beats, frequency;
};
std::vector<Note> readScore(std::string_view score);
double frequencyOf(std::string_view note);
