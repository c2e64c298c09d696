/*
 * Shows how many of the items that pay for a card the player holds and how many are left
 * afterwards, and on "[YES]" sends the request for the card. The price shown and the price sent
 * come from the same rarity lookup, so they agree. The handler of the answer posts "[BACK]" with
 * the id 1.
 */
#include "pages/characters/CharacterExchangeConfirm.h"

#include "cards/CardUtility.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Cards.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharacterExchangeConfirm, txt_NowMoney, txt_AfterMoney, cmp_ItemIcon, cmp_PriceItemIcon)

engine::Task<> CharacterExchangeConfirm::OnPretreat(PageEvent& ev) {
  cardInfo_ = ev.Take<CardView>().card;
  if (!cardInfo_) return {};
  const auto growth = cardInfo_->grow().limitBreak.CreateEditStatus();
  const int32_t held = growth->rewardCondition().HaveRewardNum();
  cache::RewardSimple price = growth->rewardCondition().NeedReward(); // the same item, though not as many
  price.num = CardUtility::ExchangeNeedMaterialNum(cardInfo_->data()->rarity);
  cmp_ItemIcon->SetRewardIcon(price, nullptr);
  cmp_PriceItemIcon->LoadImage(price);
  SetNumber(txt_NowMoney, held);
  SetNumber(txt_AfterMoney, held - price.num);
  return {};
}

bool CharacterExchangeConfirm::OnEvent(PageEvent& ev) {
  // Without a card, "[YES]" goes on to the base page.
  if (ev.name == "[YES]" && cardInfo_) {
    Exchange();
    return true;
  }
  // "CharacterGet" counts as handled without doing anything, so Page::OnEvent doesn't get it.
  return ev.name == "CharacterGet" || Page::OnEvent(ev);
}

void CharacterExchangeConfirm::Exchange() {
  const proto::ExchangeFirstCardSendData request{
      .cardid = cardInfo_->cardId(), .price = CardUtility::ExchangeNeedMaterialNum(cardInfo_->data()->rarity)};
  SocialsvProtoGen::Send(request, {this, [](auto) { PageManager::instance()->mainContext->PostEvent("[BACK]", 1); }},
                         ShowRefusalWithMaintenance());
}
