/*
 * Builds the track of point rewards from two lists of missions, free and paid, in which the same
 * index means the same step. Show() makes one row per free mission and moves the list to the step
 * that NextStep() finds. Each row draws its lock, its piece of the line and its two sets of
 * rewards through ShowStep(). A click carries the index of the step, not a mission id.
 */
#include "pages/missions/PointMissionReward.h"

#include <algorithm>

#include "core/collections/ItemAt.h"
#include "engine/ui/graphics/Text.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ButtonSE.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(PointMissionReward, lst_RewardList)
COMPONENT_FIELDS(PointMissionRewardIcon, go_Icon, cmp_ItemIcon, go_GetIcon)
COMPONENT_FIELDS(PointMissionRewardListItem, btn_RewardGet, btn_PurchaseRewardGet, cmp_PointMissionRewards,
                 cmp_PurchasePointMissionRewards, go_LockIcon, go_Possible, go_Disable, go_Bar, img_Bar, img_MaxBar,
                 swt_Rank, txt_Rank)

namespace {

using Missions = MissionManager::Missions;

// The first step that waits behind a received one; 0 when there is none.
int NextStep(const Missions& steps) {
  // Received, Received, Clear gives 2. If nothing or everything is received there is no such pair,
  // and the 0 then doubles as the start of the track.
  for (size_t i = 1; i < steps.size(); i++) {
    if (steps[i - 1]->state == MissionState::Received && steps[i]->state != MissionState::Received) return int(i);
  }
  return 0;
}

int NextStep(const Missions& free, const Missions& paid) {
  const int nextFree = NextStep(free);
  if (paid.empty()) return nextFree;
  // A first paid step in a state other than None or Received keeps the view at the start, whatever
  // the free row has.
  if (paid[0]->state != MissionState::None && paid[0]->state != MissionState::Received) return 0;
  const int nextPaid = NextStep(paid);
  // The earlier of the two wins, and a 0 counts as no answer: free 4 and paid 2 give 2, free 0 and
  // paid 3 give 3, free 4 and paid 0 give 4.
  return nextPaid > 0 && (nextPaid < nextFree || nextFree == 0) ? nextPaid : nextFree;
}

} // namespace

void PointMissionReward::Show(const Missions& free, const Missions& paid) {
  // The lambda holds its own copies of both lists, so filling a row doesn't depend on the caller's
  // lists living on.
  FillList<PointMissionRewardListItem>(
      lst_RewardList, int(free.size()), this,
      [free, paid](PointMissionRewardListItem& row, int step) { row.ShowStep(free, paid, size_t(step)); });
  lst_RewardList->UpdateAllItem(true);
  lst_RewardList->FocusIndex(NextStep(free, paid), true);
}

void PointMissionRewardIcon::Show(const cache::RewardSimple& reward, bool isReceived, const std::string& event,
                                  int32_t id) {
  ::Show(go_Icon);
  ::Show(go_GetIcon, isReceived);
  cmp_ItemIcon->SetRewardIcon(reward);
  auto* button = cmp_ItemIcon->longDownButton ? cmp_ItemIcon->longDownButton->button() : nullptr;
  if (!button) return;
  button->clickEventName = event;
  button->clickEventID = id;
  button->longDownEventName = "OpenItemSimpleDetail";
  // An empty event mutes the tap, while the long press keeps its event in either case.
  button->Object().GetOrAdd<ButtonSE>().type = event.empty() ? ButtonSoundType::None : ButtonSoundType::Normal;
}

float PointMissionRewardListItem::FillOf(const Missions& steps, size_t step) {
  // The share of the way from the step before that the player has gone. The line of a step begins and ends half way.
  const auto share = [&](size_t to) {
    // num_max counts from the start of the track, so this stretch begins at the step before, and
    // the first one at 0.
    const int64_t before = to > 0 ? steps[to - 1]->num_max : 0;
    const int64_t span = steps[to]->num_max - before;
    // The clamp catches points that fall short of the stretch, which are negative here, and points
    // beyond it. A stretch of no length counts as done instead of dividing by zero.
    return span > 0 ? std::clamp(float(double(steps[to]->num - before) / double(span)), 0.0f, 1.0f) : 1.0f;
  };
  const bool isLast = step + 1 == steps.size();
  // The line's first half is the second half of the way to this step, and its second half the
  // first half of the way to the next. With steps at 100, 200 and 300 and 270 points, index 1 gets
  // 0.5 + 0.5 = 1 and index 2 gets 0.7 - 0.5 = 0.2.
  const float fill = std::max(0.0f, share(step) - 0.5f) + (isLast ? 0 : std::min(share(step + 1), 0.5f));
  // Nothing follows the last step, so its sum can't pass 0.5; reaching it fills the whole line.
  return isLast && fill >= 0.5f ? 1 : std::min(fill, 1.0f);
}

void PointMissionRewardListItem::ShowStep(const Missions& free, const Missions& paid, size_t step) {
  // The paid list may be shorter or empty; null then hides the lock and the icons of the second
  // row.
  const proto::UserMissionInfo* bought = step < paid.size() ? paid[step].get() : nullptr;
  const auto id = int32_t(step);
  Show(go_LockIcon, bought && !MissionManager::IsUnlockPurchaseSlot(*bought));
  ShowLine(free, step);
  ShowRewards(0, free[step].get(), cmp_PointMissionRewards, btn_RewardGet, "GetTotalPointItem", id);
  ShowRewards(1, bought, cmp_PurchasePointMissionRewards, btn_PurchaseRewardGet, "GetTotalPointPurchaseItem", id);
}

void PointMissionRewardListItem::ShowLine(const Missions& steps, size_t step) {
  // The values are places in go_Bar, img_Bar and img_MaxBar, so their order must match those
  // lists. A lone step counts as First.
  enum Piece : size_t { Middle, First, Last };
  const Piece piece = step == 0 ? First : step + 1 == steps.size() ? Last : Middle;
  const float fill = FillOf(steps, step);
  const bool isReached = fill >= 0.5f;
  for (const size_t i : {Middle, First, Last}) {
    Show(ItemAt(go_Bar, i), i == piece);
    Show(ItemAt(img_Bar, i), i == piece);
    Show(ItemAt(img_MaxBar, i), i == piece && isReached && i != Middle);
  }
  for (const auto& bar : {ItemAt(img_Bar, piece), ItemAt(img_MaxBar, piece)}) {
    if (bar) bar->SetFillAmount(fill);
  }
  swt_Rank->SetOn(isReached);
  for (const auto& text : txt_Rank) SetNumber(text, step + 1);
}

void PointMissionRewardListItem::ShowRewards(size_t row, const proto::UserMissionInfo* mission, const Icons& icons,
                                             const engine::Ref<ButtonEx>& button, const std::string& event,
                                             int32_t step) {
  const bool isClear = mission && mission->state == MissionState::Clear;
  const bool isReceived = mission && mission->state == MissionState::Received;
  const bool isOver = isClear && MissionManager::GetStackOverState(mission) == MissionManager::StackOverState::Over;
  // The button and the icons of a row send the same event, and only for a clear mission. Over
  // sends "StackOver" in place of the event that receives.
  const std::string sent = !isClear ? "" : isOver ? "StackOver" : event;
  if (button) {
    button->clickEventName = sent;
    button->clickEventID = step;
  }
  SetUsable(button, isClear);
  for (size_t i = 0; i < icons.size(); i++) {
    // Icons beyond the rewards are hidden, and rewards beyond the icons aren't shown.
    const bool isThere = mission && i < mission->rewards.size();
    Show(icons[i]->go_Icon, isThere);
    if (isThere) icons[i]->Show(mission->rewards[i], isReceived, sent, step);
  }
  Show(ItemAt(go_Possible, row), isClear);
  // A received mission shows neither mark; a null one counts as not reached.
  Show(ItemAt(go_Disable, row), !isClear && !isReceived);
  if (isClear) PlayTweenGroup(ItemAt(go_Possible, row), "possible");
}
