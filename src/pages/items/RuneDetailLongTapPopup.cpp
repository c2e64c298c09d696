/*
 * Fills a page with the data of one rune, taken from the player's runes or, if the id isn't found
 * there, from the item table. The RuneDetail from the opening event is kept, and ShowRune looks
 * the rune up anew by it at the start, on return from another page and as the callback of the lock
 * request. Events switch the lock in place or carry the rune's id on to the next page.
 */
#include "pages/items/RuneDetailLongTapPopup.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/items/RuneSetEffect.h"
#include "records/methods/Cards.h"
#include "records/player/Items.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ScrollRectEx.h"

COMPONENT_FIELDS(RuneDetailLongTapPopup, cmp_RuneIcon, txt_RuneName, txt_RuneLevel, txt_MainEffectName,
                 txt_MainPowerNum, txt_SubEffect, img_SubEffectIcon, go_SubEffectEmpty, cmp_RuneSetEffect,
                 lst_SetEffectList, go_SetEffectListScrollBar, go_RuneLock, go_RuneLockIcon, btn_ReinforceButton,
                 btn_RefineButton)

engine::Task<> RuneDetailLongTapPopup::OnInitialize(PageEvent& ev) {
  detail_ = ev.Take<RuneDetail>();
  go_SetEffectListScrollBar->Follow(lst_SetEffectList);
  ShowRune();
  return {};
}

engine::Task<> RuneDetailLongTapPopup::OnReturn(PageEvent&) {
  ShowRune();
  return {};
}

void RuneDetailLongTapPopup::ShowRune() {
  const auto owned = RuneManager::instance()->GetRune(detail_.uniqId);
  const ItemRuneRow* row =
      owned ? owned->runeItem : static_cast<const ItemRuneRow*>(ItemRuneContainer::Find(detail_.runeId));
  if (!row) return;
  // A rune that isn't owned has no level or sub effects of its own, so it is shown at level 1 with
  // an empty list.
  const int32_t lv = owned ? owned->userRune->lv : 1;
  SetText(txt_RuneName, row->name);
  SetText(txt_RuneLevel, RuneView::LevelText(*row, lv));
  SetText(txt_MainEffectName, RuneView::MainEffectName(*row));
  SetText(txt_MainPowerNum, RuneManager::GetMainEffectPower(row->key, lv));
  cmp_RuneSetEffect->SetRuneSetEffect(row->key);
  const std::vector<int32_t> subids = owned ? RuneView::SubEffectsOf(*owned->userRune) : std::vector<int32_t>();
  RuneView::ShowSubEffects(subids, txt_SubEffect, img_SubEffectIcon);
  // Ids of 0 or less are empty places, so {0, 0} counts as having no sub effects, just as an empty
  // list does.
  Show(go_SubEffectEmpty, std::ranges::none_of(subids, [](int32_t subid) { return subid > 0; }));
  SetText(go_SubEffectEmpty, Words("rune_detail", owned ? 3 : 4));

  if (owned) {
    RuneView::ShowIcon(cmp_RuneIcon, *owned->userRune);
  } else {
    cmp_RuneIcon->SetRuneItem(row->key);
    cmp_RuneIcon->SetRarity(detail_.rarity);
    cmp_RuneIcon->SetRuneLevelLabel(true);
    cmp_RuneIcon->SetRunePower(1);
  }
  const bool canChange = owned && detail_.withButtons;
  Show(go_RuneLock, canChange);
  Show(btn_ReinforceButton, canChange);
  Show(btn_RefineButton, canChange);
  // The lines below dereference owned, so they must stay behind this return.
  if (!owned) return;
  SetUsable(btn_ReinforceButton, RuneView::CanReinforce(*owned));
  SetUsable(btn_RefineButton, RuneView::CanRefine(*owned));
  // Any nonzero is_lock picks icon 1, the locked one.
  const size_t lock = owned->userRune->is_lock != 0 ? 1 : 0;
  for (size_t i = 0; i < go_RuneLockIcon.size(); i++) Show(go_RuneLockIcon[i], i == lock);
}

bool RuneDetailLongTapPopup::OnEvent(PageEvent& ev) {
  if (ev.name == "Lock") {
    SwitchLock();
    return true;
  }
  if (ev.name == "ToRuneReinforce" || ev.name == "ToRuneRefine") {
    // The id travels with the event, which false lets go on; RuneRefinePopup takes such a
    // ChosenRune when it opens.
    ev.Give(ChosenRune{detail_.uniqId});
    return false;
  }
  return Page::OnEvent(ev);
}

void RuneDetailLongTapPopup::SwitchLock() {
  const auto rune = RuneManager::instance()->GetUserRuneInfo(detail_.uniqId);
  if (!rune) return;
  proto::LockRuneSendData request;
  // Asks for the opposite of the present state: 0 sends 1, anything else sends 0. The icon is left
  // alone until ShowRune is called back.
  request.lock_infos = {{rune->uniqid, int8_t(rune->is_lock == 0)}};
  RuneManager::instance()->SendLockRune(request, {this, &RuneDetailLongTapPopup::ShowRune}, ShowRefusal());
}
