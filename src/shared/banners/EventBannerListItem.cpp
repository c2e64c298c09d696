/*
 * Fills a home banner from the event at its index in HomeManager's list: picture, schedule text
 * and what a tap sends. The list is read anew at each update, so an item keeps no event of its
 * own. Listed events must have eventTopInfo, which is used unchecked, while eventInfo may be null.
 */
#include "shared/banners/EventBannerListItem.h"

#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/MenuBadges.h"
#include "game/quests/QuestUtility.h"
#include "shared/banners/EventBannerInfo.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(EventBannerListItem, img_EventLogo, img_DisableEventLogo, btn_EventLogo, txt_EventSchedule)

void EventBannerInfo::Needs(engine::TemplateNeeds& needs) {
  needs.On<EventBannerListItem>(*lst_BannerList->settings.itemTemplate);
}

namespace {

// The first match wins: trailer, then a schedule that is available, then the phase of a limited
// PvP event, and a general text for the rest.
std::string ScheduleText(const HomeManager::EventData& data) {
  if (data.isTrailer) return Words("event_deadline_caution", 5);
  if (ScheduleSimpleEx::Available(data.schedule)) return ScheduleSimpleEx::GetTermString(data.schedule, false);
  if (data.eventInfo && data.eventInfo->event_type == ZunEventType::LimitedPvp) {
    // Just the result phase has its own label; the other phases share label 1.
    const bool isResult =
        QuestUtility::GetNowLimitedPvpScheduleType(data.eventTopInfo.get()) == EventLimitedPvpScheduleType::Result;
    return Words("limited_pvp_schedule_label", isResult ? 2 : 1);
  }
  return Words("event_deadline_caution", 4);
}

std::string EventName(const HomeManager::EventData& data) {
  // Also keeps the lines below from reading a null eventInfo.
  if (!data.eventInfo) return "EventBanner";
  if (data.eventInfo->event_type == ZunEventType::DropStoryEventPoint) return "StoryCampaignBanner";
  return data.eventInfo->event_type == ZunEventType::CompetitionBattle ? "ToCompetitionBanner" : "EventBanner";
}

} // namespace

void EventBannerListItem::UpdateItem(int index, int, int) {
  ShowEvent(index);
}

void EventBannerListItem::ShowEvent(int index) {
  const auto& events = HomeManager::instance()->homeBannerEventDatas.list;
  const bool isThere = index >= 0 && index < events.Count();
  // Hidden before the index is checked, so that a reused item shows neither logo of its earlier
  // event, even when its index is past the end.
  for (const auto& logo : {img_EventLogo, img_DisableEventLogo}) Hide(logo); // it comes with its picture
  if (!isThere) return;
  const HomeManager::EventData& data = events.datas[size_t(index)].value;
  const auto& top = *data.eventTopInfo;
  const AssetPath picture = LoadSupportUtility::GetEventTopBigBannerAssetPath(top.home_iconid);
  ShowPicture(img_EventLogo, picture);
  const bool hasStory = !top.stories.empty() || !top.story_republishes.empty();
  // The shade is the same picture laid on top, and needs both a story, new or republished, and
  // shut event quests. An event without stories stays unshaded.
  if (hasStory && MenuBadges::IsShut(ContentType::EventQuest)) ShowPicture(img_DisableEventLogo, picture);
  SetText(txt_EventSchedule, ScheduleText(data));
  btn_EventLogo->clickEventName = EventName(data);
  btn_EventLogo->clickEventID = top.event_topid;
  // Goes by the event's own flag and not by the shade, so a shaded banner can still take a tap.
  SetUsable(btn_EventLogo, data.enable);
}
