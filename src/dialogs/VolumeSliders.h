#pragma once

#include <deque>
#include <optional>
#include <utility>

#include "core/Sound.h"
#include "data/GameConfig.h"
#include "data/MahjongCacheData.h"
#include "data/Sounds.h"
#include "ui/Slider.h"

// The sliders of a window that sets volumes. A volume is heard at once, and saved when the window says so.
class VolumeSliders {
 public:
  // `key` is the volume's in the settings. The slider and this belong to one window.
  Slider* add(Slider& slider, const char* key, GameSound& sound) {
    Volume& volume = m_volumes.emplace_back(Volume{&slider, key, {}});
    slider.setImages("newHall/setting/progress_bar_bg.png", "newHall/setting/progress_bar.png",
                     "newHall/setting/slider.png");
    slider.setOnChange(&slider, [&volume, &sound](double level) {
      volume.movedTo = level;
      sound.setVolume(level);
    });
    showStored();
    return &slider;
  }
  void showStored() {
    for (const Volume& volume : m_volumes)
      volume.slider->setProgress(
          MahjongCacheData::getInstance().getDictKey_DoubleValue(kMap, volume.key, kUsualVolume));
  }
  // A volume that was not moved stays as it is: the volume keys may have changed it meanwhile.
  void save() {
    for (Volume& volume : m_volumes)
      if (const auto level = std::exchange(volume.movedTo, {}))
        MahjongCacheData::getInstance().setDictKey_DoubleValue(kMap, volume.key, *level, true);
  }

 private:
  struct Volume {
    Slider* slider;
    const char* key;
    std::optional<double> movedTo;
  };
  std::deque<Volume> m_volumes;
};
