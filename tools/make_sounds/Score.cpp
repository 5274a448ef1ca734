#include "Score.h"

#include <cmath>
#include <sstream>
#include <stdexcept>
#include <string>

double frequencyOf(std::string_view note) {
  constexpr double kFirstNote = 293.66;
  constexpr int kSemitones[] = {0, 2, 4, 5, 7, 9, 11};
  if (note[0] < '1' || note[0] > '7') throw std::logic_error("not a note: " + std::string(note));
  int height = kSemitones[note[0] - '1'];
  for (char mark : note) height += mark == '\'' ? 12 : mark == ',' ? -12 : 0;
  return kFirstNote * std::pow(2, height / 12.0);
}

std::vector<Note> readScore(std::string_view score) {
  std::vector<Note> notes;
  std::istringstream in{std::string(score)};
  double beat = 0;
  for (std::string sign; in >> sign;) {
    if (sign == "|") {
      if (std::fmod(beat, 4) != 0)
        throw std::logic_error("a bar is not four beats long: " + std::string(score));
    } else if (sign == "-") {
      notes.back().beats += 1;
      beat += 1;
    } else {
      double beats = 1;
      for (char mark : sign) beats /= mark == '_' ? 2 : 1;
      notes.push_back({beat, beats, sign[0] == '0' ? 0 : frequencyOf(sign)});
      beat += beats;
    }
  }
  std::erase_if(notes, [](const Note& note) { return note.frequency == 0; });
  return notes;
}
