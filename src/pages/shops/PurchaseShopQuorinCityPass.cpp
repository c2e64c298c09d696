/*
 * Shows the city pass with its remaining time, price and purchase bonuses. SetupElementParam takes
 * the lineup from PurchaseShopManager and changes nothing without one. SetupBonusInfo turns the
 * bonus steps into running purchase numbers and picks those that fit the bonusInfos slots;
 * PurchaseShopPassBonus::Show then marks a slot as reached, next or still some purchases away.
 */
#include "pages/shops/PurchaseShopQuorinCityPass.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/TimeSpanEx.h"
#include "engine/math/StableSort.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/HeldPass.h"
#include "game/shops/PurchaseShopManager.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(PurchaseShopPassBonus, icon, label, alreadyGetIcon, nowGetIcon, statusLabel)
COMPONENT_FIELDS(PurchaseShopQuorinCityPass, bonusInfos, img_BaseImage, go_EffectLimit, txt_EffectLimit,
                 txt_GetPayPoint, txt_Price, btn_BuyButton, go_DisableBuyButton, txt_BuyButton)

void PurchaseShopQuorinCityPass::SetupElementParam() {
  const PurchaseShopManager::Lineup lineup = PurchaseShopManager::instance()->quorinCityPassData;
  const PurchaseItemRow* pass = lineup ? lineup->GetSelectPassData(SeasonPassType::QuorinCity) : nullptr;
  if (!pass) return;
  const engine::TimeSpan left = HeldPass::Left(pass->key);
  ::Show(go_EffectLimit, left > engine::TimeSpan());
  SetText(txt_EffectLimit, Words("purchase_quorincitypass_limit_day", 1, TimeSpanEx::RemainText(left)));
  SetupBonusInfo(lineup->info.bonus_infos, lineup->info.buy_count);
  if (lineup->isPurchaseType()) {
    SetText(txt_GetPayPoint,
            Words("purchase_quorincitypass_paypoint", 1, lineup->info.purchase_product[0].product_type_num));
  }
  SetText(txt_Price, Words("purchase_quorincitypass_price", 1, engine::Format("{0:N0}", lineup->GetPrice())));
  ::Hide(img_BaseImage); // until it is there
  ShowPicture(img_BaseImage, LoadSupportUtility::GetQuorinCityPassBGAssetPath(pass->shopImageId));
  btn_BuyButton->clickEventName = "SaleClosedButton";
  ::Show(go_DisableBuyButton);
  SetText(txt_BuyButton, Words("purchase_shop_item", 25));
}

// Each step counts some purchases on from the one before. Shown are the last one that the player has reached and what
// follows; when too few follow, the last ones.
void PurchaseShopQuorinCityPass::SetupBonusInfo(std::vector<proto::PurchaseShopBonusInfo> infos,
                                                int32_t purchasesCount) {
  // infos is the method's own copy: sorting it leaves the lineup untouched, and the pointers kept
  // in steps stay valid, as the vector isn't changed after this.
  engine::StableSort(infos, [](const auto& a, const auto& b) { return a.step < b.step; });
  struct Step {
    const proto::PurchaseShopBonusInfo* bonus;
    int32_t purchase;
  };
  std::vector<Step> steps;
  int32_t purchase = 0;
  for (const proto::PurchaseShopBonusInfo& info : infos) {
    // A switch_count of 0 still moves on by one purchase. Steps without rewards count too but get
    // no slot: counts 1, 2, 0 give purchases 1, 3, 4, and if the second has no rewards, 1 and 4
    // remain.
    purchase += std::max(info.switch_count, 1);
    if (!info.bonus_rewards.empty()) steps.push_back({&info, purchase});
  }
  const auto next = std::ranges::find_if(steps, [&](const Step& step) { return step.purchase >= purchasesCount; });
  const size_t shown = std::min(steps.size(), bonusInfos.size());
  // With purchases 1, 2, 3, 5, 6, three slots and 2 made, next is index 1 and the slots show 2, 3,
  // 5. With 5 made, next is index 3, but the cap of 5 - 3 = 2 makes them show 3, 5, 6.
  const size_t first = std::min(size_t(next - steps.begin()), steps.size() - shown);
  for (size_t i = 0; i < bonusInfos.size(); i++) {
    ::Show(bonusInfos[i], i < shown);
    if (bonusInfos[i] && i < shown) {
      bonusInfos[i]->Show(*steps[first + i].bonus, steps[first + i].purchase, purchasesCount);
    }
  }
}

void PurchaseShopPassBonus::Show(const proto::PurchaseShopBonusInfo& bonus, int32_t purchase, int32_t purchasesCount) {
  // SetupBonusInfo has dropped bonuses without rewards, so the first one exists.
  const cache::RewardSimple& reward = bonus.bonus_rewards[0];
  // For purchase 3: 1 made leaves 2 and shows the label, 2 made leaves 1 and shows nowGetIcon, 3
  // made leaves 0 and shows alreadyGetIcon, or nowGetIcon again if switch_count is 0.
  const int32_t missing = purchase - purchasesCount;
  const bool isForAll = bonus.switch_count == 0; // of the following purchases
  if (icon) icon->SetRewardIcon(reward);
  SetText(label,
          RewardManager::instance()->GetRewardName(reward.type, reward.id, reward.num, reward.param1, reward.param2));
  ::Show(nowGetIcon, missing == 1 || (missing < 1 && isForAll));
  ::Show(alreadyGetIcon, missing < 1 && !isForAll);
  ::Show(statusLabel, missing > 1);
  SetText(statusLabel, Words("purchase_quorincitypass_get_reward", 1, missing));
}
