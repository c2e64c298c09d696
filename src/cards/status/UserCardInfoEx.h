#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "cards/status/CardGrowth.h"

// Questions about the player's record of a battle or assist card.
namespace UserCardInfoEx {

// At another level or limit break, where these are given.
int32_t Total(const CardGrowth& info, int32_t card_rank, int32_t limit_break_count);
int32_t Total(const CardGrowth& info);
int32_t TotalDiffSkillRank(const CardGrowth& info, std::span<const int32_t> DiffSkillRanks);

} // namespace UserCardInfoEx

namespace UserAssistCardInfoEx {
using namespace UserCardInfoEx;
}

namespace UserBattleCardInfoEx {
using namespace UserCardInfoEx;

// The runes of a preset that the player still has; none in all five places when there is no such preset.
std::vector<int64_t> GetPresetRuneUniqIds(proto::UserBattleCardInfo* info, int32_t preset_idx);
// Takes those out of all presets that the player has taken apart; true when there were any.
bool RemoveDisassemblyRunes(proto::UserBattleCardInfo& info);
// The place of a rune in the first preset, or -1.
int32_t FindPresetIndex(const proto::UserBattleCardInfo* info, int64_t find_rune_uniq_id);

} // namespace UserBattleCardInfoEx
