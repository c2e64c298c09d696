/*
 * Fills in the co-op part of what is to be played, from a quest or from a friend's room, and hands
 * a changed copy of the whole to the team page inside a page event.
 */
#include "game/quests/ToPlay.h"

#include "game/decks/DeckManager.h"
#include "records/data/Arena.h"
#include "ui/navigation/PageManager.h"

// coopid is declared before info and so initialised first; it must read quest before the move
// empties it.
ToPlay::Coop::Coop(std::shared_ptr<proto::CoopInfo> quest, BattleJoinType mode)
    : coopid(quest ? quest->coopid : 0), info(std::move(quest)), mode(mode) {}

ToPlay::Coop::Coop(const proto::CoopRoomInfo& room)
    : Coop(std::make_shared<proto::CoopInfo>(room.coop), BattleJoinType::Reserve) {
  roomid = room.roomid;
  passwd = room.passwd;
}

void ToPlay::OpenTeam() const {
  ToPlay next = *this;
  // Only a reservation keeps its way into the room.
  if (coop.mode != BattleJoinType::Reserve) next.coop.mode = BattleJoinType::None;
  next.coop.repeats = 0;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(next);
  // One that is open below is for something else.
  ev->SetChangeControlFlag(PageEvent::ChangeControlType::DestroyAllPage, true);
  PageManager::instance()->mainContext->Change("DeckQuestTop", ev.obj());
}
