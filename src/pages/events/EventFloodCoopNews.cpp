// What the top page of the flood tells whoever comes there, one thing after the other.
#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Format.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/PlayerStories.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/events/EventFloodCoopStoryChapterUnlock.h"
#include "pages/events/EventFloodCoopTop.h"
#include "pages/events/EventFloodCoopTopListItem.h"
#include "shared/dialogs/EventScreens.h"
#include "shared/quests/CoopResults.h"
#include "shared/story/StoryPlay.h"
#include "ui/navigation/PageManager.h"

using engine::Answer;

namespace {

// Those of the event that can be read and haven't been, the oldest first.
std::vector<PlayerStories::Story> NewStories() {
  std::vector<PlayerStories::Story> stories = PlayerStories::Of(StoryType::Event, Floods().eventTopId());
  // Open is the only state kept, so a story that has left it drops out at the next call.
  std::erase_if(stories, [](const auto& story) { return story->state != StoryState::Open; });
  return stories;
}

// True once for each season but the first one. Each time that the event takes place it begins anew.
bool IsNewSeason() {
  const auto& event = *Floods().eventTopCache;
  const std::string end = std::to_string(event.schedule.end_time);
  const std::string endKey = engine::Format("EventFloodCoopTop-{0}-EndTime", event.event_topid);
  const std::string seasonKey = engine::Format("EventFloodCoopTop-{0}-Season", event.event_topid);
  // The end time tells one run of an event from the next under the same id. If it differs, the
  // season remembered is ignored and -1 is used.
  const bool isSameTurn = PlayerPrefsWrapper::GetString(endKey) == end;
  const int32_t last = isSameTurn ? PlayerPrefsWrapper::GetInt(seasonKey, -1) : -1;
  const int32_t season = Floods().GetCurrentSeason();
  // Both are written on every call, even when the answer is false. Asking a second time in the
  // same season therefore gives false.
  PlayerPrefsWrapper::SetString(endKey, end);
  PlayerPrefsWrapper::SetInt(seasonKey, season);
  // A first visit in season 1 gives false and stores 1. In season 2, 2 > 1 gives true once, then 2
  // > 2 gives false. A first visit in season 3 compares with -1 and gives true.
  return season >= 2 && season > last;
}

} // namespace

engine::Task<> EventFloodCoopTop::Notice() {
  // Held through all the steps below and given back only after the last, so the order of the steps
  // can change but GiveBack must stay at the end.
  engine::Hold stays = GameManager::KeepFromHome();
  co_await EventScreens::AboveClosed(*this);
  co_await OfferStories();
  // Tutorial, season and unlocked quests matter only while the flood runs; stories and results are
  // told after it as well.
  if (Floods().isOpen()) {
    co_await Explain();
    co_await TellSeason();
    co_await ShowUnlocked();
  }
  co_await ShowResults();
  stays.GiveBack();
}

engine::Task<> EventFloodCoopTop::OfferStories() {
  std::vector<PlayerStories::Story> stories = NewStories();
  // The flag is set even if there is no story, so this page offers them at most once. It must
  // stand first in the condition, or an empty list would leave it unset.
  if (std::exchange(areStoriesOffered_, true) || stories.empty()) co_return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(FloodStory{stories.front()});
  PageManager::instance()->mainContext->Change("EventFloodCoopStoryChapterUnlock", ev.obj());
  co_await EventScreens::AboveClosed(*this);
  // Reads the choice and clears it in one step. The loop goes on only if the question at its end
  // sets it again.
  while (std::exchange(isStoryChosen_, false)) {
    if (!co_await StoryPlay::Read(*this, stories.front()->storyid)) co_return;
    ShowBackground(); // the story has taken it away
    co_await StoryPlay::ShowRewards(*this);
    // Asked for anew, so that the front is the next story still open and not the one just read.
    stories = NewStories();
    if (stories.empty()) co_return;
    const Answer<bool> answer;
    PageManager::instance()->OpenSystemYesNo(Words("story_chapter_select", 8), {this, answer.Taker()},
                                             Words("story_chapter_select", 9));
    isStoryChosen_ = co_await answer;
  }
}

engine::Task<> EventFloodCoopTop::Explain() {
  const Answer<bool> explained;
  TutorialManager::instance()->PlayEventTopTutorial(*Floods().eventTopCache, false, {}, {this, explained.Taker()}, {});
  // Waits until the tutorial calls back, so the popup of the season doesn't come up over it.
  co_await explained;
}

engine::Task<> EventFloodCoopTop::TellSeason() {
  if (!IsNewSeason()) co_return;
  EventFloodCoopManager::OpenSeasonChangePopup(Floods().GetCurrentSeason());
  co_await EventScreens::AboveClosed(*this);
}

// Quests that the last battles have opened.
engine::Task<> EventFloodCoopTop::ShowUnlocked() {
  // A reference to the manager's own set: what is erased here is gone for other pages too, and
  // each unlock is shown once.
  auto& unlocked = Floods().unlockEffectCoopIdList;
  while (!unlocked.empty()) {
    const engine::Hold busy = HoldBusy();
    // A copy, since the element itself is erased below.
    const int32_t coopid = *unlocked.begin();
    const auto place = std::ranges::find(coops_, coopid, [](const auto& coop) { return coop->coopid; });
    if (place != coops_.end()) {
      co_await engine::Until([] { return !AssetLoadManager::instance()->isLoading(); });
      // The row can be looked for only once the list has moved to it and come to rest. The frame
      // in between lets the movement begin, or isMove could be false too early.
      lst_CoopList->FocusIndex(int(place - coops_.begin()), false);
      co_await engine::NextFrame();
      co_await engine::Until([this] { return !lst_CoopList->isMove(); });
      if (EventFloodCoopTopListItem* row = FindRow(coopid)) co_await row->DoUnlockEffect();
    }
    // Erased also when the quest is not in the list or has no row; otherwise the loop would never
    // end.
    unlocked.erase(coopid);
  }
}

EventFloodCoopTopListItem* EventFloodCoopTop::FindRow(int32_t coopid) const {
  for (const auto& item : lst_CoopList->GetItemList()) {
    // Places without an item, or with one of another type, are passed over.
    auto* row = item ? item->As<EventFloodCoopTopListItem>() : nullptr;
    if (row && row->GetCoopId() == coopid) return row;
  }
  return nullptr;
}

// What battles have brought, quest by quest. A repetition that has ended is told first.
engine::Task<> EventFloodCoopTop::ShowResults() {
  // Waits for as long as autoData is set.
  co_await engine::Until([] { return !AutoManager::instance()->autoData; });
  while (!results_.empty()) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(results_.front());
    // Taken out before its page opens, so no result is shown twice.
    results_.erase(results_.begin());
    PageManager::instance()->mainContext->Change("EventFloodCoopBattleResultDrop", ev.obj());
    co_await EventScreens::AboveClosed(*this);
  }
}
