// Chooses a count from 1 to a most, by ones and by tens: <stepper name="stepper"/> in a layout. A button that is held
// goes on stepping.
//
//   CountStepper count_{at("stepper"), [this] { refreshPrice(); }};
//   count_.start(1, owned);
#pragma once
#include <functional>

class Node;

class CountStepper {
 public:
  // Steps of ten come to rest on round numbers.
  enum class Kind {
    Many,  // reads "3/40"; all four buttons repeat; the last steps before the most are not rounded
    Few,   // reads "3"; only the ones repeat; the buttons are grey when there is no choice
    Ends   // as Few, but the outer buttons go all the way
  };
  CountStepper(Node& node, std::function<void()> changed, Kind kind = Kind::Many);
  CountStepper(const CountStepper&) = delete;

  void start(int count, int most);  // `changed` hears of it too
  void limit(int most);             // the same, and what the player has chosen stays, as far as it may
  void choose(int count);           // as far as it may
  int count() const { return count_; }
  int most() const { return most_; }

 private:
  void set(int count);
  int tenMore() const;
  int tenLess() const;

  Node& node_;
  const std::function<void()> changed_;
  const Kind kind_;
  int count_ = 1, most_ = 1;
};
