#include "pages/missions/PanelMissionCompleteDetail.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/missions/PanelMissionBoard.h"
#include "records/player/User.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"

COMPONENT_FIELDS(PanelMissionCompleteDetail, lst_DetailList)
COMPONENT_FIELDS(PanelMissionCompleteDetailListItem, txt_Title, lst_RewardList, go_Arrow, go_completeLabel)

engine::Task<> PanelMissionCompleteDetail::OnPretreat(PageEvent& ev) {
  MissionManager::Missions panels;
  for (const MissionCategory panel : MissionManager::PanelMissionTabCategorys) {
    const auto missions = MissionManager::instance()->GetShowMissionInfos(ev.GetInt(0), panel);
    if (missions.empty()) break;
    const auto completion =
        std::ranges::find_if(missions, [](const auto& mission) { return PanelMissionBoard::IsCompletion(*mission); });
    if (completion != missions.end()) panels.push_back(*completion);
  }
  ShowRows<PanelMissionCompleteDetailListItem>(
      lst_DetailList, int(panels.size()), this,
      [panels](PanelMissionCompleteDetailListItem& row) { row.panels = panels; });
  return {};
}

void PanelMissionCompleteDetailListItem::UpdateItem(int index, int, int) {
  if (index >= 0 && size_t(index) < panels.size()) {
    const proto::UserMissionInfo& panel = *panels[size_t(index)];
    constexpr size_t seen = 9;
    SetText(txt_Title, Words("panel_mission", 3, index + 1));
    const bool isMore = panel.rewards.size() > seen;
    if (lst_RewardList) lst_RewardList->horizontal = isMore;
    ShowRewardIcons(lst_RewardList, panel.rewards);
    Show(go_Arrow, isMore);
    Show(go_completeLabel, panel.state == MissionState::Received);
  }
}
