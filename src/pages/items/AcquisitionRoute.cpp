/*
 * Gathers the places where an item can be had and tells why one of them is still closed. Find
 * takes the places from the lookup table, drops those whose server times are over or that IsListed
 * turns down, adds the limit break shop and sorts the rest. Lock is asked afterwards, on a route
 * already found, and answers for a story, a shop or a co-op quest. The two are kept apart: a
 * locked place stays in the list and shows its reason.
 */
#include "pages/items/AcquisitionRoute.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/math/StableSort.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/items/ItemManager.h"
#include "game/quests/QuestUtility.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "records/player/Story.h"

namespace {

// The result of GetCard is read before the card itself, so a param that is no card gives null,
// just like a card the player doesn't own.
std::shared_ptr<ICardInfo> OwnedCard(int32_t cardId) {
  std::shared_ptr<ICardInfo> card;
  return CardManager::instance()->GetCard(cardId, card) && card->isHave() ? card : nullptr;
}

// Reads the schedule without asking whether there is one, so callers make sure of that first.
bool IsIn(const AcquisitionRoute& route, bool (*isOpen)(const cache::ScheduleSimple& schedule)) {
  return std::ranges::any_of(route.schedule->schedule, isOpen);
}

// While a flood rises nobody has time for other co-op quests.
bool IsFlood() {
  return EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache() != nullptr;
}

bool IsShopListed(int32_t shopId, int32_t param) {
  const auto shop = ShopContainer::Find(shopId);
  if (!shop) return false;
  if (shop->shopType == ShopType::Competition) return OwnedCard(param) != nullptr;
  if (shop->shopType != ShopType::EventPoint) return true;
  // An event shop's id is its quest's id with two more digits: shop 120304 belongs to quest 1203.
  const auto status = QuestUtility::CheckContentSessionStatus(ContentType::EventQuest, shopId / 100);
  return status.schedule && ScheduleSimpleEx::Available(*status.schedule);
}

bool IsListed(const AcquisitionRoute& route, int32_t param) {
  switch (route.itemLookup.contentType) {
    case ContentType::StoryMainQuest:
    case ContentType::StoryGrow:
      return true;
    case ContentType::Coop:
      // FindSchedule only asks for a period that is Available. A timed co-op quest must also have
      // one for which IsOpen holds.
      return !IsFlood() && (!route.schedule || IsIn(route, ScheduleSimpleEx::IsOpen));
    case ContentType::Shop:
      return IsShopListed(route.itemLookup.contentid, param);
    default:
      return false;
  }
}

// The server's times for that place. False when all of them are over.
bool FindSchedule(AcquisitionRoute& route) {
  const ItemLookup& place = route.itemLookup;
  bool isTimed = false;
  for (const auto& info : ItemManager::instance()->itemLookupScheduleInfos()) {
    const bool isSame = info.type == place.contentType && info.contentid == place.contentid &&
                        info.content_param1 == place.content_param1;
    if (!isSame) continue;
    isTimed = true;
    // Set before the check, because IsIn reads it from the route. The first entry that passes
    // stays there for the countdown in the list.
    route.schedule = info;
    if (IsIn(route, ScheduleSimpleEx::Available)) return true;
  }
  route.schedule.reset();
  // A place without any entry has no times and stays listed. One whose entries are all over is
  // dropped.
  return !isTimed;
}

// Pieces of the player's own cards are sold in a shop of their own.
std::optional<AcquisitionRoute> LimitBreakShop(int32_t param) {
  const auto card = OwnedCard(param);
  const auto shops = ShopContainer::instance();
  if (!card || !shops || card->data()->obtain == CardObtainType::ShopLimited) return std::nullopt;
  const auto shop = std::ranges::find(shops->items, ShopType::LimitBreak, &ShopRow::shopType);
  if (shop == shops->items.end()) return std::nullopt;
  // This route passes neither FindSchedule nor IsListed, so whatever it depends on is checked
  // above.
  return AcquisitionRoute{{param, ContentType::Shop, shop->key, 0}, {}};
}

std::optional<std::string> LockOfStory(int32_t storyId) {
  const auto story = DiffResultDataManagerGen::Current().user_story().Find(storyId);
  if (story && UserStoryInfoEx::IsOpen(*story)) return std::nullopt;
  std::vector<std::string> texts;
  StoryUtility::GetOpenConditionText(storyId, texts);
  // An empty text still means locked: callers go by whether there is a value, not by what it says.
  return texts.empty() ? "" : texts.front();
}

std::optional<std::string> LockOfShop(int32_t shopId) {
  const auto shop = ShopContainer::Find(shopId);
  if (!shop) return "";
  const bool lacksInvitation = shop->isPurchase == 1 && !StoryManager::IsOpenPurchaseEventShop();
  if (!lacksInvitation) return ShopManager::FindLock(*shop);
  return Words("acquisition_route_lock", 1, ShopManager::GetTargetPurchaseItemName(shopId));
}

} // namespace

std::vector<AcquisitionRoute> AcquisitionRoute::Find(int32_t itemId, int32_t param) {
  std::vector<AcquisitionRoute> routes;
  if (const auto lookup = ItemLookupContainer::Find(itemId)) {
    for (const ItemLookup& place : lookup->container.items) {
      AcquisitionRoute route{place, {}};
      if (place.param1 == param && FindSchedule(route) && IsListed(route, param)) routes.push_back(std::move(route));
    }
  }
  if (auto shop = LimitBreakShop(param)) routes.push_back(std::move(*shop));
  // A higher id counts as later, and equal ids keep the order of the table. The limit break shop
  // is sorted in by its id too, although it was added last.
  engine::StableSort(routes, [](const AcquisitionRoute& a, const AcquisitionRoute& b) {
    return a.itemLookup.contentid > b.itemLookup.contentid;
  });
  return routes;
}

std::optional<std::string> AcquisitionRoute::Lock() const {
  if (isStory()) return LockOfStory(itemLookup.contentid);
  if (itemLookup.contentType == ContentType::Shop) return LockOfShop(itemLookup.contentid);
  if (!TutorialManager::instance()->CheckContentLock(TutorialType::Coop, false)) return std::nullopt;
  return TutorialManager::GetContentLockMessage(TutorialType::Coop);
}
