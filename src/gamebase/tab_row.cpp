/*
 * Ties buttons together so that one is selected: taps and calls both go through select(), which
 * marks the buttons and then tells the owner.
 */
#include "gamebase/tab_row.h"

#include "gamebase/audio_system.h"

namespace {
std::vector<Button*> buttonsOf(Node& row) {
  std::vector<Button*> buttons;
  for (const auto& child : row.children())
    if (auto* const button = dynamic_cast<Button*>(child.get())) buttons.push_back(button);
  return buttons;
}
}  // namespace

TabRow::TabRow(Node& row, Selected selected) : TabRow(buttonsOf(row), std::move(selected)) {}

TabRow::TabRow(std::vector<Button*> tabs, Selected selected) : tabs_(std::move(tabs)), selected_(std::move(selected)) {
  for (int number = 1; number <= count(); ++number) {
    tab(number).soundTag = SOUNDTAG_TAB;
    tab(number).onTap([this, number] {
      if (number != current_) select(number);
    });
  }
}

void TabRow::select(int number) {
  // A refused number leaves the old tab selected and calls nobody.
  if (number < 1 || number > count() || (mayOpen && !mayOpen(number))) return;
  for (Button* other : tabs_) other->setSelected(other == &tab(number));
  // Set before the callback, which may ask current().
  current_ = number;
  if (selected_) selected_(number);
}
