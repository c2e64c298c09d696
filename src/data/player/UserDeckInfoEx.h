#pragma once

#include <cstdint>
#include <vector>

namespace proto {
struct UserDeckInfo;
}

// Questions about one stored deck. Some types of decks hold several teams in one record.
namespace UserDeckInfoEx {

// Of all teams, four for each: those of its members. 0 for an empty place.
std::vector<int64_t> GetBattleCardUniqIDs(const proto::UserDeckInfo& deck_info);
// Eight for each team: the first ones of its members, then the second ones.
std::vector<int64_t> GetAssistCardUniqIDs(const proto::UserDeckInfo& deck_info);

// One of these lists; 0 outside it. The team counts only for decks that hold several.
int64_t GetBattleCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx);
int64_t GetAssistCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx);

// The place in these lists, or -1.
int32_t FindCard(const proto::UserDeckInfo& deck_info, bool is_battle, int64_t uniq_id);

} // namespace UserDeckInfoEx
