/*
 * Fills and folds the panel with up to two teammates, each in a slot of its own that SlotOf picks
 * by teammate number. Initialize hides both slots and SetupPlayer shows those in use, so it has to
 * come later. The icon places and the predicted skills are reached through the same slots.
 */
#include "battle/screen/InGameMultiDeck.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGamePredictSkill.h"
#include "battle/screen/InGameStampBalloonTarget.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"
#include "ui/text/TextEx.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(InGameMultiDeck, go_Anim, go_Player01, go_Icons01, txt_Name01, cmp_StampBalloonTarget01,
                 cmp_PredictSkill01, go_Player02, go_Icons02, txt_Name02, cmp_StampBalloonTarget02, cmp_PredictSkill02,
                 cmp_StampBalloonTarget00)

InGameMultiDeck::Slot InGameMultiDeck::SlotOf(int32_t teammateNumber) const {
  // There is no range check: each number but 0 gives the second slot.
  return teammateNumber == 0 ? Slot{go_Player01, go_Icons01, txt_Name01, cmp_PredictSkill01}
                             : Slot{go_Player02, go_Icons02, txt_Name02, cmp_PredictSkill02};
}

void InGameMultiDeck::Initialize(InGameManager& battle) {
  manager_ = &battle;
  for (const auto& skill : {cmp_PredictSkill01, cmp_PredictSkill02}) skill->Initialize(battle);
  for (const auto& target : {cmp_StampBalloonTarget01, cmp_StampBalloonTarget02, cmp_StampBalloonTarget00})
    target->Initialize(battle);
  for (const int32_t number : {0, 1}) {
    const Slot slot = SlotOf(number);
    Hide(slot.player);
    Hide(slot.predictSkill);
  }
}

void InGameMultiDeck::OnInitializeAfter() {
  // The panel is there only from three players on.
  Object().SetActive(manager_->entities->players.Count() > 2);
}

void InGameMultiDeck::SetupPlayer(InGamePlayer& player) {
  const Slot slot = SlotOf(player.teammateNumber());
  Show(slot.player);
  Show(slot.predictSkill);
  SetWritten(slot.name, player.name());
  if (slot.name) slot.name->SetColor(player.GetPlayerColor());
}

std::vector<engine::Ref<engine::SceneObject>> InGameMultiDeck::GetPartyStatus(int32_t teammateNumber) const {
  std::vector<engine::Ref<engine::SceneObject>> places;
  const auto icons = SlotOf(teammateNumber).icons;
  // In the order of the children; the list stays empty where the slot has no object for icons.
  for (size_t i = 0; icons && i < icons->ChildCount(); i++) places.emplace_back(&icons->Child(i));
  return places;
}

void InGameMultiDeck::OnUpdatePredictSkill(InGameCard& card, int32_t iconid) {
  // SlotOf would find a slot for any card, so those of players who aren't teammates have to be
  // turned away first.
  if (!card.player.isTeammate()) return;
  const Slot slot = SlotOf(card.player.teammateNumber());
  if (slot.predictSkill) slot.predictSkill->Setup(iconid);
}

bool InGameMultiDeck::OnEvent(PageEvent& ev) {
  if (ev.name != "MultiDeck") return false;
  // The state flips as soon as the motion starts, not when it ends, so the next event already
  // plays the opposite one.
  BattleMotions::Play(BattleMotions::Find(go_Anim.Get(), isClosed_ ? "Open" : "Close"));
  isClosed_ = !isClosed_;
  return true;
}
