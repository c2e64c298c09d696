/*
 * Finds whom a player can fight and builds the parties they fight with. Players, people and rivals
 * share one range of ids and are all brought into the form of an Opponent, which holds either a
 * team from the tables or the type of deck to look up. PartyOf makes fighters of either, and both
 * PowerOf and Introduce go through it, so the power reckoned and the cards shown come from the
 * same party.
 */
#include "Opponents.h"

#include "People.h"
#include "Teams.h"
#include "data/player/UserDeckInfoEx.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/rules/Decks.h"

namespace servers {
namespace {

struct RivalRow {
  int32_t key = 0;
  std::string name;
  int32_t team = 0;
  int32_t title1 = 0;
  int32_t title2 = 0;
  DESCRIBE(RivalRow, key, name, team, title1, title2)
};
using RivalContainer = IntKeyContainerBase<RivalRow>;
const TableClass<RivalContainer> rivals("rivals");

// People have the negative of their key as id, rivals this minus their key: person 5 is -5, rival
// 5 is -1005. FindOpponent turns it round, -1000 - -1005 = 5. Keys of people have to stay below
// 1000, or the two ranges would meet.
constexpr int32_t firstRival = -1000;

// At least 1, also for a player without a status record.
int32_t RankOf(const SocialTurn& turn) {
  const auto status = turn.Find<proto::UserStatusInfo>();
  return status ? std::max(status->rank, 1) : 1;
}

cache::SelectUserTitleCacheList Titles(const auto& row) {
  return {{{row.title1, 0}, {row.title2, 0}}};
}

Opponent Of(const PersonRow& person) {
  return {.userid = -person.key,
          .name = person.name,
          .rank = person.rank,
          .team = person.team,
          .profile_cardid = person.profile_cardid,
          .titles = Titles(person)};
}

// A rival has no rank in the table and takes that of the player whose turn it is; PartyOf then
// builds the team at that rank. The first card of the team serves as the profile card, 0 if the
// team is empty.
Opponent Of(const SocialTurn& turn, const RivalRow& rival) {
  const cache::CardDeckSimpleCache deck = TeamOf(turn, rival.team);
  return {.userid = firstRival - rival.key,
          .name = rival.name,
          .rank = RankOf(turn),
          .team = rival.team,
          .profile_cardid = deck.slots.empty() ? 0 : deck.slots[0].battle_cardid,
          .titles = Titles(rival)};
}

// Three teams are defended by those that attack, all else by the usual one.
std::optional<proto::UserDeckInfo> DeckOf(const SocialTurn& player, DeckType type) {
  // A chosen deck counts only if every team in it exists. ArenaTrinityDefence falls back to
  // ArenaTrinityAttack and that to Common, so the recursion goes one step deep at most. The Common
  // deck is returned without that check when it is the fallback.
  const auto deck = ChosenDeck(player, type);
  if (deck && UserDeckInfoEx::IsExistEveryTeam(*deck)) return deck;
  return type == DeckType::ArenaTrinityDefence ? DeckOf(player, DeckType::ArenaTrinityAttack)
                                               : ChosenDeck(player, DeckType::Common);
}

// Nothing comes back for a player who can't be found or has no deck to fight with. Rank, name and
// titles are read from that player's own turn, not from the asking one's.
std::optional<Opponent> OfPlayer(const SocialTurn& turn, int32_t userid, DeckType type) {
  const auto player = TurnOf(turn, userid);
  if (!player || !DeckOf(*player, type)) return std::nullopt;
  const auto name = player->Find<proto::UserNameInfo>();
  const auto status = player->Find<proto::UserStatusInfo>();
  return Opponent{.userid = userid,
                  .name = name ? name->name : "",
                  .rank = RankOf(*player),
                  .deck_type = type,
                  .profile_cardid = player->Find<proto::UserInfo>()->profile_cardid,
                  .titles = status ? status->select_user_titles : cache::SelectUserTitleCacheList()};
}

// Only the first skill rank is taken over; a card without any counts as rank 1.
cache::CardGrowCommon GrowthOf(const CommonMsgPackGen::CardGrow& grow) {
  return {.rank = grow.rank,
          .limit_break_count = grow.limit_break_count,
          .powerup_rank = grow.powerup_rank,
          .skill_rank1 = grow.powerful_skill_ranks.empty() ? 1 : grow.powerful_skill_ranks[0]};
}

cache::BattleDeckCardCache Show(const SocialTurn& turn, int32_t userid, const Fighter& fighter) {
  cache::BattleDeckCardCache card;
  card.battle_card.userid = userid;
  card.battle_card.battle_cardid = fighter.record.cardid;
  card.battle_card.card_grow = GrowthOf(fighter.record.card_grow);
  card.battle_card_status = fighter.Status();
  card.power = PowerOf(turn.Constants(), fighter);
  for (const auto& assist : fighter.record.assist_cards) {
    cache::UserAssistCard& helper = card.assist_card.emplace_back();
    helper.userid = userid;
    helper.assist_cardid = assist.assist_cardid;
    helper.card_grow = GrowthOf(assist.card_grow);
  }
  return card;
}

} // namespace

std::optional<Opponent> FindOpponent(const SocialTurn& turn, int32_t userid, DeckType type) {
  if (userid > 0) return OfPlayer(turn, userid, type);
  if (const auto person = FindPerson(turn, userid)) return Of(*person);
  if (const auto rival = turn.Table<RivalContainer>().Get(firstRival - userid)) return Of(turn, *rival);
  return std::nullopt;
}

Opponent OpponentAt(const SocialTurn& turn, int32_t number) {
  const auto& people = turn.Table<PersonContainer>().items;
  const auto& others = turn.Table<RivalContainer>().items;
  // Numbers wrap round and negative ones count as 0. With 30 people and 10 rivals, 35 is the rival
  // at position 5, and 45 leaves 5, the person there. These are positions in the tables, not keys.
  const size_t at = size_t(std::max(number, 0)) % (people.size() + others.size());
  return at < people.size() ? Of(people[at]) : Of(turn, others[at - people.size()]);
}

std::vector<Fighter> PartyOf(const SocialTurn& turn, const Opponent& opponent, size_t team, FavoritePlace place) {
  // The teams of one opponent have consecutive numbers in the tables: with 12 as the first, index
  // 2 is team 14. Players have team 0 and go on to their own deck, looked up anew with the same
  // fallbacks; without one the party is empty.
  if (opponent.team > 0) {
    return PartyAt(turn.common.tables, TeamOf(turn, opponent.team + int32_t(team)).slots, opponent.rank, place);
  }
  const auto player = TurnOf(turn, opponent.userid);
  const auto deck = player ? DeckOf(*player, opponent.deck_type) : std::nullopt;
  return deck ? PartyOf(*player, *deck, team, place) : std::vector<Fighter>();
}

int32_t PowerOf(const SocialTurn& turn, const Opponent& opponent, size_t team, FavoritePlace place) {
  int32_t power = 0;
  for (const Fighter& fighter : PartyOf(turn, opponent, team, place)) power += PowerOf(turn.Constants(), fighter);
  return power;
}

cache::BattleUserInfo Introduce(const SocialTurn& turn, const Opponent& opponent, size_t teams, FavoritePlace place) {
  cache::BattleUserInfo info{.buser = {.userid = opponent.userid,
                                       .rank = opponent.rank,
                                       .profile_cardid = opponent.profile_cardid,
                                       .select_user_titles = opponent.titles},
                             .name = opponent.name};
  // A team without fighters still gets its deck, with no cards, so that the indices run on without
  // a gap.
  for (size_t team = 0; team < teams; team++) {
    cache::BattleDeckCache& deck = info.buser.player.decks.emplace_back();
    deck.deck_idx = int8_t(team);
    for (const Fighter& fighter : PartyOf(turn, opponent, team, place)) {
      deck.cards.push_back(Show(turn, opponent.userid, fighter));
    }
  }
  return info;
}

} // namespace servers
