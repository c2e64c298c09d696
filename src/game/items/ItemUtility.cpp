/*
 * Sorts and filters the lists of items, and gives item types their category. A single chosen sort
 * is expanded into a chain of keys, while the overloads that take several sorts use the chain they
 * are given. SortBy asks a comparison function about one key after another until one tells two
 * entries apart; a sort that the function doesn't know gives 0 and so passes on to the next key.
 * Pieces that break limits have their own comparison with built-in tie-breakers. All of this
 * changes the caller's list in place.
 */
#include "game/items/ItemUtility.h"

#include "cards/CharaUtility.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/math/StableSort.h"
#include "engine/text/Collator.h"
#include "records/player/Items.h"

namespace {

struct SortKey {
  ItemSort sort;
  ItemSortDir dir;
};
using SortKeys = std::vector<SortKey>;

SortKeys KeysOf(const ItemUtility::ItemSorts& sorts, const ItemUtility::ItemSortDirs& dirs) {
  SortKeys keys;
  // Sorts and directions belong together by position. If their numbers differ there are no keys at
  // all, and the list keeps its order.
  for (size_t i = 0; sorts.size() == dirs.size() && i < sorts.size(); i++) keys.push_back({sorts[i], dirs[i]});
  return keys;
}

template <class Value>
int Order(const Value& a, const Value& b) {
  // Gives 1 for 5 and 3, -1 for 3 and 5, and 0 for equals. Unlike a subtraction this can't
  // overflow, and it also works for enums.
  return (a > b) - (a < b);
}
template <class Value>
int Order(const Value& a, const Value& b, ItemSortDir dir) {
  return dir == ItemSortDir::Up ? Order(a, b) : Order(b, a);
}

int64_t EndOf(const ItemData& data) {
  // Items without an end count as ending at the latest possible time, so they stand behind those
  // that run out.
  return data.info->limit_time.empty() ? UnixTime::MaxUnixTime : int64_t{data.info->limit_time.front()};
}

// Tickets of both kinds stand together.
ItemType TypeOf(const ItemData& data) {
  return data.item->type == ItemType::GachaSubTicket ? ItemType::GachaTicket : data.item->type;
}

int CompareItem(const ItemData& a, const ItemData& b, const SortKey& key) {
  switch (key.sort) {
    case ItemSort::LimitTime:
      // The direction is left out on purpose of the key: what ends soonest comes first, even when
      // the rest is sorted downwards.
      return Order(EndOf(a), EndOf(b));
    case ItemSort::Common_Possession:
      return Order(a.num, b.num, key.dir);
    case ItemSort::Common_ItemType:
      return Order(TypeOf(a), TypeOf(b), key.dir);
    default:
      return 0;
  }
}

int CompareStatusUpItem(const StatusUpItemData& a, const StatusUpItemData& b, const SortKey& key) {
  const auto element = [](const StatusUpItemData& data) {
    return ItemContainerEx::GetGradeStatusUpItemElementType(*data.item);
  };
  switch (key.sort) {
    case ItemSort::Common_Possession:
      return Order(a.num, b.num, key.dir);
    case ItemSort::StatusUp_GrowTarget:
      return Order(a.statusUpParam(), b.statusUpParam(), key.dir);
    case ItemSort::StatusUp_Lv:
      return Order(a.lv(), b.lv(), key.dir);
    case ItemSort::StatusUp_Category:
      return Order(a.faction(), b.faction(), key.dir);
    case ItemSort::StatusUp_Name:
      // The collator has already compared the names; comparing its result with 0 keeps the sign
      // and lets the direction turn it round.
      return Order(engine::Collator::Japanese().Compare(a.item->name, b.item->name), 0, key.dir);
    case ItemSort::StatusUp_Element:
      return Order(element(a), element(b), key.dir);
    default:
      return 0;
  }
}

int CompareAbilityItem(const AbilityItemData& a, const AbilityItemData& b, const SortKey& key) {
  switch (key.sort) {
    case ItemSort::Common_Possession:
      return Order(a.num, b.num, key.dir);
    case ItemSort::Ability_Name:
      return Order(engine::Collator::Japanese().Compare(a.name, b.name), 0, key.dir);
    default:
      return 0;
  }
}

int CompareBy(const SortKeys& keys, const auto& a, const auto& b, auto compare) {
  for (const SortKey& key : keys) {
    if (const int order = compare(a, b, key)) return order;
  }
  return 0;
}

// The first key that tells two apart decides, then the item's id in the direction of the first key.
template <class Data>
void SortBy(std::vector<Data>& list, const SortKeys& keys, auto compare) {
  // Without keys the list stays as it is; the tie-breaker below also needs a first key to take its
  // direction from.
  if (keys.empty()) return;
  engine::StableSort(list, [&](const Data& a, const Data& b) {
    const int order = CompareBy(keys, a, b, compare);
    // Only entries of the same item can still be equal after this, and the stable sort leaves
    // those in the order they had.
    return order != 0 ? order : Order(a.item->key, b.item->key, keys.front().dir);
  });
}

} // namespace

int32_t ItemUtility::GetCategory(ItemType type) {
  switch (type) {
    case ItemType::GachaTicket:
    case ItemType::GachaSubTicket:
      return 1;
    case ItemType::StorySkip:
      return 2;
    case ItemType::CardAddExp:
      return 3;
    case ItemType::EventPoint:
      return 5;
    default:
      // Types without a case of their own share this category.
      return 7;
  }
}

std::string ItemUtility::GetSortDirName(ItemSortDir dir) {
  return Words("sort_dir", dir == ItemSortDir::Up ? 2 : 1);
}

void ItemUtility::Sort(std::vector<ItemData>& list, ItemSort sort, ItemSortDir dir) {
  using enum ItemSort;
  // The time limit leads in both chains, so the chosen sort only decides between items that end at
  // the same moment. Of two unlimited items with 5 pieces each, the type then decides.
  if (sort == Common_Possession) {
    SortBy(list, {{LimitTime, dir}, {Common_Possession, dir}, {Common_ItemType, dir}}, CompareItem);
  } else {
    SortBy(list, {{LimitTime, dir}, {sort, dir}}, CompareItem);
  }
}

void ItemUtility::SortStatusUpItem(std::vector<StatusUpItemData>& list, ItemSort sort, ItemSortDir dir) {
  using enum ItemSort;
  using enum ItemSortDir;
  const auto by = [&](const SortKeys& keys) { SortBy(list, keys, CompareStatusUpItem); };
  switch (sort) {
    case Common_Possession:
      return by({{sort, dir}, {StatusUp_GrowTarget, dir}, {StatusUp_Category, dir}, {StatusUp_Lv, dir}});
    case StatusUp_GrowTarget:
      return by({{sort, dir}, {StatusUp_Category, dir}, {StatusUp_Lv, dir}});
    case StatusUp_Lv:
      // The second key stays at Up here and in the sort by element. Turning the direction thus
      // reverses the levels but not the elements within one level.
      return by({{sort, dir}, {StatusUp_Element, Up}});
    case StatusUp_Category:
      return by({{sort, dir}, {StatusUp_GrowTarget, dir}, {StatusUp_Lv, dir}});
    case StatusUp_Element:
      return by({{sort, dir}, {StatusUp_Lv, Up}});
    default:
      return by({{sort, dir}});
  }
}

void ItemUtility::SortAbilityItem(std::vector<AbilityItemData>& list, ItemSort sort, ItemSortDir dir) {
  SortKeys keys{{sort, dir}};
  // Equal numbers are common, so the name comes next; a sort by name falls straight through to the
  // item's id.
  if (sort == ItemSort::Common_Possession) keys.push_back({ItemSort::Ability_Name, dir});
  SortBy(list, keys, CompareAbilityItem);
}

int ItemUtility::CompareLimitBreakItem(const LimitBreakItemData& a, const LimitBreakItemData& b, ItemSort sort,
                                       ItemSortDir dir) {
  // At most one of the three conditions below applies. LimitBreak_Chara matches none, so its order
  // is still 0 when the characters are compared.
  int order = 0;
  if (sort == ItemSort::Common_Possession) order = Order(a.num, b.num, dir);
  if (sort == ItemSort::LimitBreak_Rarity) order = Order(a.rarity, b.rarity, dir);
  if (sort == ItemSort::LimitBreak_CardType) order = Order(a.cardType(), b.cardType(), dir);
  // Characters follow the direction only when they are the chosen sort. By rarity downwards,
  // character 3 still stands before 7 within one rarity, but of one character's cards 32 comes
  // before 31.
  if (order == 0) order = Order(a.charaID, b.charaID, sort == ItemSort::LimitBreak_Chara ? dir : ItemSortDir::Up);
  return order != 0 ? order : Order(a.cardID, b.cardID, dir);
}

void ItemUtility::SortLimitBreakItem(std::vector<LimitBreakItemData>& list, ItemSort sort, ItemSortDir dir) {
  engine::StableSort(list, [&](const LimitBreakItemData& a, const LimitBreakItemData& b) {
    return CompareLimitBreakItem(a, b, sort, dir);
  });
}

void ItemUtility::Sort(std::vector<ItemData>& list, const ItemSorts& sorts, const ItemSortDirs& dirs) {
  SortBy(list, KeysOf(sorts, dirs), CompareItem);
}

void ItemUtility::SortStatusUpItem(std::vector<StatusUpItemData>& list, const ItemSorts& sorts,
                                   const ItemSortDirs& dirs) {
  SortBy(list, KeysOf(sorts, dirs), CompareStatusUpItem);
}

void ItemUtility::SortAbilityItem(std::vector<AbilityItemData>& list, const ItemSorts& sorts,
                                  const ItemSortDirs& dirs) {
  SortBy(list, KeysOf(sorts, dirs), CompareAbilityItem);
}

void ItemUtility::SortLimitBreakItem(std::vector<LimitBreakItemData>& list, const ItemSorts& sorts,
                                     const ItemSortDirs& dirs) {
  // If there are no keys, all pieces compare as equal and the stable sort keeps their order.
  const SortKeys keys = KeysOf(sorts, dirs);
  engine::StableSort(list, [&](const LimitBreakItemData& a, const LimitBreakItemData& b) {
    return CompareBy(keys, a, b, [](const auto& one, const auto& other, const SortKey& key) {
      return CompareLimitBreakItem(one, other, key.sort, key.dir);
    });
  });
}

void ItemUtility::FilterLimitBreakItem(std::vector<LimitBreakItemData>& list, uint32_t flags, std::string_view name) {
  // A piece stays only if it passes both the flags and the name.
  std::erase_if(list, [&](const LimitBreakItemData& data) {
    return !IsFilterLimitBreakItem(flags, data.rarity, data.cardType()) ||
           !IsFilterLimitBreakItemName(data.charaID, name);
  });
}

bool ItemUtility::IsFilterLimitBreakItem(uint32_t flags, Rarity rarity, CardType type) {
  // Rarities outside N to Sr have no bit, so they pass only while no rarity is chosen.
  const uint32_t rarityBit = rarity >= Rarity::N && rarity <= Rarity::Sr ? FilterN << (int32_t(rarity) - 1) : 0;
  const bool isBattle = type == CardType::BattleChara || type == CardType::BattleFestivalChara;
  const bool isAssist = type == CardType::AssistChara || type == CardType::AssistFestivalChara;
  const uint32_t typeBit = isBattle ? FilterBattle : isAssist ? FilterAssist : 0;
  // A group without a chosen bit lets everything through, and both groups must agree. With
  // FilterBattle alone, battle cards of each rarity pass, while an assist card fails on its type.
  return ((flags & FilterRarities) == 0 || (flags & rarityBit) != 0) &&
         ((flags & FilterCardTypes) == 0 || (flags & typeBit) != 0);
}

bool ItemUtility::IsFilterLimitBreakItemName(int32_t chara_id, std::string_view name) {
  // The name is matched against the character, so all cards of one character pass or fail
  // together.
  return CharaUtility::IsFilterName(name, CharaContainer::Find(chara_id));
}

uint32_t ItemUtility::GetFilterFlags(uint32_t rarities, uint32_t cardTypes) {
  // Both masks have one bit for each enum value, at the position of that value.
  const auto has = [&](CardType type) { return (cardTypes >> int32_t(type) & 1) != 0; };
  // Shifting by N moves its bit to the lowest place, and the mask then cuts off rarities that have
  // no filter.
  uint32_t flags = rarities >> int32_t(Rarity::N) & FilterRarities;
  // Ordinary and festival cards share one flag, so choosing either kind lets both through.
  if (has(CardType::BattleChara) || has(CardType::BattleFestivalChara)) flags |= FilterBattle;
  if (has(CardType::AssistChara) || has(CardType::AssistFestivalChara)) flags |= FilterAssist;
  return flags;
}
