/*
 * Runs an effect on a clock of its own. Each update moves progressTime_ on, wraps it when a loop
 * is full, switches the objects and sounds whose moment has come, and then asks MustWait whether
 * something is still to be waited for. Initialize puts the clock and the parts back to the
 * beginning. Stop only ends the playing: particles and tweens may run out, and a later update
 * finds nothing left to wait for, sets _isEnd and calls OnEnd.
 */
#include "stage/effect/EffectCtrl.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/device/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "ui/tweens/TweenComponentBase.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(EffectCtrl, flags, time, loopStartTime, loopEndTweenAlphaFadeOutTime, loopEndObjects,
                 loopEndDeactivateObjects, particles, tweens, tweenGroups, animator, objectInfos, soundInfos)
DESCRIPTION_OF(EffectCtrl::ObjectInfo, startTime, endTime, obj, particle)

namespace {

template <class T>
std::vector<engine::Ref<T>> AllBelow(const engine::SceneObject& object) {
  const std::vector<T*> found = object.GetAllBelow<T>(true);
  return {found.begin(), found.end()};
}

template <class T>
bool Runs(const engine::Ref<T>& component) {
  return component && component->IsRunning();
}

void SwitchOn(const EffectCtrl::ObjectInfo& info) {
  if (!info.obj) return;
  info.obj->SetActive(true);
  if (info.particle) info.particle->Play();
}

void SwitchOff(const EffectCtrl::ObjectInfo& info) {
  if (!info.obj) return;
  // An object with a particle system stays active and only the system is stopped, so that MustWait
  // can still wait for particles that are alive.
  if (info.particle) {
    info.particle->playsAtStart = false; // else it would begin with the effect
    info.particle->Stop();
  } else {
    info.obj->SetActive(false);
  }
}

void StopSound(EffectCtrl::SoundInfo& info) {
  if (info.sound) info.sound->Stop();
  info.sound = nullptr;
}

// The time of a frame or of a physics step.
float StepSeconds(bool isPhysics, bool isRealTime) {
  const engine::Clock& clock = engine::Clock::Current();
  if (!isPhysics) return isRealTime ? clock.UnscaledFrameTime() : clock.FrameTime();
  // A physics step is given in scaled time: 0.02 seconds at a time scale of 0.5 are 0.04 real
  // ones. At a scale of 0 the division is left out and the plain step is used.
  return isRealTime && clock.TimeScale() > 0 ? clock.FixedStep() / clock.TimeScale() : clock.FixedStep();
}

} // namespace

// What it consists of

void EffectCtrl::Reset() {
  particles = AllBelow<engine::ParticleSystem>(Object());
  tweens = AllBelow<TweenComponentBase>(Object());
  tweenGroups = AllBelow<TweenGroup>(Object());
  if (!animator) animator = Get<engine::Animator>();
  for (const auto& group : tweenGroups) group->tweenEvents.SetHandler(this, true);
}

template <class Visit>
void EffectCtrl::ForTweens(Visit visit) const {
  for (const auto& component : tweens) {
    if (component) visit(component->tween);
  }
  for (const auto& group : tweenGroups) {
    if (!group) continue;
    for (TweenAction& tween : group->tweenArray) visit(tween);
  }
}

const std::vector<engine::Ref<engine::Renderer>>& EffectCtrl::Renderers() {
  // Looked up once and then kept, so renderers added later aren't noticed unless the list was
  // empty.
  if (renderers_.empty()) renderers_ = AllBelow<engine::Renderer>(Object());
  return renderers_;
}

engine::Renderer* EffectCtrl::GetTopRenderer() const {
  // Reads only the kept list and so knows nothing until Renderers() has run; the setters below
  // therefore call that first.
  return renderers_.empty() ? nullptr : renderers_.front().Get();
}

void EffectCtrl::SetRenderersLayer(int layer) {
  if (layer == -1) return;
  const auto& all = Renderers();
  const engine::Renderer* top = GetTopRenderer();
  // The first renderer stands for all of them: if it already has the layer, the others aren't
  // looked at.
  if (top && top->Object().Layer() == layer) return;
  for (const auto& renderer : all) {
    if (renderer) renderer->Object().SetLayer(layer);
  }
}

void EffectCtrl::SetRenderersSortingLayerID(int sorting_layer_id, int sorting_order) {
  // A wanted value of -1 means "leave as it is", for the layer and the order separately.
  const auto isThere = [](int now, int wanted) { return wanted == -1 || now == wanted; };
  if (sorting_layer_id == -1 && sorting_order == -1) return;
  const auto& all = Renderers();
  const engine::Renderer* top = GetTopRenderer();
  if (top && isThere(top->sortingLayer, sorting_layer_id) && isThere(top->sortingOrder, sorting_order)) return;
  for (const auto& renderer : all) {
    if (!renderer) continue;
    if (sorting_layer_id != -1) renderer->sortingLayer = sorting_layer_id;
    if (sorting_order != -1) renderer->sortingOrder = sorting_order;
  }
}

void EffectCtrl::SetSpeed(float speed) {
  // An unchanged speed isn't handed out again, so parts collected since the last change keep their
  // own until a different value comes.
  if (speed == _speed) return;
  _speed = speed;
  for (const auto& particle : particles) {
    if (particle) particle->speed = speed;
  }
  for (const auto& component : tweens) {
    if (component) component->tween.speed = speed;
  }
  for (const auto& group : tweenGroups) {
    if (group) group->SetSpeed(speed);
  }
  if (animator) animator->speed = speed;
}

// Beginning

void EffectCtrl::Initialize() {
  // The clock must be at 0 before InitObject and InitSound, since both compare their start times
  // with it.
  progressTime_ = beforeProgress_ = 0;
  _isEnd = false;
  _isPlaying = true;
  InitObject();
  InitSound();
  ShowLoopEnd(false);
  InitializeAlphaFade();
  loopSoundWork_.Clear();
  for (const auto& group : tweenGroups) {
    if (group) group->tweenEvents.SetHandler(this, true);
  }
}

// Tweens that loop have no end of their own: once the effect is stopped, what they show fades out.
void EffectCtrl::InitializeAlphaFade() {
  tweenAlphaFade_ = {1, 1, 0};
  if (!isLoop() || !Has(flags, Flag::WaitTween) || loopEndTweenAlphaFadeOutTime <= 0) return;
  ForTweens([this](TweenAction& tween) {
    if (!TweenActionExtensions::IsAlpha(tween.actionType())) return;
    const bool loops = tween.animType != Tween::AnimType::Once;
    tween.alphaProcessor = loops ? this : nullptr;
    // Goes from 1 down to 0 within the given time: 0.5 seconds make a speed of 2 per second. The
    // speed of 0 set above means that there is no fade, and MustWait goes by that.
    if (loops) tweenAlphaFade_ = {1, 0, 1 / loopEndTweenAlphaFadeOutTime};
  });
}

void EffectCtrl::ShowLoopEnd(bool isEnd) {
  for (const auto& object : loopEndObjects) {
    if (object) object->SetActive(isEnd);
  }
  for (const auto& object : loopEndDeactivateObjects) {
    if (object) object->SetActive(!isEnd);
  }
}

void EffectCtrl::ResetPlay() {
  if (!Object().IsActive()) return;
  Object().SetActive(false);
  Object().SetActive(true);
}

// Timed objects and sounds

void EffectCtrl::InitObject() {
  for (const ObjectInfo& info : objectInfos) {
    // Sets the state that fits the current time rather than waiting for a moment to pass. For an
    // object from 1 to 2 seconds, that is off at 0 and on at 1.5; at 3 it is left as it is.
    if (info.startTime > progressTime_) {
      SwitchOff(info);
    } else if (progressTime_ < info.endTime) {
      SwitchOn(info);
    }
  }
}

void EffectCtrl::InitSound() {
  for (SoundInfo& info : soundInfos) {
    // After a wrap, sounds that start at or after the start of the loop are stopped, as their
    // moment comes again. With a loop from 1 second, a sound begun at 0.5 plays on through all
    // rounds.
    if (info.isLoop && info.startTime >= progressTime_) StopSound(info);
  }
}

void EffectCtrl::PlayObject() {
  for (const ObjectInfo& info : objectInfos) {
    // Start before end: an object whose whole span falls within one step is switched on and then
    // off, and doesn't stay on.
    if (IsInStep(info.startTime)) SwitchOn(info);
    if (IsInStep(info.endTime)) SwitchOff(info);
  }
}

void EffectCtrl::PlaySound() {
  for (SoundInfo& info : soundInfos) {
    if (IsInStep(info.startTime)) StartSound(info);
    // Only looping sounds are cut at their end time; the others play out by themselves, and
    // StartSound keeps no hold on them.
    if (info.isLoop && IsInStep(info.endTime)) StopSound(info);
  }
}

void EffectCtrl::StartSound(SoundInfo& info) {
  if (!SoundManagerBase::isValid() || !SoundManagerBase::controller) return;
  SoundManagerBase& sounds = *SoundManagerBase::instance();
  engine::Object* clip = SoundManagerBase::controller->GetClip(info.clip.Get(), info.clipName);
  if (!clip) return;
  if (info.isLoop) {
    const auto type = is2D() ? SoundManagerBase::Type::SE2D : SoundManagerBase::Type::SE3D;
    info.sound = sounds.Play(type, &Object(), clip, 1, true);
  } else if (is2D()) {
    sounds.OneShot(clip);
  } else {
    sounds.OneShot(&Object(), clip);
  }
}

void EffectCtrl::OnTweenEvent(TweenEvent& event) {
  // The effect's own loop sounds have the first say; the common handler gets only what they don't
  // take.
  if (!loopSoundWork_.OnTweenEvent(event) && TweenEvent::handler) TweenEvent::handler->OnTweenEvent(event);
}

// Going on

void EffectCtrl::OnUpdate() {
  if (_isEnd) return;
  const float seconds = StepSeconds(isUpdatePhysics, isRealTime()) * _speed;
  progressTime_ += seconds;
  // A loop that still plays neither ends nor asks MustWait, so it goes on until Stop clears
  // _isPlaying.
  const bool goesOn = isLoop() && _isPlaying;
  if (goesOn && progressTime_ >= time) Wrap();
  PlayObject();
  PlaySound();
  beforeProgress_ = progressTime_;
  if (goesOn || MustWait(seconds)) return;

  // The first time nothing is awaited, the effect only stops its particles and leaves the end to a
  // later update, which can wait for those still alive. Without particles, or after Stop, it ends
  // right here.
  if (std::exchange(_isPlaying, false) && !particles.empty()) return StopParticles();
  _isEnd = true;
  // OnEnd is emptied before it is called, so it runs once, and a handler set during the call isn't
  // wiped out.
  std::exchange(OnEnd, nullptr)(*this);
}

void EffectCtrl::Wrap() {
  const float start = std::max(loopStartTime, 0.0f);
  progressTime_ = start - (progressTime_ - time); // a loop that came late makes up for it
  beforeProgress_ = start;
  InitObject();
  InitSound();
}

bool EffectCtrl::MustWait(float seconds) {
  // Counts only while the effect plays: after Stop the rest of the time isn't waited for.
  if (Has(flags, Flag::WaitTime) && _isPlaying && progressTime_ < time) return true;
  if (Has(flags, Flag::WaitAnimator) && Runs(animator)) {
    const engine::StateMoment state = animator->Current();
    // States that loop or have no finite length never get to an end, so waiting for them would
    // keep the effect forever. A fade between states is awaited in any case.
    const bool hasEnd = state.nameHash != 0 && std::isfinite(state.length);
    if (animator->IsFading() || (hasEnd && !state.loops && state.time < 1)) return true;
  }
  if (Has(flags, Flag::WaitParticle) &&
      std::ranges::any_of(particles, [this](const auto& particle) { return particle && IsAwaited(*particle); })) {
    return true;
  }
  if (!Has(flags, Flag::WaitTween)) return false;
  // Reached only when nothing above asks to wait, so the fade begins after the awaited animator
  // and particles are done.
  if (tweenAlphaFade_.speed > 0) tweenAlphaFade_.Update(seconds);
  const auto isAwaited = [this](const TweenAction& tween) { return IsAwaited(tween); };
  return std::ranges::any_of(tweens,
                             [&](const auto& component) { return Runs(component) && isAwaited(component->tween); }) ||
         std::ranges::any_of(tweenGroups, [&](const auto& group) {
           return Runs(group) && std::ranges::any_of(group->tweenArray, isAwaited);
         });
}

bool EffectCtrl::IsAwaited(const engine::ParticleSystem& particle) const {
  // A system that loops in an effect that doesn't is awaited for one round: with a delay of 0.5
  // and a duration of 2, until 2.5 seconds. OnUpdate then stops it, and from there on it counts as
  // long as it is alive.
  if (particle.loops && particle.IsPlaying() && _isPlaying && !isLoop()) {
    return progressTime_ < particle.startDelay + particle.duration;
  }
  return particle.IsAlive();
}

bool EffectCtrl::IsAwaited(const TweenAction& tween) const {
  if (!tween.active) return false;
  if (tween.animType == Tween::AnimType::Once) return tween.isPlaying();
  // A looping tween never finishes, so after Stop only the fade is awaited, if there is one. In an
  // effect that plays once, the first round is awaited instead.
  if (!_isPlaying || isLoop()) return tweenAlphaFade_.speed > 0 && tweenAlphaFade_.isMoving();
  return progressTime_ < tween.delay + tween.duration;
}

// Ending

void EffectCtrl::StopParticles() {
  for (const auto& particle : particles) {
    if (particle) particle->Stop();
  }
}

void EffectCtrl::Stop() {
  // An effect that still waits to be switched on is started and updated once, while _isPlaying
  // still holds, so that there is something to stop.
  if (std::exchange(isActivateOnUpdate, false)) {
    Object().SetActive(true);
    OnUpdate();
  }
  StopParticles();
  ShowLoopEnd(true);
  if (Has(flags, Flag::IsPlayLoopEndState) && Runs(animator) && animator->Play("END")) {
    animator->Evaluate(0); // else the next step might still see the state before it, and end too early
  }
  loopSoundWork_.Clear();
  _isPlaying = false;
}

void EffectCtrl::Delete() {
  // Cleared before Stop, which would otherwise switch on an effect that is about to go.
  isActivateOnUpdate = false;
  Stop();
  OnDelete(*this);
}

void EffectCtrl::OnObjectDisabled() {
  loopSoundWork_.Clear();
  for (SoundInfo& info : soundInfos) StopSound(info);
}

// Transparency

void EffectCtrlEx::SetAlpha(EffectCtrl& effect, float alpha, bool enable) {
  static const int baseAlpha = engine::PropertyId("_BaseAlpha"), alphaOnly = engine::PropertyId("_Alpha");
  static const int colors[] = {engine::PropertyId("_MainColor"), engine::PropertyId("_Color")};
  for (const auto& renderer : effect.Renderers()) {
    if (!renderer) continue;
    for (size_t i = 0; i < renderer->materials.size(); i++) {
      engine::Material* material = renderer->OwnMaterial(i);
      if (!material) continue;
      // The first property a material has decides how it fades: _BaseAlpha, then _Alpha, then a
      // colour. The first switches the renderer only if asked to, the second never does, and a
      // colour does each time.
      if (material->Has(baseAlpha)) {
        material->SetFloat(baseAlpha, alpha);
        if (enable) renderer->SetEnabled(alpha > 0);
      } else if (material->Has(alphaOnly)) {
        material->SetFloat(alphaOnly, alpha);
      } else if (const int* color = std::ranges::find_if(colors, [&](int id) { return material->Has(id); });
                 color != std::end(colors)) {
        // Read first and written back whole, so that only the alpha changes and the tint stays.
        engine::Color tint = material->GetColor(*color);
        tint.a = alpha;
        material->SetColor(*color, tint);
        renderer->SetEnabled(alpha > 0);
      }
    }
  }
}
