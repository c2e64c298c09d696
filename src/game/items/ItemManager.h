#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerList.h"
#include "data/tables/ItemTables.h"
#include "engine/tasks/Task.h"
#include "game/items/ItemUtility.h"
#include "records/data/Home.h"
#include "records/enums/Rewards.h"

namespace proto {
struct UserItemInfo;
}

// The player's items as the item pages list them, and what many screens ask about items. Each list shows the items as
// they were when it was last created; its sort and its filter are kept for the whole run. Start-up adds the manager to
// the main object.
class ItemManager : public ComponentSingleton<ItemManager> {
 public:
  // Rewards without a type: what a character's rank opens.
  static constexpr int32_t CP_REWARD_STORY = -10, CP_REWARD_VOICE = -20, CP_REWARD_PROFILE = -30;

  ItemSort itemSort = ItemSort::Common_ItemType;
  ItemSortDir itemSortDir = ItemSortDir::Up;
  ItemSort statusUpItemSort = ItemSort::StatusUp_Element;
  ItemSortDir statusUpItemSortDir = ItemSortDir::Up;
  ItemSort exchangeItemSort = ItemSort::StatusUp_Element;
  ItemSortDir exchangeItemSortDir = ItemSortDir::Up;
  ItemSort limitBreakItemSort = ItemSort::LimitBreak_CardType;
  ItemSortDir limitBreakItemSortDir = ItemSortDir::Up;
  uint32_t limitBreakFilterFlags = 0;
  std::string limitBreakFilterName;

  std::pair<int32_t, int32_t> lastDetail; // the item, and its param, whose details were shown last

  // The item, and its param, that the player is on the way to; 0 for none. Pages on that way lead on by themselves.
  int32_t lookupItemId = 0;
  int32_t lookupItemParam = 0;
  int32_t lookupCallTab = 0; // of the growing card that needs it

  // The lists
  const std::vector<ItemData>& itemDataList() const { return itemDataList_; }
  const std::vector<StatusUpItemData>& statusUpItemDataList() const { return statusUpItemDataList_; }
  const std::vector<StatusUpItemData>& exchangeStatusUpItemDataList() const { return exchangeStatusUpItemDataList_; }
  const std::vector<LimitBreakItemData>& limitBreakItemDataList() const { return limitBreakItemDataList_; }
  void CreateItemDataList();
  void CreateStatusUpItemDataList();
  // The materials of that level of which the player has enough for one piece of another item.
  void CreateExchangeStatusUpItemDataList(int32_t itemid, int32_t material_level, int32_t rate);
  void CreateLimitBreakItemDataList();
  static std::vector<LimitBreakItemData> FindLimitBreakItems(); // all, in no order, for who only counts
  void SortItemDataList();
  void SortStatusUpItemDataList();
  void SortExchangeItemDataList();
  void SortLimitBreakItemDataList();
  void FilterSortLimitBreakItemDataList();
  void SaveFilterSortInfo() const; // how the pieces are sorted, on this device

  // What the player has. Null and 0 for what there is none of, and before the player's data is there.
  static const PlayerList<proto::UserItemInfo>& itemInfoList();
  static std::shared_ptr<proto::UserItemInfo> GetItem(int64_t unique_id);
  static std::vector<std::shared_ptr<proto::UserItemInfo>> GetItems(const std::vector<int64_t>& unique_ids);
  static std::shared_ptr<proto::UserItemInfo> GetItemFromItemId(int32_t item_id);
  // By the first of the two that is above 0.
  static const ItemRow* GetCardItem(int64_t unique_id, int32_t item_id);
  // The param is the card of an item that breaks limits; for all others it doesn't matter.
  static int32_t GetHaveNum(const ItemRow* item, int32_t param);
  static int32_t GetHaveNum(int32_t item_id, int32_t param) { return GetHaveNum(ItemContainer::Find(item_id), param); }
  static bool IsProximityItem(); // something runs out within a day

  // The one item that breaks limits, of which each card has its own pieces.
  static int32_t GetLimitBreakItemID();
  static const ItemRow* GetLimitBreakItem() { return ItemContainer::Find(GetLimitBreakItemID()); }
  static int32_t GetHaveNumLimitBreak(int32_t card_id);
  static std::string GetLimitBreakItemName(int32_t cardId);
  static Rarity GetLimitBreakItemRarity(int32_t cardId);
  // What one piece is exchanged for; -1 when it can't be.
  static int32_t GetLimitBreakSellRateByCardId(int32_t card_id);

  // Some story that gives the item is open to the player.
  static bool IsLookupStoryMain(const GroupRow<int32_t, ItemLookup>& item);
  // When the places are open that give items. Asks the server once a game day.
  const std::vector<proto::ItemLookupScheduleInfo>& itemLookupScheduleInfos() const { return lookupSchedules_; }
  engine::Task<> SendGetItemLookupScheduleList();
  void ResetItemLookupSchedule() { isValidItemLookupSchedule_ = false; }
  // Shows the ways to an item. -1 for a tab: it stays as it was.
  void OpenLookUpItem(int32_t itemId, int32_t param, int32_t character_grow_tab = -1);
  void ClearItemLookupData();

  // Asks what a box may hold; the page follows on which the player chooses and opens it.
  void OpenItemBoxDatail(int32_t item_id);
  int32_t itemBoxItemId() const { return itemBoxItemId_; }
  const std::vector<proto::ItemBoxChooseInfo>& ItemBoxDetailList() const { return itemBoxDetailList_; }

  COMPONENT(ItemManager, ComponentSingleton<ItemManager>)

 private:
  std::vector<ItemData> itemDataList_;
  std::vector<StatusUpItemData> statusUpItemDataList_;
  std::vector<StatusUpItemData> exchangeStatusUpItemDataList_;
  std::vector<LimitBreakItemData> limitBreakItemDataList_;

  std::vector<proto::ItemLookupScheduleInfo> lookupSchedules_;
  bool isValidItemLookupSchedule_ = false;
  int32_t itemBoxItemId_ = 0;
  std::vector<proto::ItemBoxChooseInfo> itemBoxDetailList_;
};
