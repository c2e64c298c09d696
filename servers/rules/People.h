#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "data/tables/RowTables.h"
#include "records/data/Arena.h"
#include "records/data/Users.h"
#include "records/enums/Guilds.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Battle.h"

// Who else lives here: the people of content/server/people.csv, whose ids as users are negative, and others who play on
// this machine.
namespace servers {

struct PersonRow {
  int32_t key = 0;
  std::string name;
  int32_t rank = 0;
  int32_t team = 0;
  int32_t profile_cardid = 0;
  int32_t title1 = 0;
  int32_t title2 = 0;
  int32_t guild = 0; // in which they are at first; 0 for none
  GuildPostType post{};
  int32_t hours = 0; // since they were at home
  int32_t skill = 0; // per mille of the best score of any ranking
  std::string comment;
  bool IsLost() const { return hours >= 7 * 24; } // nobody hears of them any more
  DESCRIBE(PersonRow, key, name, rank, team, profile_cardid, title1, title2, guild, post, hours, skill, comment)
};
using PersonContainer = IntKeyContainerBase<PersonRow>;

// Null for who isn't one of them.
Found<PersonRow> FindPerson(const SocialTurn& turn, int32_t userid);
// What belongs to another player, to be read only. Nothing for who has deleted themselves.
std::optional<SocialTurn> TurnOf(const SocialTurn& turn, int32_t userid);

// Who fights for the player's side of a co-op battle.
proto::CoopMemberInfo MemberOf(const Battle& battle, const Side& side);

// What everybody may know of a person.
rocache::ReadOnlyUser ProfileOf(const SocialTurn& turn, const PersonRow& person);
// And of the player whose turn it is.
rocache::ReadOnlyUser ProfileOf(const SocialTurn& turn);

} // namespace servers
