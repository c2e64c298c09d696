/*
 * Leafs through the opponents of a competition and tells the details of the one in the middle in a
 * separate item. CreateBossList comes first, as the other methods work on the copy it keeps. The
 * focus changes in two ways: FocusElement follows the page and reports nothing, while arrows and
 * scrolling report the new opponent through onFocus. Both go through focusIndex_, which keeps one
 * change from being handled twice.
 */
#include "pages/arena/CompetitionTopBossElementsInfo.h"

#include <algorithm>

#include "engine/text/Strings.h"
#include "engine/ui/graphics/Text.h"
#include "pages/arena/Competitions.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CompetitionBossListItem, img_BossImage, txt_BossName, txt_HighScore, go_NextMissionScore,
                 txt_NextScore, go_FirstChallenge, cmp_RewardIcon, go_Received, btn_Select)
COMPONENT_FIELDS(CompetitionTopBossElementsInfo, lst_DynamicElements, drawBossListItem, go_ArrowL, go_ArrowR)

// An opponent

void CompetitionBossListItem::UpdateItem(const proto::CompetitionInfo& competition) {
  SetText(txt_BossName, competition.bossname);
  SetNumber(txt_HighScore, competition.high_score);
  Show(go_NextMissionScore, !Competitions().isTraining());
  SetNumber(txt_NextScore, competition.next_high_score);
  btn_Select->clickEventID = competition.competitionid;
  LoadBossImage(competition);
  ShowReward(competition);
}

// Who has no picture for competitions looks as their card does.
void CompetitionBossListItem::LoadBossImage(const proto::CompetitionInfo& competition) {
  const auto& enemies = competition.detail.enemies;
  // The first enemy with the highest is_boss: of 0, 1, 0 the second. If none is marked it is the
  // first enemy, and with no enemies there is no picture.
  const auto boss = std::ranges::max_element(enemies, {}, &proto::EnemyInfo::is_boss);
  LoadSupportUtility::ShowNothing(img_BossImage.Get()); // that of another opponent
  if (!competition.bossimg.empty()) {
    ShowPicture(img_BossImage, LoadSupportUtility::GetBossImage(engine::ToLower(competition.bossimg)));
  } else if (boss != enemies.end()) {
    ShowPicture(img_BossImage, LoadSupportUtility::GetCardAlphaImageAssetPath(boss->imageid));
  }
}

void CompetitionBossListItem::ShowReward(const proto::CompetitionInfo& competition) {
  const auto& rewards = competition.once_rewards;
  // In training, or without rewards, all three widgets are hidden. Otherwise either the reward or
  // the mark that it was received is seen, and of several rewards the first one stands for all.
  const bool hasReward = !Competitions().isTraining() && !rewards.empty();
  const bool isReceived = competition.is_once_reward_received != 0;
  Show(go_FirstChallenge, hasReward && !isReceived);
  Show(go_Received, hasReward && isReceived);
  Show(cmp_RewardIcon, hasReward && !isReceived);
  if (hasReward && !isReceived) cmp_RewardIcon->SetRewardIcon(rewards.front());
}

// All of them

void CompetitionTopBossElementsInfo::CreateBossList(const std::vector<proto::CompetitionInfo>& competitions) {
  // Copied before the list is filled, because the rows read from it by index.
  competitions_ = competitions;
  for (const auto& arrow : {go_ArrowL, go_ArrowR}) Show(arrow, competitions.size() > 1);
  lst_DynamicElements->OnStop = {this, &CompetitionTopBossElementsInfo::OnScrollValueChange};
  FillList<CompetitionBossListItem>(
      lst_DynamicElements, int(competitions.size()), this,
      [this](CompetitionBossListItem& row, int index) { row.UpdateItem(competitions_.at(size_t(index))); });
  // Starts the new list at its beginning. An index left from the old list could make FocusElement
  // believe that it had nothing to do.
  Focus(0);
}

void CompetitionTopBossElementsInfo::FocusElement(int32_t competitionid) {
  const auto found = std::ranges::find(competitions_, competitionid, &proto::CompetitionInfo::competitionid);
  const auto index = int32_t(found - competitions_.begin());
  if (found == competitions_.end() || index == focusIndex_) return;
  lst_DynamicElements->FocusIndex(index, true);
  Focus(index);
}

void CompetitionTopBossElementsInfo::Move(int32_t step) {
  const auto count = int32_t(competitions_.size());
  if (count < 2) return;
  // Adding the count keeps the remainder from being negative: of four, one step back from 0 gives
  // (0 - 1 + 4) % 4 = 3, and one step on from 3 gives 0.
  const int32_t index = (focusIndex_ + step + count) % count;
  lst_DynamicElements->FocusIndex(index, false);
  // The index is set before onFocus is called, so that a FocusElement from there with the same
  // opponent does nothing, and one with another opponent moves the strip back.
  Focus(index);
  onFocus(competitions_[size_t(index)].competitionid);
}

void CompetitionTopBossElementsInfo::OnScrollValueChange() {
  const int32_t index = lst_DynamicElements->GetShowCenterIndex();
  // A stop at the opponent already in focus makes no sound and no report. A negative index becomes
  // a huge one by the cast and is refused too.
  if (index == focusIndex_ || size_t(index) >= competitions_.size()) return;
  SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonPage);
  Focus(index);
  onFocus(competitions_[size_t(index)].competitionid);
}

void CompetitionTopBossElementsInfo::Focus(int32_t index) {
  focusIndex_ = index;
  // With an empty list, index 0 is out of range and the item keeps what it showed.
  if (drawBossListItem && size_t(index) < competitions_.size()) {
    drawBossListItem->UpdateItem(competitions_[size_t(index)]);
  }
}
