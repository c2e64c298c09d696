/*
 * Works out the chance of a great success for cards, parties and running work, and ranks the
 * player's cards for an order. A card's rate is a part for its power plus a part for its matching
 * tags, both taken from the server's constants and capped one by one. GetAutoEditSuccessRateParty
 * sorts the available cards by that rate, and AutoEditOrderSkill picks a party from its list. Work
 * that has begun is rated from the data stored with it instead of the player's cards.
 */
#include "game/room/OfficeWorkUtility.h"

#include <algorithm>
#include <tuple>

#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "cards/info/ICardData.h"
#include "cards/status/ICardStatus.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardId.h"
#include "data/tables/OfficeTables.h"
#include "game/room/OfficeWorkManager.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"

namespace {

using Card = std::shared_ptr<AssistCardInfo>;

// A constant of 0 switches its part off.
int32_t StepsOf(int32_t value, int32_t step) {
  // Whole steps count and the remainder is dropped; the check also keeps a constant of 0 from
  // dividing.
  return step != 0 ? value / step : 0;
}

Card FindCard(int64_t uniqueId) {
  Card card;
  // Empty places in a party hold 0 and end here as null, as do cards that the player no longer
  // has.
  return uniqueId > 0 && CardManager::instance()->GetCard(uniqueId, card) ? card : nullptr;
}

// Calls it with each tag that the card wears besides its own.
void ForEachEquipped(const AssistCardInfo& card, auto action) {
  if (!SkillTagManager::isValid()) return;
  for (const int32_t id : card.userCardInfo->equip_unique_skilltagids) {
    if (const SkillTagData* tag = SkillTagManager::instance()->skillTags.Find(id)) action(*tag);
  }
}

bool HelpsIn(OfficeWorkType work, const SkillTagData& tag) {
  const auto skill = tag.tagData ? OfficeWorkSkillContainer::Find(tag.tagData->skillid) : nullptr;
  // A tag helps when its skill is found, the tag is of the office-work type and the skill is for
  // this very kind of work. Tags without data are passed over above.
  return skill && tag.tagData->skilltagType == SkilltagType::OfficeWork && skill->officeWorkType == work;
}

bool IsGoodAt(OfficeWorkType work, const AssistCardInfo& card) {
  // Looks at the card's own tags whatever its limit break, unlike GetMatchSkillTagCount, which
  // counts the opened ones.
  bool isGood = std::ranges::any_of(card.data()->skillTags, [&](const auto& tag) { return HelpsIn(work, tag); });
  ForEachEquipped(card, [&](const SkillTagData& tag) { isGood = isGood || HelpsIn(work, tag); });
  return isGood;
}

} // namespace

int32_t OfficeWorkUtility::GetOrderCharaId(const cache::OfficeWorkOrderCache& order) {
  return CardId::GetCharaId(order.order_base.battle_cardid);
}

int32_t OfficeWorkUtility::GetRateByCardPower(const proto::ServerConstInfo& rates, OfficeWorkOrderType type,
                                              int32_t power) {
  const int32_t step = type == OfficeWorkOrderType::Rare
                           ? rates.office_work_worker_big_rate_by_card_power_base_for_rare
                           : rates.office_work_worker_big_rate_by_card_power_base_for_normal;
  // With a step of 1000, 5 per step and a cap of 100, a power of 12900 makes 12 steps and so 60,
  // which is 6 percent. A power of 25000 would make 125 and is cut to 100.
  return std::min(StepsOf(power, step) * rates.office_work_worker_big_rate_by_card_power_base_per_rate,
                  rates.office_work_worker_big_rate_by_card_power_max_rate);
}

int32_t OfficeWorkUtility::GetRateBySkilltag(const proto::ServerConstInfo& rates, OfficeWorkOrderType type,
                                             int32_t matchCount) {
  const int32_t rate = type == OfficeWorkOrderType::Rare
                           ? rates.office_work_worker_big_rate_by_skilltag_per_rate_for_rare
                           : rates.office_work_worker_big_rate_by_skilltag_per_rate_for_normal;
  // Matches count in groups: with a base of 2 and a rate of 10, 5 matches make 2 groups and give
  // 20.
  return std::min(StepsOf(matchCount, rates.office_work_worker_big_rate_by_skilltag_base_num) * rate,
                  rates.office_work_worker_big_rate_by_skilltag_max_rate);
}

int32_t OfficeWorkUtility::GetMatchSkillTagCount(const AssistCardInfo& card, std::span<const std::string> checkTags,
                                                 int64_t orderCharaId) {
  if (card.data()->charaid == orderCharaId) return 0;
  const auto count = [&](const SkillTagData& tag) {
    // Tags without a name match nothing. A name that the order lists twice counts twice.
    return tag.name.empty() ? 0 : int32_t(std::ranges::count(checkTags, tag.name));
  };
  int32_t matches = 0;
  const auto& own = card.data()->skillTags;
  // The first tags are open, one for each limit break. Of 5 tags, a limit break of 3 opens 3 and
  // one of 7 opens all 5; a negative value counts as 0, which also keeps the cast to size_t from
  // making it huge.
  const size_t open = std::min(size_t(std::max<int32_t>(card.status()->limitBreak(), 0)), own.size());
  for (size_t i = 0; i < open; i++) matches += count(own[i]);
  ForEachEquipped(card, [&](const SkillTagData& tag) { matches += count(tag); });
  return matches;
}

int32_t OfficeWorkUtility::GetCardTotalRate(OfficeWorkOrderType type, const AssistCardInfo& card,
                                            std::span<const std::string> checkTags, int64_t orderCharaId) {
  const auto* rates = ServerConstants();
  // Without the server's constants nothing can be worked out, so the rate is 0.
  if (!rates) return 0;
  return GetRateByCardPower(*rates, type, card.status()->totalPower()) +
         GetRateBySkilltag(*rates, type, GetMatchSkillTagCount(card, checkTags, orderCharaId));
}

int32_t OfficeWorkUtility::GetCardTotalRate(const cache::OfficeWorkOrderCache& order, const AssistCardInfo& card) {
  return GetCardTotalRate(order.order_base.order_type, card, order.skilltags, GetOrderCharaId(order));
}

int32_t OfficeWorkUtility::GetPartyRate(const cache::OfficeWorkOrderCache& order, std::span<const int64_t> party) {
  int32_t sum = 0;
  for (const int64_t id : party) {
    // The sum has no cap of its own; the limits apply to the two parts of each card.
    if (const Card card = FindCard(id)) sum += GetCardTotalRate(order, *card);
  }
  return sum;
}

int32_t OfficeWorkUtility::GetWorkRate(const proto::ServerConstInfo& rates, const proto::OfficeWorkWorkerInfo& work) {
  const cache::OfficeWorkOrderCache& order = work.order_info.order;
  const OfficeWorkOrderType type = order.order_base.order_type;
  const int32_t client = GetOrderCharaId(order);
  // Starts from the extra rate stored with the work, if there is one, and adds each worker's share
  // to it.
  int32_t rate = work.add_big_success_rate.empty() ? 0 : work.add_big_success_rate[0];
  for (const auto& worker : work.worker.assist_cards) {
    int32_t matches = 0;
    if (CardId::GetCharaId(worker.assist_cardid) != client) {
      // Uses the tags recorded for the worker as they are. Which of them were open isn't asked
      // again, so later changes to the card don't alter the rate of running work.
      for (const std::string& tag : worker.skilltags) matches += int32_t(std::ranges::count(order.skilltags, tag));
    }
    rate += GetRateByCardPower(rates, type, worker.power) + GetRateBySkilltag(rates, type, matches);
  }
  return rate;
}

int32_t OfficeWorkUtility::GetSuccessRateBand(double percent) {
  const auto& bands = OutGameSettings::Current().officeWorkSuccessRates;
  // Searches from the back, so the highest index that fits wins. With bands from 0, 30 and 60, a
  // rate of 45 passes over 60 and stops at 30, which gives 2 - 1 = 1. If none fits, the search
  // ends at rend and gives 0 - 1 = -1. The other rates here are tenths, so 450 has to be passed as
  // 45.
  const auto last = std::ranges::find_if(bands.rbegin(), bands.rend(),
                                         [percent](const auto& band) { return band.startRate <= percent; });
  return int32_t(bands.rend() - last) - 1;
}

std::vector<OfficeWorkUtility::AutoPartyOrderData> OfficeWorkUtility::GetAutoEditSuccessRateParty(
    const cache::OfficeWorkOrderCache& order, int32_t partySlot) {
  struct Candidate {
    AutoPartyOrderData data;
    int32_t power = 0;
  };
  std::vector<Candidate> candidates;
  const OfficeWorkManager& office = *OfficeWorkManager::instance();
  const auto* rates = ServerConstants();
  if (!rates) return {};
  const int32_t client = GetOrderCharaId(order);
  const OfficeWorkOrderType type = order.order_base.order_type;
  for (const auto& [id, hash, card] : CardManager::instance()->haveAssistCards().list) {
    if (office.IsInOtherParty(partySlot, id)) continue;
    // Kept beside the rate, since the rate is capped and cut to steps, so cards of different power
    // can end up equal.
    const int32_t power = card->status()->totalPower();
    const int32_t rate = GetRateByCardPower(*rates, type, power) +
                         GetRateBySkilltag(*rates, type, GetMatchSkillTagCount(*card, order.skilltags, client));
    candidates.push_back({{id, rate}, power});
  }
  std::ranges::sort(candidates, [](const Candidate& a, const Candidate& b) {
    // Negated values put the highest first. The unique id settles what is left, as the sort itself
    // doesn't keep equal cards in order and the proposal could otherwise change between calls.
    return std::tuple(-a.data.rate, -a.power, a.data.charaUniqID) <
           std::tuple(-b.data.rate, -b.power, b.data.charaUniqID);
  });
  std::vector<AutoPartyOrderData> party;
  party.reserve(candidates.size());
  for (const Candidate& candidate : candidates) party.push_back(candidate.data);
  return party;
}

std::vector<int64_t> OfficeWorkUtility::AutoEditOrderSkill(const cache::OfficeWorkOrderCache& order,
                                                           int32_t partySlot) {
  constexpr size_t most = ConstGen::OfficeWorkWorkerAssistCharaMax;
  std::vector<int64_t> party, others;
  for (const AutoPartyOrderData& candidate : GetAutoEditSuccessRateParty(order, partySlot)) {
    // The candidates come best first, so once the party is full of cards that are good at this
    // work, nobody later can do better.
    if (party.size() == most) break;
    const Card card = FindCard(candidate.charaUniqID);
    const bool isGood = card && IsGoodAt(order.order_base.work_type, *card);
    (isGood ? party : others).push_back(candidate.charaUniqID);
  }
  // Keeps as many of the others as there are places left: with two good cards in a party of four,
  // the best two others follow. If the player has too few free cards, the party stays shorter.
  others.resize(std::min(others.size(), most - party.size()));
  party.insert(party.end(), others.begin(), others.end());
  return party;
}

int32_t OfficeWorkUtility::GetCpRewardTotal(const proto::OfficeWorkWorkerResultInfo& result) {
  int32_t sum = 0;
  // Both the normal and the additional rewards count, and other types of reward are left out.
  for (const auto* rewards : {&result.rewards, &result.add_rewards}) {
    for (const cache::RewardSimple& reward : *rewards) {
      if (reward.type == RewardType::ExpCharaUnique) sum += reward.num;
    }
  }
  return sum;
}
