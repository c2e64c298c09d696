/*
 * Orders two cards on the timeline, tells which element beats which, and works out what another
 * play of the selected story costs. Nothing is kept between calls: the answers come from the cards
 * passed in or from the player's current data.
 */
#include "battle/state/InGameLogic.h"

#include <algorithm>
#include <limits>
#include <tuple>

#include "battle/state/InGameCard.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/home/UserManager.h"
#include "game/story/StoryUtility.h"

int InGameLogic::CompareByTimeline(const InGameCard& a, const InGameCard& b) {
  const auto place = [](const InGameCard& card) {
    // Equal times fall to action_order, then to objid, so two cards with different ids never tie.
    // Times 300 and 300 with orders 1 and 2 give -1.
    return std::tuple(card.param().next_action_time, card.param().action_order, card.objid());
  };
  const auto order = place(a) <=> place(b);
  return order < 0 ? -1 : order > 0 ? 1 : 0;
}

int InGameLogic::CompElement(ElementType a, ElementType b) {
  // Two circles of three: each beats the one behind it.
  static constexpr ElementType circles[2][3] = {{ElementType::Red, ElementType::Green, ElementType::Blue},
                                                {ElementType::White, ElementType::Black, ElementType::Gray}};
  for (const auto& circle : circles) {
    for (int i = 0; i < 3; i++) {
      // The modulo closes the circle: Blue against Red matches at i = 2, as (2 + 1) % 3 = 0, and
      // gives 1. Equal elements, or two from different circles, match nothing and end in 0.
      if (circle[i] == a && circle[(i + 1) % 3] == b) return 1;
      if (circle[i] == b && circle[(i + 1) % 3] == a) return -1;
    }
  }
  return 0;
}

ElementResult InGameLogic::ToElementResult(const InGameCard* attack, const InGameCard* defence) {
  if (!attack || !defence) return ElementResult::None;
  const int result = CompElement(attack->param().element, defence->param().element);
  // Named from the defender's view: Red attacking Green compares as 1, so the result is Weak.
  return result > 0 ? ElementResult::Weak : result < 0 ? ElementResult::Regist : ElementResult::None;
}

int32_t InGameLogic::StoryRematchData::numMax() const {
  // A negative number means no limit, so the points alone decide: 25 held at 10 each give 2 plays,
  // and a remainNum of 1 cuts that to 1. A cost of 0 yields 0 instead of a division by zero.
  const int32_t remain = remainNum < 0 ? std::numeric_limits<int32_t>::max() : remainNum;
  return std::min(remain, usePoint == 0 ? 0 : holdPoint / usePoint);
}

InGameLogic::StoryRematchData InGameLogic::GetStoryRematchData() {
  StoryRematchData data;
  data.storyID = StoryManager::instance()->storyId;
  data.remainNum = -1;
  if (StoryId::IsGrow(data.storyID)) {
    data.staminaType = StoryManager::StaminaType::Grow;
    data.holdPoint = StoryManager::GetStoryGrowRemainPlayCount(StoryId::BookId(data.storyID));
    // Points are counted in plays here, so numMax() comes to the plays that are left.
    data.usePoint = 1;
  } else {
    const auto row = StoryContainer::Find(data.storyID);
    data.staminaType = StoryManager::StaminaType::Main;
    data.holdPoint = UserManager::instance()->stamina();
    data.usePoint = row ? StoryUtility::GetUseStamina(*row) : 0;
  }
  const auto& player = DiffResultDataManagerGen::Current();
  if (StoryId::IsStoryHard(data.storyID) || StoryId::IsEventHard(data.storyID)) {
    int32_t max = 0;
    UserLimitedPointInfoListEx::GetPointAndPointMax(player.user_limited_point(), LimitedPointType::StoryHardModePlay,
                                                    data.storyID, true, data.remainNum, max,
                                                    StoryId::IsEvent(data.storyID));
  }
  return data;
}
