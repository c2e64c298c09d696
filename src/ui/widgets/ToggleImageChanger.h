#pragma once

#include "engine/base/Signal.h"
#include "ui/images/ImageEx.h"

class ToggleEx;

// Shows another picture while a toggle is on; without one of its own it follows that of the parent object.
class ToggleImageChanger : public engine::Component {
 public:
  engine::Ref<ToggleEx> tgl_TargetToggle;
  engine::Ref<engine::Sprite> onSprite;
  engine::Ref<engine::Texture> onAlphaTexture;
  engine::Ref<engine::Sprite> offSprite;
  engine::Ref<engine::Texture> offAlphaTexture;

  void Change(bool is_on);
  void OnCreated() override;

 private:
  engine::Connection followed_;

  COMPONENT_CLASS(ToggleImageChanger, Component)
};
