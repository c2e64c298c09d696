#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/stage/CharacterModelSetting.h"
#include "battle/stage/InGameCharaModelExtension.h"
#include "battle/stage/InGameCharacterEffects.h"
#include "battle/stage/InGameCharacterLight.h"
#include "battle/stage/InGameCharacterVoice.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "engine/physics/ObjectCollider.h"
#include "records/enums/BattleCards.h"
#include "stage/camera/CameraSettings.h"
#include "stage/objects/CharacterObject.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "ui/tweens/TweenAction.h"

class CameraAddAnimData;
class CharaModel;
class InGameCard;
class InGameCharacterLoader;
namespace engine {
class Texture;
}

// How a blow looks on whom it hits.
enum class InGameDamageType : int32_t { Normal, Strong, Guard, Down };

// Shows a card on the stage of a battle. It decides nothing: whoever handles the server's messages lets it act, and
// waits for IsEndDirection, when all has been shown, or IsEndAction, when it stands in its place again. The events of
// its motions play effects, lead the camera and change the stage; the end of the action takes all of that back.
// InGameCharacterLoader makes it and brings its model later.
//
// Its source files: this one has its life and looks, InGameCharacterActions.cpp what it does, InGameCharacterEvents.cpp
// and InGameCharacterCamera.cpp what its motions let happen.
class InGameCharacterObject : public CharacterObject,
                              public InGameCharacterEffects,
                              public InGameCharacterLight,
                              public InGameCharacterVoice,
                              public engine::ITriggerHandler {
 public:
  using ModelSize = CharacterModelSize;
  using ShadowSize = CharacterShadowSize;
  using DamageType = InGameDamageType;

  struct InGameActionID {
    static constexpr int32_t Attack = CharacterActionID::Max, Skill = Attack + 1, Special = Skill + 1,
                             Damage = Special + 1, Entry = Damage + 1, Result = Entry + 1;
  };

  InGameCharacterObject();
  ~InGameCharacterObject() override;

  engine::Ref<InGameCard> inGameCard;           // null outside of battles
  const BattleCardRow* outerCardItem = nullptr; // whom it shows there
  engine::Ref<CharaModel> charaModel;           // this and the next two once it is loaded
  engine::Ref<CharacterModelSetting> characterModelSetting;
  engine::Ref<InGameCharaModelExtension> modelExtension;
  std::vector<engine::Ref<InGameCharacterObject>> targetList; // of its action
  // For the next action, after an EndAction: whether it speaks when it enters or loses, and doesn't lead the camera.
  bool isVoicePickup = false;
  bool disableActionEventCamera = false;
  bool disableEventCamera = false; // in no action

  const BattleCardRow* cardRow() const;
  InGameCharacterLoader* battleLoader() const; // null when something else brought the model
  bool isSelf() const;
  bool isFriendSide() const;
  bool isOpponentSide() const { return !isFriendSide(); }
  bool isTeammate() const;
  bool isEnemyNpc() const;
  bool isPlayingSimpleDirection() const; // of its special skill only a little is shown

  // How it looks
  float modelScale() const { return modelScale_; }
  void SetModelScale(float scale);
  float modelRadius() const;
  // They would touch if the other one stood there.
  bool IsContactModel(const InGameCharacterObject& other, const engine::Vector3& position) const;
  void SetModelActive(bool active);
  void SetVisibleByAction(bool isVisible); // with all that lies on it
  void SetMirror(bool enable);
  void SwitchShader(bool outline, bool Zshift);
  void ApplyShadow();
  void HideNode(const std::string& node, bool isHidden); // a part of the model
  void SetIdle2(bool isActive);                          // now and then it does something while it waits
  // Below or at 0 as fast as usual. The trigger is for the animator.
  void SetFade(bool fade_in, float alpha_speed = 0, const std::string& trigger_name = "",
               engine::Callback<void()> onEnd = nullptr);
  void ResetFade();
  void SetEffectFade(bool fade_in, float alpha_speed = 0, const std::string& trigger_name = "",
                     engine::Callback<void()> onEnd = nullptr);
  void ResetEffectFade();
  void UpdateAlpha() override;
  void RequestClearBonesMove() override;
  engine::SceneObject* GetFaceTransform();
  engine::SceneObject* GetDefaultTransform(bool isTargetEffect) override;
  bool IsLeftHanded() const override;

  // Where its head turns to. Until the action ends.
  void SetIKEnabled(bool enabled);
  bool SetLookAtTarget(engine::Vector3 targetPoint, float duration = -1); // below 0: as fast as usual

  // What it does. Each ends what it did before.
  void ActAttack(bool is_critical = false);
  void ActSkill(SKILL_MOTION skill_motion, ActBaseFlag flag = ActBaseFlag::ResetTransformEndAction,
                bool is_critical = false);
  void ActSpecial(SKILL_MOTION skill_motion);
  // The motion by the kind of the skill and by how many it is aimed at.
  void ActSkillAction(SkillType skillType, SKILL_MOTION skillMotion, int32_t opponentCount, bool isCritical,
                      bool isCover);
  void ActCEOSet();
  void ActCEOAttack();
  void ActEntry();
  void ActEnemyEntry();
  void ActEntryIdle();
  void ActDamage(DamageType damage_type, bool is_critical = false);
  void ActDotDamage(DamageType damage_type);
  void ActDebuffInfluence();
  void ActResult(GameResult result);
  void ResetDirection() { ActIdle(); }
  void ActBase(int32_t newActionID, std::string_view motionName, ActBaseFlag flag, float transitionDuration) override;
  void ActIdle(float transitionDuration = defaultMotionTransitionDuration) override;
  void EndAction() override;
  void EndDirection();
  void ChangeMotion(std::string_view motion_name, float transition_duration = defaultMotionTransitionDuration);
  void ExecuteEndEvent(); // of its motion, which then has no more
  void SetTrigger(std::string_view name) { SetAnimatorTrigger(name); }

  void AddActionTarget(InGameCharacterObject* target);
  bool IsEndDirection() const { return isDirectionOver_ || IsEndAction(); }
  bool IsEndAction() const;
  bool IsMotionOver() const; // it has played once, or another one has begun
  bool IsPlayingSPSkillMotion() const;
  bool CheckOverrideClip(const std::string& motion) const;         // it has a clip of its own for it
  bool IsOverrideMotionCamera(std::string_view motion_name) const; // a clip of its own leads the camera

  void OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) override;

  void Initialize() override;
  void LoadCache() override;
  void OnLoadComplete() override;
  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnFrame() override;
  // The camera is inside of it.
  void OnTriggerEntered(engine::ObjectCollider& own, engine::ObjectCollider& other) override;
  void OnTriggerLeft(engine::ObjectCollider& own, engine::ObjectCollider& other) override;

 private:
  using EventID = ProceduralEventFormat::ID;

  struct Fade {
    float speed = 0; // a second; 0 while there is none
    std::string trigger;
    engine::Callback<void()> onEnd;
  };
  // What its action has changed on the stage.
  struct StageChanges {
    bool isStageHidden = false;
    bool ambient = false;
    bool color = false;
    bool lensFlare = false;
    bool focus = false;
    bool blur = false; // by an event
    bool shader = false;
    bool specialBackground = false;
    bool bloom = false;
    bool weaponIk = false;
    float cameraNear = 0; // as it was before; 0 while it is so
  };

  static Fade StartFade(bool fade_in, float alpha_speed, const std::string& trigger_name,
                        engine::Callback<void()> onEnd);
  void UpdateFade(Fade& fade, float now, void (CharacterObject::*set)(float alpha));
  void FindModel();
  void AddCameraCollider();
  void DeleteStrayEffects();
  void OnIKPass();

  // Actions
  std::string_view GetSkillMotionName(SKILL_MOTION skill_motion) const;
  void CheckAnimatorFlag();
  void ActPhysical(int32_t action, std::string_view motion, ActBaseFlag flag, float transition);
  void PlayHitEffect(const std::string& name);
  void EnableDof(bool enable);
  void ResetModelMotion();
  void RestoreStage();
  void HideSpecialBackground();

  // Events
  bool IsBaseEventOff(const ProceduralEventProcessor& processor, EventID id) const;
  bool CheckEventPlayTag(int32_t tagFlag) const;
  bool OnModelEvent(EventID id, const ProceduralEventProcessor& processor, const EventInfo& event);
  bool OnStageEvent(EventID id, const ProceduralEventProcessor& processor, const EventInfo& event);
  bool OnEffectEvent(EventID id, const ProceduralEventData* data, const EventInfo& event);
  void ShowCaptured(const engine::Ref<EffectCtrl>& effect) const;
  void CaptureTexture();
  void OnVoiceEvent(ProceduralEventFormat::PlayVoice_Type type);
  void PlaySpecialBackground(const EventInfo& event);
  void SetCameraNear(float distance);
  void SetWind(const EventInfo& event);
  engine::Task<> DoEndIntroduction(float delay);
  void ApplyCameraEffect(EventID id, const ProceduralEventProcessor& processor, const EventInfo& event);
  engine::Task<> DoCameraEffect(std::string code, float time, float delay);

  // The camera
  struct CameraRequest;
  bool OnCameraEvent(EventID id, ProceduralEventProcessor& processor, const EventInfo& event);
  bool IsCameraDisabled() const;
  void PlayCamera(EventID id, const EventInfo& event);
  bool PlayCameraType(ProceduralEventFormat::Camera_Type type, CameraRequest& request);
  void PlayCameraBehind(const EventInfo& event, CameraRequest& request);
  void PlayCameraBuff(const std::string& motion, const std::string& except, const CameraRequest& request);
  void ShakeCamera(const EventInfo& event);
  void PlayAddCamera(EventID id, const ProceduralEventProcessor& processor, const EventInfo& event);
  std::string CameraClip(std::string_view motion) const;
  float MotionSeconds() const;
  engine::Task<> DoPlayDefaultCamera();
  engine::Task<> DoPlayCameraLater(EventInfo event, float delay);
  engine::Task<> DoPlayAddAnim(engine::Ref<CameraAddAnimData> data, float delay);

  float modelScale_ = 1;
  bool setInactiveOnInitialized_ = false;
  Fade fade_, effectFade_;
  std::vector<std::string> hiddenNodes_;
  engine::Ref<engine::SceneObject> hitNode_; // where blows show
  engine::Ref<engine::BoxCollider> modelBoxCollider_;

  bool isLookEnabled_ = false;
  engine::Ref<engine::SceneObject> lookTarget_;
  TweenAction lookTween_{TweenAction::ActionType::LocalPosition};

  bool isDirectionOver_ = false;
  bool shakesAtEnd_ = false;  // of the direction
  bool isStepMotion_ = false; // it steps up to whom it attacks
  bool isCritical_ = false;
  SKILL_MOTION specialSkillMotion_{};
  int32_t disabledBaseEvents_ = 0; // bits of ProceduralEventFormat::DisableBaseEvent
  StageChanges changes_;
  float defaultCameraWait_ = 0; // seconds until a special skill without a clip gives the camera back
  std::shared_ptr<engine::Texture> captured_;

  COMPONENT(InGameCharacterObject, CharacterObject)
};
