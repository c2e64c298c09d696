/*
 * Fills the board of a point event from the list of its steps: names and dates, the purchase, the
 * progress bar and the card whose pieces can be won. Draw() finds the event through the first
 * step, so the steps must belong to one event, and they must stand in rising order of num_max.
 * ProgressOf() turns them into plain numbers without touching a widget, and DrawProgress() shows
 * these. DrawLimitBreakItem() searches the rewards and hands the card id to DrawCard(). Between
 * draws the board remembers the full width of the bar.
 */
#include "pages/missions/PointTotalBoard.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "cards/CardManager.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/missions/CampaignManager.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

DESCRIPTION_OF(LimitBreakIconData, iconBase, itemIcon, haveNum, haveStatus, getCharaButton, charaDetailButton)
DESCRIPTION_OF(PointTotalBoard, go_PointTotalMissionList, lst_PointTotalMissionList, txt_PointTotalMissionPointName,
               txt_PointTotalMissionSchedule, txt_PointTotalMissionAcceptanceSchedule, txt_PointTotalMissionRank,
               txt_PointTotalMissionPoint, img_PointTotalMissionBar, go_PointTotalMissionNum,
               go_PointTotalMissionComplete, btn_ChangePointTotalMissionContent, btn_GetPointTotalMissionItemsBtn,
               go_GetPointTotalMissionItemsBtnOverlay, go_LockPurchasePointTotalMission,
               go_LockPurchasePointTotalMissionMessage, txt_PointTotalMissionUnlockItem,
               txt_ReleasePurchasePointTotalMissionSchedule, btn_PointTotalMissionBanner, img_PointTotalMissionBanner,
               go_LimitBreakChara, img_LimitBreakChara, limitBreakItemIcon)

namespace {

// Clear counts too: the step is done although its reward isn't taken yet.
bool IsReached(const MissionManager::Mission& step) {
  return step->state == MissionState::Clear || step->state == MissionState::Received;
}

} // namespace

float PointTotalBoard::Progress::share() const {
  if (isComplete) return 1;
  // amount can exceed span once the last step is passed, hence the clamp. A span of 0, as in the
  // Progress of an empty list, gives an empty bar.
  return span > 0 ? std::clamp(float(double(amount) / double(span)), 0.0f, 1.0f) : 0;
}

PointTotalBoard::Progress PointTotalBoard::ProgressOf(const Missions& steps) {
  Progress progress;
  if (steps.empty()) return progress;
  // The search runs from the back, so the furthest reached step decides, even if one before it
  // isn't reached. If that is the second of five, rend() - last is 2; if there is none, last is
  // rend() and the result is 0.
  const auto last = std::find_if(steps.rbegin(), steps.rend(), IsReached);
  const auto reached = size_t(steps.rend() - last);
  // reached is also the index of the next step, until all are reached; then the last one stays the
  // target. With steps at 100, 200 and 300, two of them reached and 250 points, before is 200,
  // amount 50 and span 100.
  const size_t next = std::min(reached, steps.size() - 1);
  const int64_t before = next > 0 ? steps[next - 1]->num_max : 0;
  progress.reached = int32_t(reached);
  progress.amount = std::max<int64_t>(steps[next]->num - before, 0);
  progress.span = steps[next]->num_max - before;
  progress.isComplete = reached == steps.size() && steps.back()->state == MissionState::Received;
  return progress;
}

void PointTotalBoard::Draw(const Missions& steps) {
  // Without steps the board keeps what it showed last. The functions below rely on this check when
  // they call front().
  if (steps.empty()) return;
  const auto top = MissionManager::GetEventTopCacheInfo(steps.front()->missionid);
  // An event that isn't found leaves its texts and the purchase as they were; progress and card
  // are drawn all the same.
  if (top) DrawEvent(*top);
  DrawProgress(steps);
  DrawLimitBreakItem(steps);
}

void PointTotalBoard::DrawEvent(const proto::EventTopCacheInfo& top) {
  // This term starts with the main schedule but ends with the event's other one, so the two are
  // joined in a copy.
  cache::ScheduleSimple acceptance = top.main_schedule;
  acceptance.end_time = top.schedule.end_time;
  SetText(txt_PointTotalMissionSchedule,
          Words("mission", 32, ScheduleSimpleEx::GetTermString(top.main_schedule, false)));
  SetText(txt_PointTotalMissionAcceptanceSchedule,
          Words("mission", 33, ScheduleSimpleEx::GetTermString(acceptance, false)));
  // Such events take their name from the text table instead of their own record.
  const bool isOfStories = CampaignManager::IsSetDropStoryPointEvent(top.event_topid);
  SetText(txt_PointTotalMissionPointName,
          Words("mission", 35, isOfStories ? Words("campaign_new_story_event_point", 1) : top.name));
  SetText(txt_ReleasePurchasePointTotalMissionSchedule,
          Words("mission", 34, ScheduleSimpleEx::GetLimitTermString(top.main_schedule, false)));
  DrawPurchase(top);
}

void PointTotalBoard::DrawPurchase(const proto::EventTopCacheInfo& top) {
  const bool isOpen = CampaignManager::IsUnlockMainStoryCampaignPurchaseSlot(top.event_topid);
  SetText(txt_PointTotalMissionUnlockItem,
          isOpen ? "" : Words("mission", 36, CampaignManager::GetUnlockPurchaseItemName(top.event_topid)));
  Show(go_LockPurchasePointTotalMission, !isOpen);
  Show(go_LockPurchasePointTotalMissionMessage, !isOpen);
  // The banner's visibility follows the main schedule, not the purchase: after buying it can still
  // be seen, but it can't be pressed and shows the picture for id 0.
  Show(btn_PointTotalMissionBanner, ScheduleSimpleEx::Available(top.main_schedule));
  SetUsable(btn_PointTotalMissionBanner, !isOpen);
  constexpr int32_t ofWhatIsBought = 0;
  ShowPicture(img_PointTotalMissionBanner,
              LoadSupportUtility::GetEventPointMissionButtonBannerAssetPath(isOpen ? ofWhatIsBought : top.event_topid));
}

void PointTotalBoard::DrawProgress(const Missions& steps) {
  const Progress progress = ProgressOf(steps);
  if (btn_ChangePointTotalMissionContent) {
    btn_ChangePointTotalMissionContent->clickEventID = steps.front()->missionid;
  }
  Show(go_PointTotalMissionNum, !progress.isComplete);
  Show(go_PointTotalMissionComplete, progress.isComplete);
  SetNumber(txt_PointTotalMissionRank, progress.reached);
  SetText(txt_PointTotalMissionPoint, Words("point_total_mission_point", 1, progress.amount, progress.span));
  if (!img_PointTotalMissionBar) return;
  const engine::Vector2 size = img_PointTotalMissionBar->SizeDelta();
  // SetSizeDelta() below overwrites the width, so the full one is read only at the first draw.
  // Read anew each time, a bar of 200 at half would shrink to 100 and then to 50. A negative value
  // means it isn't measured yet.
  if (barWidth_ < 0) barWidth_ = size.x;
  img_PointTotalMissionBar->SetSizeDelta({barWidth_ * progress.share(), size.y});
}

void PointTotalBoard::DrawLimitBreakItem(const Missions& steps) {
  const int32_t wanted = ItemManager::GetLimitBreakItemID();
  const cache::RewardSimple* piece = nullptr;
  for (const auto& step : steps) {
    for (const cache::RewardSimple& reward : step->rewards) {
      // The first match in the order of the steps wins. The pointer leads into that step's own
      // rewards, so it is good only while the mission lives.
      if (!piece && reward.type == RewardType::Item && reward.id == wanted) piece = &reward;
    }
  }
  Show(go_LimitBreakChara, piece != nullptr);
  Show(limitBreakItemIcon.iconBase, piece != nullptr);
  if (!piece) return;
  if (limitBreakItemIcon.itemIcon) limitBreakItemIcon.itemIcon->SetRewardIcon(*piece);
  // param1 of this item is the id of the card it belongs to, so the count is asked for that card's
  // pieces.
  SetNumber(limitBreakItemIcon.haveNum, ItemManager::GetHaveNum(piece->id, piece->param1));
  DrawCard(piece->param1);
}

void PointTotalBoard::DrawCard(int32_t cardId) {
  const auto battle = CardId::IsBattle(cardId) ? BattleCardContainer::Find(cardId) : nullptr;
  const auto assist = CardId::IsAssist(cardId) ? AssistCardContainer::Find(cardId) : nullptr;
  // An id of neither kind, or one without a row, leaves the picture as it was; the state and the
  // buttons below are still set.
  if (img_LimitBreakChara && (battle || assist)) {
    const int32_t image = battle ? battle->imageid : assist->imageid;
    LoadSupportUtility::LoadTexture(img_LimitBreakChara->Object().GetOrAdd<SingleAssetLoader>(), *img_LimitBreakChara,
                                    LoadSupportUtility::GetCardBustImageAssetPath(image, false, Rarity::None), true);
  }
  // The values choose the text for haveStatus, so they start at 1 and their order must match the
  // text table.
  enum State { Nobody = 1, ToGet, Had };
  std::shared_ptr<ICardInfo> card;
  const bool isKnown = CardManager::instance()->GetCard(cardId, card);
  // Having the card goes before its being available. isKnown stands first in both tests, so card
  // is used only when it was found.
  const State state = isKnown && card->isHave() ? Had : isKnown && card->Available() ? ToGet : Nobody;
  SetText(limitBreakItemIcon.haveStatus, Words("event_limitbreak_state", state));
  if (limitBreakItemIcon.getCharaButton) limitBreakItemIcon.getCharaButton->SetOn(state == ToGet);
  if (!limitBreakItemIcon.charaDetailButton) return;
  // Only ToGet has an event of its own; Nobody and Had share the other.
  limitBreakItemIcon.charaDetailButton->clickEventName = state == ToGet ? "ToGetCharaDetail" : "ToCharaDetail";
  limitBreakItemIcon.charaDetailButton->clickEventID = cardId;
}
