/*
 * Lays the look for a node's tag over the style that the node has already. Tags outside the
 * ranges, and nodes that are neither button nor label, stay as they are.
 */
#include "gamebase/tag_style.h"

#include "engine/button.h"
#include "gamebase/color.h"
#include "gamebase/language.h"

namespace {
struct TagLook {
  int first, last;
  // Without a value the node keeps its own fill.
  std::optional<Gradient> fill;
  Color stroke;
  float strokeWidth;  // 0: as it is
};
constexpr TagLook tagLooks[] = {
    {7000, 7999, LABEL_COLOR_DEFAULT, {}, 0},
    {8000, 8999, LABEL_COLOR_WHITE, TAB_SELECT_STOKE_COLOR, 6},
    {9000, 9099, std::nullopt, TITLE_STROKE_COLOR, 6},
    {9100, 9199, Gradient{{255, 240, 170}, {255, 153, 21}}, {81, 30, 10}, 8},
};
constexpr int kLongTitle = 9000;  // shrinks for the longest words

TextStyle styled(TextStyle style, const TagLook& look) {
  if (look.fill) style.fill = look.fill->top, style.fillBottom = look.fill->bottom;
  if (look.strokeWidth > 0) style.stroke = look.stroke, style.strokeWidth = look.strokeWidth;
  return style;
}
}  // namespace

void styleByTag(Node& node) {
  const auto look =
      std::ranges::find_if(tagLooks, [&](const TagLook& one) { return node.tag >= one.first && node.tag <= one.last; });
  if (look == std::end(tagLooks)) return;
  if (auto* button = dynamic_cast<Button*>(&node)) {
    // Buttons take the first look only: one with the tag 8000 keeps its title style.
    if (look == tagLooks) button->setTitleStyle(styled(button->titleStyle(), *look));
  } else if (auto* label = dynamic_cast<Label*>(&node)) {
    TextStyle style = styled(label->style(), *look);
    // Only 9000 itself shrinks, not 9001. The 6 come off the present size, so style a label once.
    if (node.tag == kLongTitle && g_eLanguage == ELanguageType::ru) style.size -= 6;
    label->setStyle(style);
  }
}
