/*
 * Fills one row in the list of ways to an item and keeps its countdown going. ShowRoute clears the
 * row, picks the click event by the kind of place and lets ShowStory, ShowCoop or ShowShop fill in
 * the rest; a lock comes last. The row holds only a pointer to its route, so the routes must stay
 * where they are for as long as the row shows one. OnFrame counts down by that same route and
 * locks the row once its time is over.
 */
#include "pages/items/AcquisitionRouteListItem.h"

#include <cmath>

#include "cards/CardManager.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "pages/items/AcquisitionRoute.h"
#include "records/player/Story.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(AcquisitionRouteListItem, btn_Base, img_Character, img_Place, go_CommonIcon, go_HardQuest, txt_Num,
                 txt_Title, txt_Type, cmp_ClearStar, swi_Star, cmp_Stamina, txt_Stamina, cmp_PlayCount, cmp_TotalPower,
                 txt_TotalPower, cmp_Schedule, cmp_Lock, txt_LockCond)

void AcquisitionRouteListItem::ShowRoute(const AcquisitionRoute& route) {
  route_ = &route;
  // The row may have shown another route before, so whatever the branches below don't show must be
  // put away first.
  for (const auto& part : {cmp_ClearStar, cmp_Stamina, cmp_TotalPower, cmp_Lock, go_HardQuest}) Hide(part);
  Hide(cmp_PlayCount);
  Hide(cmp_Schedule);
  for (const auto& picture : {img_Character, img_Place}) LoadSupportUtility::ShowNothing(picture.Get());
  Show(go_CommonIcon);
  Hide(txt_Num);
  const ItemLookup& place = route_->itemLookup;
  SetText(txt_Type, Words("content_name", place.contentType));
  // The row's index travels as the event's id, and the page finds the route again by it.
  btn_Base->clickEventID = nowIndex;
  if (route_->isStory()) {
    btn_Base->clickEventName = "ToStoryDetail";
    ShowStory(place.contentid, place.contentType == ContentType::StoryGrow);
  } else if (place.contentType == ContentType::Coop) {
    btn_Base->clickEventName = "ToCoopStoryDetail";
    ShowCoop(place.contentid);
  } else {
    btn_Base->clickEventName = "ToShop";
    ShowShop(place.contentid);
  }
  // Comes after the branches, since ShowLock clears the click event that they set. An empty reason
  // locks the row as well.
  if (const auto reason = route_->Lock()) ShowLock(*reason);
}

void AcquisitionRouteListItem::ShowStory(int32_t storyId, bool isGrow) {
  const auto story = StoryContainer::Find(storyId);
  if (!story) return;
  const bool isHard = StoryId::IsStoryHard(storyId) || StoryId::IsEventHard(storyId);
  Show(txt_Num, !isGrow);
  SetText(txt_Num, isGrow ? "" : QuestUtility::GetQuestChapterName(storyId));
  SetText(txt_Title, isGrow ? Words("story_chapter_name", 3, story->main) : story->main);
  // A locked story keeps the common icon and doesn't tell that it is hard.
  if (!route_->Lock()) {
    Show(go_HardQuest, isHard);
    ShowPlace(*story);
  }

  const auto played = StoryManager::GetStory(storyId);
  Show(cmp_ClearStar);
  for (size_t i = 0; i < swi_Star.size(); i++) {
    // Bit i belongs to star i: a flag of 5 lights the first and the third. Without a record of the
    // story all stars are off.
    if (swi_Star[i]) swi_Star[i]->SetOn(played && (played->subgoal_flag >> i & 1) != 0);
  }
  Show(cmp_Stamina, !isGrow);
  SetNumber(txt_Stamina, StoryUtility::GetUseStamina(*story));
  // Only growth stories and hard ones show a play count. That of growth stories is asked for
  // without the last two digits of the id, so 120301 and 120302 share one.
  if (!isGrow && !StoryUtility::IsHard(storyId)) return;
  const auto [left, most] = isGrow ? StoryManager::GetStoryGrowPlayCount(storyId / 100)
                                   : StoryManager::GetStoryPlayCount(LimitedPointType::StoryHardModePlay, storyId);
  Show(cmp_PlayCount);
  SetText(cmp_PlayCount, engine::Format(left < 1 ? "<color=#FF0060>{0}</color>/{1}" : "{0}/{1}", left, most));
}

void AcquisitionRouteListItem::ShowPlace(const StoryRow& story) {
  // The common icon stays until ShowPicture calls this, so the place isn't left empty before that.
  const engine::Callback<void()> hideIcon{this, [this] { Hide(go_CommonIcon); }};
  std::shared_ptr<ICardInfo> card;
  if (story.imageid > 0 && CardManager::instance()->GetCard(story.imageid, card)) {
    ShowPicture(img_Character, LoadSupportUtility::GetCardAlphaImageAssetPath(story.imageid), hideIcon);
  } else {
    const int32_t place = QuestUtility::GetBookImageId(StoryId::BookId(story.key));
    ShowPicture(img_Place, LoadSupportUtility::GetQuestThumbnailAssetPath(place), hideIcon);
  }
}

void AcquisitionRouteListItem::ShowCoop(int32_t coopId) {
  const auto coop = CoopContainer::Find(coopId);
  if (!coop) return;
  SetText(txt_Title, coop->name);
  Show(cmp_TotalPower);
  SetNumber(txt_TotalPower, CoopContainerItemEx::GetNeedPower(coop, 0));
  // OnFrame counts only while this part is active, so ShowRemainingTime finds at least one period
  // to take from the front.
  Show(cmp_Schedule, route_->schedule && !route_->schedule->schedule.empty());
}

void AcquisitionRouteListItem::ShowShop(int32_t shopId) {
  const auto shop = ShopContainer::Find(shopId);
  SetText(txt_Title, shop ? shop->shopName : "");
}

void AcquisitionRouteListItem::ShowLock(const std::string& reason) {
  btn_Base->clickEventName.clear();
  Show(cmp_Lock);
  SetText(txt_LockCond, reason);
}

// How long a co-op quest is open, or when it opens.

void AcquisitionRouteListItem::OnFrame() {
  if (cmp_Schedule->Object().IsActive() && route_ && route_->schedule) ShowRemainingTime();
}

void AcquisitionRouteListItem::ShowRemainingTime() {
  const cache::ScheduleSimple& schedule = route_->schedule->schedule.front();
  const bool isOpen = ScheduleSimpleEx::IsOpen(schedule);
  // A period still ahead counts down to its opening, unless it is an additional one. Hiding the
  // schedule also ends the calls from OnFrame.
  if (!isOpen && (ScheduleSimpleEx::IsAdditional(schedule) || !ScheduleSimpleEx::Available(schedule))) {
    Hide(cmp_Schedule);
    return ShowLock(Words("event_deadline_caution", 0));
  }
  engine::TimeSpan left;
  SvTime::RemainReal(isOpen ? schedule.close_time : schedule.open_time, left);
  const std::pair<double, int32_t> parts[] = {
      {left.TotalDays(), 1}, {left.TotalHours(), 2}, {left.TotalMinutes(), 3}, {std::ceil(left.TotalSeconds()), 4}};
  std::string text = Words("acquisition_route_schedule", 3);
  // Takes the largest unit of which there is at least one, cut to a whole number: 30 hours are
  // 1.25 days and show 1 of unit 1, while 90 minutes show 1 of unit 2. Seconds were rounded up, so
  // 0.3 still shows 1. When nothing is left, only the leading words stand there.
  const auto part = std::ranges::find_if(parts, [](const auto& length) { return length.first >= 1; });
  if (part != std::end(parts)) text += Words("acquisition_route_schedule_time", part->second, int32_t(part->first));
  SetText(cmp_Schedule, text);
}
