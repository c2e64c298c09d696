/*
 * Carries a boss's lost health from one try at a story to the next. KeepWounds stores it after a
 * battle that was not won, and TermsOfStory turns it into the terms of the next one.
 */
#include "BossWounds.h"

#include "data/tables/StoryTables.h"
#include "records/player/Battles.h"
#include "servers/battle/Parties.h"

namespace servers {

std::vector<cache::BattleKeepEnemyCache> WoundsOf(const SocialTurn& turn, int32_t storyid) {
  const auto kept = turn.Find<proto::UserBattleKeepEnemyInfo>(BattleType::Story, storyid);
  return kept ? kept->keep_enemies : std::vector<cache::BattleKeepEnemyCache>();
}

BattleTerms TermsOfStory(const SocialTurn& turn, int32_t storyid) {
  BattleTerms terms;
  for (const cache::BattleKeepEnemyCache& boss : WoundsOf(turn, storyid)) {
    terms.enemies.push_back({boss.bprm.idx, boss.bprm.nowhp, {}});
  }
  return terms;
}

// A victory clears the record, so the next boss is whole.
void KeepWounds(SocialTurn& turn, int32_t storyid, const EndedBattle& end) {
  const auto story = turn.Table<StoryContainer>().Get(storyid);
  if (!story || story->bossType == BossType::None) return;
  if (end.game_result == GameResult::Win) {
    if (!WoundsOf(turn, storyid).empty()) turn.Remove<proto::UserBattleKeepEnemyInfo>(BattleType::Story, storyid);
    return;
  }
  proto::UserBattleKeepEnemyInfo kept{BattleType::Story, storyid, {}};
  for (const Fighter& enemy : EnemiesOf(turn.common.tables, BattleType::Story, storyid)) {
    const auto left = std::ranges::find(end.enemies, enemy.place, [](const auto& one) { return one.bprm.idx; });
    // Only bosses that have lost health are kept, matched by their place: one with 5000 of 8000
    // left starts the next try at 5000. Other enemies come back whole.
    if (enemy.isBoss && left != end.enemies.end() && left->bprm.nowhp < left->maxhp) kept.keep_enemies.push_back(*left);
  }
  if (!kept.keep_enemies.empty()) turn.Put(kept);
}

} // namespace servers
