// The screens of the activities that are always on.
#pragma once

void showActivitySignWnd();
void showActivityTiliWnd();
void showActivityLuckyDiamondWnd();
void showOperateArtVoteWnd();
void showOperateArtVoteReviewWnd();
