#include "BossBonuses.h"

#include "Decks.h"
#include "Events.h"
#include "data/tables/CardTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/data/EventTops.h"

namespace servers {
namespace {

// A card has one bonus: that of its character, where there is one.
int32_t BonusOf(const cache::EventBonusCache& event, int32_t cardid, int32_t charaid, int32_t limitBreak) {
  const std::vector<cache::EventRewardBonusCache>* bonuses = nullptr;
  for (const auto& card : event.card_bonuses) {
    if (card.cardid == cardid) bonuses = &card.bonuses;
  }
  for (const auto& chara : event.chara_bonuses) {
    if (chara.charaid == charaid) bonuses = &chara.bonuses;
  }
  const auto place = size_t(limitBreak) - 1;
  const bool isGiven =
      bonuses && place < bonuses->size() && (*bonuses)[place].type == EventRewardBonusType::EventBossEventPointPer;
  return isGiven ? (*bonuses)[place].param : 0;
}

int32_t BonusOfDeck(const SocialTurn& turn, const cache::EventBonusCache& event) {
  const auto deck = ChosenDeck(turn, DeckType::Common);
  if (!deck || deck->decks.empty()) return 0;
  int32_t sum = 0;
  for (const cache::CardDeckSlot& slot : deck->decks[0].slots) {
    if (const auto card = turn.Find<proto::UserBattleCardInfo>(slot.battle_card_uniqid)) {
      const auto row = turn.Table<BattleCardContainer>().Get(card->battle_cardid);
      sum += BonusOf(event, card->battle_cardid, row ? row->charaid : 0, card->card_grow_limit_break_count);
    }
    for (const int64_t id : slot.assist_card_uniqids) {
      const auto card = turn.Find<proto::UserAssistCardInfo>(id);
      if (!card) continue;
      const auto row = turn.Table<AssistCardContainer>().Get(card->assist_cardid);
      sum += BonusOf(event, card->assist_cardid, row ? row->charaid : 0, card->card_grow_limit_break_count);
    }
  }
  return sum;
}

} // namespace

int32_t WinBossBonus(SocialTurn& turn, int32_t storyid) {
  const auto story = turn.Table<StoryContainer>().Get(storyid);
  if (!story || story->bossType == BossType::None) return 0;
  int32_t bonus = 0;
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (event.event_topid != StoryId::LargeId(storyid) || !IsRunning(turn, event.main_schedule)) continue;
    for (const auto& cards : event.event_bonuses) bonus += BonusOfDeck(turn, cards);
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

} // namespace servers
