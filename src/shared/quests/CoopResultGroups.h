#pragma once

#include <memory>
#include <vector>

#include "shared/quests/CoopResults.h"

// Battles that were paid out, those of each quest together, in the order of the quests' ids. What belongs to no game in
// the history is left out.
std::vector<std::shared_ptr<CoopResults>> GroupByQuest(const std::vector<proto::CoopHistoryInfo>& histories,
                                                       const std::vector<proto::CoopReceiveHistoryInfo>& received);
