/*
 * Answers questions about single records and searches the player's lists, partly by the lists' own
 * keys, partly by other fields. Searches for items by id go through an index that is kept between
 * calls; the search by kind walks the list. The limited points are worked out from the clock: the
 * record holds the count and the time of the next step as the server told them, and PointAt adds
 * what has come back since, without writing to the record. Remain and RemainFull build on that
 * result.
 */
#include "data/player/PlayerFinders.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/FirstRecords.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/math/Scalars.h"
#include "records/data/Users.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "records/player/User.h"

namespace {

// Walks the list from its start, so the cost grows with the position of the match.
template <class Record, class Matches>
std::shared_ptr<Record> First(const PlayerList<Record>& list, Matches matches) {
  for (const auto& record : list) {
    if (matches(*record)) return record;
  }
  return nullptr;
}

// The item's id fills the upper half and the parameter the lower. Without the unsigned cast a
// parameter of -1 would set the upper bits too and wipe out the id; with it, 2 and -1 give
// 0x2FFFFFFFF.
int64_t KeyOfBoth(int32_t itemid, int32_t param) {
  return int64_t{itemid} << 32 | static_cast<uint32_t>(param);
}

} // namespace

std::shared_ptr<proto::UserCharaInfo> UserCharaInfoEx::GetCharaInfo(int32_t charid) {
  return DiffResultDataManagerGen::Current().user_chara().Find(charid);
}

// 0 when the table has no row for the character.
int32_t UserCharaInfoEx::GetImageID(const proto::UserCharaInfo& info) {
  const auto row = CharaContainer::Find(info.charaid);
  return row ? row->imageid : 0;
}

std::shared_ptr<proto::UserItemInfo> UserItemInfoListEx::FindItemByItemid(const List& items, int32_t itemid) {
  // Static, so that the index outlasts the call and is built again only when the list's version
  // differs.
  static FirstRecords<proto::UserItemInfo> first(
      [](const proto::UserItemInfo& item) -> int64_t { return item.itemid; });
  return first.Find(items, itemid);
}

std::shared_ptr<proto::UserItemInfo> UserItemInfoListEx::FindItemByItemid(const List& items, int32_t itemid,
                                                                          int32_t param) {
  // An index of its own, since its keys are made of both fields and wouldn't mix with those by id
  // alone.
  static FirstRecords<proto::UserItemInfo> first(
      [](const proto::UserItemInfo& item) { return KeyOfBoth(item.itemid, item.param); });
  return first.Find(items, KeyOfBoth(itemid, param));
}

// Without a record the answer is false, even for a count of 0.
bool UserItemInfoListEx::HasItem(const List& items, int32_t itemid, int32_t cnt) {
  const auto item = FindItemByItemid(items, itemid);
  return item && item->num >= cnt;
}

// The kind stands in the item table and not in the record, so each item costs a lookup there.
// Items without a row are passed over.
std::shared_ptr<proto::UserItemInfo> UserItemInfoListEx::GetItemByKind(const List& items, ItemType type) {
  return First(items, [&](const auto& item) {
    const auto row = ItemContainer::Find(item.itemid);
    return row && row->type == type;
  });
}

namespace UserLimitedPointInfoEx {
namespace {

bool ComesBackInSteps(const proto::UserLimitedPointInfo& info) {
  return info.interval_point != 0 && info.interval_sec != 0;
}

// Seconds since the step before the one that the server has told of.
int64_t Elapsed(const proto::UserLimitedPointInfo& info, int64_t now) {
  // With the next step at 1000 and an interval of 300 this is 0 at 700 and 300 at 1000, so a whole
  // interval has gone by exactly when the step is due.
  return now - info.point_next_time + info.interval_sec;
}

} // namespace

bool Executable(const proto::UserLimitedPointInfo& info) {
  return info.point + info.extra_point > 0;
}

int32_t Point(const proto::UserLimitedPointInfo& info) {
  return PointAt(info, UnixTime::NowReal());
}

int32_t PointAt(const proto::UserLimitedPointInfo& info, int64_t unixTime) {
  // A count above the maximum stays as it is instead of being cut down, and a next time of 0 means
  // that nothing is on its way.
  if (info.point >= info.point_max || info.point_next_time == 0) return info.point;
  // Without steps everything comes back at once when the time is reached.
  if (!ComesBackInSteps(info)) return unixTime < info.point_next_time ? info.point : info.point_max;
  // Rounded down only once: a part of an interval counts when it brings several points.
  const float intervals =
      static_cast<float>(std::max<int64_t>(Elapsed(info, unixTime), 0)) / static_cast<float>(info.interval_sec);
  // With 5 points per 300 seconds, 150 seconds are half an interval and give 2.5, so 2 points.
  // Rounding the intervals first would give 0.
  const int64_t gained = engine::ToWhole(intervals * static_cast<float>(info.interval_point));
  // The sum is capped in 64 bits before it is narrowed, so a long absence can't overflow the
  // result.
  return static_cast<int32_t>(std::min<int64_t>(info.point + gained, info.point_max));
}

int32_t Remain(const proto::UserLimitedPointInfo& info) {
  if (info.point_next_time == 0 || Point(info) >= info.point_max) return 0;
  if (!ComesBackInSteps(info)) return static_cast<int32_t>(info.point_next_time - UnixTime::NowReal());
  // 150 seconds into an interval of 300 leave 150, and a step that is due right now leaves the
  // full 300 until the one after it. If the clock is still 50 before the previous step, the
  // remainder is -50 and the result 350, which is again the time until the next step.
  return info.interval_sec - static_cast<int32_t>(Elapsed(info, UnixTime::NowReal()) % info.interval_sec);
}

int32_t RemainFull(const proto::UserLimitedPointInfo& info) {
  const int32_t remain = Remain(info);
  if (!ComesBackInSteps(info)) return remain;
  const int32_t missing = info.point_max - Point(info);
  if (missing <= info.interval_point) return remain;
  // The next step comes after `remain`, each further one after a full interval. With 7 points
  // missing, 2 per step, 300 seconds per interval and 100 remaining, (7 - 1) / 2 = 3 more steps
  // follow: 100 + 900 = 1000.
  return remain + (missing - 1) / info.interval_point * info.interval_sec;
}

} // namespace UserLimitedPointInfoEx

std::shared_ptr<proto::UserLimitedPointInfo> UserLimitedPointInfoListEx::FindPoint(const List& list,
                                                                                   LimitedPointType type, int32_t id) {
  return list.Find(type, id);
}

void UserLimitedPointInfoListEx::GetPointAndPointMax(const List& list, LimitedPointType type, int32_t id, bool isNow,
                                                     int32_t& remainPoint, int32_t& pointMax, bool isEvent) {
  if (const auto info = FindPoint(list, type, id)) {
    // Extra points count on top and don't raise the maximum, so 5 of 5 with 2 extra shows as 7 of
    // 5.
    remainPoint = (isNow ? UserLimitedPointInfoEx::Point(*info) : info->point) + info->extra_point;
    pointMax = info->point_max;
    return;
  }
  // Both are set before the early return, so that a caller gets 0 of 0 while the constants aren't
  // there, and also for types without a case below.
  remainPoint = pointMax = 0;
  if (!ServerConstants()) return;
  const proto::ServerConstInfo& constants = *ServerConstants();
  if (type == LimitedPointType::StoryHardModePlay) {
    pointMax = isEvent ? constants.limited_point_event_story_hard_mode_play_max
                       : constants.limited_point_story_hard_mode_play_max;
  } else if (type == LimitedPointType::StoryBookGrowPlay) {
    pointMax = constants.limited_point_story_book_grow_play_max;
  } else if (type == LimitedPointType::EventBossVeryHardModePlay) {
    pointMax = constants.limited_point_event_boss_very_hard_mode_play_max;
  }
  remainPoint = pointMax;
}

bool UserMissionInfoEx::HasPeriod(const proto::UserMissionInfo& info) {
  return info.end_time != 0;
}

// A mission without an end time is available at any time.
bool UserMissionInfoEx::Available(const proto::UserMissionInfo& info) {
  return !HasPeriod(info) || SvTime::Available(int64_t{info.end_time});
}

bool UserMissionInfoEx::RemainReal(const proto::UserMissionInfo& info, engine::TimeSpan& remain) {
  remain = {};
  return HasPeriod(info) && SvTime::RemainReal(info.end_time, remain);
}

std::shared_ptr<proto::UserMoneyInfo> UserMoneyInfoListEx::FindMoenyByRewardType(
    const PlayerList<proto::UserMoneyInfo>& items, RewardType reward_type, int32_t param) {
  return items.Find(reward_type, param);
}

bool UserPlayBattleContentInfoListEx::TryGetStoryIdUserPlayStoryState(const List& list, int32_t& storyId,
                                                                      PlayStoryState& state) {
  const auto battle = list.Find(BattleType::Story);
  storyId = battle ? battle->battle_contentid : 0;
  // Only the first entry of play_story counts, and the check for an empty list must come before it
  // is read.
  state = battle && !battle->play_story.empty() ? battle->play_story[0].state : PlayStoryState::None;
  return battle != nullptr;
}

bool UserPlayBattleContentInfoListEx::TryGetContentIdAndState(const List& list, BattleType type, int32_t& o_contentid,
                                                              PlayBattleContentState& o_state) {
  const auto battle = list.Find(type);
  // Both outputs are written even when the result is false, so a caller's earlier values don't
  // survive.
  o_contentid = battle ? battle->battle_contentid : 0;
  o_state = battle ? battle->state : PlayBattleContentState{};
  return battle != nullptr;
}

PlayBattleContentState UserPlayBattleContentInfoListEx::GetState(BattleType type) {
  const auto battle = DiffResultDataManagerGen::Current().user_play_battle_content().Find(type);
  return battle ? battle->state : PlayBattleContentState::None;
}

int32_t UserPlayBattleContentInfoListEx::GetContentId(const List& list, BattleType type) {
  const auto battle = list.Find(type);
  return battle ? battle->battle_contentid : 0;
}

bool UserStoryInfoEx::IsOpen(const proto::UserStoryInfo& info) {
  using enum StoryState;
  return info.state == Open || info.state == Played || info.state == OnceRewardReceived || info.state == OnceRewardNone;
}

// Overlaps with IsOpen: the two OnceReward states are both open and clear, Played is open but not
// clear, and ClearClose is clear but no longer open.
bool UserStoryInfoEx::IsClear(const proto::UserStoryInfo& info) {
  using enum StoryState;
  return info.state == OnceRewardReceived || info.state == OnceRewardNone || info.state == ClearClose;
}

bool UserStoryInfoEx::IsNew(const proto::UserStoryInfo& info) {
  return info.state == StoryState::Open;
}

bool UserStoryInfoEx::IsComplete(const proto::UserStoryInfo& info) {
  // Compares the whole value: 0b0111 lacks a goal, and a bit beyond the lowest four would make
  // this false as well.
  return info.subgoal_flag == 0b1111;
}

// Adds up the power stored with each card; a deck without cards gives 0.
int32_t BattleDeckCacheEx::Total(const cache::BattleDeckCache& deck_cache) {
  int32_t total = 0;
  for (const auto& card : deck_cache.cards) total += card.power;
  return total;
}

int32_t BattleDeckCardCacheEx::Total(const cache::BattleDeckCardCache& card_cache, bool) {
  return card_cache.power;
}
