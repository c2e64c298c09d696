#include "game/quests/ToPlay.h"

#include "game/decks/DeckManager.h"
#include "records/data/Arena.h"
#include "ui/navigation/PageManager.h"

ToPlay::Coop::Coop(std::shared_ptr<proto::CoopInfo> quest, BattleJoinType mode)
    : coopid(quest ? quest->coopid : 0), info(std::move(quest)), mode(mode) {}

ToPlay::Coop::Coop(const proto::CoopRoomInfo& room)
    : Coop(std::make_shared<proto::CoopInfo>(room.coop), BattleJoinType::Reserve) {
  roomid = room.roomid;
  passwd = room.passwd;
}

std::optional<ToPlay> ToPlay::Of(const PageEvent& ev) {
  for (int i = ev.objects.Count() - 1; i >= 0; i--) {
    if (const auto written = ev.GetObject(i).GetShared<ToPlay>()) return *written;
  }
  return std::nullopt;
}

void ToPlay::Write(PageEvent& ev) const {
  ev.objects.Add(std::make_shared<ToPlay>(*this));
}

void ToPlay::OpenTeam() const {
  ToPlay next = *this;
  if (coop.mode != BattleJoinType::Reserve) next.coop.mode = BattleJoinType::None;
  next.coop.repeats = 0;
  const PageEvent::Var ev = PageEvent::Make();
  ev->ints.SetArray({int32_t(battle), int32_t(DeckManager::instance()->deckType())});
  next.Write(*ev.obj());
  // One that is open below is for something else.
  ev->SetChangeControlFlag(PageEvent::ChangeControlType::DestroyAllPage, true);
  PageManager::instance()->mainContext->Change("DeckQuestTop", ev.obj());
}
