#pragma once

#include <memory>

#include "ui/navigation/Page.h"

class ICardInfo;
class ItemIcon;

// Whether the player wants to have a card for its items. It is opened with the card, and closes with the id 1 when the
// player got it.
class CharacterExchangeConfirm : public Page {
 public:
  engine::Ref<engine::Text> txt_NowMoney; // held items, and what is left of them
  engine::Ref<engine::Text> txt_AfterMoney;
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<ItemIcon> cmp_PriceItemIcon; // beside those numbers

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterExchangeConfirm, Page)

 private:
  void Exchange();

  std::shared_ptr<ICardInfo> cardInfo_;
};
