#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Callback.h"
#include "net/action/messages/CommonMsgPackGen.h"

class InGameBattleOffer;
class InGameCard;
class InGamePlayer;

// What a battle tells of itself while it goes on, to the one who shows it: see InGameReactions. The new values are
// found where the signal comes from.
struct InGameSignals {
  template <class... What>
  using Callback = engine::Callback<void(What...)>;
  using BattleParams = std::vector<CommonMsgPackGen::BattleParam>;
  using BattleConditions = std::vector<CommonMsgPackGen::BattleCondition>;

  // How the choice of a card's skill goes.
  enum class Choice {
    TimeRuns,    // the server has told how long it may take
    Chosen,      // the player has chosen
    Reserved,    // the same, ahead of the card's turn
    Accepted,    // by the server
    Refused,     // the player chooses anew
    Closed,      // there is nothing to choose any more
    TakenBack,   // another card is the next one now
    TimeOver,    // nothing was chosen in time
    ResumedOpen, // after the connection was lost: it still goes on
    ResumedChosen,
  };
  enum class ChangeSelectCard { Inactive, Active, Update }; // Update: the same card may choose once more

  // The values of a card; the lists are those before.
  Callback<InGameCard&> onUpdateHp, onUpdateSp, onUpdateSkills;
  Callback<InGameCard&, bool> onUpdateBreakGauge; // whether it has just been emptied
  Callback<InGameCard&> onBeginBreakGaugeRecovery;
  Callback<InGameCard&, const BattleParams&> onUpdateBattleParam;
  Callback<InGameCard&, const BattleConditions&> onUpdateBattleCondition;

  // What becomes of a card.
  Callback<InGameCard&, ChangeSelectCard> onSelect; // its skill is being chosen
  Callback<InGameCard&, Choice> onChoice;
  Callback<InGameCard&, bool> onAction;      // it acts, or no more
  Callback<InGameCard&, bool> onTarget;      // a skill is aimed at it, or no more
  Callback<InGameCard&, int32_t> onPredict;  // the icon of the skill that it will use; 0 for none
  Callback<InGameCard&> onFalling, onFallen; // when the last blow is seen, and when it lies there
  Callback<InGameCard&> onWasDead;           // it had fallen before anybody saw it
  Callback<InGameCard&> onLeave;             // for good

  // Players
  Callback<InGamePlayer&, bool> onUpdateTp; // whether the points are still on their way to be seen
  Callback<> onSelectTimeOverCount;         // the player has missed too many turns

  // The offer of a side
  Callback<InGameBattleOffer&> onUpdateOfferGauge, onUpdateOfferSkill;
  Callback<InGameBattleOffer&, int32_t> onUpdateOfferMission; // by its id

  // The battle as a whole
  Callback<> onUpdateWave, onUpdateLimitAction, onUpdateTotalDamage, onChangeAutoMode;
  Callback<InGameCard&, bool> onStartSelect; // the player's own card; whether the choice is on its way already
  Callback<InGameCard&> onStartNextTurn;
  Callback<> onLastFall; // nobody of a side stands any more
  Callback<> onEndGame;
};
