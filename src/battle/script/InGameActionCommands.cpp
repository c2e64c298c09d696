/*
 * Turns rows of a battle script into calls on the simulator, each as a struct with a Do and a
 * constant of AdvCommandClass beside it. Some return an empty task at once; others wait until the
 * battle has shown the result. The conditions of the waits ask the helpers below anew each time,
 * because player, panel and simulator may go while a command waits, and they are written so that a
 * missing battle ends the wait.
 */
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameTop.h"
#include "battle/script/InGameCommand.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGameMediator.h"

// The turns, waves and offers of a battle that a script plays, and its end. Whatever waits ends with the battle.

using engine::NextFrame;
using engine::Task;
using engine::Until;

namespace {

// Null as long as there is none.
InGamePlayer* Self() {
  return InGameMediator::isValid() ? InGameMediator::manager()->entities->self() : nullptr;
}
InGamePlayer* Opponent() {
  return InGameMediator::isValid() ? InGameMediator::manager()->entities->opponent() : nullptr;
}
InGameActiveCharacter* Panel() {
  return InGameMediator::isValid() ? PartOf(*InGameMediator::manager(), &InGameTop::cmp_ActiveCharacter) : nullptr;
}
bool IsStageState(GameStageState state) {
  // No manager counts as a match for whatever state is asked, which ends the waits. A manager
  // without playerGame doesn't match, so there the wait goes on.
  const InGameManager* manager = InGameMediator::manager();
  return !manager || (manager->playerGame && manager->playerGame->stageState == state);
}
// Nothing that the simulator has said waits any more.
bool IsHeard() {
  // True without a player or simulator as well. Where it is false, both exist, so a condition that
  // follows it after || may use them unchecked.
  return !Self() || !FindSimulator() || !FindSimulator()->Hub().LastQueued();
}
bool IsActing(const InGamePlayer* player) {
  return player && player->actionCard;
}

// A text other than the three below passes without a wait.
struct InGameStateWaitCmd final : InGameCommand<1, std::string> {
  Task<> Do(std::string state) override {
    if (state == "CanSelect") {
      // The first look comes a frame later. Then the steps follow in order: a card to choose for,
      // a panel that takes touches, and the end of its slide.
      co_await NextFrame();
      co_await Until([] { return !FindSimulator() || (Self() && Self()->selectCard); });
      co_await Until([] { return !Panel() || Panel()->canTouch(); });
      co_await Until([] { return !Panel() || !Panel()->isPlayingSlide(); });
    } else if (state == "StartAction") {
      // The simulator has to be asked for here: without a battle nobody is acting, and the wait
      // would have no end. For NoneAction that same answer ends it at once.
      co_await Until([] { return !FindSimulator() || IsActing(Self()); });
    } else if (state == "NoneAction") {
      co_await Until([] { return !IsActing(Self()); });
    }
  }
};
const AdvCommandClass<InGameStateWaitCmd> stateWait;

struct InGameActionSkillCmd final : InGameCommand<2, IGPosition, IGSkill> {
  Task<> Do(IGPosition position, IGSkill skill) override {
    InGameSimulator* simulator = Simulator();
    InGameCard* card = position.card();
    if (!simulator) return {};
    // A row that says Tension names no command of its own, so it is found from the card.
    if (skill.isTension) InGameSkillOrder::TryGetTensionSkillCommand(card, false, skill.command);
    simulator->OnReceiveActionSkillCmd(card, int32_t(skill.command), skill.isTension);
    return {};
  }
};
const AdvCommandClass<InGameActionSkillCmd> actionSkill;

struct InGameActionDefenceCmd final : InGameCommand<3, IGPosition, int32_t, bool> {
  Task<> Do(IGPosition position, int32_t damage, bool isCritical) override {
    InGameCard* card = position.card();
    // A place where nobody stands makes the row do nothing.
    if (card && Simulator()) Simulator()->OnReceiveActionDefenceCmd(*card, damage, isCritical);
    return {};
  }
};
const AdvCommandClass<InGameActionDefenceCmd> actionDefence;

struct InGameActionBattleParamCmd final : InGameCommand<2, IGPosition, int32_t> {
  Task<> Do(IGPosition position, int32_t funcId) override {
    InGameCard* card = position.card();
    if (card && Simulator()) Simulator()->OnReceiveActionBattleParam(*card, funcId);
    return {};
  }
};
const AdvCommandClass<InGameActionBattleParamCmd> actionBattleParam;

struct InGameActionTurnCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveActionTurnCmd();
    co_await NextFrame();
    // It begins once the one before has been shown to its end. A choice that the script holds back waits longer.
    co_await Until([] { return IsHeard() || FindSimulator()->parameters.isPauseRecvActionCanSelect; });
    // The own action comes first, then the opponent's. A missing player counts as not acting, so
    // either wait ends with the battle.
    co_await Until([] { return !IsActing(Self()); });
    co_await Until([] { return !IsActing(Opponent()); });
  }
};
const AdvCommandClass<InGameActionTurnCmd> actionTurn;

struct InGameActionTimeNextCmd final : InGameCommand<2, IGPosition, int32_t> {
  Task<> Do(IGPosition position, int32_t nextActionTime) override {
    InGameCard* card = position.card();
    if (!card || !Simulator()) co_return;
    Simulator()->OnReceiveActionNextActionTime(*card, nextActionTime);
    // The simulator is tested first, so that the copied card pointer isn't followed once it has
    // gone.
    co_await Until([=] { return !FindSimulator() || card->param().next_action_time == nextActionTime; });
  }
};
const AdvCommandClass<InGameActionTimeNextCmd> actionTimeNext;

struct InGameActionTpCmd final : InGameCommand<1, int32_t> {
  Task<> Do(int32_t tp) override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveActionTp(tp);
    return {};
  }
};
const AdvCommandClass<InGameActionTpCmd> actionTp;

struct InGameActionSpCmd final : InGameCommand<2, IGPosition, int32_t> {
  Task<> Do(IGPosition position, int32_t sp) override {
    InGameCard* card = position.card();
    if (card && Simulator()) Simulator()->OnReceiveActionSp(*card, sp);
    return {};
  }
};
const AdvCommandClass<InGameActionSpCmd> actionSp;

struct InGameActionCanSelectCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveActionCanSelect();
    return {};
  }
};
const AdvCommandClass<InGameActionCanSelectCmd> actionCanSelect;

struct InGameOfferMissionUpdateCmd final : InGameCommand<2, int32_t, int32_t> {
  Task<> Do(int32_t number, int32_t nowValue) override {
    // Scripts count the missions from 1 and the parameters from 0, so number 1 becomes 0. Self()
    // is needed for the user's id.
    if (Simulator() && Self()) Simulator()->parameters.UpdateOfferMission(number - 1, nowValue, Self()->userid());
    return {};
  }
};
const AdvCommandClass<InGameOfferMissionUpdateCmd> offerMissionUpdate;

struct InGameOfferStartCmd final : InGameCommand<2, OfferType, int32_t> {
  Task<> Do(OfferType type, int32_t skillid) override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveOfferStart(type.value, skillid);
    // The flag is first read a frame later; read at once, it might not be set yet and the wait
    // would end too soon.
    co_await NextFrame();
    co_await Until([] { return !Self() || !Self()->battleOffer()->isPlayingStartOffer; });
  }
};
const AdvCommandClass<InGameOfferStartCmd> offerStart;

struct InGameOfferActionCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveOfferAction();
    // Without anybody to show it, it is over before it was seen.
    co_await Until([] { return IsHeard() || Self()->battleOffer()->isPlayingActionOffer; });
    // Second of two steps: the one before waits for the showing to begin or the queue to run
    // empty, this one for the showing to end.
    co_await Until([] { return !Self() || !Self()->battleOffer()->isPlayingActionOffer; });
  }
};
const AdvCommandClass<InGameOfferActionCmd> offerAction;

struct InGameStateNextWaveCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveStateNextWave();
    // The order matters: if the stage is still in Start from the wave before, the second wait
    // alone would end at once.
    co_await Until([] { return IsStageState(GameStageState::Wave); });
    co_await Until([] { return IsStageState(GameStageState::Start); });
  }
};
const AdvCommandClass<InGameStateNextWaveCmd> stateNextWave;

struct InGameStateResultCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (InGameSimulator* simulator = Simulator()) simulator->OnReceiveStateResult();
    co_await Until([] { return !InGameMediator::isValid() || BattleScreens::IsResultOpen(); });
    // Held until Do ends, so touches get through for as long as the result is open. If the battle
    // went without a result, the last wait ends at once.
    const engine::Hold touches = LetTouchesThrough(*this, screen);
    co_await Until([] { return !BattleScreens::IsResultOpen(); });
  }
};
const AdvCommandClass<InGameStateResultCmd> stateResult;

struct InGameSetPauseRecvActionCanSelectCmd final : InGameCommand<1, bool> {
  Task<> Do(bool isPaused) override {
    // InGameActionTurnCmd reads this flag and, while it is set, doesn't wait for the queue to
    // empty.
    if (InGameSimulator* simulator = Simulator()) simulator->parameters.isPauseRecvActionCanSelect = isPaused;
    return {};
  }
};
const AdvCommandClass<InGameSetPauseRecvActionCanSelectCmd> setPauseRecvActionCanSelect;

struct InGameForceUpdateTimelineCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (InGameMediator::isValid()) InGameTop::UpdateTimelineIcons(*InGameMediator::manager());
    return {};
  }
};
const AdvCommandClass<InGameForceUpdateTimelineCmd> forceUpdateTimeline;

} // namespace
