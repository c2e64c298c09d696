/*
 * Plays out whole battles on the server and keeps their reports for the player. FightAlone takes
 * the terms that were set when the battle was begun, Fight plays each game at once and builds the
 * report, and KeepBattle stores it with a later end time. Until that time IsOver says no, although
 * the outcome is already settled.
 */
#include "Backstage.h"

#include "servers/battle/Backstage.h"
#include "servers/battle/Parties.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/Competitions.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/Plays.h"

namespace servers {

// The request is refused without an own deck or an opponent, because Fight needs both.
void FightAlone(SocialTurn& turn, WorkerType type) {
  constexpr int64_t seconds = 5;
  const BattleTerms terms = TermsOf(turn, BattleTypeOf(type));
  const auto own = FindOpponent(turn, turn.player->userid, DeckTypeOf(type));
  if (!own || terms.opponents.empty()) Refuse(SvErr::Generic, "バトルが始まっていません。");
  KeepBattle(turn, Fight(turn, type, *own, terms, turn.Now() + seconds));
}

BackstageBattle Fight(SocialTurn& turn, WorkerType type, const Opponent& own, const BattleTerms& terms,
                      int64_t end_time) {
  const size_t games = type == WorkerType::ArenaTrinity ? 3 : 1;
  // Only the first opponent of the terms is fought; at throws if there is none, so callers check
  // before.
  const Opponent& other = terms.opponents.at(0);
  const FavoritePlace place = PlaceOf(turn.common.tables, type, terms.contentid);
  BackstageBattle battle{.worker_type = type, .end_time = end_time, .report = {}};
  std::vector<std::string> recordings;
  int wins = 0;
  for (size_t i = 0; i < games; i++) {
    const auto enter = [&](const Opponent& user) {
      std::vector<Fighter> party = PartyOf(turn, user, i, place);
      if (party.empty()) Refuse(SvErr::Generic, "パーティにカードがありません。");
      // Both parties are treated as side A. Conditions for allies therefore change both alike, and
      // those for enemies change neither.
      Apply(terms.conditions, GameSide::A, party);
      Favour(turn, type, terms.contentid, party);
      return Contestant{user.userid, user.name, std::move(party)};
    };
    BackstageGame game = FightBackstage(enter(own), enter(other), terms.contentid,
                                        turn.Table<ChangeKindContainer>().items, turn.common.chance);
    battle.report.reports.push_back({game.end.game_result});
    recordings.push_back(std::move(game.recording));
    // Result and recording are taken before the end itself is moved away below.
    wins += game.end.game_result == GameResult::Win;
    game.end.end_time = battle.end_time;
    if (HasOwnEnd(BattleTypeOf(type))) KeepEnd(turn, type, terms.contentid, std::move(game.end));
  }
  // Nobody else has such a number, not even after the servers were off.
  battle.report.roomid = (int64_t{turn.player->userid} << 24) + turn.NewId();
  battle.report.history_time = int32_t(battle.end_time);
  battle.report.can_replay = 1;
  // More than half of the games must be won: two of three, or the single one. Anything but a win
  // counts against the player.
  battle.report.game_result = size_t(wins) * 2 > games ? GameResult::Win : GameResult::Lose;
  battle.report.my_user = Introduce(turn, own, games, place);
  battle.report.vs_user = Introduce(turn, other, games, place);
  // The recordings are kept apart from the report and are found again by its room number.
  turn.common.recordings.Keep(battle.report.roomid, std::move(recordings));
  return battle;
}

// With the last ones of each kind, which may still wait for the player. They are large, and written with each request.
void KeepBattle(SocialTurn& turn, BackstageBattle battle) {
  constexpr ptrdiff_t most = 10;
  // Type and side are copied here because the battle is moved into the list before the count.
  // Defences and own battles have separate limits of ten, and the oldest of the kind goes first.
  const auto isOfKind = [type = battle.worker_type, isDefence = battle.is_defence](const BackstageBattle& other) {
    return other.worker_type == type && other.is_defence == isDefence;
  };
  auto& kept = turn.player->backstage_battles;
  kept.push_back(std::move(battle));
  while (std::ranges::count_if(kept, isOfKind) > most) kept.erase(std::ranges::find_if(kept, isOfKind));
}

// Searches from the newest backwards and passes over defences. The pointer leads into the player's
// list, so it must not be held across KeepBattle, which may erase what it points to.
BackstageBattle* LastBackstageBattle(const SocialTurn& turn, WorkerType type) {
  auto& battles = turn.player->backstage_battles;
  const auto last = std::find_if(battles.rbegin(), battles.rend(), [&](const BackstageBattle& battle) {
    return battle.worker_type == type && !battle.is_defence;
  });
  return last != battles.rend() ? &*last : nullptr;
}

bool IsOver(const SocialTurn& turn, const BackstageBattle& battle) {
  return turn.Now() >= battle.end_time;
}

} // namespace servers
