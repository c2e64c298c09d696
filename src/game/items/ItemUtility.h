#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/CardId.h"
#include "data/tables/ItemTables.h"

namespace proto {
struct UserItemInfo;
}

enum class ItemSort : int32_t {
  Common_ItemType,
  Common_Possession,
  StatusUp_GrowTarget,
  StatusUp_Lv,
  StatusUp_Category,
  StatusUp_Name,
  StatusUp_Element,
  Ability_Name,
  LimitBreak_Chara,
  LimitBreak_Rarity,
  LimitBreak_CardType,
  LimitBreak_Possession,
  LimitTime,
};
enum class ItemSortDir : int32_t { Down, Up };

// What the lists of items are made of.

struct ItemData {
  std::shared_ptr<const proto::UserItemInfo> info;
  const ItemRow* item = nullptr;
  int32_t num = 0;
  int32_t category = 0;
};

// A material that raises cards.
struct StatusUpItemData : ItemData {
  StatusupParam statusUpParam() const { return item->statusup_param; }
  int32_t lv() const { return item->material_lv; }
  Faction faction() const { return item->faction; }
};

// What a character can wear; its name isn't that of the item.
struct AbilityItemData : ItemData {
  std::string name;
};

// Pieces of one card, which break its limit.
struct LimitBreakItemData : ItemData {
  int32_t charaID = 0;
  Rarity rarity{};
  int32_t cardID = 0;

  CardType cardType() const { return CardId::GetType(cardID); }
  bool isAssist() const { return CardId::IsAssist(cardID); }
};

// In which order items are listed, and which of them.
namespace ItemUtility {

int32_t GetCategory(ItemType type);
std::string GetSortDirName(ItemSortDir dir);

// What runs out comes first, in either direction.
void Sort(std::vector<ItemData>& list, ItemSort sort, ItemSortDir dir);
void SortStatusUpItem(std::vector<StatusUpItemData>& list, ItemSort sort, ItemSortDir dir);
void SortAbilityItem(std::vector<AbilityItemData>& list, ItemSort sort, ItemSortDir dir);
void SortLimitBreakItem(std::vector<LimitBreakItemData>& list, ItemSort sort, ItemSortDir dir);
// By several keys, each with its direction: the first that tells two apart decides. Without a direction for each key
// the list stays as it is.
using ItemSorts = std::vector<ItemSort>;
using ItemSortDirs = std::vector<ItemSortDir>;
void Sort(std::vector<ItemData>& list, const ItemSorts& sorts, const ItemSortDirs& dirs);
void SortStatusUpItem(std::vector<StatusUpItemData>& list, const ItemSorts& sorts, const ItemSortDirs& dirs);
void SortAbilityItem(std::vector<AbilityItemData>& list, const ItemSorts& sorts, const ItemSortDirs& dirs);
void SortLimitBreakItem(std::vector<LimitBreakItemData>& list, const ItemSorts& sorts, const ItemSortDirs& dirs);
// Below, at or above 0: for other lists of the same things.
int CompareLimitBreakItem(const LimitBreakItemData& a, const LimitBreakItemData& b, ItemSort sort, ItemSortDir dir);

// Bits of one group are alternatives; a group without any lets all pass.
enum LimitBreakFilter : uint32_t {
  FilterN = 1,
  FilterR = 2,
  FilterSr = 4,
  FilterRarities = 7,
  FilterBattle = 8,
  FilterAssist = 16,
  FilterCardTypes = 24,
  FilterName = 32, // is on; what it looks for stands apart
};
void FilterLimitBreakItem(std::vector<LimitBreakItemData>& list, uint32_t flags, std::string_view name);
bool IsFilterLimitBreakItem(uint32_t flags, Rarity rarity, CardType type);
bool IsFilterLimitBreakItemName(int32_t chara_id, std::string_view name);
// From sets in which bit n stands for the n-th rarity or kind of cards.
uint32_t GetFilterFlags(uint32_t rarities, uint32_t cardTypes);

} // namespace ItemUtility
