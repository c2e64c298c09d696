/*
 * Shows the co-op stamina and coins that CoopManager and UserManager hold, without keeping a state
 * of its own beyond what was last written. The first component asks for the values each frame but
 * touches its widgets only when they differ from those last shown. The second rewrites its texts
 * and gauges each frame, with the stamina as it is and as it would be with one less. Their buttons
 * are connected once on creation: one opens a message, the other posts an event to the page above.
 */
#include "shared/quests/QuestMultiChallengeNum.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "records/enums/Rewards.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestMultiChallengeNum, txt_BoostNum, txt_BoostMax, txt_CoinNum, rt_Bar, btn_info)
COMPONENT_FIELDS(QuestMultiChallengeNumInfo, txt_BeforeNum, txt_BeforeMax, txt_AfterNum, txt_AfterMax, img_Gauges,
                 btn_puls)

namespace {

// A maximum of 0 gives an empty bar instead of a division by zero. The clamp keeps the rest within
// the bar: 3 of 5 is 0.6, 7 of 5 is 1, and -1 of 5 is 0.
float ShareOf(int32_t now, int32_t max) {
  return max > 0 ? std::clamp(float(now) / float(max), 0.0f, 1.0f) : 0;
}

std::string Boost(int32_t text, int32_t number) {
  return Words("freequest_boost_num", text, number);
}

} // namespace

void QuestMultiChallengeNum::OnCreated() {
  info_ = btn_info->onClick.Connect({this, [] {
                                       PageManager::instance()->OpenSystemRichMessage(std::vector<std::string>{
                                           Words("freequest_info", 1), Words("freequest_info", 2)});
                                     }});
}

void QuestMultiChallengeNum::OnFrame() {
  if (!UserManager::isValid()) return;
  const int32_t now = CoopManager::coopStaminaPointTotal(), max = CoopManager::coopStaminaPointMax();
  // The exchange stores the new pair while comparing it with the old one. The starting value of -1
  // lets the first frame with ordinary values fill the widgets.
  if (const std::pair stamina(now, max); std::exchange(stamina_, stamina) != stamina) {
    SetText(txt_BoostNum, Boost(1, CoopManager::coopStaminaTotal()));
    SetText(txt_BoostMax, Boost(2, CoopManager::coopStaminaMax()));
    rt_Bar->Object().SetLocalScale({ShareOf(now, max), 1, 1});
    // Comparing with exactly 1 works because the clamp returns 1 itself as soon as the points
    // reach the maximum.
    if (auto* full = rt_Bar->Get<TweenGroup>()) full->SetEnabled(ShareOf(now, max) == 1);
  }
  const int64_t coins = UserManager::instance()->GetMoney(RewardType::MoneyCoop, 0);
  if (std::exchange(coins_, coins) != coins) SetNumber(txt_CoinNum, coins);
}

void QuestMultiChallengeNumInfo::OnCreated() {
  buy_ = btn_puls->onClick.Connect({this, [this] {
                                      auto* page = Object().GetAbove<PageBase>();
                                      if (page) page->PostEvent("PlusMultiBattleCount");
                                    }});
}

void QuestMultiChallengeNumInfo::OnFrame() {
  const int32_t now = CoopManager::coopStaminaTotal(), max = CoopManager::coopStaminaMax();
  SetText(txt_BeforeNum, Boost(1, now));
  SetText(txt_BeforeMax, Boost(2, max));
  // With 0 left the text stays at 0. The gauges below pass now - 1 unguarded, since ShareOf turns
  // -1 into 0; 3 of 5 shows 2 here and fills them to 0.4.
  SetText(txt_AfterNum, Boost(1, std::max(now - 1, 0)));
  SetText(txt_AfterMax, Boost(2, max));
  for (const auto& gauge : img_Gauges) {
    if (gauge) gauge->SetFillAmount(ShareOf(now - 1, max));
  }
}
