/*
 * Names the tables of card growth and reads single steps from them. A caller first fetches the row
 * of a step with one of the Get functions, then passes that row on to learn the rate or fixed
 * amount for one status. Limit breaks and power-up ranks share a row layout and therefore the same
 * two helpers, while rank rows have their own switch. A status without a column gets a neutral
 * answer instead of an error.
 */
#include "data/tables/CardGrowTables.h"

#include <algorithm>

namespace {

const TableClass<CardRankContainer> cardRanks("cardrank");
const TableClass<CardRankGrowContainer> cardRankGrows("cardrankgrow");
const TableClass<CardLimitBreakCostContainer> cardLimitBreakCosts("cardlimitbreakcost");
const TableClass<CardLimitBreakGrowContainer> cardLimitBreakGrows("cardlimitbreakgrow");
const TableClass<CardPowerupRankContainer> cardPowerupRanks("cardpoweruprank");
const TableClass<CardPowerupRankCostContainer> cardPowerupRankCosts("cardpoweruprankcost");
const TableClass<CardPowerupRankGrowContainer> cardPowerupRankGrows("cardpoweruprankgrow");
const TableClass<CardPowerupObtainTableContainer> cardPowerupObtainTables("cardpowerupobtaintable");
const TableClass<CardSkillRankCostContainer> cardSkillRankCosts("cardskillrankcost");
const TableClass<CardStatusGrowRateContainer> cardStatusGrowRates("cardstatusgrowrate");
const TableClass<CardStatusRankNeedItemContainer> cardStatusRankNeedItems("cardstatusrankneeditem");
const TableClass<CardSubStatusContainer> cardSubStatuses("cardsubstatus");
const TableClass<CardOpenRuneSlotContainer> cardOpenRuneSlots("cardopenruneslot");

// The neutral rate: 2400 * 1000 / 1000 stays 2400, whereas a rate of 0 would wipe out the status.
constexpr int32_t unchanged = 1000;

// Takes the common base, so that limit break and power-up rows both fit without a copy of the
// switch.
int32_t RateOf(const CardStepGrow& grow, StatusType type) {
  switch (type) {
    case StatusType::Hp:
      return grow.hp;
    case StatusType::Atk:
      return grow.atk;
    case StatusType::Support:
      return grow.support;
    case StatusType::Def:
      return grow.def;
    // Agi ends here too, since these rows have no column for it.
    default:
      return unchanged;
  }
}

// Must cover the same statuses as RateOf, or a status would get its rate without its fixed amount.
int32_t FixedOf(const CardStepGrow& grow, StatusType type) {
  switch (type) {
    case StatusType::Hp:
      return grow.fixedHp;
    case StatusType::Atk:
      return grow.fixedAtk;
    case StatusType::Support:
      return grow.fixedSupport;
    case StatusType::Def:
      return grow.fixedDef;
    default:
      // Fixed amounts are added, so here the neutral value is 0 and not 1000.
      return 0;
  }
}

} // namespace

Found<CardRankGrow> CardRankGrowContainerEx::Get(const CardRankGrowContainer* self, std::string_view key,
                                                 int32_t rank) {
  return GetEntry(self, key, rank);
}
Found<CardLimitBreakGrow> CardLimitBreakGrowContainerEx::Get(const CardLimitBreakGrowContainer* self,
                                                             std::string_view key, int32_t limit_break_count) {
  return GetEntry(self, key, limit_break_count);
}
// The rank asked for is the one reached, while cost rows name the rank before the step: going from
// 3 to 4 is paid by the cost row of 3 and grows by the row of 4.
Found<CardPowerupRankGrow> CardPowerupRankGrowContainerEx::Get(const CardPowerupRankGrowContainer* self,
                                                               std::string_view grow_name, int32_t powerup_rank) {
  return GetEntry(self, grow_name, powerup_rank);
}
Found<CardSubStatus> CardSubStatusContainerEx::Get(const CardSubStatusContainer* self, CardType card_type,
                                                   StatusType status_type) {
  // Both enums are scoped and don't convert by themselves; the card type picks the group, the
  // status type the entry in it.
  return GetEntry(self, static_cast<int32_t>(card_type), static_cast<int32_t>(status_type));
}

// Rank rows don't derive from CardStepGrow, so RateOf can't read them. They have a speed column
// but no fixed amounts, which is why there is no GetFixed for them.
int32_t CardRankGrowContainerItemEx::GetRate(const CardRankGrow& self, StatusType type) {
  switch (type) {
    case StatusType::Hp:
      return self.hp;
    case StatusType::Atk:
      return self.atk;
    case StatusType::Support:
      return self.support;
    case StatusType::Def:
      return self.def;
    case StatusType::Agi:
      return self.agi;
    default:
      return unchanged;
  }
}

// Rate and fixed amount are separate answers: for Hp, a row with hp 1100 and fixedHp 50 gives 1100
// here and 50 from GetFixed. Putting them together is left to the caller.
int32_t CardLimitBreakGrowItemEx::GetRate(const CardLimitBreakGrow& self, StatusType type) {
  return RateOf(self, type);
}
int32_t CardLimitBreakGrowItemEx::GetFixed(const CardLimitBreakGrow& self, StatusType type) {
  return FixedOf(self, type);
}
int32_t CardPowerupRankGrowItemEx::GetRate(const CardPowerupRankGrow& self, StatusType type) {
  return RateOf(self, type);
}
int32_t CardPowerupRankGrowItemEx::GetFixed(const CardPowerupRankGrow& self, StatusType type) {
  return FixedOf(self, type);
}
