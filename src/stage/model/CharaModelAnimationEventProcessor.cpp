/*
 * Turns clip events into effects on a model and lists the looping ones, so that they can be
 * stopped or faded later. An effect that isn't loaded yet goes through a task, which holds the
 * animator still, waits, and then calls FX_PLAY again. Initilaize has to come first, as FX_PLAY
 * does nothing without a model.
 */
#include "stage/model/CharaModelAnimationEventProcessor.h"

#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"

void CharaModelAnimationEventProcessor::Initilaize(CharaModel* model, EffectSettingsData::IListener* listener) {
  charaModel_ = model;
  listener_ = listener;
}

void CharaModelAnimationEventProcessor::OnClipEvent(const engine::ClipEvent& event) {
  if (event.function == "FX_PLAY") FX_PLAY(event.text);
  if (event.function == "FX_STOP") FX_STOP(event.text);
}

void CharaModelAnimationEventProcessor::FX_PLAY(const std::string& effect_name) {
  if (effect_name.empty() || !charaModel_ || !EffectManager::isValid()) return;
  // Only loops are listed, so an entry without loopEffect has lost it. It must go first, or its
  // name would count as running and could not be played again.
  std::erase_if(effectList_, [](const CharaModelADVEffect& effect) { return !effect.loopEffect; });
  if (IndexOfLoopEffect(effect_name) >= 0) return;
  if (!EffectManager::instance()->IsLoaded(effect_name)) {
    StartTask(DoLoad(effect_name));
    return;
  }
  CharaModelADVEffect effect;
  effect.Play(listener_.Get(), effect_name, charaModel_.Get());
  if (!effect.loopEffect) return;
  // SetLoopEffectAlpha reaches only listed effects, so a new loop takes over the model's present
  // alpha here.
  effect.SetLoopEffectAlpha(charaModel_->alpha(), true);
  effectList_.push_back(std::move(effect));
}

engine::Task<> CharaModelAnimationEventProcessor::DoLoad(std::string effect_name) {
  // This also ends when loading stops without the effect, so a failed load can't keep the
  // animation paused.
  const auto isOver = [&] {
    return !EffectManager::isValid() || EffectManager::instance()->IsLoaded(effect_name) ||
           !EffectManager::instance()->isLoading();
  };
  {
    // The hold ends with this block, so the animator runs again before the effect starts.
    const engine::Hold pause = PauseAnimation();
    EffectManager::instance()->LoadAhead(effect_name);
    co_await engine::Until(isOver);
  }
  if (EffectManager::isValid() && EffectManager::instance()->IsLoaded(effect_name)) FX_PLAY(effect_name);
}

engine::Hold CharaModelAnimationEventProcessor::PauseAnimation() {
  const engine::Ref<engine::Animator> animator = charaModel_->animator;
  if (!animator) return {};
  // Only the first of overlapping pauses saves the speed; a second would save 0. With two loads at
  // speed 1, pauses_ goes 1, 2, 1, 0, and the last release restores 1.
  if (pauses_++ == 0) speedBefore_ = std::exchange(animator->speed, 0.0f);
  return engine::Hold([processor = engine::Ref<CharaModelAnimationEventProcessor>(this), animator] {
    if (processor && --processor->pauses_ == 0 && animator) animator->speed = processor->speedBefore_;
  });
}

void CharaModelAnimationEventProcessor::FX_STOP(const std::string& effect_name) {
  if (effect_name.empty()) {
    for (CharaModelADVEffect& effect : effectList_) effect.StopLoop(charaModel_.Get());
    effectList_.clear();
  } else if (const int index = IndexOfLoopEffect(effect_name); index >= 0) {
    effectList_[index].StopLoop(charaModel_.Get());
    effectList_.erase(effectList_.begin() + index);
  }
}

void CharaModelAnimationEventProcessor::SetLoopEffectAlpha(float alpha) {
  for (CharaModelADVEffect& effect : effectList_) effect.SetLoopEffectAlpha(alpha, true);
}

// Searches from the newest and compares endings, so "a/fx_1" is found by "fx_1". Without a match
// the index runs down to -1.
int CharaModelAnimationEventProcessor::IndexOfLoopEffect(const std::string& effect_name) const {
  int index = static_cast<int>(effectList_.size()) - 1;
  while (index >= 0 && !effectList_[index].loopEffectName.ends_with(effect_name)) index--;
  return index;
}
