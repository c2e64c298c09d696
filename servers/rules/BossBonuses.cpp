/*
 * Sums what the cards of a deck earn from events that name them, in thousandths. Every sum goes
 * through BonusOf, which looks up one card at its limit break; the rest differ in which cards they
 * visit and what they do with the sum: more points against a boss, a lower cost or a stronger
 * attack. The best boss bonus for each story is kept with the player, written by WinBossBonus and
 * read by BestBossBonus.
 */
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

// Gives 0 when the event does not name the card, has no step for this limit break, or the step is
// of another type.
int32_t BonusOf(const cache::EventBonusCache& event, EventRewardBonusType type, const auto& card, int32_t limitBreak) {
  const auto* steps = EventBonuses::Of(event, card.key, card.charaid);
  const auto* bonus = steps ? EventBonuses::At(*steps, limitBreak) : nullptr;
  return bonus && bonus->type == type ? bonus->param : 0;
}

int32_t BonusOfTeam(const SocialTurn& turn, const cache::EventBonusCache& event, EventRewardBonusType type,
                    const cache::CardDeckCache& team) {
  int32_t sum = 0;
  VisitCards(turn, team, [&](const auto& card, int32_t limitBreak) { sum += BonusOf(event, type, card, limitBreak); });
  return sum;
}

// Lent cards are as far as their rarity.
int32_t BonusOfTeam(const SocialTurn& turn, const cache::EventBonusCache& event, EventRewardBonusType type,
                    const cache::RentalDeckCache& team) {
  int32_t sum = 0;
  const auto add = [&](const auto& row) {
    // A slot without a card, or with one that the tables lack, adds nothing.
    if (row) sum += BonusOf(event, type, *row, std::max(int32_t(row->rarity), 1));
  };
  for (const cache::CardDeckSimpleSlot& slot : team.slots) {
    add(turn.Table<BattleCardContainer>().Get(slot.battle_cardid));
    for (const int32_t id : slot.assist_cardids) add(turn.Table<AssistCardContainer>().Get(id));
  }
  return sum;
}

} // namespace

// Returns the bonus of this victory, not the best one: after a best of 300, a win with 200 returns
// 200 and leaves 300 kept. A story without a boss returns 0 and keeps nothing.
int32_t WinBossBonus(SocialTurn& turn, int32_t storyid) {
  const auto story = turn.Table<StoryContainer>().Get(storyid);
  if (!story || story->bossType == BossType::None) return 0;
  int32_t bonus = 0;
  const auto deck = ChosenDeck(turn, DeckType::Common);
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    // The event of a story is told by the large part of its id, and it must be running.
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
  // Lent teams, where there are any, count instead of the player's own. The type of the team picks
  // the matching BonusOfTeam.
  deck.rental_decks.empty() ? add(deck.decks) : add(deck.rental_decks[0].rental_decks);
  return sum;
}

int32_t CostOfTeam(const SocialTurn& turn, const std::vector<cache::EventBonusCache>& bonuses,
                   const cache::CardDeckCache& team) {
  constexpr int32_t whole = 1000;
  int32_t cost = 0;
  VisitCards(turn, team, [&](const auto& card, int32_t limitBreak) {
    int32_t less = 0;
    for (const auto& event : bonuses) less += BonusOf(event, EventRewardBonusType::SoloDeckCostDown, card, limitBreak);
    // Each card is rounded down by itself: a cost of 15 with 300 less is 15 * 700 / 1000 = 10. The
    // clamp keeps a card from costing less than nothing, or more than usual.
    cost += card.cost * std::clamp(whole - less, 0, whole) / whole;
  });
  return cost;
}

// Leaves the party as it is for other battles or an unknown event.
void Favour(const SocialTurn& turn, WorkerType type, int32_t event_topid, std::vector<Fighter>& party) {
  const auto event = type == WorkerType::EventLimitedPvp ? FindEvent(turn, event_topid) : std::nullopt;
  if (!event) return;
  for (Fighter& fighter : party) {
    int32_t more = 0;
    const auto add = [&](const auto& card, const CommonMsgPackGen::CardGrow& growth) {
      if (!card) return;
      for (const cache::EventBonusCache& bonus : event->event_bonuses) {
        // The battle card and its assists each count with their own limit break.
        more += BonusOf(bonus, EventRewardBonusType::AddSoloAtkPer, *card, growth.limit_break_count);
      }
    };
    add(turn.Table<BattleCardContainer>().Get(fighter.record.cardid), fighter.record.card_grow);
    for (const auto& assist : fighter.record.assist_cards) {
      add(turn.Table<AssistCardContainer>().Get(assist.assist_cardid), assist.card_grow);
    }
    // All bonuses are summed first and applied once: an attack of 2000 with 150 gains 300. The
    // product is reckoned in 64 bits, so it does not overflow.
    fighter.atk += int32_t(int64_t{fighter.atk} * more / 1000);
  }
}

} // namespace servers
