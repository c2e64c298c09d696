/*
 * Holds back a press until its motion is over. OnPointerDown lists the button in downList_, keeps
 * the pointer in pendingPress_ and plays the down group; a release that comes meanwhile waits in
 * pendingRelease_. OnTweenComplete hands them on to Button and plays the up group, whose end takes
 * the button off the list. Type1 to Type8 share one pair of groups per type, so TakeOverTweens
 * first ends the motion of the button before. The Multi types work on own copies, which
 * CleanupTweens destroys.
 */
#include "ui/widgets/ButtonEx.h"

#include "engine/device/Clock.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/graphics/Image.h"
#include "ui/root/UITweenManager.h"
#include "ui/root/UIUtility.h"
#include "ui/tweens/TweenGroup.h"

namespace {

bool PassesAll(ButtonEx::Filter& filters, ButtonEx& button, engine::PointerEventData* pointer) {
  // With no listeners there is nothing to refuse, and all_of answers true.
  return std::ranges::all_of(filters.Emit(button, pointer), std::identity());
}

engine::SceneObject& MovedPart(const ButtonEx& button) {
  return button.targetGraphic ? button.targetGraphic->Object() : button.Object();
}

} // namespace

void ButtonEx::ResetHooks() {
  for (Filter* filters : {&onPointerDown, &onPointerUp, &onPointerClick}) filters->DisconnectAll();
  onEventSent.DisconnectAll();
  onClickEventSent.DisconnectAll();
  // Only forgets the held buttons, while ClearDown also ends their motions.
  downList_.clear();
}

// The page event.

std::string ButtonEx::GetPageEvent(int& id) const {
  id = clickEventID;
  return clickEventName;
}

void ButtonEx::SendClickEvent(const engine::PointerEventData* pointer) {
  PageEvent::Send(&Object(), clickEventName, clickEventID, eventReceiver, pointer);
  onEventSent.Emit(*this);
}

// Which buttons are held.

int ButtonEx::GetDownInfoIndex(const ButtonEx& button) {
  auto found = std::ranges::find(downList_, &button, [](const DownInfo& info) { return info.button.Get(); });
  return found == downList_.end() ? -1 : int(found - downList_.begin());
}

void ButtonEx::AddDown(const engine::PointerEventData& pointer) {
  if (!isDown(*this)) downList_.push_back({this, pointer.pressRaycast, pointer.pressPosition});
}

void ButtonEx::RemoveDown() {
  std::erase_if(downList_, [this](const DownInfo& info) { return !info.button || info.button.Get() == this; });
}

void ButtonEx::ClearDown() {
  // Walks over a copy, because CleanupTweens takes the button out of downList_.
  for (const DownInfo& info : std::vector(downList_)) {
    if (!info.button) continue;
    ButtonEx& button = *info.button;
    if (button.tweenType != TweenType::None) button.PlayTweenGroup(button.upTweens_.Get());
    button.CleanupTweens();
    button.pendingPress_.reset();
    button.pendingRelease_.reset();
  }
  downList_.clear();
}

// Its motions.

void ButtonEx::SetupTweens() {
  // Runs once until CleanupTweens clears the flag. Without a manager both groups stay null, and
  // PlayTweenGroup then completes at once.
  if (std::exchange(isSetUp_, true) || tweenType == TweenType::None || !UITweenManager::isValid()) return;
  if (tweenType == TweenType::AttachedTweenGroup) {
    for (TweenGroup* group : Object().GetAll<TweenGroup>()) {
      group->SetEnabled(false);
      // From now on disabling the group leaves it as it is, instead of rewinding it and setting it
      // to play.
      group->resetOnDisable = false;
      if (group->groupName == tweenDownNames[0]) downTweens_ = group;
      if (group->groupName == tweenUpNames[0]) upTweens_ = group;
    }
    return;
  }
  ownsTweens_ = !isManagedTween();
  // Type3 is 3 and Type3Multi is 11, less 8 again 3: both lead to "ButtonDown3" and "ButtonUp3".
  const int type = int(tweenType) - (ownsTweens_ ? 8 : 0);
  downTweens_ = FindShared(tweenDownNames[type], ownsTweens_);
  upTweens_ = FindShared(tweenUpNames[type], ownsTweens_);
}

TweenGroup* ButtonEx::FindShared(std::string_view name, bool is_copied) {
  TweenGroup* shared = UITweenManager::instance()->tweens().Item(name).Get();
  if (!shared || !is_copied) return shared;
  auto& copy = UITweenManager::instance()->Object().Add<TweenGroup>();
  copy.SetEnabled(false);
  copy.CopyParams(*shared);
  // Has to follow CopyParams, which overwrites this field with that of the shared group.
  copy.resetOnDisable = false;
  copy.SetupTargetObject(Object());
  return &copy;
}

void ButtonEx::CleanupTweens() {
  if (!std::exchange(isSetUp_, false)) return;
  // Asked once at the start: finishing the up motion below can reach OnTweenComplete, which takes
  // the button off the list.
  const bool wasDown = isDown(*this);
  if (wasDown) TakeOverTweens();
  if (wasDown && downTweens_ && downTweens_->IsEnabled()) {
    if (isManagedTween()) downTweens_->SetupTargetObject(MovedPart(*this)); // once over, it has let go of that
    downTweens_->ResetTweens();
  }
  if (wasDown && upTweens_ && upTweens_->IsEnabled()) upTweens_->FinishImmediate();
  // Shared groups stay enabled while another held button still moves with them.
  if (wasDown && !isTweenNeeded()) SetEnableTweens(false);
  if (std::exchange(ownsTweens_, false)) {
    engine::Destroy(downTweens_.Get());
    engine::Destroy(upTweens_.Get());
    downTweens_ = upTweens_ = nullptr;
  }
  RemoveDown();
}

bool ButtonEx::enableTweens() const {
  return (downTweens_ && downTweens_->IsEnabled()) || (upTweens_ && upTweens_->IsEnabled());
}

void ButtonEx::SetEnableTweens(bool is_enabled) {
  for (const auto& group : {downTweens_, upTweens_}) {
    if (!group) continue;
    if (!is_enabled) group->StopTweens();
    group->SetEnabled(is_enabled);
  }
}

bool ButtonEx::SharesTweensWith(const ButtonEx* other) const {
  return other && other != this && isManagedTween() && other->upTweens_ == upTweens_;
}

// By another one that is held.
bool ButtonEx::isTweenNeeded() const {
  return std::ranges::any_of(downList_, [this](const DownInfo& info) { return SharesTweensWith(info.button.Get()); });
}

// The motions of a kind move one button at a time: that of the one before is over at once.
void ButtonEx::TakeOverTweens() {
  for (const DownInfo& info : std::vector(downList_)) {
    const ButtonEx* other = info.button.Get();
    if (!SharesTweensWith(other)) continue;
    // The other button's press motion ends first. Its OnTweenComplete delivers the press and, if
    // the release has come already, starts the up motion, which the next line finishes as well.
    if (other->pendingPress_ && downTweens_) downTweens_->FinishImmediate();
    if (upTweens_ && upTweens_->isPlaying()) upTweens_->FinishImmediate();
  }
}

void ButtonEx::PlayTweenGroup(TweenGroup* group) {
  // Without a group the motion counts as over at once, so press and release still take effect.
  if (!group) return OnTweenComplete();
  if (isManagedTween()) group->SetupTargetObject(MovedPart(*this));
  group->PlayTweens({this, &ButtonEx::OnTweenComplete});
}

void ButtonEx::OnTweenComplete() {
  if (isManagedTween() && TweenGroup::current) TweenGroup::current->ClearReference();
  // Both motions end here. pendingPress_ is still set after that of the press; without it, the
  // release is over and the button is no longer held.
  if (!pendingPress_) {
    if (isDown(*this) && !isTweenNeeded()) SetEnableTweens(false);
    return RemoveDown();
  }
  const Pointer press = std::exchange(pendingPress_, nullptr), release = std::exchange(pendingRelease_, nullptr);
  // A quick touch has clicked by now. What that has selected, such as a field to type in, keeps it.
  const auto* events = engine::EventSystem::Current();
  const bool isOver = release && events && events->Selected() && events->Selected() != &Object();
  if (!isOver) Button::OnPointerDown(*press);
  if (!release) return;
  if (!isOver) Button::OnPointerUp(*release);
  PlayTweenGroup(upTweens_.Get());
}

// Touches.

bool ButtonEx::isJustShown() const {
  // Shown in frame 120, it refuses touches in 120 and 121 and takes them from 122 on.
  return engine::Clock::Current().FrameNumber() <= shownInFrame_ + 1;
}

void ButtonEx::OnPointerDown(engine::PointerEventData& pointer) {
  if (isJustShown()) {
    pointer.eligibleForClick = false;
    return;
  }
  if (!PassesAll(onPointerDown, *this, &pointer) || !IsInteractable()) return;
  if (tweenType == TweenType::None) return Button::OnPointerDown(pointer);
  SetupTweens();
  TakeOverTweens();
  // Pressed again during its own up motion: finishing that takes it off the list, so the new press
  // can begin.
  if (isDown(*this) && upTweens_ && upTweens_->isPlaying()) upTweens_->FinishImmediate();
  // Enabled groups mean a motion under way only if they are the button's own; shared ones may be
  // enabled for another button.
  if (isDown(*this) || (!isManagedTween() && enableTweens())) return;
  AddDown(pointer);
  SetEnableTweens(true);
  // List entry and pointer must be in place before the motion plays, because without a down group
  // OnTweenComplete runs within that call and needs both.
  pendingPress_ = pointer.shared_from_this();
  takenPress_ = pendingPress_;
  PlayTweenGroup(downTweens_.Get());
}

void ButtonEx::Release(engine::PointerEventData* pointer) {
  if (!PassesAll(onPointerUp, *this, pointer)) return;
  if (tweenType == TweenType::None) {
    if (pointer) Button::OnPointerUp(*pointer);
  } else if (isDown(*this)) {
    if (pendingPress_) {
      // Without a pointer the press stands in, so that OnTweenComplete can tell that a release has
      // come.
      pendingRelease_ = pointer ? pointer->shared_from_this() : pendingPress_;
      return;
    }
    if (pointer) Button::OnPointerUp(*pointer);
    TakeOverTweens();
    PlayTweenGroup(upTweens_.Get());
  }
}

// Takes a click while the button is held, or afterwards if it comes from the pointer whose press
// was taken.
void ButtonEx::OnPointerClick(engine::PointerEventData& pointer) {
  if (!PassesAll(onPointerClick, *this, &pointer)) return;
  // The click comes after the release, and without motions the release is over at once.
  if (tweenType != TweenType::None && !isDown(*this) && takenPress_.lock().get() != &pointer) return;
  ButtonBase::OnPointerClick(pointer);
  // A click listener may just have switched the button off; then no page event is sent.
  if (!IsInteractable()) return;
  SendClickEvent(&pointer);
  onClickEventSent.Emit(*this);
}

// Its look and its life.

void ButtonEx::DoStateTransition(engine::SelectionState state, bool instant) {
  if (!UIUtility::AllowsStateTransition(*this, state, instant)) return;
  // Motions replace the color tint, unless UIUtility::onStateTransition is set; other kinds of
  // transition still run.
  const bool isShownByTweens = tweenType != TweenType::None && transition == engine::Transition::ColorTint;
  if (UIUtility::onStateTransition || !isShownByTweens) Button::DoStateTransition(state, instant);
}

bool ButtonEx::isOn() const {
  const auto* image = targetGraphic ? targetGraphic->As<engine::Image>() : nullptr;
  // Without the check for a highlighted sprite, an image with no override would compare null with
  // null and count as on.
  return image && sprites.highlighted && image->OverrideSprite() == sprites.highlighted.Get();
}

void ButtonEx::SetOn(bool is_on) {
  if (auto* image = targetGraphic ? targetGraphic->As<engine::Image>() : nullptr) {
    image->SetOverrideSprite(is_on ? sprites.highlighted.Get() : nullptr);
  }
}

void ButtonEx::OnObjectEnabled() {
  ButtonBase::OnObjectEnabled();
  shownInFrame_ = engine::Clock::Current().FrameNumber();
}

void ButtonEx::OnObjectDisabled() {
  ButtonBase::OnObjectDisabled();
  CleanupTweens();
  pendingPress_.reset();
  pendingRelease_.reset();
  takenPress_.reset();
}

void ButtonEx::OnTeardown() {
  ButtonBase::OnTeardown();
  // The shared groups live on without this button, so they are stopped before it goes.
  if (isDown(*this) && isManagedTween()) SetEnableTweens(false);
  RemoveDown();
}
