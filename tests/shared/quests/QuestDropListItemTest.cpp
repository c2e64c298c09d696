#include "pages/quests/SkipResult.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/quests/QuestDropListItem.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/LongDownableButton.h"

namespace {

struct QuestDropListItemTest : PageTest {};

TEST_F(QuestDropListItemTest, ARowThatShowedARuneTellsOfWhatItShowsNow) {
  constexpr cache::RewardSimple rune{RewardType::Rune, 101, 1}, coins{RewardType::Money, 0, 100};
  constexpr int each = 70;
  std::vector<QuestDropListItem::RewardItem> items(each, QuestDropListItem::RewardItem(rune));
  items.resize(2 * each, QuestDropListItem::RewardItem(coins));
  const auto& list = Open<SkipResult>().cmp_Base->lst_DynamicList;
  QuestDropListItem::Fill(list, items, QuestDropListItem::Touch::Any);
  Settle();
  const auto heldInView = [&list] {
    std::set<std::string> events;
    for (const auto& row : list->GetItemList()) {
      const auto& icon = row->As<QuestDropListItem>()->cmp_Icon;
      if (row->Object().IsActive()) events.insert(icon->longDownButton->button()->longDownEventName);
    }
    return events;
  };
  EXPECT_EQ(heldInView(), std::set<std::string>{"RuneDetail"});
  list->FocusIndex(2 * each - 1, true);
  Settle();
  EXPECT_EQ(heldInView(), std::set<std::string>{"OpenItemSimpleDetail"});
  QuestDropListItem::Fill(list, items, QuestDropListItem::Touch::Any);
  Settle();
  EXPECT_EQ(heldInView(), std::set<std::string>{"RuneDetail"}) << "filled again it begins at its start";
}

} // namespace
