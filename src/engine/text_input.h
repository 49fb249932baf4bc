// What a node offers that can be typed into.
#pragma once
#include <string_view>

enum class Key { Backspace, Delete, Enter, Left, Right, Home, End, Paste };

class TextInput {
 public:
  virtual void onText(std::string_view text) = 0;
  virtual void onKey(Key key) = 0;
  // Typing goes to it from now on, or no longer.
  virtual void onFocus(bool focused) = 0;

 protected:
  ~TextInput() = default;
};
