/*
 * Shows the object that fits the mission's rarity, then plays as any telop does.
 */
#include "battle/screen/InGameOfferCutin.h"

#include "ui/Widgets.h"

engine::Task<> InGameOfferCutin::DoPlay(BattleOfferMissionRarity rarity) {
  Show(go_Normal, rarity == BattleOfferMissionRarity::Normal);
  Show(go_Emergency, rarity == BattleOfferMissionRarity::Rare);
  return InGameTelop::DoPlay();
}
