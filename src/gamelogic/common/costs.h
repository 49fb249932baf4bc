// What something costs, beside what the player has: green when it is enough, red when not. A touch tells where to get
// more.
//
//   <costs name="costs"/>      showCosts(at("costs"), step.costList);     up to five, with their icons
//   <price name="price"/>      showPrice(at("price"), cost);              one, on a strip
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

class Button;
class Label;
class Node;

std::string stockText(int type, int id);         // "Owned: 12"; nothing for what is owned piece by piece, each its own
int mostForDiamonds(int priceOfOne, int limit);  // how many the player's diamonds pay for

// Of money the price alone, unless no money bar tells what he has of it.
void showCosts(Node& row, const std::vector<Award>& costs, bool hasMoneyBar = true);
void showPrice(Node& strip, const Award& cost);
void showPrice(Node& strip, const Award& cost, double owned);  // of what the bag doesn't hold
// What a button or a card asks, whose picture tells the money: red when the player can't pay it, unless it is sold out.
// Nothing is "Free".
void markPrice(Label& label, const Award& cost, bool onSale = true);
void markPrice(Button& button, const Award& cost, bool onSale = true);
