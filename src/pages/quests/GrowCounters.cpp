/*
 * Two small components write numbers into texts: the plays left of a series, and the stock of each
 * listed item.
 */
#include "pages/quests/GrowCounters.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(QuestGrowChallengeNum, txt_ChallengeNum, textColorType)
COMPONENT_FIELDS(QuestGrowRewardNum, checkItemIdList, txt_RewardNum)

void QuestGrowChallengeNum::UpdateDisplay(int32_t book_id) {
  constexpr int32_t booksOfSeries = 10;
  // Integer division cuts off the last digit, so ten books share one count: 1234 becomes 1230.
  const auto [left, most] = StoryManager::GetStoryGrowPlayCount(book_id / booksOfSeries * booksOfSeries);
  SetText(txt_ChallengeNum, std::to_string(left) + "/" + std::to_string(most));
  const auto* constants = ServerConstants();
  // A maximum above the usual one reveals the pass.
  UpdateTextColor(constants && most > constants->limited_point_story_book_grow_play_max);
}

void QuestGrowChallengeNum::UpdateTextColor(bool hasPass) {
  // False picks colour 0, true colour 1; a missing one changes nothing.
  if (textColorType.size() > size_t(hasPass)) txt_ChallengeNum->SetColor(textColorType[size_t(hasPass)]);
}

void QuestGrowRewardNum::UpdateDisplay() {
  for (size_t i = 0; i < std::min(checkItemIdList.size(), txt_RewardNum.size()); i++) {
    // An item without an entry shows 0.
    const auto item = ItemManager::GetItemFromItemId(checkItemIdList[i]);
    SetNumber(txt_RewardNum[i], item ? item->num : 0);
  }
}
