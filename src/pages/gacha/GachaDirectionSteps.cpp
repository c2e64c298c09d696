#include <algorithm>
#include <cmath>

#include "core/objects/TimeScale.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "pages/gacha/FadeCover.h"
#include "pages/gacha/GachaDirectionManager.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "ui/Widgets.h"

// The single steps of a draw's presentation. Each ends at once, or at its next frame, when the player skips.

using engine::Clock;
using engine::NextFrame;

namespace {

constexpr int timeScaleId = 2; // above that of battles
constexpr float skippedSpeed = 100;

void ApplyCode(const std::string& code, float time) {
  if (!code.empty() && RenderManager::isValid()) {
    RenderManager::instance()->cameraEffect->controller().ApplyCode(code, time);
  }
}

bool HasEnded(const engine::Ref<engine::Animator>& animator) {
  if (!animator || !animator->IsRunning() || !animator->Controller()) return true;
  const engine::StateMoment state = animator->Current();
  return state.nameHash == 0 || !std::isfinite(state.length) || state.time >= 1;
}

} // namespace

void gacha_cuts::PP::Disable() const {
  ApplyCode(disableCode, 0);
  const StageGroundManager* ground = StageGroundManager::instance().Get();
  if (ground && ground->sceneSettings) ground->sceneSettings->ApplyPostProcess();
}

engine::Task<> GachaDirectionManager::DoWait(float time, bool check_shortcut) {
  for (float timer = 0; !skip_ && timer < time; timer += Clock::Current().FrameTime()) {
    if (check_shortcut && !listener_->IsShortcutTapWait()) co_return;
    co_await NextFrame();
  }
}

// One that isn't there, or stands still, has ended.
engine::Task<> GachaDirectionManager::DoWaitEnd(engine::Ref<engine::Animator> animator) {
  while (!skip_ && !HasEnded(animator)) co_await NextFrame();
}

engine::Task<> GachaDirectionManager::DoWaitEnd(engine::Ref<EffectCtrl> effect) {
  while (!skip_ && effect && effect->IsRunning() && !effect->isLoop() && !effect->isEnd()) co_await NextFrame();
}

// Effects. Those of the page lie among its widgets.

engine::Ref<EffectCtrl> GachaDirectionManager::ShowEffect(const Part& effect, bool isOnPage) {
  if (!effect) return nullptr;
  if (isOnPage) {
    effect->SetParent(&listener_->GetEffectParent(), engine::KeepPlacement::Local);
    effect->SetLocalPosition({0, 0, 0});
  }
  effect->SetActive(true);
  engine::Ref<EffectCtrl> control = effect->Get<EffectCtrl>();
  if (control && std::ranges::find(effects_, control) == effects_.end()) effects_.push_back(control);
  return control;
}

// Sound and vibration

engine::Task<> GachaDirectionManager::DoPlaySE(gacha_cuts::Se se) {
  if (!se.clip) co_return;
  co_await DoWait(se.delay);
  SoundManagerEx::instance()->OneShot(se.clip.Get(), se.volume);
}

engine::Task<> GachaDirectionManager::DoVibration(int32_t count, float interval) {
  constexpr float seconds = 0.3f;
  for (int32_t i = 0; i < count; i++) {
    engine::Device::Current().Vibrate(seconds);
    if (interval > 0) co_await engine::UnscaledSeconds(interval);
  }
}

engine::Task<> GachaDirectionManager::DoPlayVoice() {
  const auto index = size_t(settings.voiceType);
  if (index >= firstCut.voices.size()) co_return;
  const gacha_cuts::Voice voice = firstCut.voices[index];
  const auto speaker = firstCut.charas.empty() ? nullptr : firstCut.charas.front().instance;
  if (speaker && speaker->adv) speaker->adv->SetFace(voice.faceType);
  if (voice.delayTime > 0) co_await engine::Seconds(voice.delayTime);
  listener_->SetFirstCutSerif(voice.serifText);
  const auto play = [](const engine::Ref<engine::Object>& clip) {
    return SoundHandler(SoundManagerEx::instance()->Play(SoundManagerBase::Type::Voice2D, nullptr, clip.Get(), 1));
  };
  if (voice.clip) voiceSoundHandler_ = play(voice.clip);
  if (!voice.clip2) co_return;
  isWaitVoice_ = true;
  co_await engine::Seconds(voice.delayTime2);
  listener_->SetFirstCutSerif("");
  voiceSoundHandler_.Stop();
  voiceSoundHandler_ = play(voice.clip2);
  isWaitVoice_ = false;
}

// The others see for themselves that somebody rare comes.
engine::Task<> GachaDirectionManager::DoRareMotion() {
  const engine::Ref<CharaModel> first = firstCut.charas.empty() ? nullptr : firstCut.charas.front().instance;
  while (first && first->animator && first->animator->Current().time < firstCut.rareTime) {
    if (skip_) co_return;
    co_await NextFrame();
  }
  for (size_t i = 1; i < firstCut.charas.size(); i++) {
    const auto& other = firstCut.charas[i].instance;
    if (other && other->animator) other->animator->SetBool("Next", true);
  }
  for (const gacha_cuts::BGObject& part : firstCut.bgs) {
    if (part.animator) part.animator->SetBool("Next", true);
  }
}

// Covers and the look of the picture

engine::Task<> GachaDirectionManager::DoFadeOut(Fade fade, bool is_instant) {
  fadeIn_.Stop(); // of two at once none would come to its end
  if (!is_instant) co_await DoWait(fade.outDelay);
  co_await FadeCover(listener_->GetFader(), fade.color, is_instant || skip_ ? 0 : fade.outTime);
}

engine::Task<> GachaDirectionManager::DoFadeIn(Fade fade) {
  co_await DoWait(fade.inDelay);
  co_await FadeCoverAway(listener_->GetFader(), skip_ ? 0 : fade.inTime);
}

void GachaDirectionManager::StartFadeIn(const Fade& fade) {
  fadeIn_.Stop();
  fadeIn_ = StartTask(DoFadeIn(fade));
}

engine::Task<> GachaDirectionManager::DoPP(gacha_cuts::PP pp) {
  co_await DoWait(pp.enableDelay);
  ApplyCode(pp.enableCode, pp.enableTime);
  co_await DoWait(pp.disableDelay);
  ApplyCode(pp.disableCode, pp.disableTime);
}

// Skipping

void GachaDirectionManager::Skip() {
  if (auto* button = listener_->GetSkip()) button->SetActive(false);
  if (skip_) return;
  skipping_.Stop(); // it may still uncover the screen
  skipping_ = StartTask(DoSkip());
}

// Behind a white cover the game runs as fast as it can, until somebody comes who must be seen.
engine::Task<> GachaDirectionManager::DoSkip() {
  skip_ = true;
  co_await FadeCover(listener_->GetSkipFader(), engine::Color::White, 0);
  {
    TimeScale::Change(timeScaleId, skippedSpeed);
    const engine::Hold fast([] { TimeScale::Restore(timeScaleId); }); // however this ends
    while (skip_) co_await NextFrame();
  }
  constexpr float uncoverTime = 0.1f;
  co_await FadeCoverAway(listener_->GetSkipFader(), uncoverTime);
}
