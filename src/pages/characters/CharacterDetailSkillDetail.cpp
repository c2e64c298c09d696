/*
 * Hands one skill of the card in the event to the detail view, then shows the block of conditions
 * if it has a line to show.
 */
#include "pages/characters/CharacterDetailSkillDetail.h"

#include <algorithm>

#include "cards/info/CardInfos.h"
#include "game/characters/CardDetail.h"
#include "shared/icons/SkillDetail.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CharacterDetailSkillDetail, cmp_skillDetail, go_SkillDetailConditions, go_SkillDetailConditionsParent)

engine::Task<> CharacterDetailSkillDetail::OnInitialize(PageEvent& ev) {
  const auto [card, isMax, category] = ev.Take<CardView>();
  if (card && CardInfoEx::IsBattle(*card)) {
    // The category is a bare number that each kind of card reads as its own enum, so the kind is
    // checked before the cast.
    cmp_skillDetail->Set(card, static_cast<BattleCardSkillCategory>(category), true, isMax);
  } else if (card && CardInfoEx::IsAssist(*card)) {
    cmp_skillDetail->Set(card, static_cast<AssistCardSkillCategory>(category), true, isMax);
  }
  // An empty slot in the list counts as a line that is off.
  Show(go_SkillDetailConditionsParent,
       std::ranges::any_of(go_SkillDetailConditions, [](const auto& line) { return line && line->IsActiveSelf(); }));
  return {};
}
