/*
 * Starts the tweens once the component is created and tints the effect image with a settings
 * colour chosen by index.
 */
#include "shared/icons/RuneIconSetEffect.h"

#include "engine/ui/graphics/Image.h"
#include "settings/OutGameSettings.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RuneIconSetEffect, img_EffectImage, tweenGroup)

void RuneIconSetEffect::OnCreated() {
  // A group that is already assigned wins over the search by name.
  if (!tweenGroup) tweenGroup = TweenGroup::Find(&Object(), "Effect");
  if (tweenGroup) tweenGroup->PlayTweens();
}

void RuneIconSetEffect::SetColor(int32_t colorId) {
  const auto& colors = OutGameSettings::Current().colorSettings.runeSetEffectColor;
  if (colorId >= 0 && size_t(colorId) < colors.size()) img_EffectImage->SetColor(colors[colorId]);
}
