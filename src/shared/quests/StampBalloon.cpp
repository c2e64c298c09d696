/*
 * Plays stamps as balloons, each with a task that loads the picture, runs the tweens and hides the
 * balloon again. The pool makes its copies once and reuses them: Play takes an idle one or stops
 * the oldest, puts it in the home place and moves the earlier ones aside. The list playing_ runs
 * from oldest to newest, and both the choice of whom to stop and the places depend on that order.
 * A balloon leaves it through the completion callback or when the pool stops it.
 */
#include "shared/quests/StampBalloon.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"
#include "shared/quests/StampIcon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/SimpleTween.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(StampBalloon, go_Base, cmp_StampIcon, twn_TweenGroup, go_PlayerName, img_PlayerName, txt_Text)

// One balloon

void StampBalloon::Play(int32_t stampId, const engine::Callback<void()>& onComplete) {
  Stop();
  play_ = StartTask(DoPlay(stampId, onComplete));
}

engine::Task<> StampBalloon::DoPlay(int32_t stampId, engine::Callback<void()> onComplete) {
  // Cleared before Initialize, so that a callback running within that call isn't overwritten.
  isPictureThere_ = false;
  if (cmp_StampIcon->Initialize(stampId, {this, [this] { isPictureThere_ = true; }})) {
    // A failed load never runs the callback, so the wait also ends when loading has stopped.
    // Otherwise the task would hang and the balloon would stay taken.
    co_await engine::Until([this] { return isPictureThere_ || !cmp_StampIcon->isLoading(); });
  }
  if (isPictureThere_) {
    Show(go_Base);
    co_await PlayToEnd(twn_TweenGroup);
  }
  Hide(go_Base);
  onComplete();
}

void StampBalloon::Stop() {
  play_.Stop();
  Hide(go_Base);
  // The balloon is used again, so its next stamp must begin from the start of the tweens.
  twn_TweenGroup->ResetTweens();
  cmp_StampIcon->SetTouchEnabled(false);
}

void StampBalloon::SetupPlayerName(const std::string& name, const engine::Color& color) {
  Show(go_PlayerName, !name.empty());
  SetWritten(txt_Text, name);
  img_PlayerName->SetColor(color);
}

// Several of them

void StampBalloonPool::OnCreated() {
  for (int32_t i = 0; i < poolSize; i++) {
    // The copies stand beside the original, which is hidden afterwards but still gives the home
    // position for Play and Arrange.
    engine::SceneObject& copy = engine::SceneObject::Clone(*go_CloneBaseObject, go_CloneBaseObject->Parent());
    copy.SetActive(true);
    if (auto* balloon = copy.GetBelow<StampBalloon>(true)) balloons_.push_back(balloon);
  }
  Hide(go_CloneBaseObject);
}

// An override shorter than the tiny threshold counts as none, and the first balloon's width is
// used. A width of 120 gives 120, or -120 when reversed.
engine::Vector2 StampBalloonPool::Step() const {
  constexpr float nothing = 0.00001f;
  const float direction = isReverseHorizontal_ ? -1 : 1;
  if (glm::length(moveVelocityOverride) >= nothing) return moveVelocityOverride * direction;
  const auto* rectangle = balloons_.empty() ? nullptr : balloons_.front()->Get<engine::RectTransform>();
  return {rectangle ? rectangle->Size().x * direction : 0, 0};
}

StampBalloon* StampBalloonPool::Take() {
  // Stopping a balloon doesn't take it out of playing_, so that is done here. The second condition
  // covers a pool without balloons, where 0 >= 0 holds but there is no front; the search then
  // finds nothing and the result is null.
  if (playing_.size() >= balloons_.size() && !playing_.empty()) {
    playing_.front()->Stop();
    playing_.erase(playing_.begin());
  }
  const auto idle = std::ranges::find_if(
      balloons_, [this](const auto& balloon) { return std::ranges::count(playing_, balloon) == 0; });
  return idle != balloons_.end() ? idle->Get() : nullptr;
}

// The others needn't be arranged again when the oldest goes, because places are counted from the
// newest.
void StampBalloonPool::Forget(const StampBalloon& balloon) {
  std::erase_if(playing_, [&](const auto& one) { return one.Get() == &balloon; });
}

void StampBalloonPool::Play(int32_t stampId) {
  StampBalloon* balloon = Take();
  if (!balloon) return;
  // It has to be in the list before it plays: a stamp that can't be shown may end at once, and
  // Forget would then find nothing to remove.
  playing_.push_back(balloon);
  balloon->SetupPlayerName(name_, color_);
  balloon->Object().SetSiblingIndex(balloon->Object().Parent()->ChildCount() - 1);
  // A used balloon may still stand aside from its last time.
  balloon->Object().SetLocalPosition(go_CloneBaseObject->LocalPosition());
  balloon->Play(stampId, {this, [this, balloon] { Forget(*balloon); }});
  Arrange();
}

void StampBalloonPool::Stop() {
  for (const auto& balloon : balloons_) balloon->Stop();
  playing_.clear();
}

void StampBalloonPool::SetPlayerName(const std::string& name, const engine::Color& color) {
  name_ = name;
  color_ = color;
}

void StampBalloonPool::SetReverseHorizontal(bool isReverse) {
  if (std::exchange(isReverseHorizontal_, isReverse) != isReverse) Arrange();
}

// The latest one stands in its place, the others aside, the oldest the farthest.
void StampBalloonPool::Arrange() {
  constexpr float seconds = 0.2f;
  using Type = SimpleTween::Type;
  const engine::Vector3 home = go_CloneBaseObject->LocalPosition();
  for (size_t i = 0; i < playing_.size(); i++) {
    engine::SceneObject& object = playing_[i]->Object();
    // With three playing and a step of 120 the offsets are 240, 120 and 0. The tweens start from
    // where each balloon is now, so one caught halfway moves on without a jump.
    const engine::Vector2 place = engine::Vector2(home) + Step() * float(playing_.size() - 1 - i);
    const engine::Vector3 now = object.LocalPosition();
    SimpleTween::Play(Type::TransformLocalPositionX, &object, now.x, place.x, seconds);
    SimpleTween::Play(Type::TransformLocalPositionY, &object, now.y, place.y, seconds);
  }
}
