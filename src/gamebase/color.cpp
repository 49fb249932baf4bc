/*
 * Maps a quality number to its colours and pictures through one table, a row for each quality. The
 * getters go through lookOf, which clamps the number, so they accept any int. setColorName builds
 * on them and gives the highest quality a style of its own.
 */
#include "gamebase/color.h"

#include "gamebase/text.h"

namespace {
struct Look {
  Color color;
  std::string_view hex, iconFrame, bagFrame, tip;
};
// The position is the quality, counted from 1, so a row put in between would shift the looks of
// all that follow. The first two rows share their bag frame and tip.
constexpr Look looks[] = {
    {FONT_COLOR_WHITE, HEX_FONT_COLOR_WHITE, "image/qn_frame/other_frame_1.png", "image/qn_bag/bag_frame2.png",
     "image/qn_common/dw_tip2.png"},
    {FONT_COLOR_GREEN, HEX_FONT_COLOR_GREEN, "image/qn_frame/other_frame_2.png", "image/qn_bag/bag_frame2.png",
     "image/qn_common/dw_tip2.png"},
    {FONT_COLOR_BLUE, HEX_FONT_COLOR_BLUE, "image/qn_frame/other_frame_3.png", "image/qn_bag/bag_frame3.png",
     "image/qn_common/dw_tip3.png"},
    {FONT_COLOR_PURPLE, HEX_FONT_COLOR_PURPLE, "image/qn_frame/other_frame_4.png", "image/qn_bag/bag_frame4.png",
     "image/qn_common/dw_tip4.png"},
    {FONT_COLOR_GOLD, HEX_FONT_COLOR_GOLD, "image/qn_frame/other_frame_5.png", "image/qn_bag/bag_frame5.png",
     "image/qn_common/dw_tip5.png"},
    {FONT_COLOR_RED, HEX_FONT_COLOR_RED, "image/qn_frame/other_frame_6.png", "image/qn_bag/bag_frame6.png",
     "image/qn_common/dw_tip6.png"},
    {FONT_COLOR_ORANGE, HEX_FONT_COLOR_ORANGE, "image/qn_frame/other_frame_7.png", "image/qn_bag/bag_frame7.png",
     "image/qn_common/dw_tip7.png"},
    {FONT_COLOR_PLATINUM, HEX_FONT_COLOR_PLATINUM, "image/qn_frame/other_frame_8.png", "image/qn_bag/bag_frame8.png",
     "image/qn_common/dw_tip8.png"},
};
// Follows the table: an appended row widens the clamp and moves the special style in setColorName
// to the new last quality.
constexpr int highest = std::size(looks);

// 0 and -3 give the first row, 12 gives the eighth.
const Look& lookOf(int quality) { return looks[std::clamp(quality, 1, highest) - 1]; }
}  // namespace

Color getItemColor(int quality) { return lookOf(quality).color; }
std::string_view getItemColorHex(int quality) { return lookOf(quality).hex; }
// The texts run from 10878 for quality 1 to 10885 for quality 8, so their order has to match the
// table.
const std::string& getItemColorDesc(int quality) { return getStringTable(10877 + std::clamp(quality, 1, highest)); }
Color getPeerageColor(int peerage) { return getItemColor(peerage); }
std::string_view getOtherFrameTex(int quality) { return lookOf(quality).iconFrame; }
std::string_view getHeroFrameByQuality(int quality) { return getOtherFrameTex(quality); }
std::string_view getBagFrameTex(int quality) { return lookOf(quality).bagFrame; }
std::string_view getBagInfoTipS9Tex(int quality) { return lookOf(quality).tip; }

void setColorName(Label& label, int quality) {
  // Qualities up to 7 end here; 8 and above go on to the stroke and the two-coloured fill.
  if (quality < highest) return label.setFill(getItemColor(quality));
  // Starts from a copy of the label's own style, so what isn't set below stays as it was.
  TextStyle style = label.style();
  style.stroke = {82, 7, 7};
  style.strokeWidth = 1.2f;
  style.fill = LABEL_COLOR_QUALITY.top;
  style.fillBottom = LABEL_COLOR_QUALITY.bottom;
  label.setStyle(style);
}
