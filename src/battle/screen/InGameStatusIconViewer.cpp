/*
 * Lists the icons of states, taken from parent and narrowed by filterKind. UpdateIcon collects the
 * ids into order_ before it calls ShowIcons, since FillSlot looks up its picture by an index into
 * order_.
 */
#include "battle/screen/InGameStatusIconViewer.h"

#include "ui/Widgets.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameStatusIcon, img_Icon, go_EffectNum, txt_EffectNumLabel)
COMPONENT_FIELDS(InGameStatusIconViewer, parent, filterKind, img_Icons)

void InGameStatusIcon::Setup(const ImageEx::SpriteData& picture, int32_t effectNum) {
  img_Icon->SetSpriteData(picture);
  Show(go_EffectNum, effectNum > 1);
  if (effectNum > 1) SetNumber(txt_EffectNumLabel, effectNum);
}

InGameStatusIconViewer::Kind InGameStatusIconViewer::ToKind(std::string_view iconId) {
  // The first character decides; an empty id is Invalid.
  return iconId.starts_with('3') ? Kind::Good : iconId.starts_with('4') ? Kind::Bad : Kind::Invalid;
}

void InGameStatusIconViewer::UpdateIcon() {
  order_.clear();
  if (parent) {
    for (const InGameStateIconData& entry : parent->order()) {
      // None lets everything through, even ids that ToKind calls Invalid.
      if (filterKind == Kind::None || ToKind(entry.iconId) == filterKind) order_.push_back(entry.iconId);
    }
  }
  Object().SetActive(!order_.empty());
  ShowIcons();
}

void InGameStatusIconViewer::HideSlot(size_t slot) {
  Hide(img_Icons[slot]);
}

void InGameStatusIconViewer::FillSlot(size_t slot, size_t icon, bool) {
  const ImageEx::SpriteData picture = parent->GetIconSpriteData(order_[icon]);
  if (!picture.sprite || !img_Icons[slot]) return;
  // An effect number of 0 keeps the label hidden, since Setup shows it only from 2 on.
  img_Icons[slot]->Setup(picture, 0);
  img_Icons[slot]->Object().SetActive(true);
}
