/*
 * Setters for the small layers of an icon. Those for the lock, equipment, stamp and label text
 * pass the new value through a Known field first, and touch the widget only when its Set returns
 * true.
 */
#include "shared/icons/SmallIconParts.h"

#include "assets/load/AssetLoader.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(IconPartsBackImage, img_Back)
COMPONENT_FIELDS(IconPartsElementBackImage, img_Back)
COMPONENT_FIELDS(IconPartsSelectFrame, txt_Label, img_Blocker, img_Frame, img_SelectFrame, img_SetingFrame)
COMPONENT_FIELDS(IconPartsStatus, img_Lock, img_Equipment)
COMPONENT_FIELDS(IconPartsRemove, btn_Button)
COMPONENT_FIELDS(IconPartsLongDownButton, btn_LongDownableButton)
COMPONENT_FIELDS(IconPartsStamp, img_Stamp)

void IconPartsSelectFrame::SetValue(const std::string& text) {
  if (value_.Set(text)) txt_Label->SetText(text);
}

void IconPartsStatus::SetEmpty() {
  // Goes through the setters so that the remembered states and the images change together.
  SetVisbleLock(false);
  SetVisbleEquipment(false);
}

void IconPartsStatus::SetVisbleLock(bool isShow) {
  if (visbleLock_.Set(isShow)) ShowObject(img_Lock, isShow);
}

void IconPartsStatus::SetVisbleEquipment(bool isShow) {
  if (visbleEquipment_.Set(isShow)) ShowObject(img_Equipment, isShow);
}

bool IconPartsLongDownButton::IsRaycastLocationValid(const engine::Vector2&, engine::Camera*) {
  // False only for a button with neither a click nor a long-press event. A part without a button
  // counts as valid.
  return !button() || !button()->clickEventName.empty() || !button()->longDownEventName.empty();
}

void IconPartsRemove::SetClickEvent(const std::string& eventName, int32_t clickId) {
  // Name and id are replaced together, so an old id never goes with a new event. btn_Button must
  // be set by then.
  btn_Button->clickEventName = eventName;
  btn_Button->clickEventID = clickId;
}

void IconPartsStamp::SetVisbleStamp(bool isShow) {
  if (visbleStamp_.Set(isShow)) ShowObject(img_Stamp, isShow);
}

void IconPartsStamp::LoadStampIconImage(const AssetPath& path, const Done& onComplete) {
  // Loads with the part's own loader and doesn't show the image; SetVisbleStamp does that.
  LoadImage(path, img_Stamp.Get(), loader(), onComplete);
}
