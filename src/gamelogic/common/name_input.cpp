/*
 * Judges typed names and draws random ones that pass the same judgement. A tap on the dice hands
 * its draw straight to the box, so when no draw was good the box ends up empty.
 */
#include "gamelogic/common/name_input.h"

#include "engine/button.h"
#include "engine/edit_box.h"
#include "gamebase/player_text.h"
#include "gamebase/types.h"

int faultOfName(const std::string& name, int whenEmpty) {
  if (name.empty()) return whenEmpty;
  // Bytes count here: "Bob" with 3 fails, "Anna" with 4 goes on to the character checks.
  if (name.size() < 4) return 11586;
  if (filter_spec_chars(name).changed) return 10764;
  return isValidText(filter_spec_chars_2(name)) ? 0 : kSensitiveName;
}

std::string proposeName() {
  // The 1 makes an empty draw a fault, so it is drawn again. The limit of 100 keeps a tap from
  // hanging when the lists give nothing good.
  for (int draws = 0; draws < 100; ++draws)
    if (std::string name = randomName(); name.size() <= MAX_ROLENAME_LEN && faultOfName(name, 1) == 0) return name;
  return {};
}

void rollNamesWith(Button& dice, EditBox& name) {
  dice.onTap([&face = dice.at<Sprite>("dice"), &name, rolls = std::make_shared<int>()] {
    name.setText(proposeName());
    // The spin turns by an amount, not to an angle. A tap in mid-spin would leave the face tilted
    // unless it starts again from 0.
    face.stopActions();
    face.rotation = 0;
    // 1440 degrees are four full turns, so the face ends upright, and only then changes its
    // picture.
    face.run(sequence({rotateBy(0.4f, 1440, easeSine), call([&face, rolls] {
                         face.swapPicture(++*rolls % 2 ? "image/qn_set/set_random2.png"
                                                       : "image/qn_set/set_random1.png");
                       })}));
  });
}
