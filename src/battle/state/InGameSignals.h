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
  using Signal = engine::Callback<void(What...)>;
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
  Signal<InGameCard&> onUpdateHp, onUpdateSp, onUpdateSkills;
  Signal<InGameCard&, bool> onUpdateBreakGauge; // whether it has just been emptied
  Signal<InGameCard&> onBeginBreakGaugeRecovery;
  Signal<InGameCard&, const BattleParams&> onUpdateBattleParam;
  Signal<InGameCard&, const BattleConditions&> onUpdateBattleCondition;

  // What becomes of a card.
  Signal<InGameCard&, ChangeSelectCard> onSelect; // its skill is being chosen
  Signal<InGameCard&, Choice> onChoice;
  Signal<InGameCard&, bool> onAction;      // it acts, or no more
  Signal<InGameCard&, bool> onTarget;      // a skill is aimed at it, or no more
  Signal<InGameCard&, int32_t> onPredict;  // the icon of the skill that it will use; 0 for none
  Signal<InGameCard&> onFalling, onFallen; // when the last blow is seen, and when it lies there
  Signal<InGameCard&> onWasDead;           // it had fallen before anybody saw it
  Signal<InGameCard&> onLeave;             // for good

  // Players
  Signal<InGamePlayer&, bool> onUpdateTp; // whether the points are still on their way to be seen
  Signal<> onSelectTimeOverCount;         // the player has missed too many turns

  // The offer of a side
  Signal<InGameBattleOffer&> onUpdateOfferGauge, onUpdateOfferSkill;
  Signal<InGameBattleOffer&, int32_t> onUpdateOfferMission; // by its id

  // The battle as a whole
  Signal<> onUpdateWave, onUpdateTotalDamage, onChangeAutoMode;
  Signal<InGameCard&, bool> onStartSelect; // the player's own card; whether the choice is on its way already
  Signal<InGameCard&> onStartNextTurn;
  Signal<> onLastFall; // nobody of a side stands any more
  Signal<> onEndGame;
};
