/*
 * Lists the ranks of friendship with what each one brings a character. OnInitialize takes the
 * Friendship that the opening page gave, and ShowRanks turns the benefit table into FriendshipRank
 * rows with heights of their own. The list hands each row back to
 * RoomGiftCPRewardListItem::Refresh, which writes it out.
 */
#include "pages/room/RoomGiftCPReward.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"

COMPONENT_FIELDS(RoomGiftCPReward, lst_RewardList, addNewLineCount, newLinePosY, spaceY)
COMPONENT_FIELDS(RoomGiftCPRewardListItem, txt_Rank, txt_Reward, go_Complete)

namespace {

// What a row of the list shows.
struct FriendshipRank {
  int32_t rank = 0;
  std::string rewards; // a line for each
  bool isReached = false;
};

// Needs the character, its story flag and a schedule that is open for its book.
bool HasStory(int32_t charaId) {
  const auto chara = CharaContainer::Find(charaId);
  return chara && chara->hasStory && StoryUtility::IsScheduleAvailableForBookId(StoryId::CharaBookId(charaId));
}

// Leaves out benefits without a name, and stories if the character has none to show.
std::vector<std::string> RewardsOf(const CharaRankBenefitRow& rank, bool hasStory) {
  std::vector<std::string> names;
  for (const CharaRankBenefit& benefit : CharaRankBenefitContainerEx::BenefitsOf(rank)) {
    const bool isThere = benefit.type != CharaRankBenefitType::Story || hasStory;
    if (!benefit.indexName.empty() && isThere) names.push_back(benefit.indexName);
  }
  return names;
}

bool BringsAnything(const CharaRankBenefitRow& rank) {
  // Asks as if there were a story. A rank that brings nothing else thus keeps its row, and Refresh
  // writes the "cp_reward_empty" text there.
  return !RewardsOf(rank, true).empty();
}

// Breaks stand only between names: "a" and "b" give "a\nb", and no names give an empty string.
std::string Lines(const std::vector<std::string>& names) {
  std::string lines;
  for (const std::string& name : names) lines += (lines.empty() ? "" : "\n") + name;
  return lines;
}

} // namespace

engine::Task<> RoomGiftCPReward::OnInitialize(PageEvent& ev) {
  if (const auto friendship = ev.Take<Friendship>(); friendship.rank > 0) ShowRanks(friendship);
  return {};
}

void RoomGiftCPReward::ShowRanks(const Friendship& friendship) {
  const auto constants = ServerConstants();
  // Without the constants no row is shown.
  int32_t left = constants ? constants->chara_rank_max : 0;
  const bool hasStory = HasStory(friendship.charaId);
  DynamicElements& view = *lst_RewardList;
  const engine::Vector2 usual = view.GetModelElementSize(0);
  engine::Vector2 total{0}, place{0};
  int32_t focus = 0;
  view.ClearElements();
  for (const CharaRankBenefitRow& rank : CharaRankBenefitContainer::instance()->items) {
    if (!BringsAnything(rank)) continue;
    // Counted after the test above, so ranks without benefits don't use up the limit.
    if (left-- <= 0) break;
    const std::vector<std::string> names = RewardsOf(rank, hasStory);
    // With the defaults, five names are two too many: the row grows by 2 * 34 = 68 beyond the
    // usual height and the 20 of space. Up to three names add nothing.
    const int32_t more = std::max(int32_t(names.size()) - addNewLineCount, 0);
    const float height = usual.y + spaceY + float(more) * newLinePosY;
    const auto row = std::make_shared<FriendshipRank>(rank.key, Lines(names), friendship.rank >= rank.key);
    const int index = view.AddElement(0, total, place, rank.key, row, {usual.x, height});
    place.y += height;
    // Ends at the last row reached, or stays at the first if none is.
    if (row->isReached) focus = index;
  }
  view.ApplyElements(total);
  view.SetFocus(focus, 0);
}

void RoomGiftCPRewardListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto rank = element.obj.GetShared<FriendshipRank>();
  if (!rank) return;
  SetText(txt_Rank, Words("myroom_cprank", 1, rank->rank));
  SetText(txt_Reward, rank->rewards.empty() ? Words("cp_reward_empty", 1) : rank->rewards);
  // A reached rank without rewards gets no mark.
  Show(go_Complete, rank->isReached && !rank->rewards.empty());
}
