/*
 * Fills the panel beside the towers. The stamina part stands on its own and is refreshed from the
 * controller's OnUpdate, while the tower part is switched by HideTower and ShowTower as the page
 * moves between list and floors. Progress comes from TowerProgress and is read anew each time.
 */
#include "pages/quests/TowerQuestInfo.h"

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "pages/quests/TowerProgress.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(TowerQuestInfo, txt_StaminaNow, txt_StaminaMax, txt_StaminaHealTime, go_ProgressTop, go_ProgressBadge,
                 txt_ProgressNow, txt_ProgressMax, go_ClearInfoTop, btn_JVMemberProgress, txt_ClearNum,
                 go_SelectStoryCursor, img_TitleIcon, txt_StoryTitle, go_CursorL, go_CursorR, go_Regulation,
                 txt_Regulation, defaultBgId)

void TowerQuestInfo::UpdateStamina() {
  const auto stamina = UserManager::instance()->towerQuestStaminaInfo();
  // Without stamina data the texts stay as they are.
  if (!stamina) return;
  SetNumber(txt_StaminaNow, UserLimitedPointInfoEx::Point(*stamina));
  SetText(txt_StaminaMax, "/" + std::to_string(stamina->point_max));
  // Whole minutes, so leftover seconds are dropped: 5430 seconds make 90 minutes, passed on as 1
  // and 30.
  const int32_t minutes = UserLimitedPointInfoEx::Remain(*stamina) / 60;
  ZunUIUtility::SetTimeText(*txt_StaminaHealTime, minutes / 60, minutes % 60, 2, 2);
}

// The counterpart of ShowTower, which shows these parts again, the last two through
// UpdateClearInfo.
void TowerQuestInfo::HideTower() {
  for (const auto& part : {go_SelectStoryCursor, go_Regulation, go_ClearInfoTop, go_ProgressTop}) Hide(part);
}

void TowerQuestInfo::ShowTower(int32_t llll, bool hasLeft, bool hasRight) {
  const int32_t series_id = StoryId::SeriesId(int32_t(StoryType::TowerQuest), llll);
  Show(go_SelectStoryCursor);
  TowerProgress::LoadIcon(img_TitleIcon, llll);
  SetText(txt_StoryTitle, TowerProgress::GetTitle(llll));
  Show(go_CursorL, hasLeft);
  Show(go_CursorR, hasRight);
  std::string rules;
  if (const auto regulation = StoryTowerRegulationStringContainer::Find(series_id)) {
    for (const StoryTowerRegulationString& line : regulation->container.items) {
      // The break goes before each line but the first, so two rules "A" and "B" become "A\nB" with
      // none left at the end. No rules leave the text empty, which hides the whole block.
      rules += (rules.empty() ? "" : "\n") + line.ragulation_info;
    }
  }
  Show(go_Regulation, !rules.empty());
  SetText(txt_Regulation, rules);
  UpdateClearInfo(llll);
}

// Separate from ShowTower so that the controller can refresh the numbers alone when the player
// returns from another page.
void TowerQuestInfo::UpdateClearInfo(int32_t llll) {
  Show(go_ClearInfoTop);
  Show(go_ProgressTop);
  SetNumber(txt_ClearNum, TowerProgress::GetClearInfo(llll).first);
  const TowerProgress::SubGoals goals = TowerProgress::GetSubGoalInfo(llll);
  SetNumber(txt_ProgressNow, goals.progress);
  SetText(txt_ProgressMax, "/" + std::to_string(goals.progressMax));
  Show(go_ProgressBadge, goals.hasReward);
}
