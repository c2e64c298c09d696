/*
 * Keeps a picture for each ending, along with the effect and motion names from which Setup
 * chooses. The choice ends up in inherited fields, where a new Setup replaces the former one.
 */
#pragma once

#include <string>

#include "battle/screen/InGameTelop.h"
#include "records/enums/Battle.h"

class InGameManager;

// Tells in one word how the battle ended.
class InGameResultCutin : public InGameTelop {
 public:
  // Setup shows the picture of exactly one of these and hides the other three.
  enum class Type { Win, Lose, Finish, TimeUp };

  engine::Ref<engine::SceneObject> go_Base; // behind all but a victory
  engine::Ref<engine::SceneObject> go_ImageWin;
  engine::Ref<engine::SceneObject> go_ImageLose;
  engine::Ref<engine::SceneObject> go_ImageFinish;
  engine::Ref<engine::SceneObject> go_ImageTimeUp;
  std::string screenFxNameWin;
  std::string screenFxNameLose;
  std::string screenFxNameFinish;
  std::string screenFxNameTimeUp;
  std::string screenFxNameWinLoop;
  std::string screenFxNameLoseLoop;
  std::string tweenGroupNameWin;
  std::string tweenGroupNameFinish;
  std::string tweenGroupNameTimeUp;
  std::string tweenGroupNameLoop;
  // Effects hang under the loop parent for Lose and for a looping Win, and under this one in all
  // other cases.
  engine::Ref<engine::SceneObject> t_ScreenFxParentOneShot;
  engine::Ref<engine::SceneObject> t_ScreenFxParentLoop;

  // isLoop matters for Win alone; the overload below sets it for Arena battles.
  void Setup(Type type, bool isLoop);
  void Setup(const InGameManager& battle); // as it ended
  // The effect moves with that motion, which was made for the cut-in.
  void PresetFxTweenGroup(std::string_view name);

  // Depends on its arguments alone, so the ending can be asked for without changing what is shown.
  static Type ToType(GameResult result, WorkerType workerType, bool isTimeUp, bool isBossHpInfinity);

  COMPONENT(InGameResultCutin, InGameTelop, go_Base, go_ImageWin, go_ImageLose, go_ImageFinish, go_ImageTimeUp,
            screenFxNameWin, screenFxNameLose, screenFxNameFinish, screenFxNameTimeUp, screenFxNameWinLoop,
            screenFxNameLoseLoop, tweenGroupNameWin, tweenGroupNameFinish, tweenGroupNameTimeUp, tweenGroupNameLoop,
            t_ScreenFxParentOneShot, t_ScreenFxParentLoop)
};
