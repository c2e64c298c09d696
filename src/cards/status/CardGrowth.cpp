/*
 * Turns the two kinds of player records into one CardGrowth. The constructors set the ids, whose
 * fields have different names in each record, and Take copies the fields that are named alike.
 */
#include "cards/status/CardGrowth.h"

#include "records/player/Cards.h"

namespace {

// A template over the record, so a field read here must exist under the same name in both. It
// leaves the ids and openRuneSlot alone, which the constructors set before the call.
void Take(CardGrowth& growth, const auto& record) {
  growth.level = record.card_grow_rank;
  growth.exp = record.card_grow_exp;
  growth.powerLv = record.card_grow_powerup_rank;
  growth.limitBreak = record.card_grow_limit_break_count;
  growth.limitBreakBuyTotal = record.card_limit_break_buy_total;
  growth.skillRank1 = record.card_grow_skill_rank1;
  growth.uniqueSkillTags = record.equip_unique_skilltagids;
}

} // namespace

CardGrowth::CardGrowth(const proto::UserBattleCardInfo& record)
    : cardId(record.battle_cardid),
      uniqueId(record.battle_card_uniqid),
      openRuneSlot(record.card_grow_open_rune_slot_count) {
  Take(*this, record);
}

CardGrowth::CardGrowth(const proto::UserAssistCardInfo& record)
    : cardId(record.assist_cardid), uniqueId(record.assist_card_uniqid) {
  Take(*this, record);
}
