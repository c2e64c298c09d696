#pragma once

#include <cstdint>
#include <optional>

#include "data/tables/CardTables.h"
#include "engine/objects/SceneObject.h"
#include "stage/effect/EffectCtrl.h"
#include "ui/WidgetClasses.h"

class InGameCard;
class InGameManager;

// One of a card's four commands: its skill, what it costs, and why it can't be used now.
class InGameActiveCharacterSkillButton : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_SkillIcon;
  engine::Ref<engine::SceneObject> go_Empty;
  engine::Ref<ButtonEx> btn_SkillIcon;
  engine::Ref<engine::CanvasGroup> cmp_SkillIcon;
  engine::Ref<SplitAlphaImage> img_SkillIcon;
  engine::Ref<SplitAlphaImage> img_Overlay; // while it can't be used
  engine::Ref<SplitAlphaImage> img_Active;  // flashes while it can
  engine::Ref<SplitAlphaImage> img_Select;
  engine::Ref<SplitAlphaImage> img_Trigger; // it will be fired as the tension skill
  engine::Ref<SplitAlphaImage> img_TriggerAdd;
  engine::Ref<TextEx> txt_Name; // how many turns it needs to cool down
  engine::Ref<engine::SceneObject> go_Turn;
  engine::Ref<engine::SceneObject> go_Level;
  engine::Ref<TextEx> txt_LevelNum; // how far a special skill is charged, in percent
  engine::Ref<engine::SceneObject> go_LackSP;
  engine::Ref<engine::SceneObject> go_TriggerIcon;
  engine::Ref<TextEx> txt_TriggerIconNum; // the points that the tension skill takes
  engine::Ref<engine::SceneObject> go_Lock;
  int32_t rectSizeDefault = 0; // the width at which the tension effect has its own size; 0 for any
  engine::Ref<engine::SceneObject> go_Seal;
  bool canHiddenParamIfSeal = false; // the seal hides why else it can't be used

  void Initialize(InGameManager& battle);
  // What it is, and whether it can be used.
  void UpdateIcon(InGameCard& card, GameCardSelectSkill command);
  // How it looks while the player chooses.
  void UpdateButton(bool isSelected, InGameCard& card, GameCardSelectSkill command);
  void OnHide();
  void SetEnabledButton(bool isEnabled);
  float activeAlpha() const { return activeAlpha_.value_or(1); } // of img_Active, as designed

  COMPONENT_CLASS(InGameActiveCharacterSkillButton, Component)

 private:
  static bool IsVisibleIcon(InGameCard& card, GameCardSelectSkill command);
  static bool IsLockDeckAssistAdd(const InGameCard& card);
  void ShowSkill(InGameCard& card, GameCardSelectSkill command);
  void LoadSkillIcon(InGameCard& card, GameCardSelectSkill command);
  void SetupTensionFx(bool isEnabled);

  engine::Ref<InGameManager> manager_;
  std::optional<float> activeAlpha_; // read before the first flash, which changes it
  bool isUsable_ = true;
  int32_t skillid_ = 0; // 0 for none
  engine::Ref<EffectCtrl> tensionFx_;
};
