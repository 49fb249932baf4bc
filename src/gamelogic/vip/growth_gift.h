// What the window of growth gifts and their carousel show alike.
#pragma once

class Node;
struct GrowthGift;

// Its picture, name, awards, time and price; from now on the player has seen it.
void showGrowthGift(Node& banner, const GrowthGift& gift);
void showGrowthGiftTime(Node& banner, const GrowthGift& gift);  // once a second
// <page_dots/>: `current` counts from 0. Beyond the last dot the mark stays where it is.
void showPageDots(Node& dots, int count, int current);
