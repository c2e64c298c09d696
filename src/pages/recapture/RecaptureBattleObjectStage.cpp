/*
 * Fills the marker of a place from its table row and from what RecaptureBattleManager knows of it,
 * or as a plain icon from the base data alone. Both ways first choose one of three looks and keep
 * it in grp_, and the helpers that show boss, element, gauge and lock then write to that look. So
 * ChooseGroup has to come before them. Several reasons of a lock are shown in turn by a task,
 * which is stopped whenever the texts are set anew or the object is disabled.
 */
#include "pages/recapture/RecaptureBattleObjectStage.h"

#include "assets/load/SingleAssetLoader.h"
#include "data/tables/RecaptureTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

using engine::Color;
using namespace RecaptureBattleLocationInfoEx;

DESCRIPTION_OF(RecaptureBattleObjectStage::EnemyGroup, go_Obj, btn_StageButton, img_Card, go_Rate, rt_Rate, txt_Rate,
               img_RateGauge, img_RateGaugeComplete, go_Lock, go_BattleLock, txt_LockText, img_BonusElement,
               go_PlayableEffect, go_BackEffect, go_DifficultLabel, go_ConditionLabel)
COMPONENT_FIELDS(RecaptureBattleObjectStage, enemyGrp, bossGrp, lastBossGrp, crossFadeWaitTime)

namespace {

// An index outside the list, such as -1, hides them all.
void ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& objects, int index) {
  for (size_t i = 0; i < objects.size(); i++) Show(objects[i], int(i) == index);
}

} // namespace

void RecaptureBattleObjectStage::Setup(const RecaptureBattleMapObjectRow& item) {
  position = {item.x, item.y};
  Object().SetLocalPosition({position, 0});
  // The look is not chosen yet, so the buttons of all three get the number of the place.
  for (const EnemyGroup* group : {&enemyGrp, &bossGrp, &lastBossGrp}) {
    if (group->btn_StageButton) group->btn_StageButton->clickEventID = item.param1;
  }
  bgLayerIndex = RecaptureBattleBG::GetLayerIndex(item.param2);
  location = RecaptureBattleManager::instance()->GetLocation(item.param1);
  // An unknown place takes the look of usual enemies. It still gets its position, number and
  // difficulty label, but nothing below the null check.
  grp_ = &ChooseGroup(location ? location->location_base.location_type : RecaptureBattleLocationType::RaidEnemy);
  // The row counts difficulties from 1: a param2 of 1 shows label 0, and 0 shows none.
  ShowOnly(grp_->go_DifficultLabel, item.param2 - 1);
  if (!location) return;

  const bool isOpen = IsOpen(*location);
  const bool isPlayable = GetState(*location) == Playable && RecaptureBattleManager::instance()->isOpen();
  Show(grp_->go_Lock, !isOpen);
  // LockTexts reads location without a check, so it may run only after the one above. An open
  // place passes an empty list, which hides the line.
  SetLockText(isOpen ? std::vector<std::string>() : LockTexts());
  ShowBoss(location->location_base, isOpen ? Color::White : Color(0, 0, 0));
  Show(grp_->go_PlayableEffect, isPlayable);
  SetText(grp_->txt_Rate, Words("recapture_battle", 1, engine::Format("{0:F1}", GetRate(*location))));
  // The rate is in percent here, while the gauge wants a share: 45 becomes 0.45. A taken place
  // that is being fought for again shows the moving gauge, not the complete one.
  ShowGauge(IsComplete(*location) && !IsAgain(*location), GetRate(*location) / 100);
  enum Label { None = -1, InBattle, CanBePlayed, Taken };
  // The order decides where several hold: a fight hides that the place can be played, and that
  // hides that it is taken. The values of Label are the indexes into go_ConditionLabel.
  ShowOnly(grp_->go_ConditionLabel, IsBattle(*location)     ? InBattle
                                    : isPlayable            ? CanBePlayed
                                    : IsComplete(*location) ? Taken
                                                            : None);
  ShowElement(location->location_base);
}

// Leaves location alone and takes the rate as an argument. This rate counts in thousandths, unlike
// the percent in Setup: 450 fills 0.45 of the gauge.
void RecaptureBattleObjectStage::SetupIcon(const proto::RecaptureBattleLocationBaseInfo& base, int32_t rate,
                                           bool need_back_effect) {
  constexpr int32_t full = 1000;
  grp_ = &ChooseGroup(base.location_type);
  Show(grp_->go_BackEffect, need_back_effect);
  if (grp_->btn_StageButton) grp_->btn_StageButton->SetEnabled(false);
  for (const auto& part : {grp_->go_BattleLock, grp_->go_Lock, grp_->go_Rate}) Hide(part);
  ShowBoss(base, Color::White);
  ShowGauge(rate >= full, float(rate) / full);
  ShowElement(base);
}

// Shows the chosen look and hides the other two. The result refers to a member, so grp_ may keep
// its address as long as this component lives. The lock line is hidden in all three, and
// SetLockText brings it back where it is needed.
const RecaptureBattleObjectStage::EnemyGroup& RecaptureBattleObjectStage::ChooseGroup(
    RecaptureBattleLocationType type) {
  using enum RecaptureBattleLocationType;
  const EnemyGroup& chosen = type == RaidBoss ? bossGrp : type == RaidLastBoss ? lastBossGrp : enemyGrp;
  for (const EnemyGroup* group : {&enemyGrp, &bossGrp, &lastBossGrp}) {
    Show(group->go_Obj, group == &chosen);
    Show(group->txt_LockText, false);
  }
  return chosen;
}

std::vector<std::string> RecaptureBattleObjectStage::LockTexts() const {
  const auto manager = RecaptureBattleManager::instance();
  std::vector<std::string> texts;
  const std::vector<int32_t>& conditions = location->location_base.condition_numbers;
  for (const int32_t number : conditions) {
    const auto before = manager->GetLocation(number);
    // A 0 names no place and is skipped; a place the manager doesn't know counts as not taken.
    // With the conditions 3, 0 and 5, where only 3 is taken, there is one text, for 5.
    if (number != 0 && (!before || !IsComplete(*before))) texts.push_back(Words("recapture_battle_stage", 20, number));
  }
  // A locked place without conditions waits until everything but the last boss is taken.
  if (conditions.empty() && !manager->isCompleteExceptLastBoss()) texts.push_back(Words("recapture_battle_stage", 21));
  engine::TimeSpan left;
  // The time is added to the reasons above, so a place can have both. An open_time of 0 sets no
  // time.
  if (location->open_time > 0 && SvTime::Remain(location->open_time, left)) {
    texts.push_back(TimeSpanEx::RemainText(left));
  }
  return texts;
}

// A locked one is a black figure.
void RecaptureBattleObjectStage::ShowBoss(const proto::RecaptureBattleLocationBaseInfo& base, const Color& color) {
  if (base.location_type == RecaptureBattleLocationType::RaidEnemy || !grp_->img_Card) return;
  // The flag is a number, so the search is for 1. Without a boss the picture is asked for with the
  // id 0.
  const auto boss = std::ranges::find(base.enemies, 1, &proto::EnemyInfo::is_boss);
  const int32_t imageid = boss != base.enemies.end() ? boss->imageid : 0;
  grp_->img_Card->SetColor(color);
  // Markers are used for one place after another: the loader shows only what was asked for last.
  ShowPicture(grp_->img_Card, LoadSupportUtility::GetCardAlphaImageAssetPath(imageid));
}

void RecaptureBattleObjectStage::ShowElement(const proto::RecaptureBattleLocationBaseInfo& base) {
  // The list comes sorted with bosses first, so the icon is that of the boss if there is one. An
  // empty list leaves the icon as it was.
  const auto enemies = RecaptureBattleLocationBaseInfoEx::GetBossTopSortEnemyList(base);
  if (grp_->img_BonusElement && !enemies.empty()) {
    LoadSupportUtility::LoadElementIcon(*grp_->img_BonusElement, enemies[0].element);
  }
}

// The share runs from 0 to 1. The two gauges replace each other, so one of them is seen at a time.
void RecaptureBattleObjectStage::ShowGauge(bool isFull, float share) {
  Show(grp_->img_RateGaugeComplete, isFull);
  Show(grp_->img_RateGauge, !isFull);
  if (grp_->img_RateGauge) grp_->img_RateGauge->SetFillAmount(share);
}

void RecaptureBattleObjectStage::SetRateScale(float scale) {
  if (grp_->rt_Rate) grp_->rt_Rate->Object().SetLocalScale({scale, scale, 1});
}

// Why it is locked

void RecaptureBattleObjectStage::SetLockText(const std::vector<std::string>& texts) {
  // The old task must end first, or it would write its own texts over the new ones.
  lockTexts_.Stop();
  Show(grp_->txt_LockText, !texts.empty());
  if (texts.empty() || !grp_->txt_LockText) return;
  // The former one may just be fading.
  if (auto* fade = TweenGroup::Find(&grp_->txt_LockText->Object(), "out")) fade->ResetTweens();
  SetText(grp_->txt_LockText, texts[0]);
  // A single text needs no task. An inactive line gets none either and keeps the first text.
  if (texts.size() > 1 && grp_->txt_LockText->Object().IsActive()) lockTexts_ = StartTask(CycleLockTexts(texts));
}

// Begins with the second one.
engine::Task<> RecaptureBattleObjectStage::CycleLockTexts(std::vector<std::string> texts) {
  const engine::Ref<engine::SceneObject> line = &grp_->txt_LockText->Object();
  SetText(grp_->txt_LockText, texts[1]);
  // For the texts A, B and C the line shows B, then A, B, C, A and so on, until the task is
  // stopped. The task owns its copy of the texts, since it outlives the call that started it.
  // Fading in is not waited for, so it counts as part of crossFadeWaitTime.
  for (size_t next = 0;; next = (next + 1) % texts.size()) {
    co_await engine::Seconds(crossFadeWaitTime);
    co_await PlayToEnd(TweenGroup::Find(line.Get(), "out"));
    SetText(grp_->txt_LockText, texts[next]);
    PlayTweenGroup(line, "in");
  }
}

void RecaptureBattleObjectStage::OnObjectDisabled() {
  // Only SetLockText starts the turns again.
  lockTexts_.Stop();
}
