/*
 * Shows the points of a round on a gauge, in two stages. Setup takes the gain and the list of
 * class steps, places the gauge where it stood before the round, writes the texts and aims the
 * first motion at the old class. Play then runs that motion, climbs class by class to the new one
 * and ends with the points left over. Setup has to come first, since Play works from the indexes,
 * steps and goal that it stores.
 */
#include "pages/arena/LimitedPvpDirectionWinningPoints.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpLook.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"

DESCRIPTION_OF(LimitedPvpDirectionWinningPoints::TweenChangeImageElement, tweenIndex, changeTargetObject)
DESCRIPTION_OF(LimitedPvpDirectionWinningPoints::TweenRankChangeElement, rectElements, imageElements)
COMPONENT_FIELDS(LimitedPvpDirectionWinningPoints, go_Gauges, txt_GetWinPoint, txt_NextClassPoint,
                 txt_NextClassPointLabel, go_NextClassPointBase, img_Belt, img_BeltEffect, belt_color, rankTweenName,
                 tweenRankChangeElement, go_Base, initTweenName)

namespace {

void Aim(TweenGroup& group, const auto& elements) {
  for (const auto& element : elements) {
    // A negative index becomes huge as size_t, so the range check below drops it along with those
    // past the end.
    const auto tween = size_t(element.tweenIndex);
    if (tween >= group.tweenArray.size() || !element.changeTargetObject) continue;
    group.tweenArray[tween].targetObject = &element.changeTargetObject->Object();
  }
}

void TintBelt(const engine::Ref<engine::Image>& image, engine::Color color) {
  if (!image) return;
  // The picture keeps its own alpha; the list gives the colour alone.
  color.a = image->GetColor().a;
  image->SetColor(color);
}

} // namespace

void LimitedPvpDirectionWinningPoints::Setup(const Gain& gain, const RankUps& rankups) {
  // Without steps nothing is set and both class indexes stay as they were, at -1 on a new object,
  // so the loop in Play has nothing to climb.
  if (rankups.empty()) return;
  rankups_ = rankups;
  beforeRankIndex_ = int32_t(gain.beforeRank) - 1;
  nowRankIndex_ = int32_t(gain.nowRank) - 1;
  isChangePhase_ = gain.isChangePhase;
  for (const auto& step : rankups) totalRate += float(step.pt);
  SetupMarker(gain.nowRank, rankups, gain.beforeRank);
  const float start = beforeRate + (gain.isChangePhase ? 0 : float(gain.beforePoint));
  for (const auto& gauge : {img_BeforeGauge, img_Gauge}) gauge->SetFillAmount(ShareOf(start));
  // With beforeRate 100, beforePoint 30 and point 90, the gauge starts at 130 and its goal is 220.
  // When the phase changes, both stay at the mark of the old class.
  goal_ = ShareOf(start + (gain.isChangePhase ? 0 : float(gain.point)));
  ShowClass(gain.beforeRank);

  SetNumber(txt_GetWinPoint, gain.point);
  SetText(txt_NextClassPoint, gain.nextClassPoint < 1 ? Words("limited_pvp_direction_winning_points", 1)
                                                      : std::to_string(gain.nextClassPoint - gain.nowClassPoint));
  SetText(txt_NextClassPointLabel, Words("limited_pvp_phase_label", gain.isChangePhase ? 2 : 1,
                                         LimitedPvpLook::PhaseText(gain.phase + (gain.isChangePhase ? 0 : 1))));
  Show(go_NextClassPointBase, !LimitedPvp().IsFinalPhase(gain.phase));
}

// The page's text begins with class D.
void LimitedPvpDirectionWinningPoints::ShowClass(EventLimitedPvpRank rank) {
  if (rank <= EventLimitedPvpRank::D) return;
  const auto index = size_t(rank) - 1;
  TweenGroup* motion = TweenGroup::Find(go_Base.Get(), initTweenName);
  if (motion && index < tweenRankChangeElement.size()) {
    Aim(*motion, tweenRankChangeElement[index].rectElements);
    Aim(*motion, tweenRankChangeElement[index].imageElements);
  }
  if (index >= belt_color.size()) return;
  TintBelt(img_Belt, belt_color[index]);
  TintBelt(img_BeltEffect, belt_color[index]);
}

engine::Task<> LimitedPvpDirectionWinningPoints::Play() {
  co_await PlayToEnd(TweenGroup::Find(go_Base.Get(), initTweenName));
  // From index 0 to 2, the first pass seeks class value 2 and plays rankTweenName[1], the second
  // seeks 3 and plays [2]. Adding pt first makes the gauge stop at the mark of a class before that
  // class has its motion.
  for (; beforeRankIndex_ < nowRankIndex_; beforeRankIndex_++) {
    const auto next = size_t(beforeRankIndex_ + 1);
    const auto step = std::ranges::find(rankups_, EventLimitedPvpRank(next + 1), &RankUps::value_type::rank);
    if (step == rankups_.end()) break;
    beforeRate += float(step->pt);
    co_await MoveGauge(ShareOf(beforeRate));
    if (next < rankTweenName.size()) co_await PlayToEnd(TweenGroup::Find(go_Base.Get(), rankTweenName[next]));
  }
  if (!isChangePhase_ && goal_ > ShareOf(beforeRate)) co_await MoveGauge(goal_);
}

engine::Task<> LimitedPvpDirectionWinningPoints::MoveGauge(float share) {
  TweenGroup* motion = TweenGroup::Find(go_Gauges.Get(), "Move");
  if (!motion || motion->tweenArray.empty()) co_return;
  // Starts from the present fill, so that one move joins the next without a jump.
  motion->tweenArray[0].from = {img_Gauge->FillAmount(), 0, 0, 0};
  motion->tweenArray[0].to = {share, 0, 0, 0};
  co_await PlayToEnd(motion);
}
