/*
 * Takes finished co-op battles out of their rooms, keeps them with each player and pays them out
 * once the client asks for them. KeepCoopGames appends a CoopGame for each member whose battle is
 * decided, then settles which victories of the current player pay in full. WaitingCoopGames and
 * ReceiveCoopGame both run it first, so they also see a battle that ended a moment ago. The
 * history time is the key by which the client names a game. The other functions describe a quest,
 * and choose the people and cards that accompany the player.
 */
#include "Coops.h"

#include <algorithm>

#include "data/tables/CoopId.h"
#include "records/methods/Rooms.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/Floods.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/People.h"
#include "servers/rules/Points.h"
#include "servers/rules/Previews.h"
#include "servers/rules/Teams.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

// Both reward types carry the same fields but are unrelated to the compiler, so each row is copied
// field by field, in the order given.
template <class To, class From>
std::vector<To> Rewards(const std::vector<From>& given) {
  std::vector<To> rewards;
  for (const From& one : given) {
    rewards.push_back({.type = one.type,
                       .id = one.id,
                       .num = one.num,
                       .param1 = one.param1,
                       .rarity = one.rarity,
                       .view_type = one.view_type});
  }
  return rewards;
}

struct DamageRankRow {
  std::string key;
  int64_t damage = 0;
  DESCRIBE(DamageRankRow, key, damage)
};
using DamageRankContainer = NotValueKeyContainerBase<DamageRankRow>;
// Filled from the table of that name; DamageRanks turns its rows into what a battle needs.
const TableClass<DamageRankContainer> damageRanks("damageranks");

} // namespace

// Whatever is not Normal counts as a flood, so a new CoopType lands there unless it gets a case
// here.
BattleType BattleTypeOf(int32_t coopid) {
  return CoopId::Parse(coopid).type == CoopType::Normal ? BattleType::Coop : BattleType::EventFloodCoop;
}

// Only EventFloodInfinity has terms of its own, an end after 30 turns; the others keep the
// defaults.
BattleTerms TermsOfCoop(int32_t coopid) {
  if (CoopId::Parse(coopid).type != CoopType::EventFloodInfinity) return {};
  return {.turn_max = 30, .is_endless = 1};
}

std::vector<Battle::DamageRank> DamageRanks(const SocialTurn& turn) {
  std::vector<Battle::DamageRank> ranks;
  for (const DamageRankRow& row : turn.Table<DamageRankContainer>().items) ranks.push_back({row.key, row.damage});
  // Highest damage first, whatever the order of the rows in the table.
  std::ranges::sort(ranks, std::greater(), &Battle::DamageRank::damage);
  return ranks;
}

proto::CoopInfo CoopOf(const SocialTurn& turn, int32_t coopid) {
  const BattleType type = BattleTypeOf(coopid);
  const BattlePreview battle = PreviewOf(turn, type, coopid);
  const bool isNew = !HasWonBefore(turn, type, coopid);
  proto::CoopInfo coop{.coopid = coopid,
                       .need_power = battle.need_power,
                       .enemies = battle.enemies,
                       .reward = {},
                       .offer_detail = battle.offers,
                       .is_new = {int8_t(isNew)},
                       .is_lock = {}};
  const VictorySamples samples = SamplesOf(turn, type, coopid);
  coop.reward.battle_rewards = samples.each;
  // The rewards for a first victory are shown only as long as there has been none.
  if (isNew) coop.reward.once_rewards = samples.first;
  return coop;
}

const PersonRow& WhoWaits(const SocialTurn& turn, int32_t coopid) {
  const auto user = turn.Find<proto::UserStatusInfo>();
  const std::vector<PersonRow>& people = turn.Table<PersonContainer>().items;
  const auto isNear = [&](const PersonRow& person) { return user && person.rank >= user->rank; };
  // The first person in table order whose rank is not below the player's. If nobody reaches it, or
  // the player has no status yet, this is the size of the table, which the modulo below turns into
  // its start.
  const size_t nearest = size_t(std::ranges::find_if(people, isNear) - people.begin());
  // The last part of the quest's id shifts the choice, so that different quests show different
  // people. With 10 people, nearest 8 and small 3 this gives (8 + 3) % 10 = 1. The table needs at
  // least one row.
  return people[(nearest + size_t(CoopId::Parse(coopid).small)) % people.size()];
}

int32_t LevelOfCompany(const SocialTurn& turn, int32_t coopid) {
  const BattleType type = BattleTypeOf(coopid);
  const int32_t level = LevelOf(turn.common.tables, type, coopid);
  const auto status = turn.Find<proto::UserStatusInfo>();
  // A usual quest of level 20 played at rank 35 gives 35, at rank 10 it stays 20. Floods keep the
  // level of the tables.
  return status && type == BattleType::Coop ? std::max(level, status->rank) : level; // people play with their like
}

std::vector<Fighter> PartyOfCompany(const SocialTurn& turn, int32_t coopid, int32_t number) {
  constexpr int32_t hasWholeTeam = 12; // at this level
  const Tables& tables = turn.common.tables;
  const int32_t level = LevelOfCompany(turn, coopid);
  // Below that level the number plays no part: everybody brings the same kind of sample party.
  return level < hasWholeTeam ? SampleParty(tables, level) : PartyAt(tables, TeamOf(turn, number).slots, level);
}

std::shared_ptr<Room> FormerRoom(const SocialTurn& turn) {
  const auto& rooms = turn.common.rooms.All();
  // Searched from the back, so that the last fitting room in the list wins when the player has
  // been in several.
  const auto last = std::find_if(rooms.rbegin(), rooms.rend(), [&turn](const auto& room) {
    return room->FindMember(turn.player->userid) && room->CanMeetAgain();
  });
  return last != rooms.rend() ? *last : nullptr;
}

namespace {

// Stores the battle as the turn's player sees it, while is_full stays unset until
// TakeStaminaOfVictories decides it.
void KeepCoopGame(SocialTurn& turn, const Room& room) {
  auto& games = turn.player->coop_games;
  CoopGame game;
  game.history = {room.contentid, room.battle.OutcomeFor(turn.player->userid), int32_t(turn.Now()),
                  int32_t(turn.Now())};
  if (!games.empty()) { // it is known by its time
    // Two games kept in second 1000 get the times 1000 and 1001. This also keeps the times
    // ascending when the clock runs back, so ReceiveCoopGame finds exactly one game.
    game.history.history_time = std::max(game.history.history_time, games.back().history.history_time + 1);
  }
  for (const Side& side : room.battle.Sides()) {
    // Only side A is listed as members.
    if (side.record.side != GameSide::A) continue;
    const Battle::Contribution shares = room.battle.ContributionOf(side);
    proto::CoopHistoryMemberInfo& member = game.members.emplace_back();
    member.member = MemberOf(room.battle, side);
    member.attack_ctb = shares.attack;
    member.offer_ctb = shares.offer;
    member.attack_damage = side.damage;
  }
  if (room.battle.isEndless) {
    game.damage_battle = {{room.battle.RankOfDamage(), room.battle.TotalDamage()}};
    // Who retires still sees the total damage, but it does not count as a score.
    if (game.history.game_result != GameResult::Retire) KeepScore(turn, room);
  }
  games.push_back(std::move(game));
}

bool TakesStamina(int32_t coopid) {
  return CoopId::Parse(coopid).type != CoopType::EventFloodInfinity;
}

// Only so often a day a co-op quest pays in full.
bool TakeStamina(SocialTurn& turn) {
  // The ordinary points go first, the purchased ones only when those are short. A unit comes from
  // one kind alone: remainders of both are not added up.
  for (const LimitedPointType type : {LimitedPointType::CoopStamina, LimitedPointType::CoopStaminaPurchase}) {
    if (FindPoint(turn, type, 0).point < coopStaminaUnit) continue;
    AddPoint(turn, type, 0, -coopStaminaUnit);
    return true;
  }
  return false;
}

// Before the player sees the outcome, so that they know what is left for the next game. Each victory takes it once.
void TakeStaminaOfVictories(SocialTurn& turn) {
  for (CoopGame& game : turn.player->coop_games) {
    // is_full has three states: unset, true and false. A victory that once found no stamina holds
    // false, which is set too, so it is not asked again when points come back. Games that were not
    // won stay unset.
    if (game.is_full || game.history.game_result != GameResult::Win) continue;
    // Endless floods pay in full without taking anything, as the left side decides before
    // TakeStamina is reached.
    game.is_full = !TakesStamina(game.history.coopid) || TakeStamina(turn);
  }
}

// The mark at home.
void MarkCoopGames(SocialTurn& turn) {
  // Games of floods do not light the mark.
  const auto isUsual = [](const CoopGame& game) { return BattleTypeOf(game.history.coopid) == BattleType::Coop; };
  const auto hasSome = int8_t(std::ranges::any_of(turn.player->coop_games, isUsual));
  auto status = turn.Find<proto::UserStatusInfo>();
  // Written only on a change, so most requests leave the status alone.
  if (!status || status->is_coop_badge == hasSome) return;
  status->is_coop_badge = hasSome;
  turn.Put(*status);
}

} // namespace

void KeepCoopGames(SocialTurn& turn) {
  for (const std::shared_ptr<Room>& room : turn.common.rooms.All()) {
    for (const auto& member : room->Members()) {
      // None means that the battle still runs for this member, who is looked at again next time.
      if (!member->awaitsOutcome || room->battle.OutcomeFor(member->userid) == GameResult::None) continue;
      // Cleared before the game is stored, so that each member gets it only once however often
      // this runs.
      member->awaitsOutcome = false;
      if (member->userid == turn.player->userid) {
        KeepCoopGame(turn, *room);
      } else if (auto theirs = TurnOf(turn, member->userid)) {
        KeepCoopGame(*theirs, *room);
      }
    }
  }
  TakeStaminaOfVictories(turn); // the others' clients only learn of theirs with a turn of their own
  MarkCoopGames(turn);
}

// Only lists the games and leaves them where they are; ReceiveCoopGame takes them away by their
// history_time.
std::vector<proto::CoopHistoryInfo> WaitingCoopGames(SocialTurn& turn, BattleType type) {
  KeepCoopGames(turn);
  std::vector<proto::CoopHistoryInfo> waiting;
  for (const CoopGame& game : turn.player->coop_games) {
    if (BattleTypeOf(game.history.coopid) == type) waiting.push_back(game.history);
  }
  return waiting;
}

std::optional<proto::CoopReceiveHistoryInfo> ReceiveCoopGame(SocialTurn& turn, BattleType type, int32_t history_time) {
  // Must come first: it adds games that have just ended and sets is_full for each victory, which
  // is read below.
  KeepCoopGames(turn);
  auto& games = turn.player->coop_games;
  const auto found = std::ranges::find_if(games, [&](const CoopGame& game) {
    return game.history.history_time == history_time && BattleTypeOf(game.history.coopid) == type;
  });
  if (found == games.end()) return std::nullopt;
  // Taken out before anything is paid, so a repeated request finds nothing. From here on only this
  // copy is used, since erasing makes the iterator invalid.
  const CoopGame game = std::move(*found);
  games.erase(found);
  MarkCoopGames(turn);
  proto::CoopReceiveHistoryInfo received{
      .history_time = history_time, .reward = {}, .members = game.members, .damage_battle = game.damage_battle};
  for (proto::CoopHistoryMemberInfo& member : received.members) {
    // Asked now and not when the game was stored, as the relation to the others may have changed
    // while it waited.
    member.member.scout_state = ScoutStateOf(turn, member.member.userid);
  }
  // Stands before the check for a victory, because floods also pay for games that were not won.
  if (type == BattleType::EventFloodCoop) received.reward.event_rewards = RewardFlood(turn, game);
  if (game.history.game_result != GameResult::Win) return received;
  const proto::FinishActionsvRoomReceiveData won = RewardVictory(turn, type, game.history.coopid, {}, *game.is_full);
  received.reward.battle_rewards = Rewards<cache::RewardSimple>(won.rewards);
  received.reward.once_rewards = Rewards<cache::RewardSimple>(won.once_rewards);
  return received;
}

} // namespace servers
