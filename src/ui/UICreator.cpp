#include "ui/UICreator.h"

namespace UICreator {
namespace {
template <class Widget>
Own<Widget> placed(Own<Widget> widget, double x, double y) {
  widget->setPos(x, y);
  return widget;
}

Own<MahjongButton> button(Own<MahjongButton> made, double x, double y, const Object* obj, OnClick func) {
  if (func) made->setOnClick(obj, std::move(func));
  return placed(std::move(made), x, y);
}
}  // namespace

Own<Image> createImg(const PictureSource& imgDir, double x, double y) {
  return placed(make<Image>(imgDir), x, y);
}

Own<Image> createGrayscaleImg(const PictureSource& imgDir, double x, double y) {
  return placed(make<Image>(imgDir, kRGBGray), x, y);
}

Own<Image> createImgContainsWH(const PictureSource& imgDir, double x, double y, double w, double h) {
  Own<Image> image = createImg(imgDir, x, y);
  image->setSize(w, h);
  return image;
}

Own<Images> createImages(const std::vector<PictureSource>& filenameArray, std::optional<ImageFormat> fmt,
                         ImageFilter filter, std::optional<NinePatch> grid9) {
  return filenameArray.empty() ? nullptr : make<Images>(filenameArray, fmt, filter, grid9);
}

Own<MahjongButton> createBtn(const PictureSource& imgDir, double x, double y, const Object* obj,
                             OnClick func) {
  return button(make<MahjongButton>(imgDir), x, y, obj, std::move(func));
}

Own<MahjongButton> createGrayscaleBtn(const PictureSource& imgDir, double x, double y, const Object* obj,
                                      OnClick func) {
  return button(make<MahjongButton>(imgDir, std::nullopt, kRGBGray), x, y, obj, std::move(func));
}

Own<MahjongButton> createBtn2(const PictureSource& imgDir, const PictureSource& disableImgDir, double x,
                              double y, const Object* obj, OnClick func) {
  return button(make<MahjongButton>(imgDir, disableImgDir), x, y, obj, std::move(func));
}

TextBtn createTextBtn(const PictureSource& imgDir, double x, double y, const std::string& str,
                      double fontSize, double r, double g, double b) {
  Own<MahjongButton> made = createBtn(imgDir, x, y);
  const Point size = made->getSize();
  Text* label = made->addChild(createText(str, 0, 0, size.x, size.y, kAlignCenter, fontSize, r, g, b));
  return {std::move(made), label};
}

Own<Text> createText(const std::string& str, double x, double y, double width, double height,
                     std::optional<Align> align, Text::OptDouble fontSize, Text::OptDouble r,
                     Text::OptDouble g, Text::OptDouble b) {
  return placed(make<Text>(str, width, height, align, "", fontSize, r, g, b), x, y);
}

Own<Text> createTextWhichCanStyle(const std::string& str, double x, double y, double width, double height,
                                  Align align, const std::string& fontName, double fontSize, double r,
                                  double g, double b) {
  return placed(make<Text>(str, width, height, align, fontName, fontSize, r, g, b), x, y);
}

}  // namespace UICreator
