#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"

// What may be played when, by the event tops: each is announced from the start of its `schedule`, played during its
// `main_schedule`, and its pages are open during all of `schedule`. Nothing is found before the player's data is there.
namespace QuestUtility {

using EventTop = proto::EventTopCacheInfo;
using Schedule = cache::ScheduleSimple;
using Done = engine::Callback<void()>;

// The event top holds something of that content. Contents that belong to no event are in all of them.
bool HasContent(const EventTop& top, ContentType type);
std::optional<ContentType> GetSelectEventTopIDContentType(int32_t event_topid); // the first one that it holds
std::shared_ptr<EventTop> GetEventTopCacheInfoToTopID(int32_t event_topid);     // only once it has begun

struct SessionStatus {
  std::optional<Schedule> schedule; // by which to judge whether the content can be played or seen
  bool isNotice = false;            // it is announced now
  std::optional<Schedule> notice;
};
SessionStatus CheckContentSessionStatus(ContentType type, int32_t event_topid);
// Of the first event of its kind that has anything to show.
SessionStatus CheckCompetitionSessionStatus();
SessionStatus CheckRecaptureBattleStatus();

// When it can be played, and when its pages are open; nothing where the event doesn't hold that content.
std::optional<Schedule> GetCheckContentMainSchedule(ContentType type, int32_t event_topid);
std::optional<Schedule> GetCheckContentSchedule(ContentType type, int32_t event_topid);
// The same, each only while it lasts.
struct AvailableSchedules {
  std::optional<Schedule> main, publish;
};
AvailableSchedules CheckContentSchedule(ContentType type, int32_t event_topid);

// A limited PvP is played in phases of several rounds. It counts as played until its last battle ends.
using LimitedPvpPhases = std::vector<cache::EventLimitedPvpScheduleInfoCache>;
SessionStatus GetLimitedPvpSchedule(const EventTop& top);
EventLimitedPvpScheduleType GetNowLimitedPvpScheduleType(const EventTop* top);
bool IsLimitedPvpFinalPahse(int32_t phase, const LimitedPvpPhases& phases); // from 1 on
bool IsLimitedPvpFinalRound(int32_t round, const LimitedPvpPhases& phases);

// Whether it lasts. Otherwise `failure` runs, and with `is_message` the player is told; then they go home, unless
// `is_stay`.
bool IsAvailableMainSchedule(const std::optional<Schedule>& schedule, const Done& failure = {}, bool is_message = false,
                             bool is_stay = false, const Done& closed = {});
bool IsAvailablePublishSchedule(const std::optional<Schedule>& schedule, const Done& failure = {},
                                bool is_message = false, bool is_stay = false);
// Whether it is only announced, and tells the player so.
bool IsAvailableNoticeSchedule(const EventTop& top, bool is_message);

// The items that break the limit of the event's first or second card.
struct LimitBreakItems {
  int32_t num = 0;
  int32_t param = 0;
};
std::optional<LimitBreakItems> GetEventCardLimitBreakItemNum(int32_t event_topid, RewardType reward_type);

std::string GetQuestChapterName(int32_t story_id); // "2-3"
int32_t GetBookImageId(int32_t book_id);           // by which its pictures are named
// And the player can go there. What they have bought may count as one, too.
bool HasCampaign(ContentType type, bool countsPurchases = true);
std::vector<ContentType> GetDrawQuestType(); // on the tab of co-op quests
int32_t GetQuestChallengeContentIndex(ContentType type);

} // namespace QuestUtility
