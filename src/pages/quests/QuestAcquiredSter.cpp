/*
 * Hands the component's own widgets and its animation time to its gauge, which does the drawing.
 */
#include "pages/quests/QuestAcquiredSter.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"

COMPONENT_FIELDS(QuestAcquiredSter, txt_AcquiredStarNum, cmp_AcquiredStarGauge, rt_SubGoalRewards, MissionStarTemplate,
                 missionStarGaugeAnimTime)

void QuestAcquiredSter::UpdateAcquiredStarNum(const MissionStarGauge::Book& book, bool isImmediately) {
  // Comes before Show, since the stars take this name while they are set up; it tells hard rewards
  // from normal ones.
  gauge_.openEvent = book.isHard ? "MissionStar_Hard" : "MissionStar";
  gauge_.Show({.count = txt_AcquiredStarNum,
               .gauge = cmp_AcquiredStarGauge,
               .stars = rt_SubGoalRewards,
               .star = MissionStarTemplate},
              book, isImmediately, missionStarGaugeAnimTime);
}
