#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "game/items/RuneManager.h"

// An entry of a list of runes. The one that takes a rune off has neither record nor row.
struct RuneInventoryData : RuneData {
  bool isRemove = false;
  bool isSelect = false;
};

// The player's runes as lists show them, filtered and sorted. The page of the runes and the one that puts them on cards
// have settings of their own, which last for the whole run. The rune manager owns it.
class RuneInventoryManager {
 public:
  enum class InventoryType : int32_t {
    NONE,
    LIST,
    EQUIP, // one list for each shape, with an entry in front that takes the rune off
    sizeofInventoryType,
  };
  enum class SortType : int32_t { None, Level, ID, ShapeType, Rarity, Equip, Status };
  // What players choose from.
  enum class SortElement : int32_t {
    Level,
    Rarity,
    ID,
    Equip,
    HP,
    Atk,
    Def,
    Sup,
    Agi,
    HP_rate,
    Atk_rate,
    Def_rate,
    Sup_rate,
    Agi_rate,
    Cri_rate,
    CriDmg_rate,
    TimeBackAtk,
    TimeBackDef,
    CoolTime,
    ElementDmg_Red,
    ElementDmg_Blue,
    ElementDmg_Green,
    ElementDmg_White,
    ElementDmg_Gray,
    ElementDmg_Black,
    ElementResist_Red,
    ElementResist_Blue,
    ElementResist_Green,
    ElementResist_White,
    ElementResist_Gray,
    ElementResist_Black,
  };
  // Bits of one group are alternatives; a group without any lets all pass.
  enum RuneFilterBit : uint32_t {
    Cross = 1,
    Hexagon = 2,
    Diamond = 4,
    Eye = 8,
    ShapeAll = 15,
    N = 16,
    R = 32,
    Sr = 64,
    Ssr = 128,
    Ur = 256,
    RarityAll = 496,
    UnRefined = 512,
    Refined = 1024,
    RefineAll = 1536,
  };
  // Of the dialog that changes the settings: it opens on the one that it is given, and answers the one that was left.
  enum class SettingsTab : int32_t { Sort, Filter };
  using List = std::vector<std::shared_ptr<RuneInventoryData>>;

  // Null while there is no rune manager.
  static RuneInventoryManager* instance();

  ItemRuneShapeType targetShapeType{}; // of the list for equipping
  int64_t selectRuneUniqid = 0;        // selected last by itself
  InventoryType inventoryType() const { return inventoryType_; }

  // The card's own preset stands first where runes are put on it; equipRuneUniqIds are those in use.
  void CreateInventory(InventoryType type, int64_t cardUniqId, std::vector<int64_t> equipRuneUniqIds);
  void UpdateInventory(); // the selected ones stay so

  const List& GetInventoryList() const;
  RuneInventoryData* GetInventoryData(int32_t index) const; // null outside the list
  int32_t GetInventoryCount() const { return int32_t(GetInventoryList().size()); }
  int32_t GetInventoryRuneCount() const;
  bool IsEquip(int64_t uniqid) const;
  static bool IsInPreset(int64_t uniqid); // a card always brings it along

  void SetSelectRune(int32_t index); // and no other
  void AddSelectRune(int32_t index); // or takes it out again
  void ResetSelectRune();
  List GetSelectRuneList() const;
  int32_t GetSelectIndexPrev() const; // where the rune selected last is now

  // All that follows is about the settings of the list that was created last. Without an effect and a status these stay
  // as they were.
  void SetSortType(SortType sortType, bool isAsc, ItemRuneEffectType effectType, StatusType paramType);
  void SetSortElement(SortElement element, bool isAsc);
  SortType GetSortType() const { return sort().sortType; }
  bool GetSortDir() const { return sort().isAsc; }
  ItemRuneEffectType GetSortEffectType() const { return sort().effectType; }
  StatusType GetSortParamType() const { return sort().paramType; }
  SortElement GetSortElement() const;
  int32_t GetSortPower(const proto::UserRuneInfo& rune) const; // of the status that it is sorted by

  // The flags are of RuneFilterBit; without a name any set will do.
  void SetFilter(uint32_t flags, const std::string& setName) { filters_[size_t(inventoryType_)] = {flags, setName}; }
  uint32_t GetNowFilterFlag() const { return filter().flags; }
  const std::string& GetFilterSetName() const { return filter().setName; }
  int32_t GetFilterCount() const;

 private:
  struct FilterSettings {
    uint32_t flags = 0;
    std::string setName; // empty for all
  };
  struct SortSettings {
    SortType sortType = SortType::Level;
    bool isAsc = false;
    ItemRuneEffectType effectType{};
    StatusType paramType{};
  };
  template <class Settings>
  using PerInventory = std::array<Settings, size_t(InventoryType::sizeofInventoryType)>;

  const FilterSettings& filter() const { return filters_[size_t(inventoryType_)]; }
  const SortSettings& sort() const { return sorts_[size_t(inventoryType_)]; }
  bool IsMatch(const RuneData& rune) const;
  int32_t SortValue(const RuneData& rune) const;
  void SortRunes(const std::vector<int64_t>& firstRunes);

  List runes_;
  std::unordered_set<int64_t> selected_; // by their unique ids, also while a filter hides them
  std::array<List, 5> shapeRunes_;       // the same entries by their shapes
  InventoryType inventoryType_{};
  int64_t targetCardUniqId_ = 0;
  std::vector<int64_t> equipRuneUniqIds_; // sorted
  PerInventory<FilterSettings> filters_;
  PerInventory<SortSettings> sorts_;
};
