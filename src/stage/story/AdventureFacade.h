/*
 * Declares the stage that answers the commands of IAdventureFacade and tells, as a listener of
 * CharaModelLookAtIK, which point belongs to a spike or a character. The public fields describe
 * the stage; the private lists are filled by commands while a story runs. Characters and looping
 * effects are kept by name and speakers by key alone, so that each command finds whoever is there
 * at that moment.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "engine/draw/Camera.h"
#include "stage/rig/CharaModelLookAtIK.h"
#include "stage/story/AdventureBackground.h"
#include "stage/story/IAdventureFacade.h"

class AdventureCharacterObject;
class AssetLoader;

// The stage on which stories are played. It stands in the scene xor/one/adventure/adventure_00, and takes the main
// camera for as long as it is there.
class AdventureFacade : public ComponentSingleton<AdventureFacade>,
                        public IAdventureFacade,
                        public CharaModelLookAtIK::IListener {
 public:
  using Vector3 = engine::Vector3;

  // Smaller and larger people are moved towards one height, less the nearer the camera is to them.
  struct AutoAdjustHumanHeight {
    // The coefficient is the share of the difference in height that is made up for: a head at 1.38
    // is raised by 0.03.
    float standardHeadHeight = 1.48f, adjustCoef = 0.3f;
    // When set, each SetCameraPos works out the heights of all characters again.
    bool distanceInterpolation = false;
    DESCRIBE(AutoAdjustHumanHeight, standardHeadHeight, adjustCoef, distanceInterpolation)
  };
  // A marked place on the stage; if an id occurs twice, the first one counts.
  struct ActorSpike {
    int32_t id = 0;
    engine::Ref<engine::SceneObject> point;
    DESCRIBE(ActorSpike, id, point)
  };
  static constexpr float CameraBaseZ = -3.71f; // where nothing is left of that

  // Parent of new characters; without it they are put below the stage itself.
  engine::Ref<engine::SceneObject> go_charModelTop;
  engine::Ref<engine::Camera> adventureCamera; // as which the main camera sees
  // May be null; a change of background then completes at once.
  engine::Ref<AdventureBackground> background;
  AutoAdjustHumanHeight autoAdjustHumanHeight;
  std::vector<ActorSpike> actorSpikes;

  // Static, so it can be listened to before there is a stage.
  static inline engine::Signal<void()> onStageOpened; // what lay behind the pages is to make room
  engine::Signal<void()> onGone;                      // with its scene, maybe in the middle of a story

  void SetActorPos(const std::string& actor, const Vector3& position) override;
  Vector3 GetActorPos(const std::string& actor) override;
  void SetActorEulerAngles(const std::string& actor, const Vector3& angles) override;
  Vector3 GetActorEulerAngles(const std::string& actor) override;

  // The callback may come before this returns, when the key is already on the stage.
  void LoadCharacterModel(const std::string& model, const std::string& key, const std::string& talk_name,
                          const Done& on_loaded) override;
  void DeleteCharacterModelAll() override;
  void DeleteCharacterModel(const std::string& key) override;

  void PlayMotion(const std::string& key, int32_t motion_id, float param, const Done& on_complete) override;
  void SetCharacterSpike(const std::string& key, int32_t spike_id) override;
  void SetCharacterFace(const std::string& key, FaceType face, bool keep_lookat, float speed_scale) override;
  void SetBackGround(int32_t image_id, float fade_time, int32_t effect_id, const Done& on_complete,
                     bool is_wait_fade) override;
  void PlayEmotion(const std::string& key, const std::string& effect) override;
  void PlayCharaEffect(const std::string& key, const std::string& effect) override;
  void StopCharaEffect(const std::string& key, const std::string& effect) override;

  // The spike counts only when target_key is nobody on the stage.
  void SetLookAtTarget(const std::string& key, const std::string& target_key, float time, const Done& on_end,
                       int32_t spike_id) override;
  void SetLookAtSpike(const std::string& key, int32_t spike_id, float time, const Done& on_end) override;
  void SetLookAtPosition(const std::string& key, const Vector3& position, float time, const Done& on_end) override;
  void SetLookAtAngles(const std::string& key, const engine::Vector2& angles, float time, const Done& on_end,
                       bool is_only_eyes) override;

  void SetCharaAlpha(const std::string& key, float start, float end, float time) override;
  bool IsCharaAlphaChanging(const std::string& key) override;
  // Gives the end of a running fade, not the alpha of this moment, and 0 for nobody.
  float GetCharaAlpha(const std::string& key) override;

  void SetCameraPos(const Vector3& position) override;
  Vector3 GetCameraPos() override;
  // Where the camera stood once OnInitialized had reset it; later moves don't change it.
  Vector3 initCameraPos() override { return initCameraPos_; }
  void SetCameraEulerAngles(const Vector3& angles) override;
  Vector3 GetCameraEulerAngles() override;
  void ResetCamera() override;

  std::string GetTalkName(const std::string& key) override;
  // Takes keys separated by semicolons, which replace the former speakers.
  void SetTalkChara(const std::string& keys) override;
  int32_t GetTalkCharaModelID() override;
  void SetRandomMouth(bool is_active, bool is_speaking) override;
  void SetRandomMouthWeightScale(const std::string& key, float scale) override;

  void PlayEffect(const std::string& name, int32_t spike_id, const Vector3& offset, const Vector3& angles,
                  float scale) override;
  // Holds looping effects only, for DeleteEffect to stop; a name already held keeps its first
  // effect.
  void AddEffect(const std::string& name, EffectCtrl& effect) override;
  void DeleteEffect(const std::string& name) override;

  // Gives what is to be added to y, not the height to be reached; 0 when standardHeadHeight is 0
  // or less.
  float CalcAutoAdjustHumanHeight(float head_height) override;
  const std::string& currentActorKey() override { return currentActorKey_; }

  engine::Task<> OnInitialized() override;
  void OnRelease() override;

  Vector3 GetLookAtPos(int spike_id) override;
  Vector3 GetLookAtPos(const std::string& key) override;

  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT(AdventureFacade, ComponentSingleton<AdventureFacade>, go_charModelTop, adventureCamera, background,
            autoAdjustHumanHeight, actorSpikes)

 private:
  // Pairs in the order they were added. A name occurs once, which LoadCharacterModel and AddEffect
  // see to.
  template <class T>
  using ByName = std::vector<std::pair<std::string, engine::Ref<T>>>;

  AdventureCharacterObject* Find(const std::string& key) const;
  engine::SceneObject* FindSpike(int32_t id) const;
  std::vector<AdventureCharacterObject*> Speakers() const;
  void SaveCamera();

  ByName<AdventureCharacterObject> advCharaList_;
  ByName<EffectCtrl> effectList_; // those that loop
  // Keys and not characters, so a speaker may be loaded or deleted after being named.
  std::vector<std::string> talkActorList_;
  // Of the last PlayMotion, even if nobody had that key.
  std::string currentActorKey_;
  Vector3 initCameraPos_{0, 0, 0};
  // Null without a RenderManager; the camera methods then do nothing or give zeros.
  engine::Ref<engine::Camera> renderCamera_;
  engine::Ref<engine::Camera> saveCameraParams_; // as it was before
};
