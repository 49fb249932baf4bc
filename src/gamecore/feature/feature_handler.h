// What any feature does and answers in the player's model. These are the answers of one that has nothing to tell; the
// handler of a feature gives its own under the same names.
#pragma once

class FeatureHandler {
 public:
  void onAfterEnterGame() {}                  // once, when the player's state has come
  void update() {}                            // every frame
  bool hasRedPoint() const { return false; }  // something waits for the player there
};
