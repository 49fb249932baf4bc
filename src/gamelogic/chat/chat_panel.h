// The lines of a channel or of a conversation. However many there are, a few cells show a run of them, which slides on
// as the player scrolls; no line moves under his eyes when others come before or behind it.
#pragma once
#include <array>
#include <optional>

#include "engine/scroll_view.h"
#include "gamecore/social/chat_record.h"

class qnChatline;

class qnChatPanel : public ScrollView {
 public:
  qnChatPanel(int channel, const ChatLines& lines);

  void refresh();  // all anew, at the newest line
  void showNewest();
  // Lines have come, new or old ones. The view follows if it stood at the newest.
  void onNewChatDataUpdate();
  void slide();  // every frame
  // Since the last call the player has pulled at the oldest line.
  bool takePull() { return std::exchange(isPulled_, false); }

  bool onWheel(float notches) override;
  void takeSize(Size given) override;

 private:
  static constexpr int kCells = 24;  // more than the tallest screen holds of the lowest lines
  struct Cell {
    qnChatline* line = nullptr;
    std::optional<std::pair<int, bool>> shows;  // the number of a line, and whether with its time
  };
  Cell& cellOf(int number) { return cells_[size_t((number % kCells + kCells) % kCells)]; }
  bool showTm(int number) const;
  bool isAtBottom() const;
  void fillUpTo(int end);
  void moveTo(int end);

  const int channel_;
  const ChatLines& lines_;
  std::array<Cell, kCells> cells_;
  int firstCell_ = 0, curCell_ = 0;  // the run: the number of its first line, and the one behind its last
  int knownEnd_ = 0;
  bool isPulled_ = false;
};
