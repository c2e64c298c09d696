#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace proto {
struct UserLegionInfo;
}

// The record of a legion: pairs of a battle card with one assist card, and the order in which they fight. Pairs count
// from 0, and so do the places of the order: at the first three stand the main members, then comes a substitute, and
// all others wait behind them. A place may be free: then its pair is -1, or has no battle card.
//
// Legions of dungeons and of guild battles use the first 15 pairs and places.
namespace UserLegionInfoEx {

inline constexpr size_t allPairs = 25, allPlaces = 30;

size_t PairCount(const proto::UserLegionInfo& legion_info);
size_t PlaceCount(const proto::UserLegionInfo& legion_info);

// Pairs

int64_t GetBattleCardUniqID(const proto::UserLegionInfo& legion_info, int32_t pair); // 0 where there is none
int64_t GetAssistCardUniqID(const proto::UserLegionInfo& legion_info, int32_t pair);
int32_t GetHp(const proto::UserLegionInfo& legion_info, int32_t pair); // 0 for a defeated one, -1 for a fresh one
void SetBattleCardUniqID(proto::UserLegionInfo& legion_info, int32_t pair, int64_t uniqid);
void SetAssistCardUniqID(proto::UserLegionInfo& legion_info, int32_t pair, int64_t uniqid); // needs a battle card
void SetHp(proto::UserLegionInfo& legion_info, int32_t pair, int32_t hp);

int32_t GetTotalPair(const proto::UserLegionInfo& legion_info, int32_t pair); // the power, without runes
int32_t GetTotalBattleMember(const proto::UserLegionInfo& legion_info);       // of the first four pairs
int32_t GetTotal(const proto::UserLegionInfo& legion_info);

// The order

int32_t GetOrderIndex(const proto::UserLegionInfo& legion_info, int32_t place); // the pair there, or -1
void SetOrderIndex(proto::UserLegionInfo& legion_info, int32_t place, int32_t pair);
int32_t FindCard(const proto::UserLegionInfo& legion_info, bool is_battle, int64_t uniq_id); // the place, or -1

bool IsBlankTop(const proto::UserLegionInfo& legion_info); // nobody leads it
bool IsEmptyFullMember(const proto::UserLegionInfo& legion_info);
bool IsFullMainMember(const proto::UserLegionInfo& legion_info);
bool IsFullTeamMember(const proto::UserLegionInfo& legion_info); // with the substitute
bool IsExistSubMember(const proto::UserLegionInfo& legion_info);
bool IsExistAheadMember(const proto::UserLegionInfo& legion_info); // somebody waits behind them
bool IsAllDead(const proto::UserLegionInfo& legion_info);

// Changes

// Nobody is in it, and all places are in their order.
void Clear(proto::UserLegionInfo& legion_info);
// In a challenge two places exchange their pairs, which keep what is left of them; before it, two pairs their cards.
void SwapPair(proto::UserLegionInfo& legion_info, int32_t src, int32_t dest, bool is_challenge);
// Brings those who can still fight before those who can't; false when they are already.
bool Sort(proto::UserLegionInfo& legion_info);
// Closes the gaps among those who wait; false when there are none.
bool StuffUpAhead(proto::UserLegionInfo& legion_info);

} // namespace UserLegionInfoEx
