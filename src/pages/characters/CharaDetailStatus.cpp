#include "pages/characters/CharaDetailStatus.h"

#include "cards/growth/GrowBulkCardStatus.h"
#include "cards/info/CardInfos.h"
#include "game/characters/CardDetail.h"
#include "game/decks/RuneWearer.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/characters/GrowthWidgets.h"
#include "shared/cards/CharacterDetailTopSkillTagDetail.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/FadingLock.h"

COMPONENT_FIELDS(CharaDetailStatus, values, skills, runes, go_ReleaseBadge, go_AllGrowUpBadge, go_RuneButton,
                 twn_DisableRuneButton, cmp_SkillTagDetail)

void CharaDetailStatus::Show() {
  values.Show(*card(), isMaxStatus());
  skills.Show(*card());
  runes.Show(*card());
  ::Show(go_RuneButton, CardInfoEx::IsBattle(*card()));
  FadingLock::Show(twn_DisableRuneButton, TutorialManager::IsContentLock(TutorialType::ItemRune));
  ::Show(go_ReleaseBadge, card()->isHave() && card()->grow().power.condition().IsSuccess());
  ::Show(go_AllGrowUpBadge, CanGrowAtOnce());
  cmp_SkillTagDetail->SetupSkillTag(*card(), isMaxStatus());
  cmp_SkillTagDetail->SetupEquipButton(*card());
}

bool CharaDetailStatus::CanGrowAtOnce() const {
  if (!card()->isHave()) return false;
  return card()->grow().bulk.CreateEditStatus({true, true, true, true})->conditionInfo().IsSuccess();
}

bool CharaDetailStatus::OnEvent(PageEvent& ev) {
  if (ev.name == "ToBulk" && !CanGrowAtOnce()) {
    ShowBelt("card_grow_warning", 3);
    return true;
  }
  if (ev.name == "RuneEquip") {
    if (TutorialManager::instance()->CheckContentLock(TutorialType::ItemRune, true)) return true;
    ev.Give(RuneWearer{.card = card()->uniqueId()});
  } else if (ev.name == "ToSkillTagDetail") {
    ev.Give(CardView{card()});
  } else if (ev.name == "TestChangeSkillTagInfo") {
    cmp_SkillTagDetail->Toggle(*card(), false);
  } else if (ev.name == "ToSkillTagEquip") {
    ev.Give(CardView{card()});
  }
  return false;
}

void CharaDetailStatus::UnlockRunes(const engine::Callback<void()>& cb_end) {
  FadingLock::Open(twn_DisableRuneButton, cb_end);
}
