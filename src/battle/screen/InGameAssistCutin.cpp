/*
 * Play loads the picture, sets the skill name, starts the telop's task and slides the name in.
 * OnFinishBefore then plays both closing motions and waits for them. Initialize must come first,
 * since Play does nothing without a manager.
 */
#include "battle/screen/InGameAssistCutin.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/state/InGameManager.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameAssistCutin, img_Image, txt_Text, go_Assist, go_AssistDummy, tweenNameOut, tweenNameSkillNameIn,
                 tweenNameSkillNameOut)

void InGameAssistCutin::Initialize(InGameManager& battle) {
  manager_ = &battle;
  Object().SetActive(false);
}

void InGameAssistCutin::Play(InGameCardImageLoadData image, const std::string& skillName) {
  if (!manager_) return;
  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(*manager_);
  loaders.LoadCardCutinImage(image, loaders.Into(img_Image));
  // Its first letter may stand apart.
  size_t first = 0;
  // Moves by a whole character, not a byte: a letter of three bytes sets first to 3, so the cut
  // can't split it. For an empty name both parts are empty.
  if (!skillName.empty()) engine::NextCharacter(skillName, first);
  SetText(txt_Text, Words("ingame_quorin_assist_cutin", 1, skillName.substr(0, first), skillName.substr(first)));
  manager_->StartTask(DoPlay());
  go_Assist->SetLocalPosition(go_AssistDummy->LocalPosition());
  PlayTweenGroup(tweenNameSkillNameIn, {});
}

engine::Task<> InGameAssistCutin::OnFinishBefore() {
  const engine::Ref<TweenGroup> image = PlayTweenGroup(tweenNameOut, {});
  const engine::Ref<TweenGroup> name = PlayTweenGroup(tweenNameSkillNameOut, {});
  // Both motions start together, and the longer one decides when this ends.
  co_await engine::Until([=] { return !BattleMotions::IsPlaying(image) && !BattleMotions::IsPlaying(name); });
}
