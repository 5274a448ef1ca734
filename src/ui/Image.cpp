#include "ui/Image.h"

#include "engine/Log.h"

Image::Image(const PictureSource& file, std::optional<ImageFormat> fmt, ImageFilter filter,
             std::optional<NinePatch> grid9)
    : Image(std::make_shared<ResImage>(file, fmt, filter), grid9) {}

Image::Image(std::shared_ptr<ResImage> res, std::optional<NinePatch> grid9)
    : DrawingImage(res, grid9), m_res(res) {}

void Image::setFile(const PictureSource& file, std::optional<ImageFormat> format, ImageFilter filter) {
  m_res->setFile(file, format, filter);
}

namespace {
constexpr int kFirstStatePicture = 1 << 20;  // above the index of any normal picture
}

void Image::setStatePicture(PictureState state, const std::string& file) {
  removeImage(kFirstStatePicture + state);
  if (!file.empty()) addImage(std::make_shared<ResImage>(file), kFirstStatePicture + state);
}

int Image::shownIndex() const {
  for (const PictureState state : {kPressed, kChosen})
    if (picture(kFirstStatePicture + state)) return kFirstStatePicture + state;
  return DrawingImage::shownIndex();
}

Images::Images(const std::vector<PictureSource>& files, std::optional<ImageFormat> fmt, ImageFilter filter,
               std::optional<NinePatch> grid9)
    : Image(files.at(0), fmt, filter, grid9), m_count(int(files.size())) {
  for (int i = 1; i < m_count; ++i) addImage(std::make_shared<ResImage>(files[i], fmt, filter), i);
}

void Images::setImageIndex(int index) {
  if (index < 0 || index >= m_count) return FwLog("Imgaes setIndex , index < 0 or index > resCounts");
  DrawingImage::setImageIndex(index);
}
