/*
 * Pages through campaigns in a row of icons, with two sets for the same places, so that one page
 * can fade in while the last fades out. SetupMultiContent makes the icons, collects the campaigns
 * and shows the first page at once; after that OnFrame turns the page at each interval if there
 * are at least two. Between calls of UpdateIcons, set_ and page_ tell what comes next, not what is
 * on view. The main story campaign has an icon of its own, apart from the pages.
 */
#include "shared/icons/CampaignIconController.h"

#include <algorithm>
#include <utility>

#include "core/objects/TemplateLinker.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/missions/MissionManager.h"
#include "game/missions/StoryCampaigns.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/CampaignIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CampaignIconController, lnk_CampaignIcons, lnk_CampaignIcons2, btn_Campaigns, isMainQuestCampaign,
                 go_MainStoryCampaignIcon, btn_MainStoryCampaignIcon, go_MainStoryCampaignLevel,
                 txt_MainStoryCampaignLevel, txt_MainStoryCampaignDay, go_MainStoryPurchaseFrame)

void CampaignIconController::MakeIcons() {
  const std::array linkers{&lnk_CampaignIcons, &lnk_CampaignIcons2};
  for (size_t set = 0; set < linkers.size(); set++) {
    icons_[set].clear();
    for (const auto& linker : *linkers[set]) {
      engine::SceneObject* made = linker ? linker->instantiatedObject() : nullptr;
      // A linker without an icon still adds a null, so that an index means the same place in both
      // sets.
      icons_[set].push_back(made ? made->Get<CampaignIcon>() : nullptr);
    }
  }
  // UpdateIcons runs over the size of the first set and uses the same index in the second, which
  // therefore must be as long. Places that it lacks become null.
  icons_[1].resize(icons_[0].size());
  page_ = set_ = 0;
}

size_t CampaignIconController::PageCount() const {
  // At least 1, as a row without icons would otherwise divide by zero.
  const size_t places = std::max<size_t>(icons_[0].size(), 1);
  // Rounded up, so a last page that isn't full counts too: 5 campaigns in 2 places give (5 + 1) /
  // 2 = 3 pages.
  return (campaigns_.size() + places - 1) / places;
}

void CampaignIconController::SetupMultiContent(std::span<const Check> checks, bool isDrawMainStoryCampaign) {
  SetEmpty();
  isDrawMainStoryCampaign_ = isDrawMainStoryCampaign;
  checks_.assign(checks.begin(), checks.end());
  campaigns_ = CampaignManager::GetCampaignList(checks);
  // Taken out before the pages are counted, so that these campaigns don't leave gaps in the row.
  std::erase_if(campaigns_, [](const CampaignManager::CampaignData& campaign) {
    return campaign.eventType == ZunEventType::None || campaign.eventType == ZunEventType::DropStoryEventPoint;
  });
  for (const auto& button : btn_Campaigns) {
    // Off for now; UpdateIcons below turns on those that have a campaign in their place.
    SetUsable(button, false);
    ::Show(button, PageCount() > 0);
  }
  // The interval starts here, which gives the first page its full time.
  turned_ = engine::Clock::Current().RealTime();
  UpdateIcons(true);
  const bool hasMainQuest = std::ranges::count(checks, ContentType::StoryMainQuest, &Check::content_type) > 0;
  UpdateMainStoryCampaignIcon(hasMainQuest && isDrawMainStoryCampaign, 0, 0);
}

void CampaignIconController::SetEmpty() {
  // This also sets page_ and set_ back to 0, so a page of the old list can't reach past the end of
  // the new one.
  MakeIcons();
  checks_.clear();
  campaigns_.clear();
  for (const Icons& icons : icons_) {
    for (const auto& icon : icons) Hide(icon);
  }
  UpdateMainStoryCampaignIcon(false, 0, 0);
}

void CampaignIconController::UpdateEventList() const {
  CampaignManager& manager = *CampaignManager::instance();
  manager.ClearCampaignInfoList();
  for (const Check& check : checks_) {
    manager.UpdateEventList(check.content_type, check.is_hard, check.bookid, check.series_id, false);
  }
}

void CampaignIconController::ShowAt(const engine::Ref<engine::SceneObject>& place,
                                    const engine::Ref<CampaignIconController>& icon, const Check& check,
                                    bool countsPurchases) {
  const bool isRunning = CampaignManager::IsCampaign(check.content_type, check.is_hard, check.bookid, countsPurchases);
  ::Show(place, isRunning);
  // When nothing runs the icon keeps what it had, since its place is hidden anyway.
  if (isRunning && icon) icon->Setup(check, false);
}

void CampaignIconController::OnFrame() {
  const double now = engine::Clock::Current().RealTime();
  if (PageCount() < 2 || now - turned_ < OutGameSettings::Current().uiSettings.campaignIconIntervalTime) return;
  turned_ = now;
  UpdateIcons(false);
}

void CampaignIconController::UpdateIcons(bool isImmediate) {
  const size_t places = icons_[0].size();
  for (size_t i = 0; i < places; i++) {
    // On page 1 with 3 places the last icon gets entry 5. With 5 campaigns, 0 to 4, that is past
    // the end, so the icon is hidden and its button turned off.
    const size_t entry = page_ * places + i;
    const bool isThere = entry < campaigns_.size();
    if (i < btn_Campaigns.size()) SetUsable(btn_Campaigns[i], isThere);
    if (const auto& coming = icons_[set_][i]) {
      ::Show(coming, isThere);
      if (isThere) {
        // The first info stands for the whole campaign, so a campaign must come with at least one.
        coming->SetParam(campaigns_[entry].infos.front()->event_topid);
        coming->Load();
      }
      coming->PlayFadeInAnime(isImmediate);
    }
    if (const auto& going = icons_[1 - set_][i]) going->PlayFadeOutAnime(isImmediate);
  }
  // Swapped after use, so that the set now fading in is the one that fades out next time.
  set_ = 1 - set_;
  // With 3 pages this runs 0, 1, 2 and 0 again; with one page or none it stays 0.
  page_ = page_ + 1 < PageCount() ? page_ + 1 : 0;
}

void CampaignIconController::UpdateMainStoryCampaignIcon(bool isShown, int32_t bookid, int32_t series_id) {
  if (!isMainQuestCampaign || !MissionManager::isValid() || !HomeManager::isValid()) return;
  const MissionManager& missions = *MissionManager::instance();
  const MissionManager::MainStoryCampaign campaign = missions.GetMainStoryCampaignPointTotalMissionData();
  const int32_t topId = campaign.eventTopId;
  // A negative id or step hides the icon just as isShown does.
  if (!isShown || topId < 0 || campaign.step < 0) return Hide(go_MainStoryCampaignIcon);
  const auto& events = HomeManager::instance()->eventDatas;
  const auto event = std::ranges::find_if(
      events, [topId](const auto& data) { return data.eventTopInfo && data.eventTopInfo->event_topid == topId; });
  if (event == events.end()) return;
  // A series id other than 0 decides the large id; the middle one below still comes from bookid.
  const int32_t large = series_id != 0 ? StoryId::LargeIdForSeriesId(series_id) : StoryId::LargeIdForBookId(bookid);
  const auto& points = event->eventTopInfo->drop_story_event_points;
  const auto held = std::ranges::find_if(points, [&](const auto& point) {
    // Where NamesItsStories is false the story type alone decides, and neither book nor series is
    // looked at.
    if (!StoryCampaigns::NamesItsStories(point)) return point.story_type == StoryType::MainQuest;
    return StoryCampaigns::HoldsFor(point, StoryType::MainQuest, large, StoryId::MiddleIdForBookId(bookid));
  });
  if (held == points.end()) return;
  // For all stories it counts the rewards that wait, for one book the step that the player has reached.
  const bool isForAll = held->story_type == StoryType::MainQuest;
  const int32_t level = isForAll ? missions.GetPointTotalClearCount(topId) : campaign.step;
  ::Show(go_MainStoryCampaignIcon, isDrawMainStoryCampaign_);
  if (isForAll) ::Show(go_MainStoryCampaignLevel, isDrawMainStoryCampaign_ && level > 0);
  SetNumber(txt_MainStoryCampaignLevel, level);
  engine::TimeSpan remain;
  SvTime::Remain(campaign.schedule->end_time, remain);
  SetText(txt_MainStoryCampaignDay, TimeSpanEx::RemainText(remain));
  btn_MainStoryCampaignIcon->clickEventName = "StoryCampaignBanner";
  // The click carries the event's id, so it is set anew whenever the icon is filled.
  btn_MainStoryCampaignIcon->clickEventID = topId;
  ::Show(go_MainStoryPurchaseFrame, CampaignManager::IsUnlockMainStoryCampaignPurchaseSlot(topId));
}
