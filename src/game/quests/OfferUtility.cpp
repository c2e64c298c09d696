/*
 * Turns the offer group names of a story into the texts of its missions. The names lead to groups
 * and these to mission keys, which are then matched against the mission table.
 */
#include "game/quests/OfferUtility.h"

#include <algorithm>
#include <set>

#include "data/tables/BattleTables.h"
#include "records/data/Story.h"

namespace OfferUtility {

std::vector<std::string> GetOfferDescriptions(const proto::StoryOfferDetail& detail) {
  std::set<std::string> names;
  for (const auto* groups : {&detail.normal_offer_name_list, &detail.rare_offer_name_list}) {
    for (const std::string& name : *groups) {
      const auto group = BattleOfferGroupContainer::Find(name);
      // A name without a group adds nothing, and the others still count.
      if (!group) continue;
      for (const auto& item : group->container.items) {
        names.insert(
            {item.mission_name1, item.mission_name2, item.mission_name3, item.mission_name4, item.mission_name5});
      }
    }
  }
  names.erase("");
  std::vector<std::string> descriptions;
  for (const auto& mission : BattleOfferMissionContainer::instance()->items) {
    // Different keys may share a description, so the texts are compared too.
    const bool isNew = std::ranges::count(descriptions, mission.description) == 0;
    if (isNew && names.contains(mission.key)) descriptions.push_back(mission.description);
  }
  return descriptions;
}

} // namespace OfferUtility
