// Where the player comes from, and what they do in the shops.
#include <algorithm>
#include <array>

#include "core/collections/ItemAt.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemDetail.h"
#include "game/session/MaintenanceManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/shops/ShopTop.h"
#include "pages/shops/ShopWay.h"
#include "records/player/Events.h"
#include "shared/menus/Header.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

namespace {

// Event ids sent by the list are places in lineupDataList, counted from 0. OfferWanted counts the
// same way, so both reach the same ware. A caller must check for null before using the result.
std::shared_ptr<ShopLineupData> WareAt(int32_t index) {
  return ItemAt(Shops().lineupDataList, index);
}

// Pages that lead to a shop by its id, with what the player wants to buy there.
bool NamesShop(std::string_view page) {
  constexpr std::array pages{"MissionTop_Quorin", "ItemLookup", "ItemDetail"};
  return std::ranges::count(pages, page) > 0;
}

ShopType OfQuests(const PageEvent& ev) {
  // The event's name decides before the category is taken: a way to an event's shop needs no
  // category at all.
  if (ev.name == "ToEventShop") return ShopType::EventPoint;
  switch (ev.Take<QuestCategory>()) {
    case QuestCategory::Coop:
      return ShopType::Coop;
    case QuestCategory::Auction:
      return ShopType::Competition;
    case QuestCategory::Arena:
      return ShopType::Arena;
    default:
      return ShopType::Normal;
  }
}

// Pages whose money one kind of shop takes, or for which it has what is missing there.
ShopType OfPage(const PageEvent& ev) {
  struct Rule {
    std::string_view page;
    ShopType shop;
  };
  constexpr std::array rules{Rule{"ItemInventoryTop", ShopType::LimitBreak},
                             Rule{"SystemLimitedShopUpdatePointNotice", ShopType::Limited},
                             Rule{"GuildTop", ShopType::Guild},
                             Rule{"CharacterOpenRuneSlotPopup", ShopType::Arena},
                             Rule{"ArenaTrinityTop", ShopType::ArenaTrinity},
                             Rule{"CompetitionTop", ShopType::Competition},
                             Rule{"RecaptureBattleInfoTop", ShopType::RecaptureBattle},
                             Rule{"RecaptureBattleTop", ShopType::RecaptureBattle},
                             Rule{"EventFloodCoopTop", ShopType::Coop}};
  if (ev.page == "QuestSelectTop") return OfQuests(ev);
  // The event type is taken only when the player comes from HomeTop. With any other type HomeTop
  // matches no rule below and ends at the Normal shop.
  if (ev.page == "HomeTop" && ev.Take<ZunEventType>() == ZunEventType::EventCarnivalShop) return ShopType::Event;
  const auto rule = std::ranges::find(rules, std::string_view(ev.page), &Rule::page);
  return rule != rules.end() ? rule->shop : ShopType::Normal;
}

} // namespace

// The hints have an order of weight: the shop that was left, then the id from a page in NamesShop,
// then the type from OfPage. If shop 7 was left and the event carries id 12, named is 7 and the
// type is not compared. An id of 0 stands for no hint.
const ShopRow* ShopTop::FirstShop(const PageEvent& ev) {
  const auto& shops = Shops().shops; // that of three teams has no tab
  const int32_t left = Visit<Left>().shopId;
  const int32_t named = left != 0 ? left : NamesShop(ev.page) ? ev.id : 0;
  const int32_t eventId = ev.name == "ToEventShop" ? ev.id : 0; // of several that have a shop
  const ShopType type = OfPage(ev);
  const auto find = [&](auto isWanted) {
    const auto shop = std::ranges::find_if(shops, isWanted);
    return shop != shops.end() ? *shop : nullptr;
  };
  // With an eventId of 0 the first shop of the right type will do. Otherwise needRewardTypeParam
  // must match too, because several events can each have a shop of the same type.
  const ShopRow* wanted = find([&](const ShopRow* shop) {
    if (named != 0) return shop->key == named;
    return shop->shopType == type && (eventId == 0 || shop->needRewardTypeParam == eventId);
  });
  // A wanted shop that is locked, or not in the list, gives way to the first Normal one. The
  // result is null if there is no such shop either.
  if (wanted && !ShopManager::FindLock(*wanted)) return wanted;
  return find([](const ShopRow* shop) { return shop->shopType == ShopType::Normal; });
}

// The item, and the card that its pieces are for, that have led the player here.
void ShopTop::OfferWanted(const PageEvent& ev) {
  if (!NamesShop(ev.page) || !ev.Has<ItemDetail>()) return;
  PageManager::mainHistory().Forget("ItemDetail");
  const ItemDetail wanted = ev.Take<ItemDetail>();
  const ShopLineup& wares = Shops().lineupDataList;
  // Type, id and param1 must all agree, since wares can share an item id and differ only in
  // param1.
  const auto ware = std::ranges::find_if(wares, [&](const auto& other) {
    const auto& reward = other->info.reward;
    return reward.type == RewardType::Item && reward.id == wanted.itemId && reward.param1 == wanted.param;
  });
  if (ware == wares.end()) return;
  const auto place = int32_t(ware - wares.begin());
  lst_Items->FocusIndex(place, true);
  // The place is the index of the ware: the third one gives 2, which Buy gets back as ev.id. A
  // ware with is_limit set is only brought into view, and no question follows.
  if (!(*ware)->is_limit) StartTask(AskToBuy(place));
}

// An explanation of the shop comes first: it points at what the question would cover.
engine::Task<> ShopTop::AskToBuy(int32_t place) {
  co_await engine::Until([] { return !TutorialManager::IsLeading(); });
  // Posted as an event rather than called, so that it goes through the same checks in OnEvent and
  // Buy as a tap on the ware.
  PostEvent("Buy", place);
}

// The event has ended meanwhile: its shop closes with it.
bool ShopTop::IsOver() const {
  // True means that the message is already open and the way home has been offered, so a caller
  // must drop what it was about to do.
  if (!Shops().IsSelectShopOver()) return false;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 3));
  return true;
}

// The check for new wares comes before the table of actions, and Page gets what no action has
// consumed. Buy, Goto and ToSale return false after they rename the event, so that it runs on to
// Page::OnEvent under its new name.
bool ShopTop::OnEvent(PageEvent& ev) {
  static const PageActions<ShopTop> actions{{"Tab", &ShopTop::Tab},
                                            {"Buy", &ShopTop::Buy},
                                            {"LackMoney", &ShopTop::TellLackOfMoney},
                                            {"SelectCart", &ShopTop::SelectCart},
                                            {"AllCart", &ShopTop::AllCart},
                                            {"UpdateLineup", &ShopTop::TakeUpdate},
                                            {"Goto", &ShopTop::Goto},
                                            {"ToSale", &ShopTop::ToSale},
                                            {"OnOrderButton", &ShopTop::ReverseOrder},
                                            {"ToPayPointShop", &ShopTop::ToPayPointShop}};
  if (Header* header = Header::Instance()) header->HideLimitBreakPieceOverlay();
  // Whoever leaves needs no new wares, and OnReturn fetches them for all who come back.
  constexpr std::array<std::string_view, 6> passing{"[BLOCKER]", "[BACK]",       "BACK_KEY",
                                                    "ToBought",  "UpdateLineup", "Goto"};
  // The event is dropped when new wares are fetched, because its id is a place in the old list: a
  // Buy with id 4 could mean another ware by then. Goto is let through here since it makes this
  // check itself, once it knows the way.
  if (std::ranges::count(passing, ev.name) == 0 && IsOutdated()) return true;
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Other wares have come since the player looked: they see them first.
bool ShopTop::IsOutdated() {
  if (!Shops().IsUpdateTime()) return false;
  GetShopList();
  return true;
}

void ShopTop::Tab(PageEvent& ev) {
  const auto& shops = Shops().shopTypeList;
  const auto shop = std::ranges::find(shops, ShopUtility::GetShopID(ev.id), &ShopRow::key);
  // A tab without a shop in the list, or the one already open, changes nothing.
  if (shop == shops.end() || *shop == Shops().selectShopData) return;
  // A lock without a value means that the shop is open. One with an empty text still keeps the
  // player out, but without a message.
  if (const auto lock = ShopManager::FindLock(**shop)) {
    if (!lock->empty()) PageManager::instance()->OpenSystemMessageBelt(*lock);
    return;
  }
  SelectShop(**shop);
  // Both checks come after SelectShop because they ask about the shop that is now selected. When
  // its event is over there is nothing to fetch, as the player is sent home.
  if (!IsOver()) IsOutdated(); // it may have other hours
}

// True consumes the event, for a missing ware or an ended event. False lets it go on under the
// name of the dialog that fits the ware.
bool ShopTop::Buy(PageEvent& ev) {
  const auto ware = WareAt(ev.id);
  if (!ware || IsOver()) return true;
  // This must be set before the next line, which looks up the quantity deals of the selected ware.
  Shops().selectLineupData = ware;
  const auto* lineup = Shops().selectQuantityLineupInfo();
  // Three deals lead to ToBuyQuantity and a single one to ToBuy. An Event shop uses ToBuy however
  // many there are, and a LimitBreak shop has its own dialog before deals are considered.
  const bool hasSteps = lineup && lineup->deals.size() > 1 && Shops().selectShop() != ShopType::Event;
  ev.name = Shops().selectShop() == ShopType::LimitBreak ? "ToBuyLimitBreak" : hasSteps ? "ToBuyQuantity" : "ToBuy";
  return false;
}

void ShopTop::TellLackOfMoney(PageEvent& ev) {
  const auto ware = WareAt(ev.id);
  if (ware && !IsOver()) PageManager::instance()->OpenSystemMessageBelt(ware->LackMoneyText());
}

void ShopTop::SelectCart(PageEvent& ev) {
  const auto ware = WareAt(ev.id);
  if (!ware) return;
  const size_t before = Shops().cartLineupDataList.size();
  Shops().CartInOut(ware);
  // A ware that goes in or out changes the size of the cart, say from 3 to 4 or to 2. If it is
  // still 3, the cart has refused the ware, and the player reads which money is lacking.
  if (Shops().cartLineupDataList.size() == before) {
    PageManager::instance()->OpenSystemMessageBelt(ware->LackMoneyText());
  }
  UpdateItemList();
}

void ShopTop::AllCart() {
  Shops().AllCartInOut();
  UpdateItemList();
}

void ShopTop::TakeUpdate() {
  ShowNewWares(3);
}

bool ShopTop::Goto(PageEvent& ev) {
  const auto way = ShopWay::Of(*Shops().selectShopData);
  // A shop without a way consumes the press, and nothing happens.
  if (!way) return true;
  if (!way->shut.empty()) {
    PageManager::instance()->OpenSystemMessageBelt(way->shut);
    return true;
  }
  const bool isFree = way->event == "ToGuild" || way->event == "ToArenaTrinity";
  // The ways to the guild and to ArenaTrinity skip the check for new wares. For the others an
  // outdated list stops here, before Go has cleared the lookup data or renamed the event.
  return (!isFree && IsOutdated()) || way->Go(*this, ev);
}

bool ShopTop::ToSale(PageEvent& ev) {
  constexpr int32_t limitBreakTab = 2;
  PageHistoryDataManager::instance()->ClearLookupData();
  ev.name = "ToItemInventory";
  ev.id = limitBreakTab;
  return false;
}

void ShopTop::ReverseOrder() {
  // A reference into the manager's own choice, so the new direction is kept there when
  // UpdateDisplay reads it.
  ItemSortDir& dir = Shops().limitBreakChoice().dir;
  dir = dir == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
  UpdateDisplay();
}

void ShopTop::ToPayPointShop() {
  if (MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::Purchase)) {
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
    return;
  }
  // Maintenance is checked again through the answer's code, since it can begin after the test
  // above has passed.
  PurchaseShopManager::instance()->OpenPurchaseShop({}, {this, [](int64_t code) {
                                                           if (code == MaintenanceCode) {
                                                             PageManager::instance()->OpenSystemTopMaintenanceContent();
                                                           }
                                                         }});
}
