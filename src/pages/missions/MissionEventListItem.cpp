/*
 * Fills one row of the list on the left of the mission page. The index alone decides what the row
 * stands for: 0 is the usual missions, then MissionManager tells whether it is a pass or an event.
 * Usual missions and passes show their name as text, an event its banner, and both ways end in
 * ShowCount for the badge.
 */
#include "pages/missions/MissionEventListItem.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/missions/MissionManager.h"
#include "records/player/Items.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(MissionEventListItem, btn_Select, go_Badge, txt_BadgeNum, txt_ContentName, img_EventBanner, cmp_Icons,
                 cmp_BackImages)

namespace {

enum RowIcon : int { Usual, OfEvent, OfCompetition };

int32_t ClearCountOf(const MissionManager& missions, const proto::EventTopCacheInfo* top, int32_t topId) {
  if (EventTopCacheInfoEx::IsEventFloodCoopEvent(top)) return missions.GetEventFloodCoopClearCount(topId);
  return EventTopCacheInfoEx::IsPanelMissionsEvent(top) ? missions.GetPanelMissionClearCount(topId)
                                                        : missions.GetEventClearCount(topId);
}

} // namespace

void MissionEventListItem::UpdateItem(int index, int, int) {
  const MissionManager& missions = *MissionManager::instance();
  // The id of the display, not the row's index: MissionTop::ChangeDisplay compares it with the
  // displayId that is chosen.
  btn_Select->clickEventID = missions.GetDisplayId(index);
  // Banner and icon go back to their defaults first, because the row may have shown another entry
  // before. ShowEvent changes them again where needed.
  Hide(img_EventBanner);
  cmp_Icons->SetCurrentIndex(Usual);
  cmp_BackImages->SetOn(index == missions.displayIndex());
  const int32_t pass = missions.ToMissionPassIndex(index), event = missions.ToEventIndex(index);
  if (index == 0) {
    ShowName(Words("mission", 9), missions.GetNormalClearCount());
  } else if (pass >= 0) {
    const auto info = MissionManager::GetMissionPassCacheInfo(pass);
    // Without the pass's info a fixed name stands in and the count is 0, which hides the badge.
    ShowName(info ? info->pass_name : "デイリーミッションパス", info ? missions.GetMissionPassTotalClearCount() : 0);
  } else if (event >= 0) {
    ShowEvent(event);
  }
}

void MissionEventListItem::ShowName(const std::string& name, int32_t count) {
  LoadSupportUtility::ShowNothing(img_EventBanner.Get());
  for (const auto& text : txt_ContentName) {
    SetText(text, name);
    Show(text);
  }
  ShowCount(count);
}

// Its banner tells the name.
void MissionEventListItem::ShowEvent(int32_t event) {
  const MissionManager& missions = *MissionManager::instance();
  const int32_t topId = missions.GetEventMissionTopID(event);
  const auto top = MissionManager::GetEventTopCacheInfoToTopID(topId);
  if (missions.GetZunEventType(event) == ZunEventType::UiMissionTotal) {
    ShowCount(missions.GetPointTotalClearCount(topId));
  } else {
    // A total of points, or an event whose info isn't found, keeps the usual icon that UpdateItem
    // has set.
    if (top) cmp_Icons->SetCurrentIndex(top->competitions.empty() ? OfEvent : OfCompetition);
    ShowCount(ClearCountOf(missions, top.get(), topId));
  }
  for (const auto& text : txt_ContentName) Hide(text);
  ShowRowPicture(img_EventBanner,
                 LoadSupportUtility::GetEventTopBigBannerAssetPath(missions.GetEventMissionHomeIconID(event)));
}

void MissionEventListItem::ShowCount(int32_t count) {
  SetText(txt_BadgeNum, MissionManager::GetClearCountText(count));
  // The text is set even for 0, but the badge is then hidden with it.
  Show(go_Badge, count != 0);
}
