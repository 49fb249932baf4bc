// What a box goes by when it places one of its children (see box.h).
#pragma once
#include <optional>

#include "engine/geometry.h"

class Node;

enum class Align : std::uint8_t { Left, Center, Right };

struct Place {
  float width = 0, height = 0;  // 0: what the child needs
  float part = 0;               // its width as a part of the box's
  float grow = 0;               // its share of the room left over along a row or column
  float shrink = 1;             // its share in giving way where room is short; only texts can
  Edges margin;
  std::optional<bool> fill;  // as broad as the box; without a word boxes and texts are, the rest is not

  // A pinned child takes no room. It keeps these distances from the edges of its box, or has its middle that far from
  // the upper left corner.
  std::optional<float> left, top, right, bottom, middleX, middleY;
  bool isPinned() const { return left || top || right || bottom || middleX || middleY; }

  // How its box lines up what it holds: texts follow it that have no word of their own.
  Align aligned = Align::Center;

  // Something has changed that its box can't see, such as a text.
  void changed() { stale = true; }

 private:
  void forget() {
    free.reset();
    limited.reset();
  }

  friend class Box;
  friend class Node;
  const Node* box = nullptr;    // who has placed it
  Size natural, given{-1, -1};  // its size before the box changed it, and after
  std::optional<Vec2> put;      // where the box has put it
  std::optional<Size> free;     // its need without a limit
  std::optional<Size> limited;  // and with one
  float limit = 0;
  bool shown = false, stale = true;
};
