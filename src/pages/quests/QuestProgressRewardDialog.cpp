/*
 * Lists the star goals of one series with the player's progress, and asks for the reward of one
 * goal or of all that are open. OnInitialize stores the series id first, since the progress, the
 * goals and both requests depend on it. UpdateDataInfoList then rebuilds and sorts steps_, which
 * the rows read by index. The same method is handed to rewards_ with each request, so that the
 * dialog can show the new states afterwards.
 */
#include "pages/quests/QuestProgressRewardDialog.h"

#include <algorithm>
#include <array>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/StoryId.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "pages/quests/TowerProgress.h"
#include "records/methods/Story.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(QuestProgressRewardListItem, btn_GetButton, cmp_RewardIcon, txt_SubGoalNum, txt_TotalNum, go_Received)
COMPONENT_FIELDS(QuestProgressRewardDialog, txt_SubTitle, lst_ProgressList, txt_ClearNum, txt_TotalNum, img_Total,
                 btn_GetAllButton, charaGetEffectName)

using State = StoryBookSubgoalTotalRewardState;

void QuestProgressRewardListItem::Show(const DataInfo& info) {
  // The star count serves as the goal's id: it comes back with "GetReward" and goes into the
  // request as subgoal_clear_count.
  btn_GetButton->clickEventID = info.step.count;
  cmp_RewardIcon->SetRewardIcon(info.step.reward_simple);
  auto* button = cmp_RewardIcon->longDownButton ? cmp_RewardIcon->longDownButton->button() : nullptr;
  if (button) button->longDownEventName = QuestDropListItem::DetailEventOf(info.step.reward_simple.type);
  SetNumber(txt_SubGoalNum, info.clearNum);
  SetText(txt_TotalNum, "/" + std::to_string(info.step.count));
  ::Show(btn_GetButton, info.step.state == State::Open);
  ::Show(go_Received, info.step.state == State::Received);
}

engine::Task<> QuestProgressRewardDialog::OnInitialize(PageEvent& ev) {
  storySeriesId_ = ev.id;
  SetText(txt_SubTitle, TowerProgress::GetTitle(StoryId::LargeIdForSeriesId(storySeriesId_)));
  // Has to come before FillList, which takes the number of rows from steps_.
  UpdateDataInfoList();
  FillList<QuestProgressRewardListItem>(
      lst_ProgressList, int(steps_.size()), this,
      [this](QuestProgressRewardListItem& row, int index) { row.Show(steps_[size_t(index)]); });
  return {};
}

engine::Task<> QuestProgressRewardDialog::OnReturn(PageEvent& ev) {
  rewards_.OnReturn(ev);
  return {};
}

void QuestProgressRewardDialog::UpdateDataInfoList() {
  const TowerProgress::SubGoals goals = TowerProgress::GetSubGoalInfo(StoryId::LargeIdForSeriesId(storySeriesId_));
  SetNumber(txt_ClearNum, goals.progress);
  SetText(txt_TotalNum, "/" + std::to_string(goals.progressMax));
  // 30 of 120 stars fill a quarter of the image. A maximum of 0 leaves it empty and avoids
  // dividing by zero.
  img_Total->SetFillAmount(goals.progressMax > 0 ? float(goals.progress) / float(goals.progressMax) : 0);
  const auto series = DiffResultDataManagerGen::Current().user_story_series().Find(storySeriesId_);
  // Cleared even when the series isn't found; the list is then empty and the button for all can't
  // be used.
  steps_.clear();
  if (series) {
    for (const auto& step : series->subgoal_total_reward_state) steps_.push_back({step, goals.progress});
  }
  // The sort key is the state's position in the order below, then the star count. Received 10,
  // Close 30 and Open 20 thus come out as 20, 30, 10. A state missing from the order would get
  // position 4 and come last.
  const auto place = [](const QuestProgressRewardListItem::DataInfo& info) {
    constexpr std::array order{State::Open, State::Close, State::None, State::Received};
    return std::pair(std::ranges::find(order, info.step.state) - order.begin(), info.step.count);
  };
  std::ranges::sort(steps_, {}, place);
  lst_ProgressList->UpdateAllItem();
  // After the sort an open goal, if there is one, stands first, so looking at the front is enough.
  SetUsable(btn_GetAllButton, !steps_.empty() && steps_.front().step.state == State::Open);
}

bool QuestProgressRewardDialog::OnEvent(PageEvent& ev) {
  const StarRewards::Done update(this, &QuestProgressRewardDialog::UpdateDataInfoList);
  if (ev.name == "GetReward") {
    proto::ReceiveStorySeriesSubgoalTotalRewardSendData request;
    request.story_seriesid = storySeriesId_;
    request.subgoal_clear_count = ev.id;
    rewards_.Receive(request, charaGetEffectName, update);
  } else if (ev.name == "GetAllReward") {
    proto::ReceiveStorySeriesSubgoalTotalRewardAllSendData request;
    request.story_seriesid = storySeriesId_;
    rewards_.Receive(request, charaGetEffectName, update);
  } else {
    // Other events pass through StarRewards first, but it is the answer of Page::OnEvent that is
    // returned.
    StarRewards::OnEvent(ev);
    return Page::OnEvent(ev);
  }
  return true;
}
