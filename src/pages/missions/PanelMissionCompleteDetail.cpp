/*
 * Gathers the completion missions of an event's panels, in tab order, and lists one row for each
 * with its number, its rewards and a mark once it is received.
 */
#include "pages/missions/PanelMissionCompleteDetail.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/missions/PanelMissionBoard.h"
#include "records/player/User.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(PanelMissionCompleteDetail, lst_DetailList)
COMPONENT_FIELDS(PanelMissionCompleteDetailListItem, txt_Title, lst_RewardList, go_Arrow, go_completeLabel)

engine::Task<> PanelMissionCompleteDetail::OnPretreat(PageEvent& ev) {
  const int32_t eventTopId = ev.Take<PanelsOf>().eventTopId;
  MissionManager::Missions panels;
  for (const MissionCategory panel : MissionManager::PanelMissionTabCategorys) {
    const auto missions = MissionManager::instance()->GetShowMissionInfos(eventTopId, panel);
    // The panels are taken to follow one another without a gap: the first tab without missions
    // ends the search.
    if (missions.empty()) break;
    const auto completion =
        std::ranges::find_if(missions, [](const auto& mission) { return PanelMissionBoard::IsCompletion(*mission); });
    // A panel without such a mission gets no row, and the rows after it move up.
    if (completion != missions.end()) panels.push_back(*completion);
  }
  FillList(lst_DetailList, panels, this, &PanelMissionCompleteDetailListItem::Show);
  return {};
}

void PanelMissionCompleteDetailListItem::Show(const MissionManager::Mission& panel) {
  constexpr size_t seen = 9;
  SetText(txt_Title, Words("panel_mission", 3, nowIndex + 1));
  // Nine rewards stand still without the arrow; with ten the list scrolls and the arrow shows. The
  // helper is called as ::Show because the member of that name hides it here.
  const bool isMore = panel->rewards.size() > seen;
  lst_RewardList->horizontal = isMore;
  ShowRewardIcons(lst_RewardList, panel->rewards);
  ::Show(go_Arrow, isMore);
  ::Show(go_completeLabel, panel->state == MissionState::Received);
}
