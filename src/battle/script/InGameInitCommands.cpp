/*
 * Registers the script commands that prepare a battle, each through a constant at namespace scope.
 * The first makes sure that a battle exists, those in between only write into the simulator's
 * parameters, and the last opens the room and holds the script until the stage has started. The
 * rows must therefore stand in that order, since the players are built from the parameters when
 * the client joins. Where there is no simulator, the setters do nothing.
 */
#include "battle/net/MatchingManager.h"
#include "battle/script/InGameCommand.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGameMediator.h"

// How a script sets up its battle.

using engine::Task;
using engine::Until;

namespace {

struct InGameInitBeginCmd final : InGameCommand<0> {
  Task<> Do() override {
    // A battle that is already there is kept, so a second row of this kind changes nothing.
    if (!InGameMediator::isValid()) InGameMediator::CreateSimulator();
    return {};
  }
};
const AdvCommandClass<InGameInitBeginCmd> initBegin;

struct InGameInitStageCmd final : InGameCommand<1, int32_t> {
  Task<> Do(int32_t stageid) override {
    if (InGameSimulator* simulator = Simulator()) simulator->parameters.stageid = stageid;
    return {};
  }
};
const AdvCommandClass<InGameInitStageCmd> initStage;

// Only the position and the card must be given. SetParams hands an empty text to the reader of
// each assist card that the row leaves out.
struct InGameInitBattleCardCmd final : InGameCommand<2, IGPosition, BattleCardId, AssistCardId, AssistCardId> {
  Task<> Do(IGPosition position, BattleCardId card, AssistCardId assist1, AssistCardId assist2) override {
    if (InGameSimulator* simulator = Simulator()) {
      simulator->parameters.AddBattleCardParam(position.side, position.number, card.id, assist1.id, assist2.id);
    }
    return {};
  }
};
const AdvCommandClass<InGameInitBattleCardCmd> initBattleCard;

struct InGameInitBattleCardParamCmd final : InGameCommand<1, int32_t, int32_t> {
  Task<> Do(int32_t hp, int32_t nextActionTime) override {
    // Goes to the card added last, so this row must follow that card's own row and come before the
    // next card's.
    if (InGameSimulator* simulator = Simulator()) simulator->parameters.SetLastBattleCardParam(hp, nextActionTime);
    return {};
  }
};
const AdvCommandClass<InGameInitBattleCardParamCmd> initBattleCardParam;

struct InGameInitBattleCardSkillTargetCmd final
    : InGameCommand<4, IGSkill, SkillTargetType, SkillTargetSide, SkillTargetSelectType> {
  Task<> Do(IGSkill skill, SkillTargetType type, SkillTargetSide side, SkillTargetSelectType selectType) override {
    if (InGameSimulator* simulator = Simulator()) {
      simulator->parameters.SetLastBattleCardSkillTarget(skill.command, skill.isTension, type, side, selectType);
    }
    return {};
  }
};
const AdvCommandClass<InGameInitBattleCardSkillTargetCmd> initBattleCardSkillTarget;

struct InGameInitSkillCustomFuncCmd final : InGameCommand<4, int32_t, std::string, CustomFuncEffect, int32_t> {
  Task<> Do(int32_t funcId, std::string name, CustomFuncEffect effect, int32_t iconId) override {
    if (InGameSimulator* simulator = Simulator()) {
      simulator->parameters.AddSkillCustomFunc(funcId, name, effect.type, effect.value, iconId);
    }
    return {};
  }
};
const AdvCommandClass<InGameInitSkillCustomFuncCmd> initSkillCustomFunc;

// Sets something on or off.
struct InGameInitBoolParamCmdBase : InGameCommand<1, bool> {
  // Final, so that the check for a missing simulator stays in one place and the commands below get
  // a reference that they can use at once.
  Task<> Do(bool parameter) final {
    if (InGameSimulator* simulator = Simulator()) OnSetParam(*simulator, parameter);
    return {};
  }
  virtual void OnSetParam(InGameSimulator& simulator, bool parameter) = 0;
};

struct InGameInitSkipMajorDirectionCmd final : InGameInitBoolParamCmdBase {
  void OnSetParam(InGameSimulator& simulator, bool parameter) override {
    simulator.parameters.isSkipMajorDirection = parameter;
  }
};
const AdvCommandClass<InGameInitSkipMajorDirectionCmd> initSkipMajorDirection;

struct InGameInitHideUICmd final : InGameInitBoolParamCmdBase {
  void OnSetParam(InGameSimulator& simulator, bool parameter) override { simulator.parameters.isHideUI = parameter; }
};
const AdvCommandClass<InGameInitHideUICmd> initHideUI;

struct InGameOfferMissionCmd final : InGameCommand<3, std::string, int32_t, int32_t> {
  Task<> Do(std::string name, int32_t endValue, int32_t tpCharge) override {
    if (InGameSimulator* simulator = Simulator()) simulator->parameters.AddOfferMission(name, endValue, tpCharge);
    return {};
  }
};
const AdvCommandClass<InGameOfferMissionCmd> offerMission;

struct InGameInitEndCmd final : InGameCommand<0> {
  Task<> Do() override {
    if (MatchingManager::isValid()) MatchingManager::instance()->CreateRoomOffline(WorkerType::Story);
    // The room comes only after the setup rows: joining it makes the simulator read the list of
    // cards, and a card added later would be in neither party.
    co_await Until([] {
      const InGameManager* manager = InGameMediator::manager();
      // A manager that has gone also ends the wait, or the script would hang when the battle is
      // closed early. The player's game may not exist yet, hence the check before its state is
      // read.
      return !manager || (manager->playerGame && manager->playerGame->stageState == GameStageState::Start);
    });
  }
};
const AdvCommandClass<InGameInitEndCmd> initEnd;

} // namespace
