#include "Room.h"

#include <array>
#include <cmath>

namespace {

// Eight delays that feed one another. Each echo is quieter and has less treble than the one before.
class Room {
 public:
  Room(double seconds, int side) {
    constexpr int lengths[2][8] = {{1103, 1327, 1583, 1801, 2029, 2293, 2539, 2777},
                                   {1171, 1381, 1549, 1871, 2083, 2239, 2593, 2711}};
    for (size_t i = 0; i < m_walls.size(); ++i) {
      m_walls[i].delay.resize(lengths[side][i]);
      m_walls[i].gain = std::pow(10, -3.0 * lengths[side][i] / (kRate * seconds));
    }
  }

  float operator()(float sample) {
    std::array<float, 8> back;
    float sum = 0;
    for (size_t i = 0; i < m_walls.size(); ++i) {
      Wall& wall = m_walls[i];
      wall.dark += 0.45f * (wall.delay[wall.at] - wall.dark);
      back[i] = wall.gain * wall.dark;
      sum += back[i];
    }
    float output = 0;
    for (size_t i = 0; i < m_walls.size(); ++i) {
      Wall& wall = m_walls[i];
      output += i % 2 ? -back[i] : back[i];
      wall.delay[wall.at] = sample + back[i] - sum / 4;
      if (++wall.at == wall.delay.size()) wall.at = 0;
    }
    return output / 3;
  }

 private:
  struct Wall {
    Sound delay;
    size_t at = 0;
    float gain = 0;
    float dark = 0;
  };
  std::array<Wall, 8> m_walls;
};

}  // namespace

Sound inRoom(const Sound& sound, double seconds, double share) {
  Room room(seconds, 0);
  Sound result = sound;
  result.resize(sound.size() + samplesIn(seconds));
  for (float& sample : result) sample += static_cast<float>(share) * room(sample);
  fadeOut(result, seconds / 2);
  return result;
}

Sound roomAroundLoop(const Sound& loop, double seconds, int side) {
  Room room(seconds, side);
  for (size_t i = loop.size() - samplesIn(2 * seconds); i < loop.size(); ++i) room(loop[i]);
  Sound result;
  result.reserve(loop.size());
  for (float sample : loop) result.push_back(room(sample));
  return result;
}
