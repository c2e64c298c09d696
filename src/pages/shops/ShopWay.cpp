/*
 * Finds the page where a shop's money is earned and turns the player's event into the one that
 * leads there. ShopWay::Of chooses by the type of the shop and puts the reason for a closed event
 * into shut. ShopTop::Goto shows that reason or calls Go. Whether an event is open is asked when
 * the way is made, so a way should be used at once and not kept.
 */
#include "pages/shops/ShopWay.h"

#include "data/tables/TextTables.h"
#include "game/arena/CompetitionManager.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/guild/GuildManager.h"
#include "game/quests/QuestUtility.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/shops/ShopManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "shared/menus/MenuDoors.h"
#include "ui/navigation/PageEvent.h"

namespace {

// An event is told of before it begins.
std::string ShutText(const QuestUtility::SessionStatus& status) {
  enum Text : int32_t { Over = 0, Announced = 6 };
  // The notice is tested first, or an event that has yet to begin could be told of as over. A
  // missing schedule counts as over, and an empty text means open.
  if (status.isNotice) return Words("event_deadline_caution", Announced);
  const bool isOpen = status.schedule && ScheduleSimpleEx::Available(*status.schedule);
  return isOpen ? "" : Words("event_deadline_caution", Over);
}

ShopWay ToCoops() {
  const auto flood = EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache();
  if (!flood) return {.event = "ToCoop"};
  // The flood event is known to be open here, so only the lock of the tutorial can shut the way.
  return {.event = "ToEventFloodCoop",
          .id = flood->event_topid,
          .shut = TutorialManager::GetContentLockMessage(TutorialType::Event)};
}

ShopWay ToRecaptureBattle() {
  return {.event = "ToEventRecaptureBattle", .shut = ShutText(QuestUtility::CheckRecaptureBattleStatus())};
}

std::optional<ShopWay> ToEvent(const ShopRow& shop) {
  // Without an event there is no way, and ShopTop::Goto then ignores the press.
  const auto event = ShopManager::FindEvent(shop);
  if (!event) return std::nullopt;
  // An event with recapture battles is entered through the guild's page, so its own id and
  // schedule are not used.
  if (!event->recapture_battle.empty()) return ToRecaptureBattle();
  const auto status = QuestUtility::CheckContentSessionStatus(ContentType::EventQuest, event->event_topid);
  return ShopWay{.event = "ToSelectEvent", .id = event->event_topid, .shut = ShutText(status)};
}

} // namespace

std::optional<ShopWay> ShopWay::Of(const ShopRow& shop) {
  switch (shop.shopType) {
    case ShopType::Arena:
      return ShopWay{.event = "ToArena"};
    case ShopType::ArenaTrinity:
      return ShopWay{.event = "ToArenaTrinity"};
    case ShopType::Guild:
      return ShopWay{.event = "ToGuild"};
    case ShopType::Competition:
      return ShopWay{.event = "ToAuction", .shut = ShutText(QuestUtility::CheckCompetitionSessionStatus())};
    case ShopType::Coop:
      return ToCoops();
    case ShopType::RecaptureBattle:
      return ToRecaptureBattle();
    case ShopType::EventPoint:
      return ToEvent(shop);
    default:
      return std::nullopt;
  }
}

std::string ShopWay::NameOf(const ShopRow& shop) {
  constexpr int32_t flood = 14;
  const bool isFlood = shop.shopType == ShopType::Coop && EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache();
  // The labels are numbered by the values of ShopType, with 14 kept for the flood event. Whoever
  // changes those values must change the texts too.
  return Words("shop_goto", isFlood ? flood : int32_t(shop.shopType));
}

// Does not look at shut: the caller has to.
bool ShopWay::Go(Page& page, PageEvent& ev) const {
  if (event == "ToAuction") CompetitionManager::instance()->SetCheckContentType(ContentType::EventCompetition);
  PageHistoryDataManager::instance()->ClearLookupData();
  ev.name = event;
  ev.id = id;
  // These two doors do the opening themselves, so the event is consumed. For the others the
  // renamed event goes on to Page::OnEvent.
  if (event == "ToSelectEvent") {
    MenuDoors(page).OpenStoryEvent(id);
  } else if (event == "ToEventRecaptureBattle") {
    Guilds().ChangeRecaptureBattleTop(); // only guilds take part
  } else {
    return false;
  }
  return true;
}
