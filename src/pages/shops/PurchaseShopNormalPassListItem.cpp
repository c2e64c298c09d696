/*
 * Fills a list row for one pass of the shop: name, picture, price, remaining count and time
 * limits. ShowLineup keeps the lineup and looks up its table row; Setup and ShowTimes then write
 * the widgets from both, so lineupData has to be set before either runs. UpdateLineupRemainTime is
 * called later, as time passes, and touches just the deadline text.
 */
#include "pages/shops/PurchaseShopNormalPassListItem.h"

#include "data/tables/TextTables.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/HeldPass.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/RawImageEx.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(PurchaseShopNormalPassListItem, txt_PassItemName, img_PassItemImage, go_PassActiveLimitTop,
                 txt_PassActiveLimit, go_PassLimitedNumTop, txt_PassLimitedNum, go_PassItemLimit, txt_PassItemLimit,
                 txt_PassItemPrice, txt_BuyButtonText, btn_BuyButton, go_BuyButtonDisable, go_DataTimeTop,
                 go_PassItemDeadline, txt_PassItemDeadline, go_PassItemEffectPeriod, txt_PassItemEffectPeriod,
                 go_PassItemInfoButton, go_MissionInfoButton)

void PurchaseShopNormalPassListItem::ShowLineup(const PurchaseShopManager::Lineup& lineup) {
  lineupData = lineup;
  const PurchaseItemRow* pass = lineupData ? lineupData->GetLimitedPassData() : nullptr;
  // The limited pass row goes first and the season pass row is the fallback. With neither, or with
  // an empty lineup, the widgets keep what they showed.
  if (lineupData && !pass) pass = lineupData->GetSelectPassData(lineupData->GetSeasonPassType());
  if (pass) Setup(*pass);
}

void PurchaseShopNormalPassListItem::Setup(const PurchaseItemRow& pass) {
  const bool isSeasonPass = pass.purchaseItemType == PurchaseItemType::SeasonPass;
  SetText(txt_PassItemName, pass.name);
  Show(go_PassItemLimit, isSeasonPass);
  SetNumber(txt_PassItemLimit, pass.limitDay);
  ShowPicture(img_PassItemImage, LoadSupportUtility::GetNormalPassBGAssetPath(pass.shopImageId));
  const std::string price = engine::Format("{0:N0}", lineupData->GetPrice());
  SetText(txt_PassItemPrice, Words("purchase_shop_item", lineupData->isPurchaseType() ? 10 : 18, price));
  btn_BuyButton->clickEventName = "SaleClosedButton";
  SetText(txt_BuyButtonText, Words("purchase_shop_item", 25));
  Show(go_BuyButtonDisable);
  Show(go_PassItemInfoButton, lineupData->isInfo());
  Show(go_MissionInfoButton, pass.seasonPassType == SeasonPassType::DailyMission);
  // A season pass shows no count, and an empty remain_num counts as 0 without its first element
  // being read. With remain_num {3} the count shows 3; with 0 left it is hidden.
  const int32_t left = isSeasonPass || lineupData->info.remain_num.empty() ? 0 : lineupData->info.remain_num[0];
  Show(go_PassLimitedNumTop, left > 0);
  SetText(txt_PassLimitedNum, Words("purchase_shop_headline", 2, left));
  ShowTimes(pass);
}

void PurchaseShopNormalPassListItem::ShowTimes(const PurchaseItemRow& pass) {
  constexpr size_t seconds = 3; // ":00"
  const bool isSeasonPass = pass.purchaseItemType == PurchaseItemType::SeasonPass;
  const engine::TimeSpan left = isSeasonPass ? HeldPass::Left(pass.key) : engine::TimeSpan();
  Show(go_PassActiveLimitTop, left > engine::TimeSpan());
  SetText(txt_PassActiveLimit, Words("purchase_shop_item", 22, TimeSpanEx::RemainText(left)));
  const std::string deadline = lineupData->isHideDeadLine() ? "" : lineupData->Deadline();
  Show(go_PassItemDeadline, !deadline.empty());
  SetText(txt_PassItemDeadline, deadline);
  // The end loses its seconds: the 8 characters of "12:00:00" become the 5 of "12:00". A text of 3
  // characters or fewer hides the period, which also keeps the subtraction below from wrapping
  // under zero.
  const bool hasPeriod = !isSeasonPass && pass.limitTime.size() > seconds;
  Show(go_PassItemEffectPeriod, hasPeriod);
  if (hasPeriod) {
    const std::string end = pass.limitTime.substr(0, pass.limitTime.size() - seconds);
    SetText(txt_PassItemEffectPeriod, Words("purchase_shop_item_deadline", 13, end));
  }
  // The common frame goes away when there is neither a deadline nor a period.
  Show(go_DataTimeTop, !deadline.empty() || hasPeriod);
}

void PurchaseShopNormalPassListItem::UpdateLineupRemainTime() {
  if (!lineupData || lineupData->isHideDeadLine()) return;
  // An empty answer leaves the text that ShowTimes wrote.
  if (const std::string remain = lineupData->RemainResetTime(); !remain.empty()) SetText(txt_PassItemDeadline, remain);
}
