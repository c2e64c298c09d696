/*
 * Builds the lists of runes that pages show and keeps their selection, sorting and filter.
 * CreateInventory sets the kind of list and clears the selection, then UpdateInventory rebuilds
 * the entries from the player's records: it filters, sorts, puts the removing entry in front and
 * deals the entries out by shape. Settings are held per kind of list, and changing them doesn't
 * touch the entries until the next UpdateInventory. The selection is kept twice, as ids that
 * outlast a rebuild and as a flag on each entry.
 */
#include "game/items/RuneInventoryManager.h"

#include <algorithm>
#include <bit>
#include <tuple>

#include "cards/CardManager.h"
#include "cards/status/CardStatus.h"
#include "cards/status/UserCardInfoEx.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "engine/math/StableSort.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"

namespace {

using SortType = RuneInventoryManager::SortType;
using SortElement = RuneInventoryManager::SortElement;

// What each element means, by its number.
struct SortMeaning {
  SortType sortType;
  ItemRuneEffectType effectType;
  StatusType paramType;
};
constexpr SortMeaning Value(StatusType type) {
  return {SortType::Status, ItemRuneEffectType::ParamValue, type};
}
constexpr SortMeaning Rate(StatusType type) {
  return {SortType::Status, ItemRuneEffectType::ParamRate, type};
}
// The place in this array is the number of the SortElement, so both must keep the same order:
// Rate(Hp) stands at 9, as HP_rate does. The assertion below notices a different count, but not
// two lines that are swapped.
constexpr std::array sortMeanings{
    SortMeaning{SortType::Level, {}, {}},
    SortMeaning{SortType::Rarity, {}, {}},
    SortMeaning{SortType::ID, {}, {}},
    SortMeaning{SortType::Equip, {}, {}},
    Value(StatusType::Hp),
    Value(StatusType::Atk),
    Value(StatusType::Def),
    Value(StatusType::Support),
    Value(StatusType::Agi),
    Rate(StatusType::Hp),
    Rate(StatusType::Atk),
    Rate(StatusType::Def),
    Rate(StatusType::Support),
    Rate(StatusType::Agi),
    Rate(StatusType::CriticalHitRate),
    Rate(StatusType::CriticalDamage),
    Rate(StatusType::TimebackAtk),
    Rate(StatusType::TimebackDef),
    Rate(StatusType::CoolTime),
    Rate(StatusType::DamageUpElementRed),
    Rate(StatusType::DamageUpElementBlue),
    Rate(StatusType::DamageUpElementGreen),
    Rate(StatusType::DamageUpElementWhite),
    Rate(StatusType::DamageUpElementGray),
    Rate(StatusType::DamageUpElementBlack),
    Rate(StatusType::DamageCutElementRed),
    Rate(StatusType::DamageCutElementBlue),
    Rate(StatusType::DamageCutElementGreen),
    Rate(StatusType::DamageCutElementWhite),
    Rate(StatusType::DamageCutElementGray),
    Rate(StatusType::DamageCutElementBlack),
};
static_assert(sortMeanings.size() == size_t(SortElement::ElementResist_Black) + 1);

// Empty without a card, which is the case for lists that aren't for equipping. Zeros are dropped,
// so only ids of runes remain.
std::vector<int64_t> PresetOf(int64_t cardUniqId) {
  std::shared_ptr<BattleCardInfo> card;
  if (cardUniqId <= 0 || !CardManager::instance()->GetCard(cardUniqId, card)) return {};
  std::vector<int64_t> runes = UserBattleCardInfoEx::GetPresetRuneUniqIds(card->userCardInfo.get(), 0);
  std::erase(runes, 0);
  return runes;
}

} // namespace

RuneInventoryManager* RuneInventoryManager::instance() {
  return RuneManager::isValid() ? &RuneManager::instance()->inventoryManager() : nullptr;
}

// The lists

void RuneInventoryManager::CreateInventory(InventoryType type, int64_t cardUniqId,
                                           std::vector<int64_t> equipRuneUniqIds) {
  if (!RuneManager::userRuneInfos()) return;
  selected_.clear();
  inventoryType_ = type;
  targetCardUniqId_ = type == InventoryType::EQUIP ? cardUniqId : 0;
  equipRuneUniqIds_ = std::move(equipRuneUniqIds);
  // IsEquip does a binary search in this, and sorting by Equip calls it during the update below,
  // so the order must be there first.
  std::ranges::sort(equipRuneUniqIds_);
  UpdateInventory();
}

void RuneInventoryManager::UpdateInventory() {
  const auto* records = RuneManager::userRuneInfos();
  if (!records) return;
  // The entries are made anew each time, so a pointer from GetInventoryData must not be kept
  // across an update.
  runes_.clear();
  for (const auto& record : *records) {
    const RuneData rune{record, ItemRuneContainer::Find(record->runeid)};
    if (rune.runeItem && IsMatch(rune)) runes_.push_back(std::make_shared<RuneInventoryData>(rune));
  }
  // Must come before the removing entry is added, because sorting reads the record and row of each
  // entry, and that one has neither.
  SortRunes(PresetOf(targetCardUniqId_));

  if (inventoryType_ != InventoryType::LIST) {
    const auto remove = std::make_shared<RuneInventoryData>();
    remove->isRemove = true;
    runes_.insert(runes_.begin(), remove);
  }
  for (List& list : shapeRunes_) list.clear();
  for (const auto& rune : runes_) {
    rune->isSelect = !rune->isRemove && selected_.contains(rune->uniqid());
    for (size_t shape = 0; shape < shapeRunes_.size(); shape++) {
      // The one removing entry is shared by all the shape lists, so selecting it in one marks it
      // in the others too.
      if (rune->isRemove || size_t(rune->runeItem->runeShape) == shape) shapeRunes_[shape].push_back(rune);
    }
  }
}

const RuneInventoryManager::List& RuneInventoryManager::GetInventoryList() const {
  // A shape outside the array, a negative one included, falls back to the full list.
  const auto shape = size_t(targetShapeType);
  return inventoryType_ == InventoryType::EQUIP && shape < shapeRunes_.size() ? shapeRunes_[shape] : runes_;
}

RuneInventoryData* RuneInventoryManager::GetInventoryData(int32_t index) const {
  const List& list = GetInventoryList();
  return index >= 0 && size_t(index) < list.size() ? list[index].get() : nullptr;
}

int32_t RuneInventoryManager::GetInventoryRuneCount() const {
  return int32_t(std::ranges::count(GetInventoryList(), false, &RuneInventoryData::isRemove));
}

bool RuneInventoryManager::IsInPreset(int64_t uniqid) {
  return std::ranges::any_of(DiffResultDataManagerGen::Current().user_battle_card(), [uniqid](const auto& card) {
    return UserBattleCardInfoEx::FindPresetIndex(card.get(), uniqid) >= 0;
  });
}

bool RuneInventoryManager::IsEquip(int64_t uniqid) const {
  return std::ranges::binary_search(equipRuneUniqIds_, uniqid);
}

// The chosen ones

void RuneInventoryManager::SetSelectRune(int32_t index) {
  // The old selection goes even when the index is outside the list; selectRuneUniqid then keeps
  // its last value. The removing entry is marked and remembered as 0, but has no id to put into
  // selected_.
  ResetSelectRune();
  RuneInventoryData* rune = GetInventoryData(index);
  if (!rune) return;
  rune->isSelect = true;
  selectRuneUniqid = rune->isRemove ? 0 : rune->uniqid();
  if (!rune->isRemove) selected_.insert(rune->uniqid());
}

void RuneInventoryManager::AddSelectRune(int32_t index) {
  RuneInventoryData* rune = GetInventoryData(index);
  if (!rune || rune->isRemove) return;
  rune->isSelect = !rune->isSelect;
  // erase returns 0 when the id wasn't there, so this toggles the id in step with the flag above.
  if (!selected_.erase(rune->uniqid())) selected_.insert(rune->uniqid());
}

void RuneInventoryManager::ResetSelectRune() {
  for (const auto& rune : runes_) rune->isSelect = false;
  selected_.clear();
}

// Goes through the full list, whatever the shape shown. Runes that the filter hides are left out
// though their ids stay selected, and the removing entry is included if it is marked.
RuneInventoryManager::List RuneInventoryManager::GetSelectRuneList() const {
  List selected;
  std::ranges::copy_if(runes_, std::back_inserter(selected), &RuneInventoryData::isSelect);
  return selected;
}

// The removing entry answers to 0, the value SetSelectRune stores for it. A rune that is no longer
// listed gives the first place.
int32_t RuneInventoryManager::GetSelectIndexPrev() const {
  const List& list = GetInventoryList();
  const auto found = std::ranges::find_if(
      list, [&](const auto& rune) { return (rune->isRemove ? 0 : rune->uniqid()) == selectRuneUniqid; });
  return found == list.end() ? 0 : int32_t(found - list.begin());
}

// Sorting

void RuneInventoryManager::SetSortType(SortType sortType, bool isAsc, ItemRuneEffectType effectType,
                                       StatusType paramType) {
  SortSettings& settings = sorts_[size_t(inventoryType_)];
  settings.sortType = sortType;
  settings.isAsc = isAsc;
  if (effectType != ItemRuneEffectType::None) settings.effectType = effectType;
  if (paramType != StatusType::None) settings.paramType = paramType;
}

void RuneInventoryManager::SetSortElement(SortElement element, bool isAsc) {
  const auto place = size_t(element);
  // An unknown element becomes SortType::None, which sorts by shape.
  const SortMeaning meaning = place < sortMeanings.size() ? sortMeanings[place] : SortMeaning{};
  SetSortType(meaning.sortType, isAsc, meaning.effectType, meaning.paramType);
}

SortElement RuneInventoryManager::GetSortElement() const {
  const SortSettings& now = sort();
  const bool isStatus = now.sortType == SortType::Status;
  // Of a status with both effects the rate, unless it is sorted by the value.
  const auto found = std::ranges::find_if(sortMeanings, [&](const SortMeaning& meaning) {
    // The first match wins. For a status that isn't a main one the effect is ignored, since it has
    // a single entry here. Sort types without an entry, such as ShapeType, end up as Rarity.
    if (meaning.sortType != now.sortType) return false;
    const bool isMain = CardStatus::IsMain(now.paramType);
    return !isStatus ||
           (meaning.paramType == now.paramType && (!isMain || (meaning.effectType == ItemRuneEffectType::ParamValue) ==
                                                                  (now.effectType == ItemRuneEffectType::ParamValue)));
  });
  return found == sortMeanings.end() ? SortElement::Rarity : SortElement(found - sortMeanings.begin());
}

int32_t RuneInventoryManager::GetSortPower(const proto::UserRuneInfo& rune) const {
  return RuneManager::GetEffectPowerByType(rune, sort().effectType, sort().paramType);
}

int32_t RuneInventoryManager::SortValue(const RuneData& rune) const {
  switch (sort().sortType) {
    case SortType::Level:
      return rune.userRune->lv;
    case SortType::ID:
      return rune.runeId();
    case SortType::Rarity:
      return int32_t(rune.runeItem->rarity);
    case SortType::Equip:
      return IsEquip(rune.uniqid());
    case SortType::Status:
      return GetSortPower(*rune.userRune);
    default:
      return int32_t(rune.runeItem->runeShape);
  }
}

// By what the player chose, then by shape, then by the kind of rune.
void RuneInventoryManager::SortRunes(const std::vector<int64_t>& firstRunes) {
  // Descending order comes from negating the value: levels 10 and 30 become -10 and -30, so 30 is
  // first. Without a sort type the value is the shape, which stays ascending.
  const int32_t direction = sort().isAsc || sort().sortType == SortType::None ? 1 : -1;
  const int32_t idDirection = sort().isAsc ? 1 : -1;
  using Place = std::tuple<bool, int64_t, int32_t, int64_t>;
  std::vector<std::pair<Place, std::shared_ptr<RuneInventoryData>>> placed;
  placed.reserve(runes_.size());
  for (auto& rune : runes_) {
    const bool isFirst = std::ranges::count(firstRunes, rune->uniqid()) > 0;
    const int64_t value = int64_t{SortValue(*rune)} * direction;
    // Tuples compare from left to right and false comes before true, so the preset's runes lead in
    // either direction. The shape is never negated, while the id follows the chosen direction.
    const Place place(!isFirst, value, int32_t(rune->runeItem->runeShape), int64_t{rune->runeId()} * idDirection);
    placed.emplace_back(place, std::move(rune));
  }
  // Stable, so runes of the same kind with equal values keep the order of the player's records.
  engine::StableSort(placed, [](const auto& a, const auto& b) { return a.first < b.first; });
  // Each pointer was moved out of runes_ above, so every place has to be filled again here.
  for (size_t i = 0; i < runes_.size(); i++) runes_[i] = std::move(placed[i].second);
}

// Filtering

int32_t RuneInventoryManager::GetFilterCount() const {
  // Counts each set bit, and the set name as one more.
  return std::popcount(filter().flags) + (filter().setName.empty() ? 0 : 1);
}

bool RuneInventoryManager::IsMatch(const RuneData& rune) const {
  const auto passes = [&](uint32_t group, uint32_t bit) {
    const uint32_t asked = filter().flags & group;
    return asked == 0 || (asked & bit) != 0;
  };
  const auto bitOf = [](auto number, uint32_t first) {
    // Number 1 gets the group's first bit: a rarity of 3 gives 16 << 2 = 64, which is Sr. Number 0
    // gives no bit and passes only while nothing of its group is asked for.
    return int32_t(number) > 0 ? first << (int32_t(number) - 1) : 0;
  };
  return passes(ShapeAll, bitOf(rune.runeItem->runeShape, Cross)) &&
         passes(RarityAll, bitOf(rune.runeItem->rarity, N)) &&
         passes(RefineAll, rune.isRefine() ? Refined : UnRefined) &&
         (filter().setName.empty() || rune.runeItem->setName == filter().setName);
}
