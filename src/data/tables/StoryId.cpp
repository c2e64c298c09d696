/*
 * Answers what a story id means for play: its content type, its kind of battle, and the tickets
 * that skipping it costs. The type comes from the id itself, the boss type from the story's row,
 * and the ticket data from the player's cached event records, which are read afresh on each call.
 * The ticket price is looked up in that order, with the server constants and then 1 as fallbacks.
 */
#include "data/tables/StoryId.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/tables/StoryTables.h"
#include "records/data/EventTops.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"

namespace {

// Calls for each boss with tickets, with the record that holds it.
void ForEachTicketBoss(const auto& action) {
  for (const auto& eventTop : DiffResultDataManagerGen::Current().event_top_cache()) {
    for (const cache::EventBossCache& boss : eventTop->bosses) {
      // Bosses without ticket records are passed over here, so neither caller below sees them.
      if (boss.event_info.event_type == ZunEventType::Boss && !boss.ticket_info.empty()) action(eventTop, boss);
    }
  }
}

BossType GetBossType(int32_t story_id) {
  const auto story = StoryContainer::Find(story_id);
  return story ? story->bossType : BossType::None;
}

} // namespace

ContentType StoryId::GetContentType(int32_t story_id) {
  switch (GetStoryType(story_id)) {
    case StoryType::MainQuest:
      return ContentType::StoryMainQuest;
    case StoryType::Side:
      return ContentType::StorySide;
    case StoryType::Grow:
      return ContentType::StoryGrow;
    case StoryType::Event:
      return ContentType::StoryEvent;
    case StoryType::Chara:
      return ContentType::Chara;
    case StoryType::MainAnimeQuest:
      return ContentType::StoryMainAnimeQuest;
    case StoryType::MainStory:
      return ContentType::StoryMainStory;
    case StoryType::TowerQuest:
      return ContentType::StoryTower;
    default:
      // Callers must expect a value outside the named ones and not use it as an index.
      return static_cast<ContentType>(-1);
  }
}

WorkerType StoryId::GetWorkerType(int32_t story_id) {
  switch (GetStoryType(story_id)) {
    case StoryType::MainQuest:
    case StoryType::Grow:
    case StoryType::MainAnimeQuest:
    case StoryType::MainStory:
    case StoryType::TowerQuest:
      return WorkerType::Story;
    case StoryType::Event:
      // An event story counts as a boss battle only if its row names a boss; a missing row reads
      // as None and so gives Story.
      return GetBossType(story_id) == BossType::None ? WorkerType::Story : WorkerType::EventBoss;
    default:
      return WorkerType::None;
  }
}

const char* StoryId::ResumeStoryName(int32_t story_id) {
  return IsGrow(story_id) ? "ResumeGrowStory" : "ResumeStory";
}

int32_t StoryId::GetUseStorySkipTicketNum(int32_t story_id) {
  // Stories of other types skip the row lookup and cost one ticket, as do event stories without a
  // boss.
  const BossType boss = IsEvent(story_id) ? GetBossType(story_id) : BossType::None;
  if (boss == BossType::None) return 1;
  const auto ticket = GetTicketCache(story_id, boss);
  // A negative number means that the record sets no price, and the constants decide. 0 is a real
  // price and is returned.
  if (ticket && ticket->story_skip_use_ticket_num >= 0) return ticket->story_skip_use_ticket_num;

  const auto* constants = ServerConstants();
  if (constants && boss == BossType::Normal) return constants->event_boss_normal_story_skip_use_ticket_num;
  if (constants && boss == BossType::Hard) return constants->event_boss_hard_story_skip_use_ticket_num;
  // Reached without constants, or for a boss that is neither Normal nor Hard.
  return 1;
}

std::shared_ptr<const cache::EventBossTicketCache> StoryId::GetTicketCache(int32_t story_id, BossType boss_type) {
  std::shared_ptr<const cache::EventBossTicketCache> found; // of several the last one holds
  ForEachTicketBoss([&](const auto& eventTop, const cache::EventBossCache& boss) {
    // The event's id is the story's without its type and ss: llll 0001, mm 02 and ss 03 give 102.
    if (boss.event_info.eventid != DungeonId(story_id)) return;
    const auto ticket = std::ranges::find(boss.ticket_info, boss_type, &cache::EventBossTicketCache::boss_type);
    // The pointer shares ownership of the whole event record, so the ticket inside it stays alive
    // for as long as the caller holds the result.
    if (ticket != boss.ticket_info.end()) found = {eventTop, &*ticket};
  });
  return found;
}

bool StoryId::IsNoTicketEventBoss(int32_t event_topid) {
  bool isFound = false;
  ForEachTicketBoss([&](const auto& eventTop, const cache::EventBossCache& boss) {
    const auto takesTickets = [](const cache::EventBossTicketCache& ticket) { return ticket.boss_ticket_num > 0; };
    // One boss whose records all have a ticket number of 0 or less is enough. An unknown event, or
    // one whose bosses have no ticket records, stays false.
    if (eventTop->event_topid == event_topid) isFound |= std::ranges::none_of(boss.ticket_info, takesTickets);
  });
  return isFound;
}
