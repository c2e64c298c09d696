/*
 * Asks before points are spent on one ware and carries the trade out. ShowWare copies the ware
 * into lineup_ and notes in newCard_ whether it brings a card the player lacks; the texts, the
 * counts and the closing scene all follow from these two. Exchange sends the trade, and its answer
 * leads either to DoGetCharacter, which closes the dialog with the id 1, or to RefuseExchange.
 */
#include "pages/gacha/GachaExchangeConfirm.h"

#include "cards/CardManager.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardRows.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "game/rewards/RewardManager.h"
#include "game/rewards/RewardRecords.h"
#include "pages/gacha/GachaExchange.h"
#include "records/SvErr.h"
#include "records/player/ServerConst.h"
#include "shared/dialogs/PageEffect.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(GachaExchangeConfirm, lnk_Lineup, txt_Message, go_NumBase, cmp_Item, txt_NowNum, txt_AfterNum,
                 img_ExchangPointIcon, txt_NowMoney, txt_AfterMoney, go_OverWarning, txt_OverWarning, img_EffectUIBG,
                 charaGetEffectName)

using ZunUIUtility::Grouped;

engine::Task<> GachaExchangeConfirm::OnInitialize(PageEvent& ev) {
  // Everything optional starts hidden, so ShowWare and ShowHeld have to show just what applies.
  Hide(img_EffectUIBG);
  Hide(go_OverWarning);
  Hide(go_NumBase);
  Hide(cmp_Item);
  // The loading runs while the dialog is filled and is awaited at the end, so the light is ready
  // before a trade can ask for it.
  EffectManager::instance()->LoadAhead(charaGetEffectName);
  ShowWare(ev.id);
  co_await engine::Until([] { return !EffectManager::instance()->isLoading(); });
}

void GachaExchangeConfirm::ShowWare(int32_t index) {
  const GachaManager::Gacha gacha = Gachas().SelectedGacha();
  const bool isThere =
      gacha && !gacha->point_info.empty() && index >= 0 && size_t(index) < gacha->point_info.front().lineups.size();
  // Leaving here keeps lineup_ without an id, and OnEvent then sends nothing.
  if (!isThere) return;
  const proto::GachaPointInfo& points = gacha->point_info.front();
  lineup_ = points.lineups[size_t(index)];
  const int32_t cardId = GachaExchangeItem::CardOf(lineup_.reward);
  std::shared_ptr<ICardInfo> card;
  // Stays 0 for things that aren't cards and for cards already owned.
  if (CardManager::instance()->GetCard(cardId, card) && !card->isHave()) newCard_ = cardId;
  lnk_Lineup->UpdateData(index);
  lnk_Lineup->HideBuyButton();
  SetText(txt_Message, Words("gacha_point_exhange", newCard_ > 0 ? 2 : 1, Words("gacha_point_name", 1), lineup_.price,
                             GachaExchangeItem::NameOf(lineup_.reward)));
  SetText(txt_NowMoney, Grouped(points.point));
  // With 120 points and a price of 50 this shows 70.
  SetText(txt_AfterMoney, Grouped(points.point - lineup_.price));
  ShowPicture(img_ExchangPointIcon, LoadSupportUtility::GetItemIconAssetPath(GachaInfoEx::GetPointIconId(gacha)));
  if (newCard_ > 0) return;
  ShowHeld(RewardSimpleEx::WhatComes(RewardCommonEx::ConvertSimple(lineup_.reward)));
  // Has to follow ShowHeld, which shows the numbers again.
  if (cardId > 0) Hide(go_NumBase); // they have the card, and this comes in its place
}

// A count below 0 means that the thing can't be counted, which hides both the numbers and the
// warning. With a maximum of 999, having 990 and getting 20 makes 1010 and warns; reaching 999
// exactly doesn't.
void GachaExchangeConfirm::ShowHeld(const cache::RewardSimple& reward) {
  Show(cmp_Item);
  cmp_Item->SetRewardIcon(reward);
  cmp_Item->HideStars();
  const int64_t now = RewardManager::instance()->GetRewardHaveNum(reward);
  const int64_t after = now + reward.num;
  Show(go_NumBase, now >= 0); // some things can't be counted
  SetText(txt_NowNum, Grouped(now));
  SetText(txt_AfterNum, Grouped(after));
  const auto* constants = ServerConstants();
  Show(go_OverWarning, constants && now >= 0 && after > constants->inventory_item_max);
  SetText(txt_OverWarning, Words("shop_buy", 100));
}

// What the player does

bool GachaExchangeConfirm::OnEvent(PageEvent& ev) {
  if (ev.name != "Exchange") return Page::OnEvent(ev);
  if (lineup_.lineupid != 0) Exchange();
  return true;
}

void GachaExchangeConfirm::Exchange() {
  const proto::GachaPointInfo* points = GachaInfoEx::GetPointInfo(Gachas().SelectedGacha());
  // Noted before the request goes out, while the points are still those from before the trade.
  Gachas().beforePoint = points ? points->point : 0;
  Gachas().SendExecuteGachaPointTrade(lineup_.lineupid, {this, [this](auto) { StartTask(DoGetCharacter()); }},
                                      {this, &GachaExchangeConfirm::RefuseExchange});
}

void GachaExchangeConfirm::RefuseExchange(int64_t code, const std::string& text) {
  // An ended gacha is the one refusal handled here: once its message is closed, the player is
  // taken home.
  if (SvErr(code) != SvErr::GachaOutOfPeriodWarn) return CommonWarningCallbackWithMaintenanceToHome(code, text);
  PageManager* pages = PageManager::instance().Get();
  // Bound to the page manager, not to this dialog, so the way home doesn't depend on the dialog
  // still being there.
  pages->OpenSystemMessage(text, {pages, [pages] { pages->mainContext->Change("HomeTop"); }});
}

// Somebody new comes with a light; whatever it was, the dialog is done.
engine::Task<> GachaExchangeConfirm::DoGetCharacter() {
  engine::Hold busy = HoldBusy();
  if (newCard_ > 0) {
    // Rarities below Sr get the backdrop; Sr and above come without it.
    const bool isPlain = ReadCardRow(newCard_, [](const auto& card) { return card.rarity; }) < Rarity::Sr;
    Show(img_EffectUIBG, isPlain);
    const engine::Ref<EffectCtrl> light = PlayPageEffect(*this, charaGetEffectName, 1);
    // A missing effect counts as ended; otherwise this would wait on nothing.
    co_await engine::Until([light] { return !light || light->isEnd(); });
    if (light) light->Delete();
  }
  busy.GiveBack();
  // GachaExchange::OnReturn looks for this 1. It is posted for known cards and other things too,
  // and after the hold was given back.
  PostEvent("[BACK]", 1);
}
