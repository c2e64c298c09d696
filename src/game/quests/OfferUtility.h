#pragma once

#include <string>
#include <vector>

namespace proto {
struct StoryOfferDetail;
}

namespace OfferUtility {

// What may be asked of the player during a battle, each once, in the order of the table of such missions.
std::vector<std::string> GetOfferDescriptions(const proto::StoryOfferDetail& detail);

} // namespace OfferUtility
