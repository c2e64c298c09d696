#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "shared/icons/RuneIcon.h"
#include "ui/lists/DynamicListItemBase.h"

class Icon;
struct RuneInventoryData;

// A row of every list of runes: what the rune inventory has at its place. The page that owns the list gives each new
// row these callbacks. All of them may be missing.
class RuneIconListItem : public DynamicListItemBase {
 public:
  using GetRunePowerLabelTypeFunc = engine::Callback<RuneIcon::RunePowerLabelType()>;
  using GetButtonClickEvent = engine::Callback<std::string()>;
  using IsDisassembly = engine::Callback<bool()>;
  using GetEquipRuneUniqIds = engine::Callback<std::vector<int64_t>()>;
  using GetOtherEquipRuneUniqIds = engine::Callback<std::map<int32_t, std::vector<int64_t>>()>;

  GetRunePowerLabelTypeFunc getRunePowerLabelTypeFunc; // the level, or the status that the list is sorted by
  GetButtonClickEvent getButtonClickEventFunc;
  IsDisassembly isDisassembly;                       // locked runes are then marked as a whole
  GetEquipRuneUniqIds getEquipRuneUniqIds;           // on the card, by its places: they show their number
  GetOtherEquipRuneUniqIds getOtherEquipRuneUniqIds; // by the deck's other places: they show a mark

  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::SceneObject> go_EquipNumTop;
  engine::Ref<engine::Text> txt_EquipNum;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RuneIconListItem, DynamicListItemBase)

 private:
  void SetButtonEvents(int32_t index);
  void SetRemove(bool isRemove);
  void SetRuneData(const RuneInventoryData& rune);
  void ShowPower(const RuneInventoryData& rune);
  int32_t FindEquipRuneIndex(int64_t uniqId) const; // -1 when the card doesn't wear it
  bool IsOtherEquipDeckSlot(int64_t uniqId) const;
};
