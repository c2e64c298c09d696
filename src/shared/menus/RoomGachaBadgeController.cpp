#include "shared/menus/RoomGachaBadgeController.h"

#include <algorithm>

#include "engine/ui/CanvasGroup.h"
#include "game/session/GameManager.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RoomGachaBadgeController, go_Decoration, img_Decorations, cmp_TargetCanvasGroups)

using engine::CanvasGroup;

void RoomGachaBadgeController::UpdateDecoration() {
  if (!Object().IsActive() || !GameManager::isValid()) return;
  StopBadgeDraw();
  playDecorations_ = StartTask(PlayDecorations());
}

void RoomGachaBadgeController::StopBadgeDraw() {
  playDecorations_.Stop();
  if (change_) change_->ResetTweens();
}

// Each once, by their ids.
void RoomGachaBadgeController::TakeBadges() {
  badges_.clear();
  for (const proto::MenuDecoration& decoration : GameManager::instance()->menuDecorations) {
    const int32_t badge = decoration.sp_badgeid;
    const bool isOne = decoration.content_type == ContentType::Gacha && badge != 0;
    if (isOne && std::ranges::count(badges_, badge) == 0) badges_.push_back(badge);
  }
  std::ranges::sort(badges_);
  Show(go_Decoration, !badges_.empty());
}

engine::Task<> RoomGachaBadgeController::PlayDecorations() {
  constexpr double shownTime = 1;
  for (size_t shown = 0;;) {
    TakeBadges();
    if (badges_.empty()) {
      co_await engine::Seconds(shownTime);
      continue;
    }
    const size_t from = shown % badges_.size(), to = (shown + 1) % badges_.size();
    shown = to;
    const engine::Ref<CanvasGroup> going = SetupDeco(badges_[from], 0), coming = SetupDeco(badges_[to], 1);
    ShowOnly(going.Get());
    co_await engine::Seconds(shownTime);
    TweenGroup* change = TweenGroup::Find(go_Decoration.Get(), "BadgeExchangeAnim1");
    if (from == to || !change || change->tweenArray.size() < 2 || !going || !coming) continue;
    change_ = change; // only with its targets: a reset without them would hide all badges
    change_->tweenArray[0].targetObject = going;
    change_->tweenArray[1].targetObject = coming;
    change_->ResetTweens();
    change_->PlayTweens();
    co_await engine::Until([change = change_] { return !change || !change->isPlaying(); });
  }
}

CanvasGroup* RoomGachaBadgeController::GroupAt(size_t place) const {
  return place < cmp_TargetCanvasGroups.size() ? cmp_TargetCanvasGroups[place].Get() : nullptr;
}

// The festival has a look of its own.
CanvasGroup* RoomGachaBadgeController::SetupDeco(int32_t badgeId, size_t place) {
  constexpr size_t festival = 2;
  if (badgeId < 1) return badgeId == SpBadgeIdFestival ? GroupAt(festival) : nullptr;
  const bool isNew = std::exchange(pictured_[place], badgeId) != badgeId;
  if (isNew && place < img_Decorations.size() && img_Decorations[place]) {
    ShowPicture(img_Decorations[place], LoadSupportUtility::GetMenuDecorationIconAssetPath(badgeId));
  }
  return GroupAt(place);
}

void RoomGachaBadgeController::ShowOnly(const CanvasGroup* shown) {
  for (const auto& group : cmp_TargetCanvasGroups) {
    if (group) group->SetAlpha(group.Get() == shown ? 1 : 0);
  }
}
