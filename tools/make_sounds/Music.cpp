#include "Music.h"

#include <cmath>
#include <map>
#include <string_view>

#include "Instruments.h"
#include "Room.h"
#include "Score.h"

namespace {

constexpr double kBeat = 0.75;
constexpr int kSections = 4, kBarsInSection = 8, kBeatsInBar = 4;
constexpr double kSectionSeconds = kBeat * kBeatsInBar * kBarsInSection;

// One section of the piece: the notes of the zither and the flute, the lowest note of each bar, and whether
// wood and a drum beat time.
struct Section {
  std::string_view zither, roots;
  std::string_view flute = "";
  double breath = 0;  // how loud the flute is
  bool wood = false, drum = false;
};

constexpr Section kPiece[kSections] = {
    {
        .zither = "3 5_ 6_ 1' - | 2'_ 1'_ 6 5 - | 6 5_ 3_ 2 3_ 5_ | 2 - - 0 | "
                  "3 5_ 6_ 1' - | 6_ 1'_ 2' 1' - | 6_ 5_ 3 2_ 3_ 5 | 1 - - 0 |",
        .roots = "1 5 6 5 1 6 5 1",
    },
    {
        .zither = "3_ 2_ 3_ 5_ 6 1' | 2'_ 3'_ 2'_ 1'_ 6 5 | 6_ 1'_ 6_ 5_ 3_ 5_ 3_ 2_ | 5 - - 0 | "
                  "3_ 2_ 3_ 5_ 6 1' | 2'_ 1'_ 6_ 1'_ 2' - | 3'_ 2'_ 1'_ 6_ 5_ 6_ 1'_ 2'_ | 1' - - 0 |",
        .roots = "1 5 6 5 1 2 5 1",
        .wood = true,
        .drum = true,
    },
    {
        .zither = "0 - - - | 0 - - 5__ 6__ 1'_ | 0 - - - | 0 - 5_ 6_ 1'_ 2'_ | "
                  "0 - - - | 0 - - 3'__ 2'__ 1'_ | 0 - - - | 0 - 3 2 |",
        .roots = "6 6 2 5 6 5 2 6",
        .flute = "6 - 1'_ 6_ 5 | 3 - 5_ 6_ 3 | 2 3_ 5_ 6 5_ 3_ | 2 - - 0 | "
                 "6 - 1'_ 2'_ 3' | 2' - 1'_ 6_ 5 | 6 1'_ 6_ 5 3_ 2_ | 3 - - 0 |",
        .breath = 0.09,
        .wood = true,
    },
    {
        .zither = "3 5_ 6_ 1' - | 2'_ 1'_ 6 5 - | 6 5_ 3_ 2 3_ 5_ | 6 - - 0 | "
                  "5 3_ 2_ 3 - | 2 3_ 5_ 6, - | 5,_ 6,_ 1_ 2_ 3 2 | 1 - - 0 |",
        .roots = "1 5 6 5 1 6 5 1",
        .flute = "1' - - - | 6 - 5 - | 3 - 2 - | 3 - - 0 | 5 - - - | 3 - 2 - | 2 - - - | 1 - - 0 |",
        .breath = 0.05,
        .drum = true,
    },
};

// Accompaniments for a bar, by its lowest note; `flowing` and `resting` take turns. They use no note outside
// the scale, so any of them fits any tune.
struct Figures {
  std::string_view flowing, resting;
};
const std::map<char, Figures> kFigures = {
    {'1', {"1,_ 5,_ 1_ 3_ 5_ 3_ 1_ 5,_", "1,_ 5,_ 1_ 5_ 3 1"}},
    {'2', {"2,_ 6,_ 2_ 3_ 6_ 3_ 2_ 6,_", "2,_ 6,_ 2_ 6_ 3 2"}},
    {'5', {"5,,_ 2,_ 5,_ 6,_ 2_ 6,_ 5,_ 2,_", "5,,_ 2,_ 5,_ 2_ 6, 5,"}},
    {'6', {"6,,_ 3,_ 6,_ 1_ 3_ 1_ 6,_ 3,_", "6,,_ 3,_ 6,_ 3_ 1 6,"}},
};

// Mixes the music as a loop: what is played near the end rings on at the beginning.
class Stage {
 public:
  void play(const Sound& sound, double atSecond, double gain, double side) {
    const size_t start = samplesIn(atSecond);
    const float left = static_cast<float>(gain * std::sqrt(1 - side)),
                right = static_cast<float>(gain * std::sqrt(side));
    for (size_t i = 0; i < sound.size(); ++i) {
      const size_t at = (start + i) % m_left.size();
      m_left[at] += left * sound[i];
      m_right[at] += right * sound[i];
    }
  }

  Channels mixdown() const {
    Channels result = {m_left, m_right};
    for (int side = 0; side < 2; ++side) mix(result[side], roomAroundLoop(result[side], 2.2, side), 0, 0.22);
    return result;
  }

 private:
  Sound m_left = Sound(samplesIn(kSections * kSectionSeconds)), m_right = m_left;
};

class Players {
 public:
  Channels play() {
    for (int i = 0; i < kSections; ++i) {
      const double start = i * kSectionSeconds;
      playZither(kPiece[i].zither, start);
      playFlute(kPiece[i], start);
      playBelow(kPiece[i].roots, start);
      keepTime(kPiece[i], start);
    }
    return m_stage.mixdown();
  }

 private:
  // Delays a note by a random moment, as nobody plays like a clock.
  double about(double second) { return second + between(m_chance, 0, 0.018); }
  double touch(double gain) { return gain * between(m_chance, 0.8, 1); }

  void playZither(std::string_view score, double start) {
    for (const Note& note : readScore(score)) {
      const bool strong = std::fmod(note.beat, 2) == 0;
      const Sound string = pluck(note.frequency, 1.2 + 1.6 * note.beats * kBeat, strong ? 0.35 : 0.5);
      m_stage.play(note.beats < 2 ? string : press(string), about(start + note.beat * kBeat),
                   touch(strong ? 0.62 : 0.5), 0.42);
    }
  }

  void playFlute(const Section& section, double start) {
    for (const Note& note : readScore(section.flute))
      m_stage.play(blow(note.frequency, note.beats * kBeat + 0.12), about(start + note.beat * kBeat),
                   touch(section.breath), 0.64);
  }

  void playBelow(std::string_view roots, double start) {
    double bar = start;
    bool flowing = true;
    for (char root : roots) {
      if (root == ' ') continue;
      const Figures& figures = kFigures.at(root);
      const std::vector<Note> figure = readScore(flowing ? figures.flowing : figures.resting);
      for (const Note& note : figure)
        m_stage.play(pluck(note.frequency, 1.6, 0.8), about(bar + note.beat * kBeat), touch(0.15), 0.62);
      m_stage.play(pluck(figure.front().frequency / 2, 3, 1), about(bar), touch(0.25), 0.5);
      bar += kBeatsInBar * kBeat;
      flowing = !flowing;
    }
  }

  void keepTime(const Section& section, double start) {
    for (int beat = 0; beat < kBarsInSection * kBeatsInBar; ++beat) {
      const double at = start + beat * kBeat;
      if (section.drum && beat % kBeatsInBar == 0) m_stage.play(drum(), about(at), touch(0.12), 0.5);
      if (section.wood && beat % kBeatsInBar == 2) m_stage.play(wood(620), about(at), touch(0.05), 0.3);
      if (section.wood && beat % 2 == 1) m_stage.play(wood(930), about(at + kBeat / 2), touch(0.025), 0.72);
    }
  }

  Stage m_stage;
  Random m_chance{5};
};

}  // namespace

Channels makeMusic() {
  Channels music = Players().play();
  // Flattens the peaks smoothly. Cutting them off would sound harsh.
  for (Sound& side : music)
    for (float& sample : side) sample = 0.45f * std::tanh(2 * sample);
  return music;
}
