#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/OfficeTables.h"
#include "records/data/OfficeWork.h"
#include "servers/SocialTurn.h"
#include "servers/rules/Guilds.h"

// The orders of office work: which hang out today, and what is told while they are carried out.
namespace servers {

// A row of content/server/officeorders.csv.
struct OfficeOrderRow {
  int32_t key = 0;
  OfficeWorkOrderType order_type{};
  OfficeWorkType work_type{};
  int32_t work_minute = 0;
  int32_t battle_cardid = 0; // who asks
  std::string name;
  std::string description;
  std::string skilltag1, skilltag2, skilltag3;
  int32_t charaPoints = 0;
  int32_t money = 0;
  int32_t cardExp = 0;
  std::string rewards; // sets of rewards.csv
  std::string add;     // for a great success
  DESCRIBE(OfficeOrderRow, key, order_type, work_type, work_minute, battle_cardid, name, description, skilltag1,
           skilltag2, skilltag3, charaPoints, money, cardExp, rewards, add)
};
using OfficeOrderContainer = IntKeyContainerBase<OfficeOrderRow>;

// Those that hang out for the player; a new day brings new ones.
OfficeBoard& TodaysOrders(SocialTurn& turn);
int32_t DayOfOrder(int64_t orderid);
// Others in their place.
void PostOrders(SocialTurn& turn);
// One more, of the rare ones. False when one hangs there already, or none is left.
bool PostRareOrder(SocialTurn& turn);

int64_t EndOf(const proto::OfficeWorkWorkerInfo& work);
// Members of the player's guild who have lent a hand with that work, or will; nobody does with most.
struct OfficeHelper {
  std::string name;
  int32_t profile_cardid = 0;
  int32_t minute = 0; // of the work
};
std::vector<OfficeHelper> HelpersOf(const SocialTurn& turn, const cache::OfficeWorkWorkerCache& work);
// All that is told of it from its start to its end, the same each time.
std::vector<cache::OfficeWorkProgressLogCache> LogOf(const SocialTurn& turn, const proto::OfficeWorkWorkerInfo& work);
// What has been told by now.
std::vector<cache::OfficeWorkProgressLogCache> LogUntilNow(const SocialTurn& turn,
                                                           const proto::OfficeWorkWorkerInfo& work);

// What the workers are good at that helps with such a work.
std::vector<Found<OfficeWorkSkillRow>> SkillsFor(const SocialTurn& turn, OfficeWorkType work,
                                                 const std::vector<std::string>& skilltags);

} // namespace servers
