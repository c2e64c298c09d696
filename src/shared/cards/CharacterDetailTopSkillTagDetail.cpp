/*
 * Opens and closes the panel of a card's skill tags and breaks them into lines. SetupSkillTag
 * works out each tag's width and place itself and adds one list element for it; the list item's
 * Refresh later takes the tag and its lock from that element. Toggle fills the list anew at each
 * opening, from the card it is given.
 */
#include "shared/cards/CharacterDetailTopSkillTagDetail.h"

#include "cards/info/ICardInfo.h"
#include "engine/ui/RectTransform.h"
#include "shared/cards/CardSkillTags.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CharacterDetailTopSkillTagDetail, btn_EquipButton, go_LockEquipButton, lst_SkillTags, rt_List,
                 baseElementSizeX, elementFontSize, alphanumericElementFontSize, baseElementSpaceX, baseElementSpaceY,
                 widthSpace)
COMPONENT_FIELDS(CharacterDetailStatusSkillTagListItem, cmp_SkillTag)

void CharacterDetailTopSkillTagDetail::SetActive(bool active) {
  // Toggle goes by this flag and not by the object, so the two must change together.
  isActive_ = active;
  Object().SetActive(active);
}

void CharacterDetailTopSkillTagDetail::Toggle(const ICardInfo& cardData, bool isMaxStatus) {
  SetActive(!isActive_);
  if (isActive_) SetupSkillTag(cardData, isMaxStatus);
}

void CharacterDetailTopSkillTagDetail::SetupSkillTag(const ICardInfo& cardData, bool isMaxStatus) {
  const CardSkillTags tags(cardData, isMaxStatus);
  const SkillTagWidth width{baseElementSizeX, elementFontSize, alphanumericElementFontSize};
  const float height = lst_SkillTags->GetModelElementSize(0).y;
  const float lineWidth = rt_List->Size().x + widthSpace;
  engine::Vector2 place{0}, total{0};
  float filled = 0; // of the line, without the room between tags
  lst_SkillTags->ClearElements();
  for (int32_t i = 0; i < static_cast<int32_t>(tags.tags.size()); i++) {
    const SkillTagData& tag = tags.tags[i];
    const float own = width.Of(tag.name);
    // With a lineWidth of 300, tags of 120, 120 and 80 put the third on a new line, as 240 + 80
    // reaches past 300. A tag that would fill the line exactly breaks as well.
    if (lineWidth <= filled + own) {
      place = {0, place.y + height + baseElementSpaceY};
      filled = 0;
    }
    // The index counts own tags first, as IsLocked expects.
    lst_SkillTags->AddElement(0, total, place, i,
                              std::make_shared<SkillTagElementData>(i, tag, tags.IsLocked(static_cast<size_t>(i))),
                              {own, height});
    filled += own;
    place.x += own + baseElementSpaceX;
  }
  lst_SkillTags->ApplyElements(total);
}

void CharacterDetailTopSkillTagDetail::SetupEquipButton(const ICardInfo& cardData) {
  // For a card that the player doesn't have, the lock is shown and the button takes no clicks.
  Show(go_LockEquipButton, !cardData.isHave());
  btn_EquipButton->SetInteractable(cardData.isHave());
}

void CharacterDetailStatusSkillTagListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto data = element.obj.GetShared<CharacterDetailTopSkillTagDetail::SkillTagElementData>();
  if (!data) return;
  cmp_SkillTag->LoadTag(data->skillTagData);
  cmp_SkillTag->SetupLock(data->isSkillTagLock);
}
