#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/items/LimitBreakSale.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// What the page below is opened with: pieces of one card.
struct SoldKeys {
  int32_t cardId = 0;
  std::string cardName;
  int32_t num = 0;
};

// Asks before the pieces of one card are exchanged.
class ItemInventoryLimitBreakSale : public Page {
 public:
  engine::Ref<engine::Text> txt_Saletext;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventoryLimitBreakSale, Page)

 private:
  SoldKeys sold_;
};

// Pieces of one card that are about to be exchanged.
class ItemLimitBreakListItem : public FilledListItem {
 public:
  engine::Ref<Icon> cmp_ItemIcon;

  COMPONENT_CLASS(ItemLimitBreakListItem, FilledListItem)
};

// Shows all pieces that nobody needs any more, and asks before they are exchanged.
class ItemInventoryLimitBreakMultipleSale : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<DynamicList> lst_LimitBreakItems;
  // What they bring; only the first place is used.
  std::vector<engine::Ref<engine::SceneObject>> go_LimitBreakReturnItem;
  std::vector<engine::Ref<Icon>> cmp_LimitBreakPieceItem;
  std::vector<engine::Ref<engine::Text>> txt_GetLimitBreakPieceNum;
  engine::Ref<ButtonEx> btn_Button1;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventoryLimitBreakMultipleSale, Page)

 private:
  std::shared_ptr<LimitBreakSale::Request> sale_;
};
