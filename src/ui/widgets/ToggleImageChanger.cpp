/*
 * Swaps the sprite and alpha texture of the ImageEx on its object whenever the followed toggle
 * changes.
 */
#include "ui/widgets/ToggleImageChanger.h"

#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(ToggleImageChanger, tgl_TargetToggle, onSprite, onAlphaTexture, offSprite, offAlphaTexture)

void ToggleImageChanger::Change(bool is_on) {
  auto* image = Get<ImageEx>();
  if (!image) return;
  image->SetSpriteData(is_on ? ImageEx::SpriteData{onSprite, onAlphaTexture}
                             : ImageEx::SpriteData{offSprite, offAlphaTexture});
}

void ToggleImageChanger::OnCreated() {
  if (!tgl_TargetToggle) tgl_TargetToggle = ToggleEx::OfParent(*this);
  if (!tgl_TargetToggle) return;
  // The signal tells of later changes only, so the present state is applied first. Without a
  // toggle the picture stays as it is.
  Change(tgl_TargetToggle->IsOn());
  followed_ = tgl_TargetToggle->onValueChanged.Connect({this, &ToggleImageChanger::Change});
}
