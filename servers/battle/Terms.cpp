/*
 * Sums up a battle for one player: result and totals from their own side, the cards left from
 * both.
 */
#include "Terms.h"

#include "Battle.h"

namespace servers {

EndedBattle EndOf(const Battle& battle, int32_t userid) {
  // Battle type, content, end time, deck and team keep their defaults here.
  EndedBattle end{.game_result = battle.ResultOf(userid)};
  for (const Side& side : battle.Sides()) {
    const bool isOwn = side.record.userid == userid;
    if (isOwn) {
      end.damage = side.damage;
      end.taken_hp = side.takenHp;
      end.action_count = side.actions;
      end.offer_count = battle.offer.CompletedBy(userid);
    }
    for (const Fighter* fighter : battle.FightersOf(side)) {
      if (isOwn) end.party.push_back(fighter->Left());
      if (side.record.side == GameSide::B) end.enemies.push_back(fighter->Left());
    }
  }
  return end;
}

} // namespace servers
