/*
 * Builds the lists of the item pages, answers questions about what the player owns, and asks the
 * server where items are found and what boxes hold. Fill joins the player's items with the item
 * table, and ItemUtility then sorts or filters the result in place by the settings kept in the
 * manager. A list must therefore be created before it is sorted, and again once the items have
 * changed. The static questions read the player's data afresh at each call, while replies of the
 * server are stored in members by the callbacks.
 */
#include "game/items/ItemManager.h"

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/base/UnderWay.h"
#include "game/items/ItemDetail.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "ui/navigation/PageManager.h"

namespace {

bool IsExpired(const proto::UserItemInfo& info) {
  // An empty limit_time means that the item never runs out; otherwise its first entry is the end.
  return !info.limit_time.empty() && !SvTime::Available(int64_t{info.limit_time.front()});
}

// Those that are more than a number somewhere else.
bool IsListed(const ItemRow& item) {
  return item.type != ItemType::None && !ItemContainerEx::IsCharaStatusUp(&item) &&
         item.type != ItemType::CardLimitBreak && item.type != ItemType::CardStatusup;
}

// The player's items with a picture of which that is true, each as an entry of the list.
template <class Data>
void Fill(std::vector<Data>& list, auto isIn) {
  list.clear();
  for (const auto& info : ItemManager::itemInfoList()) {
    const auto item = ItemContainer::Find(info->itemid);
    // The row is checked before isIn is called, since isIn takes it by reference. Items used up,
    // without a row or without a picture are left out of every list built here.
    if (info->num < 1 || !item || item->image == 0 || !isIn(*item, *info)) continue;
    Data& data = list.emplace_back();
    data.info = info;
    data.item = item;
    data.num = info->num;
  }
}

std::string NameOf(const auto& card, const std::string& shortName) {
  std::string name = shortName;
  std::erase(name, ' ');
  return Words("limit_break_item", 1, name, card->second_name);
}

} // namespace

// The lists

void ItemManager::CreateItemDataList() {
  Fill(itemDataList_, [](const ItemRow& item, const auto& info) { return IsListed(item) && !IsExpired(info); });
  // Fill sets only info, item and num, so the category has to be added afterwards.
  for (ItemData& data : itemDataList_) data.category = ItemUtility::GetCategory(data.item->type);
}

void ItemManager::CreateStatusUpItemDataList() {
  Fill(statusUpItemDataList_, [](const ItemRow& item, const auto&) { return item.type == ItemType::CardStatusup; });
}

void ItemManager::CreateExchangeStatusUpItemDataList(int32_t itemid, int32_t material_level, int32_t rate) {
  const auto target = ItemContainer::Find(itemid);
  // Colourless ones have no others of their kind.
  const bool isAlone = target && target->type == ItemType::CardStatusup && target->element == ElementType::Colorless;
  // With a rate of 3 and a level of 2, a material of level 2 is listed from 3 pieces on, but not
  // with 2. The target itself is left out, and so is whatever no open main story gives. For a
  // colourless target the list ends up empty.
  Fill(exchangeStatusUpItemDataList_, [&](const ItemRow& item, const auto& info) {
    const auto lookup = ItemLookupContainer::Find(item.key);
    return !isAlone && item.key != itemid && item.type == ItemType::CardStatusup &&
           item.material_lv == material_level && info.num >= rate && lookup && IsLookupStoryMain(*lookup);
  });
}

void ItemManager::CreateLimitBreakItemDataList() {
  limitBreakItemDataList_ = FindLimitBreakItems();
}

std::vector<LimitBreakItemData> ItemManager::FindLimitBreakItems() {
  std::vector<LimitBreakItemData> found;
  Fill(found, [](const ItemRow& item, const auto&) { return ItemContainerEx::IsCardLimitBreak(&item); });
  // This predicate also completes the entry: the item's param is the id of the card, and the
  // character and rarity are copied from the card's row. An entry whose card has no row is erased,
  // so each one that remains has all three.
  std::erase_if(found, [](LimitBreakItemData& data) {
    data.cardID = data.info->param;
    const auto take = [&](const auto* card) {
      if (!card) return false;
      data.charaID = card->charaid;
      data.rarity = card->rarity;
      return true;
    };
    return !(data.isAssist() ? take(static_cast<const AssistCardRow*>(AssistCardContainer::Find(data.cardID)))
                             : take(static_cast<const BattleCardRow*>(BattleCardContainer::Find(data.cardID))));
  });
  return found;
}

void ItemManager::SortItemDataList() {
  ItemUtility::Sort(itemDataList_, itemSort, itemSortDir);
}
void ItemManager::SortStatusUpItemDataList() {
  ItemUtility::SortStatusUpItem(statusUpItemDataList_, statusUpItemSort, statusUpItemSortDir);
}
void ItemManager::SortExchangeItemDataList() {
  ItemUtility::SortStatusUpItem(exchangeStatusUpItemDataList_, exchangeItemSort, exchangeItemSortDir);
}
void ItemManager::SortLimitBreakItemDataList() {
  ItemUtility::SortLimitBreakItem(limitBreakItemDataList_, limitBreakItemSort, limitBreakItemSortDir);
}

void ItemManager::FilterSortLimitBreakItemDataList() {
  // The filter erases entries from the list itself. To widen it again, call
  // CreateLimitBreakItemDataList first, or what an earlier filter removed stays away.
  ItemUtility::FilterLimitBreakItem(limitBreakItemDataList_, limitBreakFilterFlags, limitBreakFilterName);
  SortLimitBreakItemDataList();
}

void ItemManager::SaveFilterSortInfo() const {
  // Only the sort is written; the direction and the filter are not.
  PlayerPrefsWrapper::SetInt("LimitBreakSortKey", int32_t(limitBreakItemSort));
}

// What the player has

const PlayerList<proto::UserItemInfo>& ItemManager::itemInfoList() {
  return DiffResultDataManagerGen::Current().user_item();
}

std::shared_ptr<proto::UserItemInfo> ItemManager::GetItem(int64_t unique_id) {
  return itemInfoList().Find(unique_id);
}

std::vector<std::shared_ptr<proto::UserItemInfo>> ItemManager::GetItems(const std::vector<int64_t>& unique_ids) {
  std::vector<std::shared_ptr<proto::UserItemInfo>> found;
  // The result has one entry for each id, in the same order and with repeats, so an id that isn't
  // found leaves a null in its place.
  for (const int64_t unique_id : unique_ids) found.push_back(GetItem(unique_id));
  return found;
}

std::shared_ptr<proto::UserItemInfo> ItemManager::GetItemFromItemId(int32_t item_id) {
  return UserItemInfoListEx::FindItemByItemid(itemInfoList(), item_id);
}

const ItemRow* ItemManager::GetCardItem(int64_t unique_id, int32_t item_id) {
  // A unique id that the player doesn't own falls back to item_id. If it is owned, its own item
  // decides, even when that has no row and the result is null.
  const auto owned = unique_id > 0 ? GetItem(unique_id) : nullptr;
  return owned ? ItemContainer::Find(owned->itemid) : item_id > 0 ? ItemContainer::Find(item_id) : nullptr;
}

int32_t ItemManager::GetHaveNum(const ItemRow* item, int32_t param) {
  if (!item) return 0;
  // The pieces of all cards share one item id, so a search by that id alone could return the
  // number for another card.
  if (item->key == GetLimitBreakItemID()) return GetHaveNumLimitBreak(param);
  const auto info = GetItemFromItemId(item->key);
  return info ? info->num : 0;
}

bool ItemManager::IsProximityItem() {
  return std::ranges::any_of(itemInfoList(), [](const auto& info) {
    engine::TimeSpan left;
    // An item with 23 hours left counts; one with exactly 24 hours, one already over or one
    // without a limit doesn't.
    return info->num > 0 && !info->limit_time.empty() && SvTime::Remain(info->limit_time.front(), left) &&
           left.TotalSeconds() > 0 && left.TotalDays() < 1;
  });
}

// Items that break limits

int32_t ItemManager::GetLimitBreakItemID() {
  // Until the constants of the server are there the id is 0.
  return ServerConstants() ? ServerConstants()->item_card_limit_break_itemid : 0;
}

int32_t ItemManager::GetHaveNumLimitBreak(int32_t card_id) {
  return ItemContainerEx::GetLimitBreakItemNum(card_id);
}

std::string ItemManager::GetLimitBreakItemName(int32_t cardId) {
  if (CardId::IsAssist(cardId)) {
    const auto card = AssistCardContainer::Find(cardId);
    return card ? NameOf(card, AssistCardContainerEx::shortName(*card)) : "";
  }
  const auto card = BattleCardContainer::Find(cardId);
  return card ? NameOf(card, BattleCardContainerEx::shortName(*card)) : "";
}

Rarity ItemManager::GetLimitBreakItemRarity(int32_t cardId) {
  std::shared_ptr<ICardInfo> card;
  return CardManager::instance()->GetCard(cardId, card) ? card->data()->rarity : Rarity::None;
}

int32_t ItemManager::GetLimitBreakSellRateByCardId(int32_t card_id) {
  const auto* constants = ServerConstants();
  if (!constants) return -1;
  const auto assist = AssistCardContainer::Find(card_id);
  const auto battle = BattleCardContainer::Find(card_id);
  // A card found in neither table gets Rarity::None and so ends at -1 below, the same answer as
  // without the server's constants. Cards of event characters have rates of their own for each
  // rarity.
  const Rarity rarity = assist ? assist->rarity : battle ? battle->rarity : Rarity::None;
  const bool isEvent = CardId::IsEventChara(card_id);
  switch (rarity) {
    case Rarity::N:
      return isEvent ? constants->item_limit_break_event_sell_rate_n : constants->item_limit_break_sell_rate_n;
    case Rarity::R:
      return isEvent ? constants->item_limit_break_event_sell_rate_r : constants->item_limit_break_sell_rate_r;
    case Rarity::Sr:
      return isEvent ? constants->item_limit_break_event_sell_rate_sr : constants->item_limit_break_sell_rate_sr;
    case Rarity::Ssr:
      return isEvent ? constants->item_limit_break_event_sell_rate_ssr : constants->item_limit_break_sell_rate_ssr;
    case Rarity::Ur:
      return isEvent ? constants->item_limit_break_event_sell_rate_ur : constants->item_limit_break_sell_rate_ur;
    default:
      return -1;
  }
}

// Where items can be had

bool ItemManager::IsLookupStoryMain(const GroupRow<int32_t, ItemLookup>& item) {
  const auto& player = DiffResultDataManagerGen::Current();
  // A single place is enough, but it has to meet all of this: it is a quest of the main story, the
  // player's record of it is past Close, and its schedule is running. Places of other kinds don't
  // count.
  return std::ranges::any_of(item.container.items, [&](const ItemLookup& place) {
    if (place.contentType != ContentType::StoryMainQuest) return false;
    const auto story = player.user_story().Find(place.contentid);
    return story && story->state > StoryState::Close && StoryUtility::IsScheduleAvailable(place.contentid);
  });
}

engine::Task<> ItemManager::SendGetItemLookupScheduleList() {
  if (isValidItemLookupSchedule_) co_return;
  engine::UnderWay asking; // the callbacks end with the request, however it ends
  SocialsvProtoGen::Send(
      proto::GetItemLookupScheduleListSendData(),
      {this,
       [this, held = asking.Begin()](const std::shared_ptr<proto::GetItemLookupScheduleListReceiveData>& reply) {
         lookupSchedules_ = reply->list;
         // Set only on success. A failure clears the list and leaves this false, so the next call
         // asks again.
         isValidItemLookupSchedule_ = true;
       }},
      {this, [this](int64_t, const std::string&) { lookupSchedules_.clear(); }});
  // The wait ends after a failure as well as after a reply, so an empty list afterwards can mean
  // either.
  co_await engine::Until([asking] { return !asking; });
}

void ItemManager::OpenLookUpItem(int32_t itemId, int32_t param, int32_t character_grow_tab) {
  // Kept beyond the change of page, so that pages on the way know the goal until
  // ClearItemLookupData resets it.
  lookupItemId = itemId;
  lookupItemParam = param;
  if (character_grow_tab != -1) lookupCallTab = character_grow_tab;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(ItemDetail{.itemId = itemId, .param = param});
  const StoryManager& stories = *StoryManager::instance();
  if (stories.isForItemLookup && stories.selectStoryId() != 0) {
    ev->SetChangeControlFlag(PageEvent::ChangeControlType::OpenUI, false);
  }
  PageManager::instance()->mainContext->Change("ItemLookup", ev.obj());
}

void ItemManager::ClearItemLookupData() {
  lookupItemId = lookupItemParam = 0;
  // The ids are cleared even when there is no story manager.
  if (const auto stories = StoryManager::instance()) stories->isForItemLookup = false;
}

void ItemManager::OpenItemBoxDatail(int32_t item_id) {
  itemBoxItemId_ = item_id;
  // Emptied before asking, so that the contents of the box asked for earlier can't be taken for
  // this one's while the reply is pending or after it failed.
  itemBoxDetailList_.clear();
  proto::GetItemBoxDetailSendData request;
  request.itemid = item_id;
  SocialsvProtoGen::Send(
      request,
      {this,
       [this](const std::shared_ptr<proto::GetItemBoxDetailReceiveData>& reply) {
         itemBoxDetailList_ = reply->chooses;
         // The page reads the list from here, so it is opened only after the list is filled. With
         // nothing to choose from, the player stays on the current page.
         if (!itemBoxDetailList_.empty()) PageManager::instance()->mainContext->Change("ItemInventoryItemBoxCfm");
       }},
      {this, [](int64_t, const std::string& text) { PageManager::instance()->OpenSystemMessage(text); }});
}
