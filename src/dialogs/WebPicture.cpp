#include "dialogs/WebPicture.h"

#include "data/HostCalls.h"

namespace {
constexpr const char* kName = "latePicture";
}  // namespace

void WebPicture::showOn(Image& image, const std::string& url) {
  image.removeChild(image.getChildByName(kName));
  const std::string file = publ_downloadImg(url);
  if (file.empty()) return;
  if (publ_imageIsExsit(file)) return image.setFile(file);
  image.addChild(make<WebPicture>(image, file))->setName(kName);
}

WebPicture::WebPicture(Image& image, std::string file) : m_image(image), m_file(std::move(file)) {
  EventDispatcher::getInstance().registerEvent(HostEvent::pictureReady, this, &WebPicture::onPictureReady);
}

void WebPicture::onPictureReady(std::string file) {
  if (file != m_file || !publ_imageIsExsit(file)) return;
  m_image.setFile(file);
  close();
}
