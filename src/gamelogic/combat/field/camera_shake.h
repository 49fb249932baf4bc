// Heavy blows shake the field, as the bone of a small figure does.
#pragma once
#include "gamebase/ui_animation.h"

class mxCameraShake : public mxUIAnimation {
 public:
  mxCameraShake();
  // On, unless the device's settings say otherwise for this account on this server.
  static bool isEnable();

  void shake();
  // How far the field stands from its rest just now.
  Vec2 offset() const;
};
