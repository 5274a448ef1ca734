#include "engine/TextPainter.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/Utf8.h"

namespace {
constexpr const char* kSystemFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr double kLineSpacing = 1.35;
// One piece of a long text, in pixels; no renderer refuses a picture of this size.
constexpr int kPieceHeight = 2000, kPieceWidth = 2000;
// Whatever a server or another player sends, a text takes bounded time and memory.
constexpr size_t kMostInOneLine = 500, kMostCharacters = 4000, kMostLines = 200;

std::string beginningOf(const std::string& text, size_t characters) {
  size_t end = 0;
  while (end < text.size() && characters-- > 0) end += utf8At(text, end).bytes;
  return text.substr(0, end);
}

bool isWide(char32_t c) {
  return c >= 0x2e80 && c < 0xffe0 && c != 0xfffd;
}

// Marks that never begin a line, and marks that never end one.
bool closes(char32_t c) {
  static const std::u32string marks = U"，。、；：？！）》」』】〕”’…—％·,.;:?!)]}%";
  return marks.find(c) != std::u32string::npos;
}
bool opens(char32_t c) {
  static const std::u32string marks = U"（《「『【〔“‘([{";
  return marks.find(c) != std::u32string::npos;
}

bool mayBreakBetween(char32_t before, char32_t after) {
  if (closes(after) || opens(before)) return false;
  return before == ' ' || isWide(before) || isWide(after);
}
}  // namespace

TextPainter::TextPainter(const std::string& folder, double pixelsPerUnit) : m_scale(pixelsPerUnit) {
  if (TTF_Init() != 0) throw GameError(std::string("no texts: ") + TTF_GetError());
  pushFrontFolder(folder);
  if (!m_file) openFont(kSystemFont);
}

TextPainter::~TextPainter() {
  closeFont();
  TTF_Quit();
}

void TextPainter::pushFrontFolder(const std::string& folder) {
  const std::string file = folder + "/game.ttf";
  if (access(file.c_str(), F_OK) == 0) openFont(file);
}

void TextPainter::openFont(const std::string& fontFile) {
  const int file = open(fontFile.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat info {};
  if (file < 0 || fstat(file, &info) != 0) throw GameError("no font: " + fontFile);
  void* mapped = mmap(nullptr, size_t(info.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  close(file);
  if (mapped == MAP_FAILED) throw GameError("no font: " + fontFile);
  closeFont();
  m_file = mapped, m_fileSize = size_t(info.st_size);
}

void TextPainter::closeFont() {
  for (const auto& [size, font] : m_fonts) TTF_CloseFont(font);
  m_fonts.clear();
  if (m_file) munmap(m_file, m_fileSize);
}

_TTF_Font* TextPainter::font(const TextLook& look) {
  const int pixels = std::clamp(int(std::lround(look.size * m_scale)), 4, 500);
  _TTF_Font*& font = m_fonts[pixels];
  if (!font) {
    font = TTF_OpenFontRW(SDL_RWFromConstMem(m_file, int(m_fileSize)), 1, pixels);
    if (!font) throw GameError(std::string("no font: ") + TTF_GetError());
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
  }
  int style = TTF_STYLE_NORMAL;
  for (const auto& [tag, flag] : {std::pair{"<b>", TTF_STYLE_BOLD},
                                  {"<i>", TTF_STYLE_ITALIC},
                                  {"<u>", TTF_STYLE_UNDERLINE},
                                  {"<s>", TTF_STYLE_STRIKETHROUGH}})
    if (look.font.find(tag) != std::string::npos) style |= flag;
  if (TTF_GetFontStyle(font) != style) TTF_SetFontStyle(font, style);
  return font;
}

// Players put signs into their names that no font has; they are left out rather than shown as boxes.
std::string TextPainter::printable(const std::string& text, _TTF_Font* font) {
  std::string result;
  for (const std::string_view character : utf8Split(text)) {
    const char32_t code = utf8At(character, 0).code;
    if (code == '\t')
      result += ' ';
    else if (code == '\n' || (code >= ' ' && TTF_GlyphIsProvided32(font, code)))
      result += character;
  }
  return result;
}

double TextPainter::widthOf(const std::string& text, const TextLook& look) {
  int width = 0;
  if (!text.empty()) TTF_SizeUTF8(font(look), text.c_str(), &width, nullptr);
  return width / m_scale;
}

std::vector<std::string> TextPainter::breakLines(const std::string& text, double width,
                                                 const TextLook& look) {
  std::vector<std::string> lines(1);
  std::string word;  // what may not be torn apart
  char32_t before = '\n';
  const auto fits = [&](const std::string& line) { return width <= 0 || widthOf(line, look) <= width; };
  const auto place = [&] {
    std::string trimmed = word;
    while (!trimmed.empty() && trimmed.back() == ' ') trimmed.pop_back();
    if (!lines.back().empty() && !fits(lines.back() + trimmed)) {
      while (!lines.back().empty() && lines.back().back() == ' ') lines.back().pop_back();
      lines.emplace_back();
    }
    if (fits(trimmed)) {
      lines.back() += word;
    } else {
      for (const std::string_view character : utf8Split(word)) {
        if (!lines.back().empty() && !fits(lines.back() + std::string(character))) lines.emplace_back();
        lines.back() += character;
      }
    }
    word.clear();
  };
  for (const std::string_view character : utf8Split(text)) {
    const char32_t code = utf8At(character, 0).code;
    if (code == '\n') {
      place();
      lines.emplace_back();
    } else {
      if (before != '\n' && mayBreakBetween(before, code)) place();
      word += character;
    }
    before = code;
  }
  place();
  return lines;
}

double TextPainter::fontHeight(const TextLook& look) {
  return TTF_FontHeight(font(look)) / m_scale;
}

TextPicture TextPainter::lay(const std::string& text, double boxWidth, double boxHeight,
                             const TextLook& look) {
  TextPicture picture{look, {}, 0, 0, false, {}};
  const std::string shown =
      printable(beginningOf(text, look.multiLines ? kMostCharacters : kMostInOneLine), font(look));
  if (look.multiLines) {
    picture.lines = breakLines(shown, boxWidth, look);
    picture.lines.resize(std::min(picture.lines.size(), kMostLines));
  } else {
    picture.lines = {shown};
    std::replace(picture.lines[0].begin(), picture.lines[0].end(), '\n', ' ');
  }
  for (const std::string& line : picture.lines) picture.width = std::max(picture.width, widthOf(line, look));
  picture.width = std::max(picture.width, boxWidth);
  const double inked = look.multiLines ? look.size * kLineSpacing * picture.lines.size() : fontHeight(look);
  picture.height = std::max(inked, boxHeight);
  return picture;
}

std::vector<Rect> TextPainter::placesOfLines(const TextPicture& picture) {
  const TextLook& look = picture.look;
  const double height = look.multiLines ? look.size * kLineSpacing : fontHeight(look);
  const double top = (picture.height - height * picture.lines.size()) * look.down;
  std::vector<Rect> places;
  for (size_t i = 0; i < picture.lines.size(); ++i)
    places.push_back({0, top + i * height, picture.width, height});
  return places;
}

void TextPainter::paint(TextPicture& picture) {
  picture.painted = true;
  const auto& lines = picture.lines;
  const double lineHeight = picture.look.size * kLineSpacing, height = fontHeight(picture.look);
  const double inked = picture.look.multiLines ? lineHeight * lines.size() : height;
  const double top = (picture.height - inked) * picture.look.down +
                     (picture.look.multiLines ? (lineHeight - height) / 2 : 0);
  if (lines.size() == 1 && widthOf(lines[0], picture.look) * m_scale > kPieceWidth)
    return paintRuns(picture, top);
  const size_t together = std::max(1, int(kPieceHeight / (lineHeight * m_scale)));
  for (size_t first = 0; first < lines.size(); first += together) {
    const size_t last = std::min(lines.size(), first + together);
    const bool blank = std::all_of(lines.begin() + first, lines.begin() + last, [](const std::string& line) {
      return line.find_first_not_of(' ') == std::string::npos;
    });
    if (blank) continue;
    TextPicture::Piece piece = paintLines(picture, first, last);
    piece.y = top + first * lineHeight;
    picture.pieces.push_back(piece);
  }
}

// Between characters there is no ink, so nobody sees where the pieces meet.
void TextPainter::paintRuns(TextPicture& picture, double top) {
  const TextLook& look = picture.look;
  double left = (picture.width - widthOf(picture.lines[0], look)) * look.across;
  std::string run;
  const auto paintRun = [&] {
    const TextPicture alone{look, {run}, widthOf(run, look)};
    TextPicture::Piece piece = paintLines(alone, 0, 1);
    piece.x += left, piece.y = top;
    picture.pieces.push_back(piece);
    left += alone.width;
    run.clear();
  };
  for (const std::string_view character : utf8Split(picture.lines[0])) {
    if (widthOf(run + std::string(character), look) * m_scale > kPieceWidth) paintRun();
    run += character;
  }
  paintRun();
}

TextPicture::Piece TextPainter::paintLines(const TextPicture& picture, size_t first, size_t last) {
  const TextLook& look = picture.look;
  _TTF_Font* const typeface = font(look);
  const double lineHeight = look.size * kLineSpacing;
  const auto leftOf = [&](const std::string& line) {
    return (picture.width - widthOf(line, look)) * look.across;
  };
  double left = picture.width, right = 0;
  for (size_t i = first; i < last; ++i) {
    left = std::min(left, leftOf(picture.lines[i]));
    right = std::max(right, leftOf(picture.lines[i]) + widthOf(picture.lines[i], look));
  }
  // Room for slanted and bold edges.
  const int margin = 2;
  const int pixelsWide = int(std::ceil(std::max(0., right - left) * m_scale)) + 2 * margin;
  const int pixelsHigh = int(std::ceil((last - first - 1) * lineHeight * m_scale)) + TTF_FontHeight(typeface);
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormat(0, pixelsWide, pixelsHigh, 32, SDL_PIXELFORMAT_ARGB8888);
  for (size_t i = first; i < last; ++i) {
    SDL_Surface* line = picture.lines[i].empty() ? nullptr
                                                 : TTF_RenderUTF8_Blended(typeface, picture.lines[i].c_str(),
                                                                          {255, 255, 255, 255});
    if (!line) continue;
    SDL_Rect place{margin + int(std::lround((leftOf(picture.lines[i]) - left) * m_scale)),
                   int(std::lround((i - first) * lineHeight * m_scale)), 0, 0};
    SDL_SetSurfaceBlendMode(line, SDL_BLENDMODE_NONE);
    SDL_BlitSurface(line, nullptr, surface, &place);
    SDL_FreeSurface(line);
  }
  return {TextureStore::getInstance().fromSurface(surface, pixelsWide / m_scale, pixelsHigh / m_scale),
          left - margin / m_scale, 0};
}
