// What figures say in the tutorial.
#pragma once
#include "gamebase/table.h"

struct GuideTalkRow {
  int talkId{}, turn{};
  Text desc;
  int camp{};  // 1: the speaker stands on the left
  int avatarId{};
  std::vector<std::vector<int>> pLeft, pRight;  // who stands there: avatar and place; in the first line of a talk
  FIELDS(talkId, turn, desc, camp, avatarId, pLeft, pRight)
};
// getRecords(talkId): its lines, in turn.
extern Table<GuideTalkRow> mxGuideTalkTable;
