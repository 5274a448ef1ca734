// Friends, the sign-in calendar and the ways to log in.
#include <functional>
#include <string>
#include <tuple>
#include <vector>

#include "Figures.h"
#include "Gallery.h"
#include "Ornaments.h"
#include "Signs.h"

namespace {

Paint button(Tone tone, const std::string& words = "") {
  return [=](Brush& b) {
    buttonBody(b, b.box().inset(buttonMargin(b.box())), tone, Look::kNormal, 24);
    if (!words.empty()) b.words(words, b.w / 2, b.h / 2 - 2, b.h * 0.46, buttonWords(tone), b.w * 0.84);
  };
}

Paint mark(const std::string& words, Colour colour) {
  return [=](Brush& b) {
    b.round(b.box().inset(1), 8);
    b.fill(Fill::down(0, b.h, {colour.lighter(0.15), colour.darker(0.2)}));
    b.words(words, b.w / 2, b.h / 2, 22, {.fill = kWhite}, b.w - 8);
  };
}

// A gift of the calendar; a caption covers its foot.
void dayGift(Brush& b, const std::string& days, bool bright) {
  const double x = b.w / 2;
  buttonBody(b, b.box().inset(4), bright ? Tone::kGold : Tone::kGrey, Look::kNormal, 18);
  b.faded(bright ? 1 : 0.6, [&] { gift(b, x, 92, 92); });
  b.words(days, x, 28, 28, {.fill = kInk});
  plate(b, {10, b.h - 40, b.w - 20, 30}, 12, 0.85);
}

// The button for a way to log in; a caption covers its foot.
Paint loginButton(const std::function<void(Brush&, double x, double y, double r)>& sign) {
  return [=](Brush& b) {
    buttonBody(b, b.box().inset(8), Tone::kGreen, Look::kNormal, 30);
    b.raised(4, 3, kBlack.at(0.4), [&] { sign(b, b.w / 2, b.h * 0.42, b.w * 0.24); });
  };
}

void stamp(Brush& b) {
  b.turned(b.w / 2, b.h / 2, -12, [&] {
    b.round(b.box().inset(9, 11), 7);
    b.fillKeep(kCream);
    b.stroke(kRed, 3.5);
    b.words("已领取", b.w / 2, b.h / 2, 27, {.fill = kRed});
  });
}

void lanterns(Brush& b) {
  for (const auto& [x, y, r] :
       {std::tuple{70.0, 84.0, 34.0}, {148.0, 56.0, 22.0}, {730.0, 84.0, 34.0}, {652.0, 56.0, 22.0}}) {
    b.line(x, 0, x, y - r);
    b.stroke(kGold, 2.5);
    glow(b, x, y, r * 2, Colour{0xFF8A50}, 0.5);
    b.ellipse(x, y, r, r * 0.82);
    b.fill(
        Fill::across(x - r, x + r, {Colour{0xA3201A}, Colour{0xF0654F}, Colour{0xE0483A}, Colour{0x8E1D17}}));
    b.ellipse(x, y, r * 0.5, r * 0.82);
    b.stroke(kGold.at(0.7), 1.5);
    for (double dy : {-0.86, 0.86}) {
      b.round({x - r * 0.4, y + dy * r - r * 0.1, r * 0.8, r * 0.2}, 3);
      b.fill(kGold);
    }
    b.line(x, y + r, x, y + r * 1.9);
    b.stroke(Colour{0xF0654F}, 4);
  }
}

}  // namespace

void hangFriends(Gallery& gallery) {
  for (const char* name : {"friend/friendBg.png", "friend/noFriendBg.png"})
    gallery.hang(name, {1176, 648}, [](Brush& b) { panel(b, b.box()); });
  gallery.hang("friend/friendShade.png", {1176, 648}, [](Brush& b) {
    for (int i = 0; i < 8; ++i) {
      b.round(b.box().inset(6 + i * 2), 20);
      b.stroke(kBlack.at(0.05), 4);
    }
  });
  gallery.hang("friend/paneBg.png", {560, 600}, [](Brush& b) { hollow(b, b.box(), 16, 0.9); });
  gallery.hang("friend/inputBg.png", {360, 56}, [](Brush& b) { hollow(b, b.box(), 14, 1); });
  gallery.hang("friend/noFriendGirl.png", {400, 520}, [](Brush& b) {
    panda(b, b.w / 2 - 34, b.h - 14, b.h * 0.76, {.arms = Arms::kWave}, {.bow = true});
  });
  gallery.hang("friend/rowSelected.png", {520, 102}, [](Brush& b) {
    b.round(b.box().inset(4), 16);
    b.fill(kGold.at(0.22));  // no rim, which would look like the highlight
  });
  gallery.hang("friend/rowSplit.png", {520, 2}, [](Brush& b) { fadingLine(b, b.box(), kSage.at(0.6)); });
  gallery.hang("friend/noticeSplit.png", {1128, 2}, [](Brush& b) { fadingLine(b, b.box(), kSage.at(0.6)); });
  gallery.hang("friend/online.png", {64, 28}, mark("在线", Colour{0x2A9A4C}));
  gallery.hang("friend/offline.png", {64, 28}, mark("离线", Colour{0x6F8A7E}));
  gallery.hang("friend/trackGray.png", {146, 46}, button(Tone::kGrey));
  gallery.hang("friend/inviteGray.png", {150, 51}, button(Tone::kGrey));
  gallery.hang("friend/addFriend.png", {200, 64}, button(Tone::kGreen, "加好友"));
  gallery.hang("friend/addFriend_gray.png", {200, 64}, button(Tone::kGrey, "加好友"));

  const std::pair<const char*, const char*> days[] = {
      {"3", "3天"}, {"5", "5天"}, {"7", "7天"}, {"15", "15天"}, {"30", "全月"}};
  for (const auto& [number, words] : days) {
    gallery.hang(std::string("newHall/loadingPopu/light") + number + ".png", {156, 180},
                 [words = words](Brush& b) { dayGift(b, words, true); });
    gallery.hang(std::string("newHall/loadingPopu/gray") + number + ".png", {156, 180},
                 [words = words](Brush& b) { dayGift(b, words, false); });
  }
  // No frame, which would look like the highlight.
  gallery.hang("newHall/loadingPopu/signLight.png", {172, 196}, [](Brush& b) {
    b.glowing(7, kGoldLight, [&] {
      b.round({b.w / 2 - 52, 92, 104, 38}, 19);
      b.fill(kRed);
    });
    b.words("可领取", b.w / 2, 111, 26, {.fill = kCream});
    sparkle(b, 32, 70, 14);
    sparkle(b, b.w - 30, 82, 11);
  });
  gallery.hang("newHall/loadingPopu/awarded.png", {120, 60}, stamp);
  gallery.hang("newHall/chunjie.png", {800, 480}, lanterns);

  const Fill gold = Fill::down(40, 130, {kGoldLight, kGold});
  gallery.hang("Login/guest.png", {208, 208},
               loginButton([=](Brush& b, double x, double y, double r) { person(b, x, y, r, gold); }));
  gallery.hang("Login/qq.png", {208, 208},
               loginButton([=](Brush& b, double x, double y, double r) { bubble(b, x, y, r, gold); }));
  gallery.hang("Login/sina.png", {208, 208},
               loginButton([=](Brush& b, double x, double y, double r) { heart(b, x, y, r, gold); }));
  gallery.hang("Login/talvo.png", {208, 208},
               loginButton([=](Brush& b, double x, double y, double r) { crown(b, x, y, r, gold); }));
  gallery.hang("Login/talvoLogin/functionIllustrate.png", {720, 300},
               [](Brush& b) { hollow(b, b.box(), 16, 0.9); });
}
