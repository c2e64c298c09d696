#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/math/MoveFloat.h"
#include "core/utility/Flags.h"
#include "ui/tweens/LoopSoundWork.h"
#include "ui/tweens/TweenAction.h"
#include "ui/tweens/TweenEvent.h"

class TweenComponentBase;
class TweenGroup;

namespace engine {
class Animator;
class ParticleSystem;
class Renderer;
} // namespace engine

// What an effect waits for before it ends, and what kind it is.
enum class EffectFlag : int32_t {
  WaitTime = 1,
  WaitParticle = 2,
  WaitTween = 4,
  WaitAnimator = 8,
  WaitAll = 15,
  IsLoop = 65536,
  Is2D = 131072,
  IsRealTime = 262144,         // whatever the speed of the game
  IsPlayLoopEndState = 524288, // its animator has a state "END" for when it is stopped
};
ENUM_NAMES(EffectFlag, WaitTime, WaitParticle, WaitTween, WaitAnimator, WaitAll, IsLoop, Is2D, IsRealTime,
           IsPlayLoopEndState)
template <>
inline constexpr bool IsFlags<EffectFlag> = true;

// One playing of an effect: particles, tweens, motions, timed objects and sounds below one object. Its clock decides
// when it ends. Those of the effect manager are used again: keep a Ref, which reads null as soon as the effect has
// ended or was deleted, and test it before each use.
class EffectCtrl : public engine::Component, public TweenEvent::IHandler, public ITweenActionAlphaProcessor {
 public:
  using Flag = EffectFlag;
  using Action = engine::Callback<void(EffectCtrl& effect)>;

  // In seconds on the effect's clock.
  struct TimeInfo {
    float startTime = 0;
    float endTime = 0;
    DESCRIBE(TimeInfo, startTime, endTime)
  };
  struct ObjectInfo : TimeInfo {
    engine::Ref<engine::SceneObject> obj;
    engine::Ref<engine::ParticleSystem> particle; // stops at the end, where there is one; the object then stays
    DESCRIBED_IN_SOURCE(ObjectInfo)
  };
  struct SoundInfo : TimeInfo {
    bool isLoop = false; // only then it has an end
    engine::Ref<engine::Object> clip;
    std::string clipName; // of a clip that is found by its name
    SoundManagerBase::Player sound;
    DESCRIBE_FROM(SoundInfo, TimeInfo, isLoop, clip, clipName)
  };

  Flag flags = Flag::WaitAll;
  float time = 0.1f;                      // it plays so long at least; one that loops then begins again,
  float loopStartTime = 0;                // from here
  float loopEndTweenAlphaFadeOutTime = 0; // how long tweens that loop fade out when it is stopped
  std::vector<engine::Ref<engine::SceneObject>> loopEndObjects;           // seen once it is stopped
  std::vector<engine::Ref<engine::SceneObject>> loopEndDeactivateObjects; // seen until then
  std::vector<engine::Ref<engine::ParticleSystem>> particles;
  std::vector<engine::Ref<TweenComponentBase>> tweens;
  std::vector<engine::Ref<TweenGroup>> tweenGroups;
  engine::Ref<engine::Animator> animator;
  std::vector<ObjectInfo> objectInfos;
  std::vector<SoundInfo> soundInfos;

  bool isActivateOnUpdate = false; // the manager activates it at its next step
  bool isUpdatePhysics = false;    // it goes on with the physics steps
  Action OnEnd;                    // once, when it ends by itself; not when it is deleted
  Action OnDelete;                 // for the manager: takes it back

  bool isLoop() const { return Has(flags, Flag::IsLoop); }
  bool is2D() const { return Has(flags, Flag::Is2D); }
  bool isRealTime() const { return Has(flags, Flag::IsRealTime); }
  bool isEnd() const { return _isEnd; }
  bool isPlaying() const { return _isPlaying; } // until it is stopped, or has played its time
  float progressTime() const { return progressTime_; }
  float speed() const { return _speed; }
  void SetSpeed(float speed); // of everything in it

  // Lets it fade out and end by itself.
  void Stop();
  // Ends it at once. From here on it belongs to the manager.
  void Delete();
  // From the beginning, when it is active.
  void ResetPlay();
  // One step; the manager calls it, and who shows an effect without one.
  void OnUpdate();
  // Finds all that it consists of.
  void Reset();

  // Of all its renderers; -1 leaves them as they are.
  void SetRenderersLayer(int layer);
  void SetRenderersSortingLayerID(int sorting_layer_id, int sorting_order);
  const std::vector<engine::Ref<engine::Renderer>>& Renderers(); // inactive ones too
  // Null until somebody has asked for them.
  engine::Renderer* GetTopRenderer() const;

  void OnTweenEvent(TweenEvent& event) override;
  float ProcessAlpha(float alpha) override { return alpha * tweenAlphaFade_.now; }

  void OnObjectEnabled() override { Initialize(); }
  void OnObjectDisabled() override;
  void OnTeardown() override { OnDelete = nullptr; }

 private:
  void Set(Flag flag, bool isOn) { flags = isOn ? flags | flag : flags & ~flag; }
  template <class Visit>
  void ForTweens(Visit visit) const; // of the tween components, then of the groups

  void Initialize();
  void InitializeAlphaFade();
  void InitObject();
  void InitSound();
  void PlayObject();
  void PlaySound();
  void StartSound(SoundInfo& info);
  bool IsInStep(float moment) const { return beforeProgress_ <= moment && moment < progressTime_; }
  void Wrap();
  bool MustWait(float seconds);
  bool IsAwaited(const engine::ParticleSystem& particle) const;
  bool IsAwaited(const TweenAction& tween) const;
  void StopParticles();
  void ShowLoopEnd(bool isEnd);

  bool _isEnd = false;
  bool _isPlaying = false;
  float progressTime_ = 0;
  std::vector<engine::Ref<engine::Renderer>> renderers_;
  float beforeProgress_ = 0; // where its last step ended
  MoveFloat tweenAlphaFade_{1, 1, 0};
  float _speed = 1;
  LoopSoundWork loopSoundWork_;

  COMPONENT_CLASS(EffectCtrl, Component)
};

namespace EffectCtrlEx {

// How opaque all its materials are. `enable` lets renderers with the shader of effects vanish altogether at 0.
void SetAlpha(EffectCtrl& effect, float alpha, bool enable);

} // namespace EffectCtrlEx
