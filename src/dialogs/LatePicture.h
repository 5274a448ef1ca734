#pragma once

#include "ui/Image.h"

// Waits in an image for a picture of the net. Until that has come the image keeps its own.
class LatePicture : public Node {
 public:
  // In place of one that the image was waiting for.
  static void showOn(Image& image, const std::string& url);

  LatePicture(Image& image, std::string file);

 private:
  void onPictureReady(std::string file);

  Image& m_image;
  std::string m_file;
};
