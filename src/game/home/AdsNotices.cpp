/*
 * Answers what is to be shown around the login bonus. The notices come from the home data that
 * UserManager holds, and without that data there are none. The stories of events are worked out
 * anew at each call from the cached event tops, and a story counts while its state in the player's
 * data is Open.
 */
#include "game/home/AdsNotices.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/StoryId.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/UserManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/methods/Home.h"
#include "records/player/Story.h"

namespace {

// Of an event that comes back, the stories are those of its first time.
int32_t StoryTopOf(const proto::EventTopCacheInfo& top) {
  // Just the first republished event is looked at; its event id leads to the event top under which
  // the stories are numbered.
  return top.story_republishes.empty() ? top.event_topid
                                       : EventCacheEx::EventIdToEventTopId(top.story_republishes[0].event_info.eventid);
}

} // namespace

bool AdsNotices::IsExistLoginBonusBeforeAds() {
  const auto home = UserManager::instance()->getHomeData;
  return home && !home->login_bonus_before_notices.empty();
}

bool AdsNotices::IsExistNotice() {
  const auto home = UserManager::instance()->getHomeData;
  return home && !home->notices.empty();
}

bool AdsNotices::IsExistLoginBonusAfterAds() {
  return IsExistNotice() || IsExistEventAds(0);
}

std::vector<int32_t> AdsNotices::GetEventAds(int32_t event_topid) {
  std::vector<int32_t> stories;
  const auto& player = DiffResultDataManagerGen::Current();
  // While the tutorial still locks events the list is empty, and IsExistEventAds is then false
  // too.
  if (TutorialManager::IsContentLock(TutorialType::Event)) return stories;
  const auto add = [&](int32_t story) {
    const auto info = player.user_story().Find(story);
    // A story that the player's data doesn't have is passed over like one in another state.
    if (info && info->state == StoryState::Open) stories.push_back(story);
  };
  for (const auto& top : player.event_top_cache()) {
    if (top->event_topid != event_topid) continue;
    const auto storyOf = [&](int32_t small) {
      return StoryId::CreateStoryId(int32_t(StoryType::Event), StoryTopOf(*top), StoryManager::EVENT_STORY_MIDDLE_NUM,
                                    small);
    };
    EventTopCacheInfoEx::MultiFind(
        top->stories, ZunEventType::StoryBattle, [&](const auto&) { add(storyOf(1)); }, true);
    // A raid offers story 1 while its own schedule runs and story 2 at other times.
    EventTopCacheInfoEx::MultiFind(
        top->raids, ZunEventType::RaidBattle,
        [&](const cache::EventCache& raid) { add(storyOf(ScheduleSimpleEx::Available(raid.schedule) ? 1 : 2)); },
        false);
    // Guild battles carry the full id of their prologue, so none is put together here.
    EventTopCacheInfoEx::MultiFind(
        top->guild_battles, ZunEventType::GuildBattle, [&](const auto& battle) { add(battle.prologue_storyid); }, true);
  }
  return stories;
}
