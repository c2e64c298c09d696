#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameActiveCharacterSkillButton;
class InGameCard;
class InGameManager;
class InGamePlayer;
class InGameStatusIcons;

// The card whose turn it is, with the commands by which the player acts. It slides in when one of the player's cards
// may choose, and out when that is over. The buttons send "Skill" with the number of the command, and "Trigger".
class InGameActiveCharacter : public engine::Component {
 public:
  // What the player may do with the card, in battles that go on meanwhile.
  enum class SelectState : int32_t { Invalid = -1, Predict, Reserved, CanSelect, Inactive };

  engine::Ref<InGameCard> card; // null while none is shown
  bool isDecided = false;       // the player has chosen

  engine::Ref<SplitAlphaImage> img_HPGauge;
  std::vector<engine::Ref<SplitAlphaImage>> img_SPGauges; // one a level
  engine::Ref<TextEx> txt_SPChargeNum;
  engine::Ref<SplitAlphaImage> img_SPGaugeActive; // while no more fits
  engine::Ref<SplitAlphaImage> img_AttributeIcon;
  engine::Ref<engine::CanvasGroup> cmp_Root;
  engine::Ref<engine::CanvasGroup> cmp_Group;
  engine::Ref<engine::SceneObject> go_Skill;
  std::vector<engine::Ref<InGameActiveCharacterSkillButton>> cmp_SkillIcons; // by command
  engine::Ref<InGameStatusIcons> cmp_StatusIcons;
  engine::Ref<engine::SceneObject> go_Controller;
  engine::Ref<SplitAlphaImage> img_Character;
  engine::Ref<SplitAlphaImage> img_Base;
  engine::Ref<engine::SceneObject> go_SkillTextBase; // what the chosen skill does
  engine::Ref<TextEx> txt_SkillText;
  engine::Ref<engine::SceneObject> go_SPLoss;
  engine::Ref<engine::SceneObject> go_TPLoss;
  engine::Ref<engine::SceneObject> go_SkillTextTurn;
  engine::Ref<TextEx> txt_SkillTextTurnText;
  engine::Ref<engine::SceneObject> go_TriggerBase;
  engine::Ref<ButtonEx> btn_TriggerButton;
  engine::Ref<engine::SceneObject> go_TriggerLock;
  engine::Ref<engine::SceneObject> go_TriggerOn;
  engine::Ref<engine::SceneObject> go_TriggerOff;
  engine::Ref<engine::SceneObject> go_TriggerDisable;
  engine::Ref<engine::SceneObject> go_TriggerOnAdd;
  engine::Ref<engine::SceneObject> go_TriggerOnAdd2;
  std::vector<engine::Ref<engine::SceneObject>> go_TriggerGauges; // their children are a tension point each
  float tensionButtonCoolTime = 0;                                // seconds between two presses
  engine::Ref<engine::SceneObject> go_SelectState;
  engine::Ref<TextEx> txt_SelectStateText;
  engine::Ref<TextEx> txt_SelectStateSec;
  engine::Ref<engine::SceneObject> go_Standby;

  void Initialize(InGameManager& battle);
  void Setup(InGameCard* shown);
  void SlideIn(InGameCard& shown);
  void SlideOut();
  bool isPlayingSlide() const;
  bool canTouch() const;

  void SetDecide(bool decided);
  void SetPauseButton(bool paused);
  bool isReserved() const; // a skill was chosen ahead of the card's time

  void OnUpdateSkillOrder();
  void OnUpdateBattleConditionBlockSkill();
  void OnUpdateAuto();
  void OnUpdateTensionPoint(const InGamePlayer& player);
  // Tension points are on their way to the panel: it counts them when they arrive.
  void BusyTpSilent(bool begin) { flyingTp_ = std::max(flyingTp_ + (begin ? 1 : -1), 0); }
  void ClearTpSilent() { flyingTp_ = 0; }
  bool isBusyTpSilent() const { return flyingTp_ > 0; }
  engine::Vector3 GetOrderTpEndPos() const; // where they arrive, in the world

  void StartTensionButtonCoolTime() { coolTime_ = tensionButtonCoolTime; }
  bool isTensionButtonCoolTime() const { return coolTime_ > 0; }

  void OnFrame() override;

  COMPONENT_CLASS(InGameActiveCharacter, Component)

 private:
  struct TensionPip {
    engine::Ref<engine::SceneObject> on;
    engine::Ref<TweenGroup> flash;
  };
  struct Tension {
    bool canUse = false;
    bool isUsed = false;
    int32_t points = 0;
    int32_t needed = 0;
  };

  engine::CanvasGroup* canvasGroupRoot() const;
  void SetBlocksTouches(bool blocks);
  void PlaySlide(std::string_view name);
  void OnUpdateEnabledButton();
  void FindTensionPips();

  void UpdatePictures();
  void UpdateGauges();
  void UpdateSkillIcons();
  void UpdateSkillButtons();
  void UpdateSkillDesc();
  void UpdateTension();
  void ShowTension(const Tension& tension, bool showsPoints);
  void PlaySkillFlash();
  void StopSkillFlash();

  SelectState GetSelectState() const;
  void UpdateSelectState();

  engine::Ref<InGameManager> manager_;
  bool isPaused_ = false;
  int flyingTp_ = 0;
  float coolTime_ = 0;
  std::vector<TensionPip> pips_;
  engine::Ref<TweenGroup> slide_;
  bool isIn_ = false; // or on its way
  SelectState shownState_ = SelectState::Invalid;
  int32_t shownSeconds_ = -1;
};
