/*
 * Slides a set of widgets in or out, giving each its own copies of a shared opening and a shared
 * closing motion. Initialize builds the pairs; PlayTweenAll stops the opposite motions, finds the
 * longest group and then starts them all. The completion callback hangs on that one group, while
 * each widget is hidden by the end of its own closing.
 */
#include "ui/effects/TweenGroupController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/math/Random.h"
#include "ui/root/UITweenManager.h"
#include "ui/tweens/TweenGroup.h"

namespace {

// What carries the shared motions.
engine::SceneObject* FindTweenData() {
  const auto* manager = UITweenManager::instance().Get();
  return manager ? manager->Object().FindChild("UITweenManagerGlobal") : nullptr;
}

float LengthOf(const TweenGroup& group) {
  return group.tweenArray.empty() ? 0 : group.tweenArray.front().duration;
}

} // namespace

void TweenGroupController::Initialize() {
  // The copies are components on this object, so a repeated call would pile them up if the old
  // ones stayed.
  for (const Element& element : elements_) {
    engine::Destroy(element.open.Get());
    engine::Destroy(element.close.Get());
  }
  elements_.clear();
  for (const auto& category : twn_Categorys) {
    if (!category) continue;
    elements_.push_back({category, Copy(*category, OPNE_TWEEN_LABEL), Copy(*category, CLOSE_TWEEN_LABEL)});
  }
}

TweenGroup* TweenGroupController::Copy(const TweenCategory& element, const char* label) {
  const std::string name = std::string(engine::EnumName(element.category)) + label;
  const TweenGroup* shared = TweenGroup::Find(FindTweenData(), name);
  // Without a shared motion the element keeps a null group, and PlayTweenAll shows or hides it at
  // once.
  if (!shared) {
    engine::LogWarning("ui", name + "のトゥウィーンを見つけれませんでした");
    return nullptr;
  }
  auto& group = Object().Add<TweenGroup>();
  group.CopyParams(*shared);
  group.playOnCreated = false;
  group.resetOnDisable = false;
  group.ClearTargetObject();
  group.SetupTargetObject(element.Object());
  return &group;
}

void TweenGroupController::SetRandomParams(TweenGroup& group) const {
  // Works for either sign of delayMax: -0.2 draws from -0.2 to 0, and 0.3 from 0 to 0.3. One draw
  // serves the whole group, so its tweens stay in step.
  const float delay = engine::Random::instance().Float(std::min(delayMax, 0.0f), std::max(delayMax, 0.0f));
  for (TweenAction& tween : group.tweenArray) tween.delay = delay;
}

void TweenGroupController::PlayTweenAll(bool isOpen, const engine::Callback<void()>& onComplete) {
  std::vector<std::pair<engine::Ref<TweenGroup>, engine::Ref<TweenCategory>>> played;
  TweenGroup* longest = nullptr;
  for (const Element& element : elements_) {
    TweenGroup* group = (isOpen ? element.open : element.close).Get();
    if (!element.category) continue;
    if (!group) {
      element.category->Object().SetActive(isOpen);
      continue;
    }
    if (TweenGroup* other = (isOpen ? element.close : element.open).Get()) {
      other->StopTweens();
      other->onComplete = nullptr; // with what waits for its end
    }
    element.category->Object().SetActive(true);
    if (IsRandomAll || element.category->IsRandom) SetRandomParams(*group);
    // On a tie the earlier group stays.
    if (!longest || LengthOf(*group) > LengthOf(*longest)) longest = group;
    played.emplace_back(group, element.category);
  }
  if (played.empty()) return onComplete();
  // A second loop, because the longest group must be known before any callback is made.
  for (const auto& [group, category] : played) {
    if (!group) continue;
    const bool isLast = group.Get() == longest;
    group->PlayTweens({this, [=, element = category] {
                         if (!isOpen && element) element->Object().SetActive(false);
                         if (isLast) onComplete();
                       }});
  }
}

void TweenGroupController::FinishImmediate() {
  // Goes through a copy, since a callback run by an ending might rebuild elements_.
  for (const Element& element : std::vector(elements_)) {
    if (element.open) element.open->FinishImmediate();
    if (element.close) element.close->FinishImmediate();
  }
}
