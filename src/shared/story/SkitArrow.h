#pragma once

#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"

class ImageEx;

// Points down at what a tutorial means, and says what to do with it.
class SkitArrow : public engine::Component {
 public:
  enum class TextType : int32_t { Tap, Slide };

  engine::Ref<ImageEx> img_Text;
  engine::Ref<engine::Sprite> spr_Tap, spr_Slide;

  void Reverse(bool is_reversed); // points up; what it says stays upright
  void SetTextType(TextType type);

  COMPONENT_CLASS(SkitArrow, engine::Component)
};
