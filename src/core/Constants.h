#pragma once

#include "engine/Input.h"

enum AnimType { kAnimNormal = 0, kAnimRepeat = 1, kAnimLoop = 2 };

enum ImageFormat { kRGBA8888 = 0, kRGBA4444 = 1, kRGBA5551 = 2, kRGB565 = 3, kRGBGray = 0x100 };
enum ImageFilter { kFilterNearest = 0, kFilterLinear = 1 };

// The point about which a drawing turns and scales: its top left corner, its centre, or a given point in it.
enum Pivot { kNotCenter = 0, kCenterDrawing = 1, kCenterXY = 2 };

// Where a drawing is placed in its parent, or a text in its box. The values run clockwise from the top.
enum Align {
  kAlignCenter = 0,
  kAlignTop = 1,
  kAlignTopRight = 2,
  kAlignRight = 3,
  kAlignBottomRight = 4,
  kAlignBottom = 5,
  kAlignBottomLeft = 6,
  kAlignLeft = 7,
  kAlignTopLeft = 8
};

// -1 left, 0 middle, 1 right.
constexpr int horizontalSide(Align align) {
  switch (align) {
    case kAlignTopRight:
    case kAlignRight:
    case kAlignBottomRight:
      return 1;
    case kAlignTop:
    case kAlignCenter:
    case kAlignBottom:
      return 0;
    default:
      return -1;
  }
}
// -1 top, 0 middle, 1 bottom.
constexpr int verticalSide(Align align) {
  switch (align) {
    case kAlignBottomLeft:
    case kAlignBottom:
    case kAlignBottomRight:
      return 1;
    case kAlignLeft:
    case kAlignCenter:
    case kAlignRight:
      return 0;
    default:
      return -1;
  }
}

enum TextLines { kTextSingleLine = 0, kTextMultiLines = 1 };
inline constexpr int kDefaultFontSize = 24;

inline constexpr const char* kFontTextBold = "<b>";
inline constexpr const char* kFontTextItalic = "<i>";
inline constexpr const char* kFontTextUnderLine = "<u>";
inline constexpr const char* kFontTextDeleteLine = "<s>";

enum FocusAction { kFocusIn = 0, kFocusOut = 1 };

enum ScrollerStatus { kScrollerStatusStart = 0, kScrollerStatusMoving = 1, kScrollerStatusStop = 2 };

enum Direction { kHorizontal = 1, kVertical = 2 };

// When a button's release counts as a click.
enum ResponseType { kButtonUpInside = 0, kButtonUpOutside = 1, kButtonUpAnywhere = 2 };

inline constexpr const char* kPlatformWin32 = "win32";
inline constexpr const char* kPlatformAndroid = "android";
