// Two arrows at the ends of a scroll view: there is something to do on an entry that is out of view.
//
//   ScrollNotify::create(view).refreshNotifyArray({&firstTab.at("point"), &secondTab.at("point")});
#pragma once
#include "engine/scroll_view.h"
#include "engine/sprite.h"

class ScrollNotify final : public Node {
 public:
  // Lives in its view and goes with it.
  static ScrollNotify& create(ScrollView& view);

  // The marks on the entries, such as red points: only visible ones count.
  void refreshNotifyArray(const std::vector<Node*>& marks);
  // The same for a list, which has no cells for what is out of view: whether each of its rows has a mark.
  void refreshNotifyRows(std::vector<bool> rows);

  void update(float seconds) override;

 private:
  explicit ScrollNotify(ScrollView& view);
  template <class T, class... Args>
  friend Ref<T> make(Args&&... args);
  bool isAcross() const { return view_.direction() == Scroll::Across; }
  void showArrows();

  ScrollView& view_;
  std::vector<Ref<Node>> marks_;
  std::vector<bool> rows_;
  Node &before_, &after_;
  Vec2 offset_;
  float age_ = 0;  // seconds since the arrows were last decided
};
