// Lists and grids of any length with a handful of cells: those that leave the view come back at the other end, filled
// anew.
//
//   auto& bag = root.at<ListView>("listBag");
//   bag.fill(items, [this](Node& cell, const Item& item) {
//     cell.at<Label>("lbCount").setText(numText(item.count));
//     cell.at<Button>("btnItem").onTap([=, this] { openItem(item.id); });
//   });
//
// The cell comes from the layout; a function that takes a class of its own (`[](HeroCard& card, const Hero& hero)`)
// gets cells of that class. A third argument, if it has one, is the entry's number from 0.
#pragma once
#include <algorithm>
#include <memory>

#include "engine/scroll_view.h"

namespace list_detail {
template <class Fill>
struct CellOf {
  using Type = Node;
};
template <class Class, class Result, class Cell, class... Rest>
struct CellOf<Result (Class::*)(Cell&, Rest...) const> {
  using Type = Cell;
};
template <class Fill>
requires requires { &Fill::operator(); }
struct CellOf<Fill> : CellOf<decltype(&Fill::operator())> {};

// A key for each entry; a finger lets go of it when another key has taken its place. The key is the entry's id(), or
// the entry itself where it is a number. All others have the list's length: when that changes, any may have moved.
template <class Item>
std::vector<size_t> keysOf(const std::vector<Item>& items) {
  std::vector<size_t> keys(items.size(), items.size());
  if constexpr (requires(const Item& item) { size_t(item.id()); })
    std::ranges::transform(items, keys.begin(), [](const Item& item) { return size_t(item.id()); });
  else if constexpr (std::is_scalar_v<Item>)
    std::ranges::transform(items, keys.begin(), std::hash<Item>());
  return keys;
}
}  // namespace list_detail

class ListView : public ScrollView {
 public:
  explicit ListView(Scroll direction = Scroll::Down, Size size = {});

  int columns = 1;  // cells side by side; in a list that scrolls across: one below the other
  Vec2 gap;
  Edges padding;
  bool uneven = false;  // every cell is as long as its content needs, not as the first one
  void setCell(std::function<Ref<Node>()> maker);

  // Filled again, the list stays where it was scrolled to. A finger on an entry that gives place to another one lets
  // go: it was meant for the former.
  template <class Item, class Fill>
  void fill(std::vector<Item> items, Fill fill) {
    using Cell = typename list_detail::CellOf<Fill>::Type;
    if constexpr (!std::is_same_v<Cell, Node>)
      if (!maker_) setCell([] { return make<Cell>(); });
    auto kept = std::make_shared<const std::vector<Item>>(std::move(items));
    show(list_detail::keysOf(*kept), [kept, fill = std::move(fill)](Node& node, int index) {
      auto* cell = dynamic_cast<Cell*>(&node);
      if (!cell) return warnOnce("a list whose layout gives other cells than its code expects");
      if constexpr (std::is_invocable_v<const Fill&, Cell&, const Item&, int>)
        fill(*cell, (*kept)[size_t(index)], index);
      else
        fill(*cell, (*kept)[size_t(index)]);
    });
  }
  int count() const { return int(keys_.size()); }
  void refresh();                                        // fills the cells in view anew
  void scrollToCell(int index, float seconds = 0);       // the least movement that brings it into view
  void scrollCellToStart(int index, float seconds = 0);  // with as much of what follows as there is room for
  Node* cell(int index);                                 // nothing while the entry is out of view

 protected:
  bool settleIn(bool inBox) override;
  void viewChanged() override;

 private:
  struct Slot {
    Ref<Node> node;
    int index = -1;
    bool isStale = false;  // shows what was there before
  };
  using FillCell = std::function<void(Node&, int)>;
  void show(std::vector<size_t> keys, FillCell fill);
  void bringIntoView(int index, bool toStart, float seconds);
  Node& makeCell();
  void fillCell(Node& cell, int index);
  // Lengths run the way the list scrolls, from its beginning; breadths across that.
  bool isAcross() const { return direction() == Scroll::Across; }
  float length(Size size) const { return isAcross() ? size.w : size.h; }
  float breadth(Size size) const { return isAcross() ? size.h : size.w; }
  void measure();
  float longestInRow(int row);
  void put(Node& cell, int index) const;
  int rowAt(float along) const;

  std::function<Ref<Node>()> maker_;
  FillCell fill_;
  Ref<Node> board_ = make<Node>();
  std::vector<Slot> slots_;
  std::vector<size_t> keys_;  // of the entries
  int wantedCell_ = -1;
  bool wantedAtStart_ = false;
  std::vector<float> starts_{0};  // of each row, and the end of the last
  float cellBreadth_ = 0;
  bool givesBreadth_ = false;  // the cells have none of their own
  Size measuredFor_;
};
