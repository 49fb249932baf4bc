/*
 * Switches two buttons and a mark so that one of the three claim states shows, with titles and
 * handlers from the caller.
 */
#include "gamebase/claim_button.h"

#include "engine/button.h"
#include "engine/stage.h"
#include "gamebase/text.h"

void showClaim(Node& place, Claim state, ClaimWays ways) {
  auto &take = place.at<Button>("btnClaim"), &go = place.at<Button>("btnGo");
  take.visible = state == Claim::Open;
  go.visible = state == Claim::Locked;
  place.at("taken").visible = state == Claim::Taken;
  take.setTitle(ways.openTitle.empty() ? getStringTable(10218) : ways.openTitle);
  go.setTitle(ways.lockedTitle.empty() ? getLayoutTextTable(ways.go ? "前往" : "未达成") : ways.lockedTitle);
  // Has to come before ways.go is moved into the button below.
  go.setEnabled(ways.go != nullptr);
  // It pays nothing, and the next award comes where this one was.
  take.onTap([claim = std::move(ways.take)] {
    stage().takeStroke();
    claim();
  });
  go.onTap(std::move(ways.go));
}
