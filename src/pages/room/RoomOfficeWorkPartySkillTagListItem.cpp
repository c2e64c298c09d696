/*
 * Draws one skill tag with its tick box, and estimates a tag's width from its name. The tick is
 * asked through the element's data at each Refresh and isn't kept here.
 */
#include "pages/room/RoomOfficeWorkPartySkillTagListItem.h"

#include <algorithm>

#include "cards/info/SkillTagData.h"
#include "engine/text/Utf.h"
#include "shared/icons/SkillTag.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(RoomOfficeWorkPartySkillTagListItem, cmp_SkillTag, btn_CheckBox, swt_CheckBox)

float OfficeSkillTagWidth::operator()(const std::string& name) const {
  const std::u16string letters = engine::ToUtf16(name);
  constexpr char16_t firstWide = 0x80;
  const auto narrow = std::ranges::count_if(letters, [](char16_t letter) { return letter < firstWide; });
  // Two letters below 0x80 and one above give base + 2 * narrowLetter + letter. A character that
  // takes two UTF-16 units counts as two wide letters.
  return base + narrowLetter * float(narrow) + letter * float(std::ssize(letters) - narrow);
}

void RoomOfficeWorkPartySkillTagListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto data = element.obj.GetShared<SkillTagElementData>();
  if (!data) return;
  cmp_SkillTag->LoadTag(SkillTagData(data->name));
  cmp_SkillTag->SetupLock(false);
  // The click carries the same id with which the tick is asked below, so both mean the same tag.
  btn_CheckBox->clickEventID = element.id;
  swt_CheckBox->SetOn(data->isChecked(element.id));
}
