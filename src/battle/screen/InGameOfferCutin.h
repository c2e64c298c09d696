/*
 * A telop with one object for normal missions and one for rare ones, chosen by the rarity given to
 * DoPlay.
 */
#pragma once

#include "battle/screen/InGameTelop.h"
#include "records/enums/BattleOffers.h"

// Tells that a mission has come.
class InGameOfferCutin : public InGameTelop {
 public:
  engine::Ref<engine::SceneObject> go_Normal;
  engine::Ref<engine::SceneObject> go_Emergency;

  engine::Task<> DoPlay(BattleOfferMissionRarity rarity);

  COMPONENT(InGameOfferCutin, InGameTelop, go_Normal, go_Emergency)
};
