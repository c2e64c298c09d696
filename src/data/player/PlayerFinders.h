#pragma once

#include <cstdint>
#include <memory>

#include "data/player/PlayerList.h"
#include "engine/text/DateTime.h"
#include "records/enums/Battle.h"
#include "records/enums/Rewards.h"
#include "records/enums/Story.h"
#include "records/enums/Users.h"

enum class ItemType : int32_t;
namespace cache {
struct BattleDeckCache;
struct BattleDeckCardCache;
} // namespace cache

// Questions about the player's records, and searches in the lists by other fields than the key. A search gives the
// first match in the list's order, null or 0 when there is none.

namespace UserCharaInfoEx {

// Null also before the player's data is there.
std::shared_ptr<proto::UserCharaInfo> GetCharaInfo(int32_t charid);
int32_t GetImageID(const proto::UserCharaInfo& info);

} // namespace UserCharaInfoEx

namespace UserItemInfoListEx {

using List = PlayerList<proto::UserItemInfo>;

std::shared_ptr<proto::UserItemInfo> FindItemByItemid(const List& items, int32_t itemid);
std::shared_ptr<proto::UserItemInfo> FindItemByItemid(const List& items, int32_t itemid, int32_t param);
// The player has at least that many.
bool HasItem(const List& items, int32_t itemid, int32_t cnt);
std::shared_ptr<proto::UserItemInfo> GetItemByKind(const List& items, ItemType type);

} // namespace UserItemInfoListEx

// Stamina and other points that come back with time, up to a maximum.
namespace UserLimitedPointInfoEx {

bool Executable(const proto::UserLimitedPointInfo& info);
// With what has come back until now.
int32_t Point(const proto::UserLimitedPointInfo& info);
int32_t PointAt(const proto::UserLimitedPointInfo& info, int64_t unixTime);
// Seconds until the next points, and until the maximum.
int32_t Remain(const proto::UserLimitedPointInfo& info);
int32_t RemainFull(const proto::UserLimitedPointInfo& info);

} // namespace UserLimitedPointInfoEx

namespace UserLimitedPointInfoListEx {

using List = PlayerList<proto::UserLimitedPointInfo>;

std::shared_ptr<proto::UserLimitedPointInfo> FindPoint(const List& list, LimitedPointType type, int32_t id);
// What the screens show. Without a record, plays that are limited are all left. `isNow` counts what has come back.
void GetPointAndPointMax(const List& list, LimitedPointType type, int32_t id, bool isNow, int32_t& remainPoint,
                         int32_t& pointMax, bool isEvent);

} // namespace UserLimitedPointInfoListEx

namespace UserMissionInfoEx {

bool HasPeriod(const proto::UserMissionInfo& info);
bool Available(const proto::UserMissionInfo& info);
// False, and no time is left, for a mission without a period.
bool RemainReal(const proto::UserMissionInfo& info, engine::TimeSpan& remain);

} // namespace UserMissionInfoEx

namespace UserMoneyInfoListEx {

std::shared_ptr<proto::UserMoneyInfo> FindMoenyByRewardType(const PlayerList<proto::UserMoneyInfo>& items,
                                                            RewardType reward_type, int32_t param);

} // namespace UserMoneyInfoListEx

// The battles that the player has begun.
namespace UserPlayBattleContentInfoListEx {

using List = PlayerList<proto::UserPlayBattleContentInfo>;

bool TryGetStoryIdUserPlayStoryState(const List& list, int32_t& storyId, PlayStoryState& state);
bool TryGetContentIdAndState(const List& list, BattleType type, int32_t& o_contentid, PlayBattleContentState& o_state);
int32_t GetContentId(const List& list, BattleType type);
// Of the player's own battle of that kind; None also before the player's data is there.
PlayBattleContentState GetState(BattleType type);

} // namespace UserPlayBattleContentInfoListEx

namespace UserStoryInfoEx {

bool IsOpen(const proto::UserStoryInfo& info);
bool IsClear(const proto::UserStoryInfo& info);
bool IsNew(const proto::UserStoryInfo& info);      // open and never played
bool IsComplete(const proto::UserStoryInfo& info); // with all its goals

} // namespace UserStoryInfoEx

namespace BattleDeckCacheEx {

int32_t Total(const cache::BattleDeckCache& deck_cache);

} // namespace BattleDeckCacheEx

namespace BattleDeckCardCacheEx {

int32_t Total(const cache::BattleDeckCardCache& card_cache, bool is_history);

} // namespace BattleDeckCardCacheEx
