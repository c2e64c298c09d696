/*
 * Computes a card's total power by handing its growth data to CardStatus, and keeps the rune
 * presets of battle cards in step with the runes that the player still has. Reading a preset
 * tidies the record first, so it can change the record.
 */
#include "cards/status/UserCardInfoEx.h"

#include <algorithm>

#include "cards/CardUses.h"
#include "cards/info/ActiveSkillTags.h"
#include "cards/status/CardStatus.h"
#include "records/data/Common.h"
#include "records/player/Cards.h"

int32_t UserCardInfoEx::Total(const CardGrowth& info, int32_t card_rank, int32_t limit_break_count) {
  return CardStatus::CalcTotalPower(card_rank, CardStatus::CalcParams(info, card_rank, limit_break_count),
                                    {&info.skillRank1, 1}, CountActiveSkillTags(info));
}

int32_t UserCardInfoEx::Total(const CardGrowth& info) {
  return Total(info, info.level, info.limitBreak);
}

// The given ranks replace the card's own skill rank in the total only; CalcParams still sees the
// card as it is.
int32_t UserCardInfoEx::TotalDiffSkillRank(const CardGrowth& info, std::span<const int32_t> DiffSkillRanks) {
  return CardStatus::CalcTotalPower(info.level, CardStatus::CalcParams(info), DiffSkillRanks,
                                    CountActiveSkillTags(info));
}

std::vector<int64_t> UserBattleCardInfoEx::GetPresetRuneUniqIds(proto::UserBattleCardInfo* info, int32_t preset_idx) {
  constexpr size_t places = 5;
  // As an unsigned number a negative index is huge, so one comparison refuses both ends.
  if (!info || static_cast<uint32_t>(preset_idx) >= info->rune_presets.rune_presets.size()) {
    return std::vector<int64_t>(places);
  }
  RemoveDisassemblyRunes(*info);
  const std::vector<int64_t>& runes = info->rune_presets.rune_presets[preset_idx].rune_uniqids;
  return runes.empty() ? std::vector<int64_t>(places) : runes;
}

bool UserBattleCardInfoEx::RemoveDisassemblyRunes(proto::UserBattleCardInfo& info) {
  bool isChanged = false;
  for (cache::RunePreset& preset : info.rune_presets.rune_presets) {
    for (int64_t& rune : preset.rune_uniqids) {
      // Values below 1 are empty places already and don't count as a change.
      if (rune < 1 || CardUses::Current().HasRune(rune)) continue;
      // Emptied rather than erased, so that the other runes keep their places.
      rune = 0;
      isChanged = true;
    }
  }
  return isChanged;
}

int32_t UserBattleCardInfoEx::FindPresetIndex(const proto::UserBattleCardInfo* info, int64_t find_rune_uniq_id) {
  if (!info || info->rune_presets.rune_presets.empty()) return -1;
  const std::vector<int64_t>& runes = info->rune_presets.rune_presets[0].rune_uniqids;
  const auto found = std::ranges::find(runes, find_rune_uniq_id);
  // Of {7, 0, 9}, 9 gives 2; asking for 0 gives the first empty place.
  return found == runes.end() ? -1 : static_cast<int32_t>(found - runes.begin());
}
