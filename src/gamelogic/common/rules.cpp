/*
 * Turns a text into one "rule" node a line, with the number split off into a label of its own. Old
 * rules are removed first, so a column can be filled again.
 */
#include "gamelogic/common/rules.h"

#include "engine/strings.h"
#include "gamebase/layout.h"

namespace {
// How much of a line is its number and the point behind it; 0: it has none.
size_t numberOf(std::string_view line) {
  const size_t end = line.find_first_not_of("0123456789");
  // "12. Text" gives 3, the digits and the point. "3.5 times" gives 0, as no space follows the
  // point.
  return end != 0 && end != line.npos && line.substr(end).starts_with(". ") ? end + 1 : 0;
}
}  // namespace

void showRules(Node& column, std::string_view text, float size) {
  column.removeChildren();
  for (const std::string_view line : split(text, "\n")) {
    if (line.empty()) continue;
    Node& rule = column.add(loadLayoutNode("rule"));
    const size_t number = numberOf(line);
    auto &lbNumber = rule.at<Label>("lbNumber"), &lbRule = rule.at<Label>("lbRule");
    lbNumber.visible = number > 0;
    lbNumber.setFontSize(size);
    lbNumber.setText(std::string(line.substr(0, number)));
    lbRule.setFontSize(size);
    // One more is skipped for the space behind the point; a line without a number is taken whole.
    lbRule.setText(std::string(line.substr(number ? number + 1 : 0)));
  }
}
