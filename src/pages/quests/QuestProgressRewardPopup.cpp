#include "pages/quests/QuestProgressRewardPopup.h"

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/SubGoalProgress.h"
#include "pages/quests/QuestAcquiredSter.h"
#include "records/methods/Story.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestProgressRewardPopup, txt_SubTitle, cmp_AcquiredSter, cmp_AcquiredSter_Hard, btn_GetAllButton,
                 go_GetAllDisable, charaGetEffectName)

engine::Task<> QuestProgressRewardPopup::OnInitialize(PageEvent& ev) {
  bookId_ = ev.id;
  const auto book = StoryBookContainer::Find(bookId_);
  SetText(txt_SubTitle, book ? Words("story_title", 1, StoryId::MiddleIdForBookId(bookId_), book->Main) : "");
  UpdateDisplay();
  return {};
}

engine::Task<> QuestProgressRewardPopup::OnReturn(PageEvent& ev) {
  rewards_.OnReturn(ev);
  return {};
}

void QuestProgressRewardPopup::UpdateDisplay() {
  for (const bool isHard : {false, true}) {
    const auto& gauge = isHard ? cmp_AcquiredSter_Hard : cmp_AcquiredSter;
    const auto progress = SubGoalProgress::OfBook(bookId_, isHard);
    Show(gauge, progress.second > 0);
    gauge->UpdateAcquiredStarNum({.id = bookId_, .isHard = isHard, .progress = progress}, true);
  }
  const bool isOpen = MissionStarGauge::HasOpenReward(bookId_);
  SetUsable(btn_GetAllButton, isOpen);
  Hide(go_GetAllDisable); // the button itself looks so
}

bool QuestProgressRewardPopup::OnEvent(PageEvent& ev) {
  const StarRewards::Done update(this, &QuestProgressRewardPopup::UpdateDisplay);
  if (ev.name == "MissionStar" || ev.name == "MissionStar_Hard") {
    proto::ReceiveStoryBookSubgoalTotalRewardSendData request;
    request.story_bookid = bookId_;
    request.is_hard = ev.name == "MissionStar_Hard";
    request.subgoal_clear_count = ev.id;
    rewards_.Receive(request, charaGetEffectName, update);
  } else if (ev.name == "YES") {
    proto::ReceiveStoryBookSubgoalTotalRewardAllSendData request;
    request.story_bookid = bookId_;
    rewards_.Receive(request, charaGetEffectName, update);
  } else {
    StarRewards::OnEvent(ev);
    return Page::OnEvent(ev);
  }
  return true;
}
