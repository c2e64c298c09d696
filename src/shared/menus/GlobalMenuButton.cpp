/*
 * Keeps one button of the menu up to date: badges, lock, remaining time, label and event banner.
 * SetLock brings isLock_, the lock icon, the touch state and the base colour into line together,
 * and both HideMarks and the end of DoUnlockEffect go through it.
 */
#include "shared/menus/GlobalMenuButton.h"

#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Text.h"
#include "shared/banners/EventBannerInfo.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GlobalMenuButton, go_Badge, go_NumBadge, txt_NumBadge, go_UniqueBadge, go_LockIcon, go_Schedule,
                 txt_Schedule, go_Label, txt_Label, btn_Button, img_ButtonBase, cmp_EventBannerInfo, twn_UnlockTween,
                 defaluteButtonColor, lockButtonColor)

void GlobalMenuButton::HideMarks() {
  for (const auto& mark : {go_Badge, go_NumBadge, go_UniqueBadge}) Hide(mark);
  // Forced, because isLock_ starts as false: a plain call would return early and leave icon and
  // colour as they were.
  SetLock(false, true);
}

void GlobalMenuButton::SetLock(bool isLock, bool isInit, bool is_enabled) {
  // With an unchanged isLock a different is_enabled is passed over too, unless isInit forces it.
  if (isLock == isLock_ && !isInit) return;
  isLock_ = isLock;
  Show(go_LockIcon, isLock);
  SetButtonEnable(!isLock || is_enabled);
  SetButtonBaseColor(isLock ? lockButtonColor : defaluteButtonColor);
}

void GlobalMenuButton::SetButtonEnable(bool enable) {
  SetUsable(btn_Button, enable);
}

void GlobalMenuButton::SetButtonBaseColor(const engine::Color& color) {
  img_ButtonBase->SetColor(color);
}

void GlobalMenuButton::SetVisible(bool isVisible) {
  Object().SetActive(isVisible);
}

void GlobalMenuButton::SetNum(int32_t value) {
  constexpr int32_t most = 98;
  Show(go_NumBadge, value > 0);
  // 98 is still written out, 99 and more become "99+"; for 0 or less the text is set on a hidden
  // badge.
  SetText(txt_NumBadge, value > most ? "99+" : std::to_string(value));
}

void GlobalMenuButton::SetSchedule(const cache::ScheduleSimple& schedule) {
  engine::TimeSpan remain;
  SvTime::Remain(schedule.end_time, remain);
  SetText(txt_Schedule, TimeSpanEx::RemainText(remain));
}

void GlobalMenuButton::SetLabel(const std::string& text) {
  Show(go_Label, !text.empty());
  SetText(txt_Label, text);
}

void GlobalMenuButton::SetUpEventBannerList(int32_t list_count) {
  SetEventBannerVisible(list_count > 0);
  cmp_EventBannerInfo->SetUp(list_count);
}

void GlobalMenuButton::SetEventBannerVisible(bool isVisible) {
  Show(cmp_EventBannerInfo, isVisible);
}

void GlobalMenuButton::DoUnlockEffect(const engine::Callback<void()>& cb) {
  // The colour turns normal at once, but the lock icon and isLock_ stay until the tween ends; cb
  // comes last and finds the button unlocked.
  SetButtonBaseColor(defaluteButtonColor);
  Show(twn_UnlockTween);
  twn_UnlockTween->SetEnabled(true);
  twn_UnlockTween->PlayTweens({this, [this, cb] {
                                 Hide(twn_UnlockTween);
                                 SetLock(false, true);
                                 cb();
                               }});
}
