// What a node offers that can be typed into.
#pragma once
#include <string_view>

enum class Key { Backspace, Delete, Enter, Left, Right, Home, End, Paste };

class TextInput {
 public:
  virtual void onText(std::string_view text) = 0;
  // What an input method has of the next word so far: nothing once the word has come, or been given up.
  virtual void onComposing(std::string_view text) = 0;
  virtual void onKey(Key key) = 0;
  // Typing goes to it from now on, or no longer.
  virtual void onFocus(bool focused) = 0;

 protected:
  ~TextInput() = default;
};

// Typing goes on in the next box of the same window, after the last one in the first.
void focusNextInput();
