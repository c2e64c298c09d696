/*
 * Fills a list with one row for each skill tag of a card: OnInitialize takes the card from the
 * event and has CardSkillTags work out tags and locks, then each row draws its own tag through
 * Show.
 */
#include "pages/characters/CharacterDetailSkillTagDetail.h"

#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "shared/cards/CardSkillTags.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"

COMPONENT_FIELDS(CharacterDetailSkillTagDetail, lst_CharacterSkillTagDetail)
COMPONENT_FIELDS(CharacterSkillTagDetailGroupListItem, cmp_SkillTag, txt_SkillTagStatus, go_LockInfoText,
                 go_UnlockConditions, txt_UnlockConditions, baseElementSizeX, elementFontSize)

engine::Task<> CharacterDetailSkillTagDetail::OnInitialize(PageEvent& ev) {
  const auto view = ev.Take<CardView>();
  if (!view.card) return {};
  // The callback holds a share of its own, so the tags live on after this method returns.
  const auto tags = std::make_shared<const CardSkillTags>(*view.card, view.isMaxStatus);
  const auto show = [tags](CharacterSkillTagDetailGroupListItem& row, int index) {
    row.Show(tags->tags[size_t(index)], tags->IsLocked(size_t(index)));
  };
  FillList<CharacterSkillTagDetailGroupListItem>(lst_CharacterSkillTagDetail, int(tags->tags.size()), this, show);
  return {};
}

// The plain Show of the widgets needs its :: in here, since this method hides it.
void CharacterSkillTagDetailGroupListItem::Show(const SkillTagData& tag, bool isLocked) {
  cmp_SkillTag->LoadTag(tag);
  cmp_SkillTag->SetupLock(isLocked);
  SkillTagWidth{baseElementSizeX, elementFontSize, elementFontSize}.Fit(*cmp_SkillTag, tag.name);
  SetText(txt_SkillTagStatus, CardSkillTags::Describe(tag));
  ::Show(go_LockInfoText, isLocked);
  ::Show(go_UnlockConditions, isLocked);
  // The condition is numbered one above nowIndex: with nowIndex 2 the text is given 3.
  SetText(txt_UnlockConditions, Words("skill_tag_unlock", 1, nowIndex + 1));
}
