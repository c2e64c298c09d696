#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "records/data/OfficeWork.h"

class AssistCardInfo;
namespace proto {
struct ServerConstInfo;
}

// How likely a party makes a great success of an order, and who is best sent. Rates are tenths of a percent. The server
// decides by the same ones.
namespace OfficeWorkUtility {

// What a card of that power adds, and what its tags do that the order asks for.
int32_t GetRateByCardPower(const proto::ServerConstInfo& rates, OfficeWorkOrderType type, int32_t power);
int32_t GetRateBySkilltag(const proto::ServerConstInfo& rates, OfficeWorkOrderType type, int32_t matchCount);

// Of the tags that work: those of its own that its limit breaks have opened, and those that it wears. Who asks for help
// gets nothing for knowing their own business.
int32_t GetMatchSkillTagCount(const AssistCardInfo& card, std::span<const std::string> checkTags, int64_t orderCharaId);

int32_t GetCardTotalRate(OfficeWorkOrderType type, const AssistCardInfo& card, std::span<const std::string> checkTags,
                         int64_t orderCharaId);
int32_t GetCardTotalRate(const cache::OfficeWorkOrderCache& order, const AssistCardInfo& card);
// Of those among them whom the player has.
int32_t GetPartyRate(const cache::OfficeWorkOrderCache& order, std::span<const int64_t> party);
// Of those at work, as they were when they left, with what their skills add.
int32_t GetWorkRate(const proto::ServerConstInfo& rates, const proto::OfficeWorkWorkerInfo& work);

// Which of the settings' bands a rate belongs to, in percent; -1 for none. The last one that fits counts.
int32_t GetSuccessRateBand(double percent);

struct AutoPartyOrderData {
  int64_t charaUniqID = 0;
  int32_t rate = 0;
};
// All cards that don't work for another slot, the best first; of equal ones the strongest.
std::vector<AutoPartyOrderData> GetAutoEditSuccessRateParty(const cache::OfficeWorkOrderCache& order,
                                                            int32_t partySlot);
// Four at most: first those who are good at this kind of work, then the best of the others.
std::vector<int64_t> AutoEditOrderSkill(const cache::OfficeWorkOrderCache& order, int32_t partySlot);

// Points that the client's character gives for it.
int32_t GetCpRewardTotal(const proto::OfficeWorkWorkerResultInfo& result);

int32_t GetOrderCharaId(const cache::OfficeWorkOrderCache& order); // who asks

} // namespace OfficeWorkUtility
