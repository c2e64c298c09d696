/*
 * Lists the missions of a mission pass with their rewards. OnPretreat takes the pass from the
 * event and fills the list before the page opens, and ShowMission fills each row from one mission.
 * Without a pass or without missions the page shows a message over an empty list.
 */
#include "pages/shops/PurchaseShopMissionPassDetail.h"

#include "data/tables/MissionTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/PurchaseLineup.h"
#include "shared/dialogs/CommonListItem.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(PurchaseShopMissionPassDetail, txt_Title, lst_DetailList, go_MissionNoneMessage)
COMPONENT_FIELDS(PurchaseShopMissionPassDetailListItem, txt_Text, lst_RewardList)

engine::Task<> PurchaseShopMissionPassDetail::OnPretreat(PageEvent& ev) {
  const auto lineup = ev.Take<MissionPassDetail>().pass;
  std::vector<proto::MissionPassMissionOneInfo> missions;
  if (lineup && !lineup->info.missionpass_mission_info.empty()) {
    // Only the first entry of the mission info is shown. The title is set here too, so it stays
    // untouched where there is no such entry.
    missions = lineup->info.missionpass_mission_info[0].mission_infos;
    SetText(txt_Title, Words("purchase_shop_detail", 1, lineup->info.name));
  }
  Show(go_MissionNoneMessage, missions.empty());
  FillList(lst_DetailList, missions, this, &PurchaseShopMissionPassDetailListItem::ShowMission);
  return {};
}

void PurchaseShopMissionPassDetailListItem::ShowMission(const proto::MissionPassMissionOneInfo& mission) {
  constexpr size_t SHOW_ITEM_MAX = 2;
  const auto row = MissionContainer::Find(mission.missionid);
  // A mission that the table doesn't know gets an empty text but still shows its rewards.
  SetText(txt_Text, row ? row->desc : "");
  CommonListRewardIconItem::Fill(lst_RewardList, mission.rewards, SHOW_ITEM_MAX);
}
