#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/shops/IUpdatePassEvent.h"
#include "records/data/Common.h"
#include "shared/items/ItemSortChoices.h"
#include "ui/navigation/Page.h"

class ItemIcon;
class ItemInventorySortFilterTab;
namespace proto {
struct SellItemLimitBreakMultipleReceiveData;
struct SellItemLimitBreakMultipleSendData;
} // namespace proto

// All that the player has in numbers, on three tabs, and what can be done with the chosen one. Opened with the tab as
// the event's id. Whoever follows a way to an item comes back to the same one.
class ItemInventoryTop : public Page, public IUpdatePassEvent {
 public:
  using ListType = ItemListType;

  engine::Ref<DynamicList> scr_ItemList;
  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<ItemInventorySortFilterTab> cmp_ItemInventorySortFilterTab;
  engine::Ref<engine::SceneObject> go_FilterNum;
  engine::Ref<engine::Text> txt_FilterNum;
  engine::Ref<Switcher> swt_Filter;
  engine::Ref<engine::Text> txt_Sort; // the direction
  engine::Ref<engine::SceneObject> go_NoItemText;

  // The chosen one
  engine::Ref<engine::SceneObject> go_ItemView;
  engine::Ref<engine::SceneObject> go_NoItemSelectText;
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_ItemDescription;
  engine::Ref<engine::SceneObject> go_ItemInfo;
  engine::Ref<engine::Text> txt_ItemNum;
  engine::Ref<engine::SceneObject> go_ItemlimitWarinig;
  engine::Ref<engine::Text> txt_ItemlimitWarinig;
  engine::Ref<engine::SceneObject> go_StatusupInfo;
  engine::Ref<engine::Text> txt_StatusupItemNum;
  engine::Ref<engine::Text> txt_MaterialLevel;
  engine::Ref<engine::Text> txt_GrowTarget;
  engine::Ref<engine::SceneObject> go_LimitBreakInfo;
  engine::Ref<engine::Text> txt_LimitBreakItemNum;
  std::vector<engine::Ref<SplitAlphaImage>> img_Rarity;
  engine::Ref<engine::Text> txt_Type;
  engine::Ref<engine::SceneObject> go_limitBreakWarinig;
  engine::Ref<engine::SceneObject> go_SalePrice;
  engine::Ref<engine::SceneObject> go_SellPrice;
  engine::Ref<engine::Text> txt_SalePrice;
  engine::Ref<engine::Text> txt_SaleLabel;
  engine::Ref<ItemIcon> cmp_RewardTypeIcon; // what a sale brings
  engine::Ref<ButtonEx> btn_SaleButton;
  engine::Ref<engine::Text> txt_SaleButton;
  engine::Ref<ButtonEx> btn_UseButton;
  engine::Ref<ButtonEx> btn_LimitBreakMultipleSellButton;

  ListType listType() const { return listType_; }
  int32_t selectIndex() const { return selectIndex_; } // -1 for none
  const ItemData* EntryAt(int32_t index) const;        // of the tab; null outside its list

  void UpdatePassEvent() override { Refresh(); }

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventoryTop, Page)

 private:
  using SaleRequest = proto::SellItemLimitBreakMultipleSendData;
  using SaleReply = proto::SellItemLimitBreakMultipleReceiveData;

  void RestorePlace(const PageEvent& ev);
  void LeadBackToShop(const PageEvent& ev) const;

  void CreateLists() const;
  int32_t ItemCount() const;
  ItemSortDir& SortDir() const; // of the tab
  void UpdateItemList(bool is_reposition);
  void ShowFilters();
  // After something has changed: the same item, or whatever has taken its place.
  void Refresh();

  void SelectItem(int32_t select_idx);
  int32_t PlaceOfSelected() const; // where it is now, or the place that it had
  void ShowEntry(const ItemData& entry);
  void ShowPaidWith(const cache::RewardSimple& reward);
  void ShowLimitTime(const ItemData& entry);
  void ShowLimitBreakItem(const LimitBreakItemData& entry);

  bool ToSale(PageEvent& ev);
  void ToUse();
  bool ToSort(PageEvent& ev);
  void Select(PageEvent& ev);
  void ReverseOrder();
  bool ChangeTab(PageEvent& ev);
  bool OpenDetail(PageEvent& ev);

  void SellPieces();
  void ShowSale(const SaleRequest& request, const SaleReply& reply);

  ListType listType_{};
  int32_t selectIndex_ = -1;
  int32_t selectItemId_ = 0, selectItemParam_ = 0;
  std::shared_ptr<SaleRequest> sale_; // that the player has agreed to
};
