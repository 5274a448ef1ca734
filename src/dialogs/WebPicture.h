#pragma once

#include "ui/Image.h"

// Waits for a picture that is being downloaded, and then shows it in an image.
class WebPicture : public Node {
 public:
  // Shows the picture at `url` once it is downloaded, and cancels an earlier one that is still loading.
  static void showOn(Image& image, const std::string& url);

  WebPicture(Image& image, std::string file);

 private:
  void onPictureReady(std::string file);

  Image& m_image;
  std::string m_file;
};
