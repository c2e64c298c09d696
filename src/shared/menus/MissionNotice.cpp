#include "shared/menus/MissionNotice.h"

#include "data/tables/MissionTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "game/missions/MissionManager.h"
#include "shared/dialogs/CommonNoticeTag.h"

void TellClearedMissions(CommonNoticeTag& tag) {
  if (!MissionManager::isValid()) return;
  MissionManager& missions = *MissionManager::instance();
  std::vector<int32_t> cleared = missions.GetClearMissionIds(0, MissionCategory::None);
  std::vector<int32_t>& told = missions.showInfoMissionID;
  std::erase_if(cleared, [&](int32_t id) { return std::ranges::count(told, id) > 0 || missions.IsOfHiddenEvent(id); });
  told.insert(told.end(), cleared.begin(), cleared.end());
  const auto mission = cleared.empty() ? nullptr : MissionContainer::Find(cleared.front());
  if (!mission) return;
  const int32_t of = engine::ParseInt(mission->content_param1).value_or(0);
  const int32_t others = int32_t(cleared.size()) - 1;
  tag.Play(Words("mission_notice", 1), mission->desc, others > 0 ? Words("mission_notice", 2, others) : "",
           "SelectMissionNotice", MissionManager::MakePageEventID(of, missions.GetMissionCategory(mission->key)), {});
}
