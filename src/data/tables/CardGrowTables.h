#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/tables/RowTables.h"
#include "records/enums/Cards.h"
#include "records/enums/Rewards.h"

// What each step of a card's growth takes and gives. Cards of one family share their rows by naming them. Rates are per
// mille: 1000 leaves a status as it is.

// Rank: grows with experience.
struct CardRankRow {
  int32_t key = 0; // the rank
  int32_t totalExp = 0;

  DESCRIBE(CardRankRow, key, totalExp)
};
using CardRankContainer = IntKeyContainerBase<CardRankRow>;

struct CardRankGrow {
  int32_t key = 0; // the rank
  int32_t hp = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t agi = 0;

  DESCRIBE(CardRankGrow, key, hp, atk, support, def, agi)
};
using CardRankGrowContainer = NotValueKeyContainerBase<GroupRow<std::string, CardRankGrow>>;

// Limit breaks: items for each step from n to n + 1.
struct CardLimitBreakCostRow {
  Rarity key{};
  int32_t needNum1 = 0;
  int32_t needNum2 = 0;
  int32_t needNum3 = 0;
  int32_t needNum4 = 0;
  int32_t needNum5 = 0;

  DESCRIBE(CardLimitBreakCostRow, key, needNum1, needNum2, needNum3, needNum4, needNum5)
};
using CardLimitBreakCostContainer = IntKeyContainerBase<CardLimitBreakCostRow>;

// Rates, and what is added to the status.
struct CardStepGrow {
  int32_t key = 0; // the step that is reached
  int32_t hp = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t fixedHp = 0;
  int32_t fixedAtk = 0;
  int32_t fixedSupport = 0;
  int32_t fixedDef = 0;

  DESCRIBE(CardStepGrow, key, hp, atk, support, def, fixedHp, fixedAtk, fixedSupport, fixedDef)
};

struct CardLimitBreakGrow : CardStepGrow {
  DESCRIBE_FROM(CardLimitBreakGrow, CardStepGrow)
};
using CardLimitBreakGrowContainer = NotValueKeyContainerBase<GroupRow<std::string, CardLimitBreakGrow>>;

// Power-up ranks: items and money.
struct CardPowerupRankRow {
  int32_t key = 0; // the power-up rank
  int32_t needCardRank = 0;
  int32_t battleUseMoney = 0;
  int32_t assistUseMoney = 0;
  int32_t passiveSkillRank = 0; // of the passive skills at this rank

  DESCRIBE(CardPowerupRankRow, key, needCardRank, battleUseMoney, assistUseMoney, passiveSkillRank)
};
using CardPowerupRankContainer = IntKeyContainerBase<CardPowerupRankRow>;

struct CardPowerupRankCostRow {
  std::string key; // cost name, element and the rank before the step: "X_1_3"
  std::string powerupCostName;
  ElementType element{};
  int32_t powerupRank = 0;
  int32_t itemId1 = 0;
  int32_t num1 = 0;
  int32_t itemId2 = 0;
  int32_t num2 = 0;
  int32_t itemId3 = 0;
  int32_t num3 = 0;
  int32_t itemId4 = 0;
  int32_t num4 = 0;

  DESCRIBE(CardPowerupRankCostRow, key, powerupCostName, element, powerupRank, itemId1, num1, itemId2, num2, itemId3,
           num3, itemId4, num4)
};
using CardPowerupRankCostContainer = NotValueKeyContainerBase<CardPowerupRankCostRow>;

struct CardPowerupRankGrow : CardStepGrow {
  DESCRIBE_FROM(CardPowerupRankGrow, CardStepGrow)
};
using CardPowerupRankGrowContainer = NotValueKeyContainerBase<GroupRow<std::string, CardPowerupRankGrow>>;

using CardPowerupRewardType = CardObtainType;
using CardPowerupGrowType = CardObtainType;

struct CardPowerupObtainTableRow {
  CardObtainType key{};
  CardPowerupRewardType toReward{};
  CardPowerupGrowType toGrow{};

  DESCRIBE(CardPowerupObtainTableRow, key, toReward, toGrow)
};
using CardPowerupObtainTableContainer = IntKeyContainerBase<CardPowerupObtainTableRow>;

// Skill ranks: how many of the three items that the server names.
struct CardSkillRankCostRow {
  int32_t key = 0; // the rank before the step
  int32_t itemNum1 = 0;
  int32_t itemNum2 = 0;
  int32_t itemNum3 = 0;

  DESCRIBE(CardSkillRankCostRow, key, itemNum1, itemNum2, itemNum3)
};
using CardSkillRankCostContainer = IntKeyContainerBase<CardSkillRankCostRow>;

struct CardStatusGrowRate {
  int32_t statusRank = 0;
  int32_t agi = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;

  DESCRIBE(CardStatusGrowRate, statusRank, agi, atk, support, def)
};
using CardStatusGrowRateContainer = NotValueKeyContainerBase<GroupRow<std::string, CardStatusGrowRate>>;

struct CardStatusRankNeedItem {
  int32_t statusRank = 0;
  int32_t rankupItemId = 0;
  int32_t rankupNum = 0;
  int32_t itemId1 = 0;
  int32_t num1 = 0;
  int32_t itemId2 = 0;
  int32_t num2 = 0;
  int32_t itemId3 = 0;
  int32_t num3 = 0;

  DESCRIBE(CardStatusRankNeedItem, statusRank, rankupItemId, rankupNum, itemId1, num1, itemId2, num2, itemId3, num3)
};
using CardStatusRankNeedItemContainer = NotValueKeyContainerBase<GroupRow<std::string, CardStatusRankNeedItem>>;

// The statuses that a kind of cards has without any growth.
struct CardSubStatus {
  StatusType key{};
  int32_t value = 0;

  DESCRIBE(CardSubStatus, key, value)
};
using CardSubStatusContainer = IntKeyContainerBase<GroupRow<CardType, CardSubStatus>>;

struct CardOpenRuneSlotRow {
  int32_t key = 0; // how many further slots are open afterwards
  int32_t needLimitBreakCount = 0;
  int32_t itemid = 0;
  int32_t num = 0;

  DESCRIBE(CardOpenRuneSlotRow, key, needLimitBreakCount, itemid, num)
};
using CardOpenRuneSlotContainer = IntKeyContainerBase<CardOpenRuneSlotRow>;

// The row of a step, by the name that a card gives; null when there is none.
namespace CardRankGrowContainerEx {
Found<CardRankGrow> Get(const CardRankGrowContainer* self, std::string_view key, int32_t rank);
}
namespace CardLimitBreakGrowContainerEx {
Found<CardLimitBreakGrow> Get(const CardLimitBreakGrowContainer* self, std::string_view key, int32_t limit_break_count);
}
namespace CardPowerupRankGrowContainerEx {
Found<CardPowerupRankGrow> Get(const CardPowerupRankGrowContainer* self, std::string_view grow_name,
                               int32_t powerup_rank);
}
namespace CardSubStatusContainerEx {
Found<CardSubStatus> Get(const CardSubStatusContainer* self, CardType card_type, StatusType status_type);
}

// What a row does to a status. Only ranks change the speed (Agi).
namespace CardRankGrowContainerItemEx {
int32_t GetRate(const CardRankGrow& self, StatusType type);
}
namespace CardLimitBreakGrowItemEx {
int32_t GetRate(const CardLimitBreakGrow& self, StatusType type);
int32_t GetFixed(const CardLimitBreakGrow& self, StatusType type);
} // namespace CardLimitBreakGrowItemEx
namespace CardPowerupRankGrowItemEx {
int32_t GetRate(const CardPowerupRankGrow& self, StatusType type);
int32_t GetFixed(const CardPowerupRankGrow& self, StatusType type);
} // namespace CardPowerupRankGrowItemEx
