/*
 * Turns the outcome of a battle into one of four endings, and the ending into a picture, an effect
 * and a motion. The Setup that takes the battle reads the player's result and passes the ending to
 * the other Setup, which shows the matching picture and fills the inherited effect and motion
 * names. PresetFxTweenGroup has to come after Setup, because Setup clears onCreateFx.
 */
#include "battle/screen/InGameResultCutin.h"

#include "battle/screen/BattleMotions.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "ui/Widgets.h"

InGameResultCutin::Type InGameResultCutin::ToType(GameResult result, WorkerType workerType, bool isTimeUp,
                                                  bool isBossHpInfinity) {
  const bool isWin = result == GameResult::Win;
  switch (workerType) {
    case WorkerType::Story:
    case WorkerType::EventCompetition:
    case WorkerType::Arena:
    case WorkerType::EventBoss:
    case WorkerType::TrainingCompetition:
      return isWin ? Type::Win : Type::Lose;
    case WorkerType::Coop:
    case WorkerType::RecaptureBattle:
    case WorkerType::EventFloodCoop:
      // Time running out goes before the result. Otherwise a Coop win is Win only if the boss HP
      // isn't infinite; a loss gives Finish, never Lose.
      if (isTimeUp) return Type::TimeUp;
      return isWin && !isBossHpInfinity ? Type::Win : Type::Finish;
    default:
      return Type::Finish;
  }
}

void InGameResultCutin::Setup(const InGameManager& battle) {
  const InGamePlayer* self = battle.entities->self();
  const Type type = ToType(self ? self->result() : GameResult{}, battle.workerType, InGameExtension::IsTimeUp(battle),
                           InGameExtension::IsBossHpInfinity(battle));
  Setup(type, battle.workerType == WorkerType::Arena);
}

void InGameResultCutin::Setup(Type type, bool isLoop) {
  DeleteLastPlayedFx();
  onCreateFx = {};
  Show(go_Base, type != Type::Win);
  Show(go_ImageWin, type == Type::Win);
  Show(go_ImageLose, type == Type::Lose);
  Show(go_ImageFinish, type == Type::Finish);
  Show(go_ImageTimeUp, type == Type::TimeUp);

  // Lose loops whatever isLoop says, and Finish and TimeUp run once even when it is true, so only
  // Win depends on it.
  const bool isLoopFx = type == Type::Lose || (type == Type::Win && isLoop);
  t_screenFxParent = isLoopFx ? t_ScreenFxParentLoop : t_ScreenFxParentOneShot;
  switch (type) {
    case Type::Win:
      screenFxName = isLoop ? screenFxNameWinLoop : screenFxNameWin;
      tweenGroupName = isLoop ? tweenGroupNameLoop : tweenGroupNameWin;
      break;
    case Type::Lose:
      screenFxName = screenFxNameLoseLoop;
      tweenGroupName = tweenGroupNameLoop;
      break;
    case Type::Finish:
      screenFxName = screenFxNameFinish;
      tweenGroupName = tweenGroupNameFinish;
      break;
    case Type::TimeUp:
      screenFxName = screenFxNameTimeUp;
      tweenGroupName = tweenGroupNameTimeUp;
      break;
  }
}

void InGameResultCutin::PresetFxTweenGroup(std::string_view name) {
  // Found now but played only once the effect exists, on the effect's own object. Without such a
  // motion onCreateFx stays as it was.
  const engine::Ref<TweenGroup> motion = BattleMotions::Find(&Object(), name);
  if (!motion) return;
  onCreateFx = {this, [motion](EffectCtrl& effect) {
                  if (!motion) return;
                  motion->SetupTargetObject(effect.Object());
                  motion->PlayTweens({});
                }};
}
