/*
 * Turns a tutorial's arrow and picks the sprite for its words.
 */
#include "shared/story/SkitArrow.h"

#include "ui/images/ImageEx.h"

COMPONENT_FIELDS(SkitArrow, img_Text, spr_Tap, spr_Slide)

void SkitArrow::Reverse(bool is_reversed) {
  const engine::Vector3 turn(0, 0, is_reversed ? 180 : 0);
  Object().SetLocalEulerAngles(turn);
  // The opposite turn cancels the arrow's own: 180 and -180 make 0 for the words.
  img_Text->Object().SetLocalEulerAngles(-turn);
}

void SkitArrow::SetTextType(TextType type) {
  img_Text->SetSprite(type == TextType::Tap ? spr_Tap.Get() : spr_Slide.Get());
}
