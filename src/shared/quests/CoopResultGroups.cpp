#include "shared/quests/CoopResultGroups.h"

#include <algorithm>
#include <map>

std::vector<std::shared_ptr<CoopResults>> GroupByQuest(const std::vector<proto::CoopHistoryInfo>& histories,
                                                       const std::vector<proto::CoopReceiveHistoryInfo>& received) {
  std::map<int32_t, std::shared_ptr<CoopResults>> quests;
  for (const proto::CoopReceiveHistoryInfo& game : received) {
    const auto history = std::ranges::find(histories, game.history_time, &proto::CoopHistoryInfo::history_time);
    if (history == histories.end()) continue;
    std::shared_ptr<CoopResults>& quest = quests[history->coopid];
    if (!quest) quest = std::make_shared<CoopResults>();
    quest->coopid = history->coopid;
    quest->games.push_back({history->game_result, game});
  }
  std::vector<std::shared_ptr<CoopResults>> groups;
  for (const auto& [coopid, quest] : quests) groups.push_back(quest);
  return groups;
}
