/*
 * Fills the panel about the place chosen in the manager. UpdateUI stores the state of the place,
 * writes the parts common to all states through ShowRewards and ShowPlace, and then takes either
 * ShowLock or ShowEnemies. The state also decides which buttons are hidden or covered. OnEvent
 * relies on the state of the last UpdateUI: it answers taps on covered buttons itself, and gives
 * the stage events a new name before it lets them go on.
 */
#include "pages/recapture/RecaptureBattleStageInfo.h"

#include <algorithm>

#include "core/objects/TemplateLinker.h"
#include "data/EnumExtensions.h"
#include "data/tables/BattleTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardRecords.h"
#include "pages/recapture/RecaptureBattleEnemies.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/RawImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/LongDownableButton.h"

using enum RecaptureBattleLocationType;
using namespace RecaptureBattleLocationInfoEx;

DESCRIPTION_OF(RecaptureBattleStageInfo::BossGroup, go_Obj, go_TypeLabel, txt_Power, go_BossWindow, img_BossImage)
DESCRIPTION_OF(RecaptureBattleStageInfo::EnemyGroup, go_Obj, go_TypeLabel, txt_Power)
DESCRIPTION_OF(RecaptureBattleStageInfo::LockGroup, go_Obj, txt_text)
DESCRIPTION_OF(RecaptureBattleStageInfo::DetailGroup, go_Obj, img_BonusElement, txt_Place)
DESCRIPTION_OF(RecaptureBattleStageInfo::RewardGroup, txt_Title, lst_RewardList, txt_Bonuss, go_Reward, go_AgainReward)
COMPONENT_FIELDS(RecaptureBattleStageInfo, txt_StageName, grp_Boss, grp_Enemy, grp_Lock, grp_Detail, grp_Reward,
                 btn_DetailButton, btn_DropButton, btn_EditButton, btn_LogButton, go_EnemyList, lst_EnemyList,
                 go_Window, img_Stage, go_GaugeInfo, txt_GaugeInfo)
COMPONENT_FIELDS(RecaptureBattleTopRewardListItem, lnk_Itemicon)

namespace {

std::string StageWords(int32_t id, auto... arguments) {
  return Words("recapture_battle_stage", id, arguments...);
}

const std::vector<cache::RewardSimple>& RewardsOf(const proto::RecaptureBattleLocationInfo& location) {
  // Both lists belong to the location, so the returned reference is valid only as long as the
  // location is.
  return IsAgain(location) ? location.defeat_again_rewards : location.complete_rewards;
}

} // namespace

void RecaptureBattleStageInfo::UpdateUI() {
  const auto location = RecaptureBattleManager::instance()->GetLocation();
  // Without a chosen place the panel keeps its contents, and state_ its last value.
  if (!location) return;
  const auto& base = location->location_base;
  state_ = GetState(*location);
  SetText(txt_StageName, StageWords(1, base.number, base.name));
  ::Show(go_GaugeInfo, !IsComplete(*location));
  // The gain counts in thousandths of the gauge, so 125 is shown as 12 percent. Below 1 a text
  // without a number is used.
  const int32_t percent = location->add_gauge / 10;
  SetText(txt_GaugeInfo,
          location->add_gauge < 1 ? ::Words("recapture_battle_info", 2) : ::Words("recapture_battle_info", 1, percent));
  ShowRewards(*location);
  ShowPlace(*location);
  const bool isLocked = state_ == Locked;
  // Both methods set the same boss and enemy parts anew, so either can follow the other when
  // another place is chosen.
  isLocked ? ShowLock(*location) : ShowEnemies(*location);
  ::Show(grp_Lock.go_Obj, isLocked);
  ::Show(go_EnemyList, !isLocked);
  ::Show(btn_DetailButton, !isLocked);
  ::Show(btn_DropButton, !isLocked);
  // Details and finds are also hidden while locked; the log button is only covered and has its
  // visibility left alone.
  for (const auto& button : {btn_DetailButton, btn_DropButton, btn_LogButton}) {
    ZunUIUtility::ShowButtonDisable(button.Get(), isLocked);
  }
  // Stricter than the others: anything but Playable covers it, so a place that is Recaptured does
  // too, and OnEvent then explains why.
  ZunUIUtility::ShowButtonDisable(btn_EditButton.Get(), state_ != Playable);
}

void RecaptureBattleStageInfo::ShowRewards(const Location& location) const {
  const bool isAgain = IsAgain(location);
  SetText(grp_Reward.txt_Title, StageWords(isAgain ? 41 : 40));
  const auto& rules = location.location_base.complete_bonus_rules;
  for (size_t i = 0; i < grp_Reward.txt_Bonuss.size(); i++) {
    // With two rules and three texts, the first two get a description and the third is emptied.
    // With no rules only the first says that there is none, while a place fought again says so in
    // each text.
    const bool hasBonus = !isAgain && i < rules.size(), isNone = isAgain || (rules.empty() && i == 0);
    const std::string bonus = hasBonus ? RecaptureBattleManager::BuildBonusDescription(rules[i]) : "";
    SetText(grp_Reward.txt_Bonuss[i], isNone ? StageWords(42) : bonus);
    constexpr engine::Color value{0.56f, 0.94f, 0.64f};
    // Has to follow SetText, as it replaces the tags in the text that is already there.
    if (grp_Reward.txt_Bonuss[i]) ZunUIUtility::ReplaceColorTagToColorCode(*grp_Reward.txt_Bonuss[i], value);
  }
  ::Show(grp_Reward.go_Reward);
  Hide(grp_Reward.go_AgainReward);
  FillList(grp_Reward.lst_RewardList, RewardsOf(location), this, &RecaptureBattleTopRewardListItem::Show);
}

void RecaptureBattleStageInfo::ShowPlace(const Location& location) const {
  const auto& base = location.location_base;
  ::Show(grp_Detail.go_Obj);
  if (grp_Detail.img_BonusElement) {
    LoadSupportUtility::LoadElementIcon(*grp_Detail.img_BonusElement, base.deck_bonus_element);
  }
  // The battle content may be missing: the name of the place is then emptied, and the stage
  // picture stays as it was.
  const auto battle = BattleContentContainerEx::GetRecaptureBattleBattleContent(BattleContentContainer::instance(),
                                                                                base.recapture_battle_locationid);
  SetText(grp_Detail.txt_Place, battle ? EnumExtensions::ToNameString(battle->place) : "");
  ::Show(go_Window);
  if (battle) ShowPicture(img_Stage, LoadSupportUtility::GetRecaptureBattleStegePlaceBGPath(battle->place));
  // Started at each UpdateUI, so the window opens anew with every refresh and not just on the
  // first one.
  PlayTweenGroup(go_Window, "BossWindowOpen1");
}

void RecaptureBattleStageInfo::ShowLock(const Location& location) const {
  const bool isBoss = location.location_base.location_type != RaidEnemy;
  for (const Part& part : {grp_Boss.go_Obj, grp_Boss.go_BossWindow, grp_Enemy.go_Obj}) Hide(part);
  ::Show(grp_Boss.go_TypeLabel, isBoss);
  ::Show(grp_Enemy.go_TypeLabel, !isBoss);
  std::string conditions;
  for (const int32_t number : location.location_base.condition_numbers) {
    // Zeros are empty slots: 3, 0, 7 gives two lines, one for 3 and one for 7.
    if (number != 0) conditions += StageWords(20, number) + "\n";
  }
  if (location.location_base.condition_numbers.empty()) conditions = StageWords(21);
  enum Line { Conditions, Time, Count };
  // Both texts are indexed below, so a shorter list ends the method here.
  if (grp_Lock.txt_text.size() < Count) return;
  SetText(grp_Lock.txt_text[Conditions], conditions);
  ::Show(grp_Lock.txt_text[Time], location.open_time > 0);
  const std::string time = UnixTime::FromUnixTime(location.open_time).ToText("yyyy/MM/dd HH:mm:ss");
  SetText(grp_Lock.txt_text[Time], StageWords(25, time));
}

void RecaptureBattleStageInfo::ShowEnemies(const Location& location) const {
  const auto& base = location.location_base;
  const bool isBoss = base.location_type == RaidBoss || base.location_type == RaidLastBoss;
  for (const Part& part : {grp_Boss.go_Obj, grp_Boss.go_TypeLabel, grp_Boss.go_BossWindow}) ::Show(part, isBoss);
  for (const Part& part : {grp_Enemy.go_Obj, grp_Enemy.go_TypeLabel}) ::Show(part, !isBoss);
  // A recommended power below 1 is replaced by words instead of being shown as a number.
  SetText(isBoss ? grp_Boss.txt_Power : grp_Enemy.txt_Power,
          base.recommend_power < 1 ? ::Words("story_detail", 13) : std::to_string(base.recommend_power));
  if (isBoss && grp_Boss.img_BossImage) {
    const proto::EnemyInfo* boss = GetBoss(location);
    // If GetBoss finds nobody, the path is built from image id 0.
    ShowPicture(grp_Boss.img_BossImage, LoadSupportUtility::GetCardAlphaImageAssetPath(boss ? boss->imageid : 0));
  }
  FillList(lst_EnemyList, RecaptureBattleLocationBaseInfoEx::GetBossTopSortEnemyList(base), this,
           &RecaptureBattleInfoEnemyListItem::Show);
}

bool RecaptureBattleStageInfo::OnEvent(PageEvent& ev) const {
  const auto manager = RecaptureBattleManager::instance();
  const auto location = manager->GetLocation();
  // Handled before the place is checked, so a covered button never leads anywhere. Only the one
  // for the deck, at a Recaptured place, brings a message; the others are dropped silently.
  if (ev.name.starts_with("Warning")) { // from the covers of buttons
    if (ev.name == "WarningDeckBuildTop" && state_ == Recaptured) ShowBelt("recapture_battle_stage", 22);
    return true;
  }
  // Returning true ends the event, so no further page opens without a place or top data.
  if (!location || !manager->topData) return true;
  if (ev.name == "StageDropReward") {
    ev.name = "ToStageDropReward";
  } else if (ev.name == "StageDetail") {
    ev.name = location->location_base.location_type == RaidEnemy ? "ToEnemyDetail" : "ToBossDetail";
  }
  // False passes the event on, under the new name if it was given one above.
  return false;
}

void RecaptureBattleTopRewardListItem::Show(const cache::RewardSimple& reward) {
  auto* icon = ShowLinked<Icon>(lnk_Itemicon);
  if (!icon) return;
  icon->SetRewardIcon(reward);
  // Titles show no count. This is set either way, so an icon that is used again for another reward
  // gets its number back.
  if (icon->num) icon->num->SetVisble(!RewardSimpleEx::IsTitleReward(reward));
  auto* button = icon->longDownButton ? icon->longDownButton->button() : nullptr;
  if (button) button->longDownEventName = "OpenItemSimpleDetail";
}
