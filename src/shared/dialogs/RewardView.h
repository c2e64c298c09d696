#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/text/DateTime.h"
#include "records/data/Common.h"

class Icon;

// What the dialogs and lists of rewards show of each.
namespace RewardView {

void ShowIcon(Icon& icon, const cache::RewardCommon& reward);
// With the count, where there is one.
std::string GetName(const cache::RewardCommon& reward);
// Until when the player can use what there is of an item; nothing for items that last.
std::optional<int64_t> GetLimitTime(int32_t itemId);
std::string LimitTimeText(int64_t limitTime);
// How many the player has. A param is that of items that belong to a card.
int32_t GetItemNum(int32_t itemId, std::optional<int32_t> param = std::nullopt);

// The last rewards went to the present box. The player is told once.
bool TakePresentBoxNews();

} // namespace RewardView
