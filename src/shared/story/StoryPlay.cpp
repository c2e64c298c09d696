/*
 * Takes a page through a story as a chain of awaited answers. Begin chooses the story, asks about
 * the download, lets the server start it and loads what it shows; Read wraps Begin, plays the
 * story and ends or cancels it. Both remember the earlier choice in a Before and put it back when
 * the story doesn't come about. Refusals by the server are kept in one set that WasRefused reads.
 */
#include "shared/story/StoryPlay.h"

#include <algorithm>
#include <set>

#include "data/player/PlayerFinders.h"
#include "data/tables/TextTables.h"
#include "engine/base/Statics.h"
#include "engine/tasks/Answer.h"
#include "game/decks/DeckUtility.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Story.h"
#include "shared/download/DownloadManager.h"
#include "shared/story/AdventureTop.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

namespace {

// None is what neither callback of StartStory sends, so Begin can tell a refusal from a start that
// got no answer of its own.
enum class Reply { None, Begun, Refused };

std::set<int32_t> refused; // since the game was started
const engine::ClearedOnReset cleared([] { refused.clear(); });

// What was there before the story, for one that doesn't begin.
class Before {
 public:
  // Clearing comes before choosing, so that nothing of the failed story is mixed with the choice
  // put back.
  void BringBack() const {
    StoryManager& stories = *StoryManager::instance();
    stories.ClearPlayStory();
    stories.Choose(toPlay_);
    stories.isShowSideStory = false;
  }

 private:
  // Read when the object is made, so a Before has to stand ahead of ChooseStory or it would
  // remember the new story.
  ToPlay toPlay_ = StoryManager::instance()->toPlay();
};

} // namespace

engine::Task<bool> StoryPlay::Begin(Page& page, Start start) {
  // Held until Begin returns, on every path. Read takes a hold of its own once the story has been
  // shown.
  const engine::Hold busy = page.HoldBusy();
  StoryManager& stories = *StoryManager::instance();
  DownloadManager& downloads = *DownloadManager::instance();
  const Before before;
  stories.ChooseStory(start.storyId);

  const engine::Answer<bool> agreed;
  downloads.CheckStartStory({&page, agreed.Taker()}, start.isPromotion);
  // The answer is awaited for a promotion too; only a "no" is passed over then.
  if (!co_await agreed && !start.isPromotion) {
    before.BringBack();
    co_return false;
  }

  const engine::Answer<Reply> reply;
  // Both callbacks share one taker, so a single await covers either outcome.
  const auto take = reply.Taker();
  const int32_t deck = start.deckId != 0 ? start.deckId : DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common);
  stories.StartStory(start.storyId, deck, stories.selectStoryHasBattle(), {&page, [take] { take(Reply::Begun); }},
                     {&page, [take](int64_t, const std::string&) { take(Reply::Refused); }});
  const Reply said = co_await reply;
  if (said != Reply::Begun) {
    before.BringBack();
    // Maintenance has told it already.
    if (said == Reply::Refused) {
      // Only a refusal is remembered. A declined download or a start without an answer leaves the
      // story out of WasRefused.
      refused.insert(start.storyId);
      PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("go_home_story", start.refusal));
    }
    co_return false;
  }

  const engine::Answer<bool> loaded;
  downloads.LoadStartStory({&page, loaded.Closer()});
  co_await loaded;
  co_return true;
}

engine::Task<bool> StoryPlay::Read(Page& page, int32_t story_id) {
  const engine::Hold stays = GameManager::KeepFromHome();
  // Begin has a Before of its own for its failures. This one is for a story that began but
  // couldn't be shown, when Begin's is gone.
  const Before before;
  if (!co_await Begin(page, {.storyId = story_id})) co_return false;
  const engine::Answer<bool> told;
  AdventureTop::PlayAdventure(story_id, {}, {&page, told.Taker()});
  const bool isTold = co_await told;

  const engine::Hold busy = page.HoldBusy();
  StoryManager& stories = *StoryManager::instance();
  const engine::Answer<bool> ended;
  if (isTold) {
    stories.EndStory({&page, ended.Closer()});
  } else {
    stories.CancelStory({&page, ended.Taker()}); // nobody is paid for a story that couldn't be shown
  }
  // Both ways out are awaited, so the choice is put back only after the cancelling has been
  // answered.
  co_await ended;
  if (!isTold) before.BringBack();
  co_return isTold;
}

bool StoryPlay::WasRefused(int32_t story_id) {
  return refused.contains(story_id);
}

engine::Task<> StoryPlay::ShowRewards(Page& page) {
  const engine::Hold busy = page.HoldBusy();
  const engine::Answer<bool> closed;
  RewardManager::instance()->ShowReward({&page, closed.Closer()});
  co_await closed;
}

void StoryPlay::OfferNext(Page& page, std::span<const std::shared_ptr<proto::UserStoryInfo>> stories,
                          int32_t story_id) {
  const auto read = std::ranges::find(stories, story_id, [](const auto& story) { return story->storyid; });
  if (read == stories.end()) return;
  // Walks from the story just read towards the front, which is towards newer ones, and stops at
  // the first that is open and has no lock flags. The reversed iterator starts one before the
  // story itself, so that one is never offered.
  const auto next = std::find_if(std::make_reverse_iterator(read), stories.rend(), [](const auto& story) {
    return UserStoryInfoEx::IsOpen(*story) && story->lock_index_flags == 0;
  });
  if (next == stories.rend()) return;
  PageManager::instance()->OpenSystemYesNo(Words("story_chapter_select", 8),
                                           {&page,
                                            [&page, index = int(stories.rend() - next) - 1](bool isYes) {
                                              if (isYes) page.PostEvent("SelectScenario", index);
                                            }},
                                           Words("story_chapter_select", 9));
}
