#pragma once

#include <cstdint>

#include "ui/navigation/Page.h"

class Icon;

// What the page is opened with.
struct SoldItem {
  int32_t itemid = 0;
  int32_t num = 0;
  int64_t money = 0; // from before
};
void Open(const SoldItem& with);

// Tells how many were sold, and what they brought.
class ItemInventorySold : public Page {
 public:
  engine::Ref<engine::Text> txt_TitleText;
  engine::Ref<engine::Text> txt_SoldNumText;
  engine::Ref<engine::Text> txt_GetMoneyNumText;
  engine::Ref<engine::Text> txt_ItemNumBefore;
  engine::Ref<engine::Text> txt_ItemNumAfter;
  engine::Ref<engine::Text> txt_MoneyNumBefore;
  engine::Ref<engine::Text> txt_MoneyNumAfter;
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<Icon> cmp_RewardIcon;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventorySold, Page)
};
