#pragma once

#include <cstdint>
#include <vector>

#include "records/enums/Home.h"

namespace cache {
struct EventBattleBoostCache;
}

// How the boosts of one running event change the price of stories of the main quest or of events. The local servers
// take the same price as the client shows. A book id of 0 means any book.
namespace StoryCampaigns {

using Boosts = std::vector<cache::EventBattleBoostCache>;

// In ten-thousandths; 0 when they don't hold for such stories.
int32_t GetCutRate(const Boosts& boosts, ContentType content_type, bool is_hard, int32_t bookid);
// They cost nothing until they are cleared.
bool AreFree(const Boosts& boosts, ContentType content_type, bool is_hard, int32_t bookid);
// What is left of it with the sum of all rates.
int32_t Cut(int32_t stamina, int32_t rate);

} // namespace StoryCampaigns
