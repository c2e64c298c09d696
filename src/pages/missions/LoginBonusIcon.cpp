/*
 * Shows how far a day on a board has come: still open, being received, or received. LoginBonusIcon
 * does so for one reward, LoginBonusIconGroupListItem for a row of several or of choices. In both,
 * DirectGet starts the motion, and DirectedGet ends it and shows the lasting mark, so the second
 * can follow the first or stand alone. That mark, go_Get, also serves as their state: while it is
 * active DirectGet does nothing.
 */
#include "pages/missions/LoginBonusIcon.h"

#include <algorithm>

#include "core/collections/ItemAt.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(LoginBonusIcon, cmp_Icon, txt_DayText, go_Get, go_GetAnim, twn_GetAnim, go_NoticeAnim, twn_NoticeAnim)
COMPONENT_FIELDS(LoginBonusIconGroupListItem, txt_Day, go_Icon, cmp_Icon, go_OrIcons, go_GetIconOverlays,
                 go_GetOrIconOverlays, go_GetAnimIconOverlays, go_GetAnimOrIconOverlays, go_Get, go_GetStamp,
                 go_GetAnim, go_GetAnimStamp, twn_GetAnim, StampPosXs)

namespace {

void Play(const engine::Ref<engine::SceneObject>& object, const engine::Ref<TweenGroup>& motion) {
  Show(object);
  if (motion) motion->PlayTweens();
}

void End(const engine::Ref<engine::SceneObject>& object, const engine::Ref<TweenGroup>& motion) {
  if (motion) motion->ResetTweens();
  Hide(object);
}

bool IsUnderWay(const engine::Ref<TweenGroup>& motion) {
  // A motion on an inactive object doesn't count, so a hidden one can't keep somebody waiting.
  return motion && motion->Object().IsActive() && motion->isUnderWay();
}

} // namespace

const cache::RewardSimple* RewardAt(const proto::LoginBonusRewardInfo& day, size_t place) {
  // Where a day has choices its own rewards are not looked at, and each choice counts as one
  // place. Places past the end and choices without a reward give null.
  const auto& choices = day.select_rewards;
  if (choices.empty()) return place < day.rewards.size() ? &day.rewards[place] : nullptr;
  return place < choices.size() && !choices[place].rewards.empty() ? &choices[place].rewards.front() : nullptr;
}

// One reward

void LoginBonusIcon::Set(int32_t day, const cache::RewardSimple& reward) {
  Finish();
  Hide(go_Get);
  cmp_Icon->SetRewardIcon(reward, {});
  SetText(txt_DayText, Words("loginbonus", 2, day));
}

void LoginBonusIcon::DirectGet() {
  if (!go_Get->IsActive()) Play(go_GetAnim, twn_GetAnim);
}

void LoginBonusIcon::DirectedGet() {
  End(go_GetAnim, twn_GetAnim);
  Show(go_Get);
}

void LoginBonusIcon::DirectNotice() {
  if (!go_Get->IsActive()) Play(go_NoticeAnim, twn_NoticeAnim);
}

// Leaves go_Get as it is; Set hides that itself when the icon gets another reward.
void LoginBonusIcon::Finish() {
  End(go_GetAnim, twn_GetAnim);
  End(go_NoticeAnim, twn_NoticeAnim);
}

bool LoginBonusIcon::isPlaying() const {
  return IsUnderWay(twn_GetAnim);
}

// Several

void LoginBonusIconGroupListItem::ShowDay(const proto::LoginBonusRewardInfo& day, bool isReceived, bool hasStamp) {
  Finish();
  // Kept before DirectedGet is called below, since PlaceStamp reads the choices from here.
  day_ = day;
  hasStamp_ = hasStamp;
  const bool isToChoose = !day.select_rewards.empty();
  for (size_t i = 0; i < go_Icon.size(); i++) {
    const cache::RewardSimple* reward = RewardAt(day, i);
    const bool isThere = reward;
    for (const auto* icons : {&go_Icon, &go_GetIconOverlays, &go_GetAnimIconOverlays}) Show(ItemAt(*icons, i), isThere);
    for (const auto* marks : {&go_OrIcons, &go_GetOrIconOverlays, &go_GetAnimOrIconOverlays}) {
      // Mark i - 1 belongs before icon i: with three choices marks 0 and 1 show, with three plain
      // rewards none.
      if (i > 0) Show(ItemAt(*marks, i - 1), isThere && isToChoose);
    }
    if (isThere && i < cmp_Icon.size()) cmp_Icon[i]->SetRewardIcon(*reward, {});
  }
  SetText(txt_Day, Words("loginbonus", 30, day.day));
  if (isReceived) DirectedGet();
}

void LoginBonusIconGroupListItem::PlaceStamp(const engine::Ref<engine::SceneObject>& stamp) const {
  if (!stamp) return;
  const std::vector<proto::LoginBonusSelectRewardInfo>& choices = day_.select_rewards;
  float x = 0;
  // The number of choices picks the row and the choice picks the place in it: with three choices
  // and the second taken, StampPosXs[2].posxs[1] is used. Without choices, with none taken yet or
  // with more choices than rows, x stays 0.
  if (!choices.empty() && !day_.select_idx.empty() && choices.size() <= StampPosXs.size()) {
    const auto chosen =
        std::ranges::find(choices, day_.select_idx.front(), &proto::LoginBonusSelectRewardInfo::select_idx);
    const auto& places = StampPosXs[choices.size() - 1].posxs;
    if (const auto place = size_t(chosen - choices.begin()); place < places.size()) x = places[place];
  }
  const engine::Vector3 position = stamp->LocalPosition();
  stamp->SetLocalPosition({x, position.y, position.z});
}

void LoginBonusIconGroupListItem::DirectGet() {
  if (!hasStamp_ || go_Get->IsActive()) return;
  PlaceStamp(go_GetAnimStamp);
  Play(go_GetAnim, twn_GetAnim);
}

void LoginBonusIconGroupListItem::DirectedGet() {
  End(go_GetAnim, twn_GetAnim);
  Show(go_Get);
  PlaceStamp(go_GetStamp);
  // A day without a stamp is still marked as received by go_Get.
  Show(go_GetStamp, hasStamp_);
}

void LoginBonusIconGroupListItem::Finish() {
  End(go_GetAnim, twn_GetAnim);
  Hide(go_Get);
  Hide(go_GetStamp);
}

bool LoginBonusIconGroupListItem::isPlaying() const {
  return IsUnderWay(twn_GetAnim);
}
