#pragma once

#include <string>
#include <vector>

#include "core/DrawingImage.h"

// One picture. Its initial size is the picture's.
class Image : public DrawingImage {
 public:
  explicit Image(const PictureSource& file, std::optional<ImageFormat> fmt = {},
                 ImageFilter filter = kFilterLinear, std::optional<NinePatch> grid9 = {});

  // Shows another picture; the drawing keeps its size.
  void setFile(const PictureSource& file, std::optional<ImageFormat> format = {},
               ImageFilter filter = kFilterLinear);
  void setIsGray(bool gray) { setGray(gray); }

  // A state's picture only hides the normal picture, so setFile() can change that picture meanwhile.
  void setStatePicture(PictureState state, const std::string& file) override;
  std::string pictureFile() const override { return m_res->fileName(); }

  // The picture itself: its file and its own size.
  const ResImage& res() const { return *m_res; }

 protected:
  int shownIndex() const override;

 private:
  Image(std::shared_ptr<ResImage> res, std::optional<NinePatch> grid9);
  std::shared_ptr<ResImage> m_res;
};

// Several pictures, one shown at a time.
class Images : public Image {
 public:
  explicit Images(const std::vector<PictureSource>& files, std::optional<ImageFormat> fmt = {},
                  ImageFilter filter = kFilterLinear, std::optional<NinePatch> grid9 = {});

  void setImageIndex(int index) override;

 private:
  int m_count;
};
