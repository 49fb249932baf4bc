// The colours of texts, and the looks of the eight qualities.
#pragma once
#include <string>
#include <string_view>

#include "engine/label.h"

// These are fixed at compile time and shared as one object by all files that include them, so
// static objects elsewhere can use them before main begins, whatever the order of set-up. The
// three numbers are red, green and blue, 0 to 255 each. A changed value takes effect only where
// the including files are compiled again.
inline constexpr Color FONT_COLOR_WHITE{255, 255, 255};
inline constexpr Color FONT_COLOR_GREEN{13, 255, 47};  // costs and requirements that are met
inline constexpr Color FONT_COLOR_BLUE{78, 199, 255};
inline constexpr Color FONT_COLOR_PURPLE{250, 126, 255};
inline constexpr Color FONT_COLOR_GOLD{255, 227, 71};
inline constexpr Color FONT_COLOR_ORANGE{255, 144, 36};
inline constexpr Color FONT_COLOR_RED{255, 74, 74};  // costs and requirements that are not
// Close to the blue above: 117, 198, 255 against 78, 199, 255, so nearly all of the difference
// lies in the red part.
inline constexpr Color FONT_COLOR_PLATINUM{117, 198, 255};
inline constexpr Color FONT_COLOR_GRAY{187, 202, 218};
// No true black but a dark brown, 61, 58, 41. A plain 0, 0, 0 would not match it.
inline constexpr Color FONT_COLOR_BLACK{61, 58, 41};
inline constexpr Color FONT_COLOR_BROWN{64, 51, 45};

// The same for the colour markup of rich texts.
inline constexpr std::string_view HEX_FONT_COLOR_WHITE = "0xFFFFFF";
// Each string is the constant of the same name above, written in hex: 13, 255, 47 becomes 0D, FF,
// 2F. Nothing ties the two together, so a new shade has to be entered in both places. Brown has no
// string here.
inline constexpr std::string_view HEX_FONT_COLOR_GREEN = "0x0DFF2F";
inline constexpr std::string_view HEX_FONT_COLOR_BLUE = "0x4EC7FF";
inline constexpr std::string_view HEX_FONT_COLOR_PURPLE = "0xFA7EFF";
inline constexpr std::string_view HEX_FONT_COLOR_GOLD = "0xFFE347";
inline constexpr std::string_view HEX_FONT_COLOR_ORANGE = "0xFF9024";
inline constexpr std::string_view HEX_FONT_COLOR_RED = "0xFF4A4A";
inline constexpr std::string_view HEX_FONT_COLOR_PLATINUM = "0x75C6FF";
inline constexpr std::string_view HEX_FONT_COLOR_GRAY = "0xBBCADA";
inline constexpr std::string_view HEX_FONT_COLOR_BLACK = "0x3D3A29";

inline constexpr Color ITEM_COLOR_GRAY{112, 84, 64};  // greyed icons
inline constexpr Color FORCE_COLOR_ACTIVITY{94, 57, 24};
inline constexpr Color BAR_COLOR_NORMAL{84, 11, 5};
// Full red, while the red of texts is softened to 255, 74, 74, so one can't stand in for the
// other.
inline constexpr Color BAR_COLOR_RED{255, 0, 0};
inline constexpr Color CHAT_COLOR_SYSTEM{252, 222, 4};
inline constexpr Color CHAT_COLOR_GUILD{51, 204, 51};
inline constexpr Color CHAT_COLOR_PRIVATE{255, 115, 248};
inline constexpr Color CHAT_COLOR_GREEN{97, 226, 62};
inline constexpr Color CHAT_COLOR_WORLD{10, 172, 105};
inline constexpr Color CHAT_COLOR_GM{255, 255, 0};
inline constexpr Color TITLE_STROKE_COLOR{90, 70, 50};
inline constexpr Color BTN_WHITE_STOKE_COLOR{255, 255, 255};
inline constexpr Color TAB_NORMAL_STOKE_COLOR{47, 45, 59};
inline constexpr Color TAB_SELECT_STOKE_COLOR{177, 134, 4};
inline constexpr Color TAB_NORMAL_COLOR{59, 56, 57};
inline constexpr Color TAB_SELECT_COLOR{255, 255, 255};

// Labels whose colour runs from the top edge to the bottom edge.
struct Gradient {
  // The constants below fill this by position, so the top has to stay first. LABEL_COLOR_SKYEY,
  // for one, runs from a pale 217, 241, 255 down to 78, 207, 255.
  Color top, bottom;
};
// Takes the parts as shares of full brightness, from 0 to 1. A share well above 1 would not fit
// into a byte.
constexpr Color fractions(double r, double g, double b) {
  // The cast cuts off decimals, so the added half makes it round to the nearest: 0.7725 gives
  // 196.9875 and becomes 197, not 196.
  const auto part = [](double value) { return static_cast<std::uint8_t>(value * 255 + 0.5); };
  return {part(r), part(g), part(b)};
}
// Either end may be given as shares or as bytes, since both make the same Color. Here the top
// comes to 255, 238, 197.
inline constexpr Gradient LABEL_COLOR_RED{fractions(1, 0.93335, 0.7725), {255, 0, 0}};
inline constexpr Gradient LABEL_COLOR_GREEN{fractions(0.9764, 1, 0.8117), fractions(0.1647, 1, 0)};
inline constexpr Gradient LABEL_COLOR_BLUE{{255, 255, 255}, fractions(0, 0.4235, 1)};
inline constexpr Gradient LABEL_COLOR_YELLOW{{255, 255, 255}, fractions(1, 0.7294, 0)};
inline constexpr Gradient LABEL_COLOR_PURPLE{fractions(1, 0.9725, 0.7921), fractions(1, 0, 0.7529)};
inline constexpr Gradient LABEL_COLOR_SKYEY{{217, 241, 255}, {78, 207, 255}};
inline constexpr Gradient LABEL_COLOR_GRAY{{255, 255, 255}, {128, 128, 128}};
// The same colour at both ends gives a plain white label without a case of its own.
inline constexpr Gradient LABEL_COLOR_WHITE{{255, 255, 255}, {255, 255, 255}};
// A copy of the yellow, so a change to the yellow changes the default look as well.
inline constexpr Gradient LABEL_COLOR_DEFAULT = LABEL_COLOR_YELLOW;
inline constexpr Gradient LABEL_COLOR_FORCE_NORMAL{{202, 255, 187}, {61, 213, 100}};
inline constexpr Gradient LABEL_COLOR_FORCE_ELITE{{255, 182, 205}, {255, 21, 203}};
inline constexpr Gradient LABEL_COLOR_FORCE_NIGHTMARE{{255, 225, 162}, {255, 99, 10}};
inline constexpr Gradient LABEL_COLOR_QUALITY{{255, 0, 222}, {255, 248, 142}};  // names of the highest quality

// Qualities outside 1 to 8 take the looks of the nearest one.
Color getItemColor(int quality);
std::string_view getItemColorHex(int quality);
const std::string& getItemColorDesc(int quality);
Color getPeerageColor(int peerage);
std::string_view getOtherFrameTex(int quality);  // around icons
std::string_view getHeroFrameByQuality(int quality);
std::string_view getBagFrameTex(int quality);
std::string_view getBagInfoTipS9Tex(int quality);

// A name in the look of its quality.
void setColorName(Label& label, int quality);
