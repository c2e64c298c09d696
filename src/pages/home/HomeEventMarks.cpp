/*
 * Shows or hides home's marks for timed content and fills in their counts, remaining times and
 * click targets. UpdateAll refreshes the campaign list first and then runs the sections one after
 * another. Each section asks a manager for its data and needs no result from another. The sections
 * for points, panels and shops hide their root mark and return early when there is nothing to
 * show, so their other widgets keep old contents unseen by the code. The methods are const because
 * they change the widgets behind the refs, not the refs.
 */
#include "pages/home/HomeEventMarks.h"

#include <algorithm>

#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/missions/CampaignManager.h"
#include "game/missions/MissionManager.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

// These names match the fields in the header one for one. Keep both in step when a field is added
// or renamed.
DESCRIPTION_OF(HomeEventMarks, go_Campain, go_MainCampaignLabel, go_GrowCampaignLabel, go_CoopCampaignLabel,
               go_EventCampaignLabel, go_MainStoryCampaignIcon, go_MainStoryCampaignLevel, go_MainStoryPurchaseFrame,
               btn_MainStoryCampaignIcon, txt_MainStoryCampaignLevel, txt_MainStoryCampaignDay, go_PanelMissionIcon,
               go_PanelMissionBadge, btn_PanelMissionIcon, txt_PanelMissionBadgeNum, go_EventCarnivalsButtonBase,
               swt_EventCarnivalsButtons, txt_EventCarnivalsPoint, txt_EventCarnivalsDay, txt_EventCarnivalsScoutPoint,
               txt_EventCarnivalsScoutDay, go_HomeGachaIconTop, img_HomeGachaIcon)

void HomeEventMarks::UpdateAll() const {
  CampaignManager& campaigns = *CampaignManager::instance();
  // The refresh has to come before campaignInfos() is read below, or the mark would follow the
  // former list.
  campaigns.UpdateEventList(ContentType::Home, false, 0, 0, true);
  Show(go_Campain, !campaigns.campaignInfos().empty());
  UpdateQuestCampaignLabels();
  UpdateMainStoryCampaignIcon();
  UpdatePanelMissionIcon();
  UpdateEventCarnivals();
  UpdateGachaIcon();
}

// Quests

void HomeEventMarks::UpdateQuestCampaignLabels() const {
  using enum ContentType;
  // A label with this check stays hidden while its tutorial lock holds, even if a campaign runs.
  // The main quest's label has no such check.
  const auto isOpen = [](TutorialType lesson) { return !TutorialManager::IsContentLock(lesson); };
  // Held as a pointer to a function, so default arguments would not apply and every call spells
  // out all four. An overload of IsCampaign would make this line ambiguous.
  const auto isCampaign = &CampaignManager::IsCampaign;
  // One label answers for both values of the second argument; the other three labels ask with
  // false alone.
  Show(go_MainCampaignLabel, isCampaign(StoryMainQuest, false, 0, true) || isCampaign(StoryMainQuest, true, 0, true));
  Show(go_GrowCampaignLabel, isCampaign(StoryGrow, false, 0, false) && isOpen(TutorialType::StoryGrow));
  Show(go_CoopCampaignLabel, isCampaign(Coop, false, 0, true) && isOpen(TutorialType::Coop));
  Show(go_EventCampaignLabel, isCampaign(StoryEvent, false, 0, true) && isOpen(TutorialType::Event));
}

bool HomeEventMarks::isActiveQuestCampaignLabels() const {
  // Reads back what the last update put on the widgets instead of asking the managers again, so
  // the answer is only as fresh as that update. A label the page left out counts as inactive.
  const Mark* labels[] = {&go_MainCampaignLabel, &go_GrowCampaignLabel, &go_CoopCampaignLabel, &go_EventCampaignLabel};
  return std::ranges::any_of(labels, [](const Mark* label) { return *label && (*label)->IsActiveSelf(); });
}

// Points and panels

void HomeEventMarks::UpdateMainStoryCampaignIcon() const {
  const MissionManager& missions = *MissionManager::instance();
  const auto campaign = missions.GetMainStoryCampaignPointTotalMissionData();
  const int32_t id = campaign.eventTopId;
  Show(go_MainStoryCampaignIcon, id >= 0 && campaign.schedule);
  // The schedule is dereferenced below, so nothing may go on without it. An id of 0 is still
  // valid: 0 with a schedule shows the icon, -1 hides it.
  if (id < 0 || !campaign.schedule) return;
  const int32_t cleared = missions.GetPointTotalClearCount(id);
  Show(go_MainStoryCampaignLevel, cleared > 0);
  SetNumber(txt_MainStoryCampaignLevel, cleared);
  engine::TimeSpan remain{};
  SvTime::Remain(campaign.schedule->end_time, remain);
  SetText(txt_MainStoryCampaignDay, TimeSpanEx::RemainText(remain));
  Show(go_MainStoryPurchaseFrame, CampaignManager::IsUnlockMainStoryCampaignPurchaseSlot(id));

  // Whatever is added after this line is skipped on a page without the button, so updates of other
  // widgets belong above it.
  if (!btn_MainStoryCampaignIcon) return;
  btn_MainStoryCampaignIcon->clickEventName = "StoryCampaignBanner";
  btn_MainStoryCampaignIcon->clickEventID = id;
}

void HomeEventMarks::UpdatePanelMissionIcon() const {
  const auto panels = MissionManager::instance()->GetPanelMissionData();
  Show(go_PanelMissionIcon, panels.hasPanel);
  if (!panels.hasPanel) return;
  if (btn_PanelMissionIcon) {
    btn_PanelMissionIcon->clickEventName = "ToMission";
    // This id joins the event and the mission category, while the main story button carries the
    // bare event id.
    btn_PanelMissionIcon->clickEventID =
        MissionManager::MakePageEventID(panels.eventTopId, MissionCategory::EventPointTotal);
  }
  Show(go_PanelMissionBadge, panels.clearCount > 0);
  SetNumber(txt_PanelMissionBadgeNum, panels.clearCount);
}

// Shops of events

void HomeEventMarks::UpdateEventCarnivals() const {
  HomeManager& home = *HomeManager::instance();
  home.UpdateEventCarnivalsList();
  Show(go_EventCarnivalsButtonBase, !home.eventCarnivalsDatas.empty());
  // front() on an empty list is undefined, so this return has to stay ahead of it. The first entry
  // alone supplies the money, the shop type and the event id.
  if (home.eventCarnivalsDatas.empty()) return;
  const auto& top = *home.eventCarnivalsDatas.front().eventTopInfo;
  const int64_t money = UserManager::instance()->GetMoney(RewardType::MoneyEventCarnival, top.event_topid);
  const std::string rest = TimeSpanEx::RemainText(home.GetEventCarnivalsRemainingTime());
  // Both sets of texts get the same values, so it doesn't matter here which of them the switcher
  // brings up.
  for (const auto& text : {txt_EventCarnivalsPoint, txt_EventCarnivalsScoutPoint}) SetNumber(text, money);
  for (const auto& text : {txt_EventCarnivalsDay, txt_EventCarnivalsScoutDay}) SetText(text, rest);
  // The first carnival entry decides: a shop gives index 0, any other type gives 1.
  const bool isShop = top.event_carnivals[0].event_type == ZunEventType::EventCarnivalShop;
  if (swt_EventCarnivalsButtons) swt_EventCarnivalsButtons->SetCurrentIndex(isShop ? 0 : 1);
}

// The gacha

void HomeEventMarks::UpdateGachaIcon() const {
  // Hidden first, so that no earlier picture stays up when no decoration fits or while the new one
  // is on its way. Only the callback at the end shows it again.
  Hide(go_HomeGachaIconTop);
  if (!go_HomeGachaIconTop) return;
  const auto& decorations = GameManager::instance()->menuDecorations;
  // The first match wins. Decorations tied to a badge id or carrying a string parameter are passed
  // over.
  const auto own = std::ranges::find_if(decorations, [](const proto::MenuDecoration& decoration) {
    return decoration.content_type == ContentType::Gacha && decoration.sp_badgeid == 0 &&
           decoration.string_param.empty();
  });
  if (own == decorations.end()) return;
  // The lambda holds its own copy of the ref and not this struct. The mark is also the callback's
  // owner, which is why a missing one returns early above.
  ShowPicture(img_HomeGachaIcon, LoadSupportUtility::GetHomeGachaButtonImageAssetPath(own->param),
              {go_HomeGachaIconTop.Get(), [top = go_HomeGachaIconTop] { Show(top); }});
}
