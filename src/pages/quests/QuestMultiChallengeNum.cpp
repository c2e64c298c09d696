/*
 * Keeps the stamina counts, the bar and the coins up to date by asking the managers each frame,
 * and writes only when a value differs from the one last shown.
 */
#include "pages/quests/QuestMultiChallengeNum.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "records/enums/Rewards.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestMultiChallengeNum, txt_BoostNum, txt_BoostMax, txt_CoinNum, rt_Bar, btn_info)

void QuestMultiChallengeNum::OnCreated() {
  if (!btn_info) return;
  info_ = btn_info->onClick.Connect(
      {this,
       [] { PageManager::instance()->OpenSystemMessage(Words("freequest_info", 1, Words("freequest_info", 2))); }});
}

void QuestMultiChallengeNum::OnFrame() {
  if (!UserManager::isValid()) return;
  const int32_t now = CoopManager::coopStaminaPointTotal(), max = CoopManager::coopStaminaPointMax();
  // The exchange stores the new value while comparing the old one. As stamina_ begins at -1, a
  // first count of 0 is drawn too.
  if (std::exchange(stamina_, now) != now) {
    SetText(txt_BoostNum, Words("freequest_boost_num", 1, CoopManager::coopStaminaTotal()));
    SetText(txt_BoostMax, Words("freequest_boost_num", 2, CoopManager::coopStaminaMax()));
    // 30 of 120 points give 0.25. More than the maximum stays at 1, and a maximum of 0 gives an
    // empty bar instead of a division by zero.
    const float share = max > 0 ? std::clamp(float(now) / float(max), 0.0f, 1.0f) : 0;
    if (rt_Bar) rt_Bar->Object().SetLocalScale({share, 1, 1});
  }
  const int64_t coins = UserManager::instance()->GetMoney(RewardType::MoneyCoop, 0);
  if (std::exchange(coins_, coins) != coins) SetText(txt_CoinNum, std::to_string(coins));
}
