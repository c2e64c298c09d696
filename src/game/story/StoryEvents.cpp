// The events that stories belong to.
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/ShopTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/EventGachas.h"
#include "records/methods/Story.h"
#include "records/player/Items.h"
#include "ui/navigation/PageManager.h"

namespace {

// Takes the first match in the order of the records and returns 0 for none, so callers must treat
// 0 as no event.
int32_t FirstEvent(auto isWanted) {
  for (const auto& event : PlayerStories::Events()) {
    if (isWanted(*event)) return event->event_topid;
  }
  return 0;
}

int32_t PageIdOf(int32_t event_topid) {
  // Book and number stay 0, so the ID names the event as a whole and not one of its stories.
  return StoryId::CreateStoryId(static_cast<int32_t>(StoryType::Event), event_topid, 0, 0);
}

bool HasShop(int32_t eventid) {
  // A shop counts as long as one of the events in the player's data lists it; no schedule is
  // looked at.
  return std::ranges::any_of(PlayerStories::Events(), [eventid](const auto& event) {
    return std::ranges::find(event->event_point_shops, eventid, &cache::EventCache::eventid) !=
           event->event_point_shops.end();
  });
}

} // namespace

StoryManager::EventQuestCount StoryManager::GetEventQuestCount(int32_t llll) {
  EventQuestCount count;
  for (const Story& story : PlayerStories::Of(StoryType::Event, llll)) {
    const bool isNew = UserStoryInfoEx::IsNew(*story);
    // Raises the number and lets a new story set the flag; once set, the flag stays, whatever
    // stories follow.
    const auto add = [isNew](int32_t& number, bool& isAnyNew) {
      number++;
      isAnyNew |= isNew;
    };
    const int32_t middle = StoryId::MiddleId(story->storyid);
    // Boss stories are counted without regard to difficulty. Only those of the battle book are
    // split into hard and normal, and stories of other books don't count.
    if (middle == EVENT_BOSS_MIDDLE_NUM) add(count.boss, count.isNewBoss);
    if (middle != EVENT_BATTLE_MIDDLE_NUM) continue;
    StoryUtility::IsHard(story->storyid) ? add(count.hard, count.isNewHard) : add(count.normal, count.isNewNormal);
  }
  return count;
}

int32_t StoryManager::GetAvailableSenarioEventTopId() {
  return FirstEvent([](const auto& event) {
    // Republished stories count like the event's own. This asks IsHeld, while raids and guild
    // battles ask IsAvailable.
    return (!event.stories.empty() || !event.story_republishes.empty()) && EventTopCacheInfoEx::IsHeld(event);
  });
}

int32_t StoryManager::GetAvailableRaidEventTopId() {
  return FirstEvent([](const auto& event) { return !event.raids.empty() && EventTopCacheInfoEx::IsAvailable(event); });
}

int32_t StoryManager::GetAvailableGuildEventTopId() {
  return FirstEvent(
      [](const auto& event) { return !event.guild_battles.empty() && EventTopCacheInfoEx::IsAvailable(event); });
}

bool StoryManager::CheckEventEnd(int32_t event_topid, const std::string& page_name) {
  const auto event = PlayerStories::Events().Find(event_topid);
  // An event has two ends: that of its main part and that of its whole schedule. While neither has
  // passed, or when the event is unknown, the answer is false and nothing is opened. True means
  // that a message is already on its way.
  const bool isGone = event && ScheduleSimpleEx::IsOver(event->schedule);
  if (!event || (!isGone && !ScheduleSimpleEx::IsOver(event->main_schedule))) return false;
  // Reset before leaving, in both cases, so that no unlock effect stays pending for a story of
  // this event.
  unlockEffectStoryId = 0;
  PageManager& pages = *PageManager::instance();
  const std::string& message = Words("event_deadline_caution", 2);
  // With the whole event over, its page has nothing left to show, so the player goes to the home
  // page. If just the main part is over, they go to the event's quest page.
  if (isGone) {
    pages.OpenSystemMessageAndChangeHomeTop(message);
    return true;
  }
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = page_name;
  ev->id = PageIdOf(event_topid);
  // The change of page waits until the message is closed. The callback holds ev by value, which
  // keeps the event alive until then.
  pages.OpenSystemMessage(message, {&pages, [&pages, ev] { pages.mainContext->Change("QuestSelectTop", ev.obj()); }});
  return true;
}

bool StoryManager::ChangeEventTop(int32_t event_topid, PageEvent* ev) {
  const auto event = PlayerStories::Events().Find(event_topid);
  if (!event) return false;
  // An event that the caller passes is used again, and its ID is overwritten; without one, a new
  // event is made.
  const PageEvent::Var made = ev ? PageEvent::Var(ev) : PageEvent::Make();
  made->id = event_topid;
  // The first kind that is present wins: an event with both raids and worlds opens the raid page.
  // Without any of the three, it is an ordinary quest event.
  const char* page = !event->raids.empty()           ? "RaidTop"
                     : !event->guild_battles.empty() ? "GuildBattleTop"
                     : !event->worlds.empty()        ? "WorldStepupCountTop"
                                                     : "QuestSelectTop";
  // Compared as text, because comparing two literals as pointers needn't find them equal.
  if (page == std::string_view("QuestSelectTop")) made->name = "ToSelectEvent";
  PageManager::instance()->mainContext->Change(page, made.obj());
  return true;
}

bool StoryManager::IsOpenPurchaseEventShop() {
  return std::ranges::any_of(DiffResultDataManagerGen::Current().user_purchase_item(), [](const auto& bought) {
    // The effects are looked up just for purchases whose item is still in the tables; a purchase
    // without either is passed over.
    const auto group = PurchaseItemContainer::Find(bought->purchase_itemid)
                           ? PurchaseItemEffectGroupContainer::Find(bought->purchase_itemid)
                           : nullptr;
    // One effect that opens a shop of a present event is enough. The same purchase may have other
    // effects, which don't matter here.
    return group && std::ranges::any_of(group->container.items, [](const PurchaseItemEffect& effect) {
             return effect.type == PurchaseItemEffectType::ShopLineup && HasShop(effect.type_targetid);
           });
  });
}

void StoryManager::GetEventStoryTopSend(int32_t event_topid, const Done& cb, const Refused& warning) {
  // The reply's contents aren't used here; cb just learns that it came, and warning is handed on
  // to the sender.
  SocialsvProtoGen::Send(proto::GetEventStoryTopSendData{.event_topid = event_topid},
                         {this, [cb](std::shared_ptr<proto::GetEventStoryTopReceiveData>) { cb(); }}, warning);
}

void StoryManager::SendOpenStoryMainSeries(StoryMainSeriesType series_type, const Done& cb, const Refused& warning) {
  SocialsvProtoGen::Send(proto::OpenStoryMainSeriesSendData{.series_type = series_type},
                         {this, [cb](std::shared_ptr<proto::OpenStoryMainSeriesReceiveData>) { cb(); }}, warning);
}
