/*
 * Turns rows of the `teams` table into decks of four cards with two assist cards each; a person's
 * deck is the row their `team` number leads to.
 */
#include "Teams.h"

namespace servers {
namespace {

struct Team {
  int32_t key = 0;
  int32_t card1 = 0, card2 = 0, card3 = 0, card4 = 0;
  int32_t assist1 = 0, assist2 = 0, assist3 = 0, assist4 = 0, assist5 = 0, assist6 = 0, assist7 = 0, assist8 = 0;
  DESCRIBE(Team, key, card1, card2, card3, card4, assist1, assist2, assist3, assist4, assist5, assist6, assist7,
           assist8)
};
using TeamContainer = IntKeyContainerBase<Team>;
const TableClass<TeamContainer> teams("teams");

} // namespace

cache::CardDeckSimpleCache TeamOf(const SocialTurn& turn, int32_t number) {
  // Keys have to run from 1 to the count without gaps. With five teams, number 7 becomes 6 % 5 + 1
  // = 2.
  const auto team = turn.Table<TeamContainer>().Get((number - 1) % TeamCount(turn) + 1);
  if (!team) return {};
  return {{{team->card1, {team->assist1, team->assist2}},
           {team->card2, {team->assist3, team->assist4}},
           {team->card3, {team->assist5, team->assist6}},
           {team->card4, {team->assist7, team->assist8}}}};
}

int32_t TeamCount(const SocialTurn& turn) {
  return int32_t(turn.Table<TeamContainer>().items.size());
}

cache::CardDeckSimpleCache DeckOf(const SocialTurn& turn, const PersonRow& person) {
  return TeamOf(turn, person.team);
}

} // namespace servers
