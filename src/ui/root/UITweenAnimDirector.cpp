/*
 * Looks up the named tween groups once, when the component is created, and keeps them in an array
 * indexed by direction. Calls for one direction go through GetTween, whose null answer covers both
 * an empty slot and a number out of range.
 */
#include "ui/root/UITweenAnimDirector.h"

#include <algorithm>

namespace {

// In the order of DirectionType: OnCreated stores by this index and GetTween reads by it, so the
// two must change together.
constexpr std::string_view names[] = {"Start", "End", "Loop"}; // by direction

} // namespace

void UITweenAnimDirector::PlayDirection(DirectionType direction, const engine::Callback<void()>& onComplete) {
  if (TweenGroup* group = GetTween(direction)) group->PlayTweens(onComplete);
}

void UITweenAnimDirector::ResetDirection(DirectionType direction) {
  if (TweenGroup* group = GetTween(direction)) group->ResetTweens();
}

void UITweenAnimDirector::ResetDirections() {
  for (const auto& group : tweenGroup_) {
    if (group) group->ResetTweens();
  }
}

void UITweenAnimDirector::StopDirection(DirectionType direction) {
  if (TweenGroup* group = GetTween(direction)) group->StopTweens();
}

void UITweenAnimDirector::FinishImmediateDirection(DirectionType direction) {
  if (TweenGroup* group = GetTween(direction)) group->FinishImmediate();
}

std::optional<bool> UITweenAnimDirector::IsPlay(DirectionType direction) const {
  const TweenGroup* group = GetTween(direction);
  return group ? std::optional(group->isPlaying()) : std::nullopt;
}

bool UITweenAnimDirector::IsPlaySomething() const {
  return std::ranges::any_of(tweenGroup_, [](const auto& group) { return group && group->isPlaying(); });
}

TweenGroup* UITweenAnimDirector::GetTween(DirectionType direction) const {
  // A negative number becomes a huge one here, so the single comparison below rejects it too.
  const auto index = static_cast<size_t>(direction);
  return index < tweenGroup_.size() ? tweenGroup_[index].Get() : nullptr;
}

void UITweenAnimDirector::OnCreated() {
  // With Start_End the count is 2, so the slot of Loop stays null even if the object has such a
  // group.
  const size_t count = std::min(static_cast<size_t>(useGroupType), tweenGroup_.size());
  for (size_t i = 0; i < count; i++) tweenGroup_[i] = TweenGroup::Find(&Object(), names[i]);
  if (resetOnCreated) ResetDirection(DirectionType::Start);
}

void UITweenAnimDirector::Needs(engine::TemplateNeeds& needs) {
  for (std::string_view name : names) needs.Beside<TweenGroup>().groupName = name;
}
