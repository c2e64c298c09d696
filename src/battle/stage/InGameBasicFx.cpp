/*
 * Shows the effect for a card that is helped, harmed or healed: on its character, over its party
 * or over its whole side. Play asks the player's game which area is in force, and the area picks
 * one of the three ways. PlayAll comes back to PlayArea through one card of each player.
 */
#include "battle/stage/InGameBasicFx.h"

#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"

void InGameBasicFx::Play(Type type) {
  InGamePlayerGame* game = card_.manager.playerGame.get();
  PlayedStatus* played = game ? game->GetEffectAreaStatus() : nullptr;
  const SkillEffectArea area = played ? played->target : SkillEffectArea::None;
  if (area == SkillEffectArea::None) return PlayOne(type);
  // Good has bit 1, Bad 2 and Heal 4. After Good the flag is 1; a first Bad makes it 3 and shows,
  // a second Bad returns at the check.
  const uint32_t bit = 1u << uint32_t(type);
  if (played->flag & bit) return;
  played->flag |= bit;
  // In single play each area is narrowed to the party.
  Play(type, card_.manager.isSinglePlay() ? SkillEffectArea::Party : area);
}

void InGameBasicFx::Play(Type type, SkillEffectArea area) {
  if (area == SkillEffectArea::None) return PlayOne(type);
  area == SkillEffectArea::Party ? PlayArea(type) : PlayAll(type);
}

void InGameBasicFx::PlayOne(Type type) const {
  InGameCharacterObject* character = card_.characterObject();
  if (!character) return;
  type == Type::Heal ? character->ShowHealEffect()
                     : character->PlayFeelConditionEffect(type == Type::Good ? "GOOD" : "BAD");
}

void InGameBasicFx::PlayArea(Type type) const {
  // With a single character enabled there is no group to cover, so the effect goes on the
  // character itself.
  if (card_.player.isEnabledSingleChara()) return PlayOne(type);
  const InGameCharacterObject* character = card_.characterObject();
  if (!character || !EffectManager::isValid()) return;
  const InGameSettings::Effect& names = InGameSettings::Current().effect;
  const std::string& name = type == Type::Good ? names.AreaGood : type == Type::Bad ? names.AreaBad : names.AreaHeal;
  const auto effect = EffectManager::instance()->Create(name, character->Object().Parent());
  if (effect) effect->Object().SetPosition(InGameCardStageObjects::GetPartyCenter(card_.player));
}

void InGameBasicFx::PlayAll(Type type) const {
  const InGameSettings::Effect& names = InGameSettings::Current().effect;
  const std::string& name = type == Type::Good ? names.AllGood : type == Type::Bad ? names.AllBad : names.AllHeal;
  // Emitted before the players are looked up, so listeners hear it even if the side has none.
  card_.manager.characterObjectSharedParam->onEffectOverAll.Emit(name);
  const auto* players = card_.manager.entities->GetPlayersFromSide(card_.side());
  if (!players) return;
  for (InGamePlayer* player : *players) {
    const auto& party = player->party().datas;
    // PlayArea needs a character to find its parent, so the first working actor card that has one
    // stands for its party. A party without such a card shows nothing.
    const auto shown = std::ranges::find_if(party, [](const InGameCard* card) {
      return card->isWorking() && card->isActorCard() && card->hasCharacterObject();
    });
    if (shown != party.end()) (*shown)->stageObjects->basicFx.PlayArea(type);
  }
}
