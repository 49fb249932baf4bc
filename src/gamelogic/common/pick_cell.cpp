/*
 * Shows whether a cell is picked and tells a short touch on it from a long one.
 */
#include "gamelogic/common/pick_cell.h"

#include "engine/button.h"
#include "engine/stage.h"

void showPick(Node& cell, bool picked, std::string note) {
  cell.at("picked").visible = cell.at("tick").visible = picked;
  // The note is optional: a cell without an "lbNote" is left as it is.
  if (auto* const label = dynamic_cast<Label*>(cell.find("lbNote"))) label->setText(std::move(note));
}

void onPickOrHold(Node& cell, double seconds, std::function<void()> picked, std::function<void()> held) {
  // The length is asked for at the tap; one of exactly `seconds` still picks.
  cell.at<Button>("btnItem").onTap([=] { (stage().heldFor() > seconds ? held : picked)(); });
}
