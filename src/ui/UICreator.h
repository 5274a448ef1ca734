#pragma once

#include <string>
#include <vector>

#include "ui/Button.h"
#include "ui/Image.h"
#include "ui/Text.h"

// Creates images, texts and buttons in one call. The caller owns them until they get a parent. x and y are
// offsets from the parent's top left corner.
namespace UICreator {

Own<Image> createImg(const PictureSource& imgDir, double x = 0, double y = 0);
Own<Image> createGrayscaleImg(const PictureSource& imgDir, double x = 0, double y = 0);
Own<Image> createImgContainsWH(const PictureSource& imgDir, double x, double y, double w, double h);
// nullptr for an empty list.
Own<Images> createImages(const std::vector<PictureSource>& filenameArray, std::optional<ImageFormat> fmt = {},
                         ImageFilter filter = kFilterLinear, std::optional<NinePatch> grid9 = {});

using OnClick = std::function<void(const Click&)>;
Own<MahjongButton> createBtn(const PictureSource& imgDir, double x = 0, double y = 0,
                             const Object* obj = nullptr, OnClick func = {});
Own<MahjongButton> createGrayscaleBtn(const PictureSource& imgDir, double x, double y, const Object* obj,
                                      OnClick func);
Own<MahjongButton> createBtn2(const PictureSource& imgDir, const PictureSource& disableImgDir, double x,
                              double y, const Object* obj, OnClick func);

struct TextBtn {
  Own<MahjongButton> button;
  Text* label;  // a child of the button
};
TextBtn createTextBtn(const PictureSource& imgDir, double x, double y, const std::string& str,
                      double fontSize, double r, double g, double b);

Own<Text> createText(const std::string& str, double x, double y, double width = 0, double height = 0,
                     std::optional<Align> align = {}, Text::OptDouble fontSize = {}, Text::OptDouble r = {},
                     Text::OptDouble g = {}, Text::OptDouble b = {});
Own<Text> createTextWhichCanStyle(const std::string& str, double x, double y, double width, double height,
                                  Align align, const std::string& fontName, double fontSize, double r,
                                  double g, double b);

}  // namespace UICreator
