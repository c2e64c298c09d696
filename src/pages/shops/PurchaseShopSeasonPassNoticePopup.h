#pragma once

#include "data/tables/ShopTables.h"
#include "records/enums/Home.h"
#include "ui/navigation/Page.h"

// Tells that a pass ends soon, or has ended, and leads to the shop. Home opens it for each notice.
class PurchaseShopSeasonPassNoticePopup : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_LimitTimeMessage;
  engine::Ref<ImageEx> img_BaseImage;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopSeasonPassNoticePopup, Page)

 private:
  void Setup(const PurchaseItemRow& item, bool isOver);
  void ToShop();

  SeasonPassType passType_{};
};
