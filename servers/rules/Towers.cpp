/*
 * Keeps the player's best victory on each tower floor, and answers lookups for players and for
 * people of the game's own tables alike. Players' victories are stored in `tower_victories`, at
 * most one added for each floor, either from a battle or from the present party. Those of people
 * are worked out anew at each lookup from rank, skill and hours, and never stored.
 */
#include "Towers.h"

#include "Days.h"
#include "GuildChat.h"
#include "Guilds.h"
#include "People.h"
#include "Previews.h"
#include "Teams.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryId.h"
#include "records/player/Story.h"
#include "servers/battle/Parties.h"

namespace servers {
namespace {

// Adds to the power already there, so a victory has to start with an empty deck and is filled card
// by card.
void AddCard(TowerVictory& victory, const ActionsvCardMsgPackGen::Card& card) {
  victory.deck_power += card.power;
  cache::CardDeckSimpleSlot& slot = victory.deck.slots.emplace_back();
  slot.battle_cardid = card.cardid;
  for (const auto& assist : card.assist_cards) {
    if (assist.assist_cardid != 0) slot.assist_cardids.push_back(assist.assist_cardid);
  }
}

// People have cleared the floors up to their rank. They were there when they were last at home, the higher floors
// later.
std::optional<TowerVictory> VictoryOf(const SocialTurn& turn, const PersonRow& person, int32_t storyid) {
  // Skill runs against 1000: with 600, somebody needs 9 + 400 / 40 = 19 actions and has 1.6 times
  // the needed power.
  constexpr int32_t fewestActions = 9, mostSkill = 1000;
  const auto battle = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), BattleType::Story, storyid);
  // Without a battle the level is 0, so the rank hardly keeps anybody out.
  const int32_t level = battle ? battle->lv : 0;
  if (person.rank < level) return std::nullopt;
  const int32_t power = PreviewOf(turn, BattleType::Story, storyid).need_power;
  // Each rank above the floor's level puts the victory a quarter of a day further back: rank 40 on
  // a floor of level 36 won it one day before the last visit.
  return TowerVictory{.storyid = storyid,
                      .time = turn.Now() - person.hours * hour - (person.rank - level) * day / 4,
                      .action_count = fewestActions + (mostSkill - person.skill) / 40,
                      .deck_power = power + power * person.skill / mostSkill,
                      .deck = DeckOf(turn, person)};
}

} // namespace

void KeepTowerVictory(SocialTurn& turn, int32_t storyid, const Battle& battle) {
  if (!StoryId::IsTower(storyid)) return;
  const auto side =
      std::ranges::find(battle.Sides(), turn.player->userid, [](const Side& one) { return one.record.userid; });
  // The player took no part in this battle, so there is nothing to keep.
  if (side == battle.Sides().end()) return;
  TowerVictory victory{.storyid = storyid, .time = turn.Now(), .action_count = side->actions, .deck = {}};
  for (const auto& card : battle.RecordOf(*side).cards) AddCard(victory, card);
  auto& kept = turn.player->tower_victories;
  const auto best = std::ranges::find(kept, storyid, &TowerVictory::storyid);
  // Only the first victory on a floor is news for the guild. Later ones replace it silently, and
  // only with fewer actions; a tie leaves the older one with its time and deck.
  if (best == kept.end()) {
    kept.push_back(std::move(victory));
    if (Guild* guild = GuildOf(turn, turn.player->userid)) {
      TellNews(turn, *guild, GuildChatSystemInfoType::StoryTowerClear, NameOf(turn, turn.player->userid), turn.Now(),
               StoryId::SmallId(storyid));
    }
  } else if (victory.action_count < best->action_count) {
    *best = std::move(victory);
  }
}

void RememberTowerVictories(SocialTurn& turn) {
  constexpr int32_t usualActions = 14;
  auto& kept = turn.player->tower_victories;
  for (const auto& story : turn.All<proto::UserStoryInfo>()) {
    const bool isKept = std::ranges::count(kept, story.storyid, &TowerVictory::storyid) > 0;
    // Floors already kept are passed over, so running this again adds nothing.
    if (!StoryId::IsTower(story.storyid) || !UserStoryInfoEx::IsClear(story) || isKept) continue;
    TowerVictory& victory = kept.emplace_back();
    victory.storyid = story.storyid;
    victory.time = turn.Now();
    // A later battle replaces this entry only if it takes 13 actions or fewer.
    victory.action_count = usualActions;
    for (Fighter& fighter : PartyOf(turn, WorkerType::Story, story.storyid)) {
      // The power has to be set before AddCard, which sums it up.
      fighter.record.power = PowerOf(turn.Constants(), fighter);
      AddCard(victory, fighter.record);
    }
  }
}

std::optional<TowerVictory> FindTowerVictory(const SocialTurn& turn, int32_t userid, int32_t storyid) {
  // People come first, as their victories are computed and need no player's record.
  if (const auto person = FindPerson(turn, userid)) return VictoryOf(turn, *person, storyid);
  const auto theirs = TurnOf(turn, userid);
  if (!theirs) return std::nullopt;
  const auto& kept = theirs->player->tower_victories;
  const auto found = std::ranges::find(kept, storyid, &TowerVictory::storyid);
  return found != kept.end() ? std::optional(*found) : std::nullopt;
}

} // namespace servers
