/*
 * Shows a title's badge, name and colour in a node by its id; an id without a row hides the badge,
 * while the name and colour are still set.
 */
#include "gamelogic/tasks/title.h"

#include "engine/sprite.h"
#include "gamecore/goals/task_tables.h"

void setPeerageIconName(Node& node, int peerageId) {
  const PeerageRow* const row = mxPeerageTable.getRecord(peerageId);
  node.at("icon").visible = row != nullptr;
  if (row) node.at<Sprite>("icon").swapPicture(row->icon);
  auto& name = node.at<Label>("lbPeerage");
  name.setText(mxPeerageTable.getPeerageName(peerageId));
  name.setFill(mxPeerageTable.getPeerageColor(peerageId));
}
