/*
 * Opens tutorials at the start of a choice, and short messages when a skill can't be used. The
 * tests for a message run in a fixed order, in OnEventTriggerShut from the missing tension skill
 * down to TellWhyNot, and the first that holds is told. If none holds, nothing appears.
 */
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/navigation/PageManager.h"

// What a battle explains: its rules the first time that the player may choose, and why something can't be used yet.

namespace {

// The value goes to Words to pick the text, so the order here must match the texts: IsProvoked is
// 6 and IsSealed is 7.
enum class Why : int32_t { NeedsSp = 1, NeedsTurns, NeedsTp, HasNoTension, NeedsSpForTension, IsProvoked, IsSealed };

template <class... Values>
void Tell(Why why, const Values&... values) {
  PageManager::instance()->OpenSystemMessageBelt(Words("ingame_why", int32_t(why), values...));
}

} // namespace

// Only where the battle waits as long as the player reads.
void InGameTop::Explain() const {
  const bool waits = manager->isTurn() && !manager->isSimulator() && !manager->isReplay() && !isAuto();
  if (!waits || !hasScreen() || !TutorialManager::isValid()) return;
  constexpr int32_t ofOffers = 1, ofTension = 2;
  TutorialManager& tutorials = *TutorialManager::instance();
  // If the first check answers true, the one for tension waits for a later call.
  if (tutorials.CheckSubTutorial("InGameTop", ofOffers) || !InGameExtension::IsUnlockTension()) return;
  tutorials.CheckSubTutorial("InGameTop", ofTension);
}

void InGameTop::TellWhyNot(const InGameCard& card, GameCardSelectSkill command) {
  const auto row = SkillContainer::Find(InGameSkillOrder::GetSkillIdFromCommand(&card, command));
  const auto& skills = card.param().skills;
  // A command outside the card's skills counts as 0 turns; a negative one becomes huge as size_t
  // and falls out as well.
  const int32_t turns = size_t(command) < skills.size() ? skills[size_t(command)].remain_turn : 0;
  if (turns > 0) {
    Tell(Why::NeedsTurns, turns);
  } else if (row && card.param().sp_now < row->spGauge) {
    Tell(Why::NeedsSp, InGameCardEx::GetSpPercent(card));
  } else if (InGameSkillOrder::HasConditionTo(card.param(), InGameSkillOrder::GetSealConditionFromCommand(command))) {
    Tell(Why::IsSealed);
  }
}

void InGameTop::TellOfProvocation() {
  Tell(Why::IsProvoked);
}

bool InGameTop::OnEventTriggerShut(PageEvent& /*ev*/) {
  const InGameCard* card = ChoosingCard();
  if (!card) return true;
  const int32_t needed = InGameSkillOrder::GetUseTp(card);
  GameCardSelectSkill command;
  // The command is filled in by this call and used just in the last branch, which is reached after
  // the call has succeeded.
  if (!InGameSkillOrder::TryGetTensionSkillCommand(card, false, command)) {
    Tell(Why::HasNoTension);
  } else if (card->player.tensionPoint().first < needed) {
    Tell(Why::NeedsTp, needed);
  } else if (!InGameCardEx::IsChargedSpUse(*card)) {
    Tell(Why::NeedsSpForTension);
  } else {
    TellWhyNot(*card, command);
  }
  return true;
}
