/*
 * Writes an office's name in its colour onto a label, and leaves the label as it was for an
 * unknown office.
 */
#include "gamelogic/guild/office.h"

#include "engine/label.h"
#include "gamebase/color.h"
#include "gamebase/text.h"

void setLegionOffice(Label& label, int office) {
  constexpr std::pair<int, Color> looks[] = {
      {10940, FONT_COLOR_BLUE}, {10941, FONT_COLOR_PURPLE}, {10942, FONT_COLOR_GOLD}};
  // An office of 0 or below wraps to a huge size_t, so this one test refuses both ends.
  if (size_t(office) - 1 >= std::size(looks)) return;
  label.setText(text(looks[office - 1].first));
  label.setFill(looks[office - 1].second);
}
