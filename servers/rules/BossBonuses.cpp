#include "BossBonuses.h"

#include "Decks.h"
#include "Events.h"
#include "data/tables/CardTables.h"
#include "data/tables/EventBonuses.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/data/EventTops.h"

namespace servers {
namespace {

int32_t BonusOf(const cache::EventBonusCache& event, EventRewardBonusType type, int32_t cardid, int32_t charaid,
                int32_t limitBreak) {
  const auto* steps = EventBonuses::Of(event, cardid, charaid);
  const auto* bonus = steps ? EventBonuses::At(*steps, limitBreak) : nullptr;
  return bonus && bonus->type == type ? bonus->param : 0;
}

int32_t BonusOfTeam(const SocialTurn& turn, const cache::EventBonusCache& event, EventRewardBonusType type,
                    const cache::CardDeckCache& team) {
  int32_t sum = 0;
  for (const cache::CardDeckSlot& slot : team.slots) {
    if (const auto card = turn.Find<proto::UserBattleCardInfo>(slot.battle_card_uniqid)) {
      const auto row = turn.Table<BattleCardContainer>().Get(card->battle_cardid);
      sum += BonusOf(event, type, card->battle_cardid, row ? row->charaid : 0, card->card_grow_limit_break_count);
    }
    for (const int64_t id : slot.assist_card_uniqids) {
      const auto card = turn.Find<proto::UserAssistCardInfo>(id);
      if (!card) continue;
      const auto row = turn.Table<AssistCardContainer>().Get(card->assist_cardid);
      sum += BonusOf(event, type, card->assist_cardid, row ? row->charaid : 0, card->card_grow_limit_break_count);
    }
  }
  return sum;
}

// Lent cards are as far as their rarity.
int32_t BonusOfTeam(const SocialTurn& turn, const cache::EventBonusCache& event, EventRewardBonusType type,
                    const cache::RentalDeckCache& team) {
  int32_t sum = 0;
  const auto add = [&](const auto& row) {
    if (row) sum += BonusOf(event, type, row->key, row->charaid, std::max(int32_t(row->rarity), 1));
  };
  for (const cache::CardDeckSimpleSlot& slot : team.slots) {
    add(turn.Table<BattleCardContainer>().Get(slot.battle_cardid));
    for (const int32_t id : slot.assist_cardids) add(turn.Table<AssistCardContainer>().Get(id));
  }
  return sum;
}

} // namespace

int32_t WinBossBonus(SocialTurn& turn, int32_t storyid) {
  const auto story = turn.Table<StoryContainer>().Get(storyid);
  if (!story || story->bossType == BossType::None) return 0;
  int32_t bonus = 0;
  const auto deck = ChosenDeck(turn, DeckType::Common);
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (event.event_topid != StoryId::LargeId(storyid) || !IsRunning(turn, event.main_schedule) || !deck) continue;
    bonus += EventBonusOf(turn, event, *deck, EventRewardBonusType::EventBossEventPointPer);
  }
  auto& kept = turn.player->boss_bonuses;
  const auto best = std::ranges::find(kept, storyid, &BossBonus::storyid);
  if (best == kept.end()) {
    kept.push_back({storyid, bonus});
  } else {
    best->bonus = std::max(best->bonus, bonus);
  }
  return bonus;
}

int32_t BestBossBonus(const SocialTurn& turn, int32_t storyid) {
  const auto& kept = turn.player->boss_bonuses;
  const auto best = std::ranges::find(kept, storyid, &BossBonus::storyid);
  return best != kept.end() ? best->bonus : 0;
}

int32_t EventBonusOf(const SocialTurn& turn, const proto::EventTopCacheInfo& event, const proto::UserDeckInfo& deck,
                     EventRewardBonusType type) {
  int32_t sum = 0;
  const auto add = [&](const auto& teams) {
    if (teams.empty()) return;
    for (const auto& cards : event.event_bonuses) sum += BonusOfTeam(turn, cards, type, teams[0]);
  };
  deck.rental_decks.empty() ? add(deck.decks) : add(deck.rental_decks[0].rental_decks);
  return sum;
}

} // namespace servers
