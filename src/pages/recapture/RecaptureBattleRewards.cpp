/*
 * Fills two reward pages and their rows. One lists what the player received at the last visit, a
 * row for each place that gave anything, and warns if a guild title among it is missed; the other
 * lists the possible finds of the place chosen in the manager. Both pages hand FillList a method
 * of their row class, which turns one record into its icons.
 */
#include "pages/recapture/RecaptureBattleRewards.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardRecords.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/RewardIcons.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(RecaptureBattleReward, lst_List, go_WarningNotGetGuildTitle)
COMPONENT_FIELDS(RecaptureBattleRewardListItem, txt_Title, lst_itemList)
COMPONENT_FIELDS(RecaptureBattleRewardListItem2, itemIcon)
COMPONENT_FIELDS(RecaptureBattleDropReward, txt_Title, lst_List)
COMPONENT_FIELDS(RecaptureBattleDropRewardListItem, itemIcon)

namespace {

using Received = std::vector<proto::RecaptureBattleCompleteRewardInfo>;

// Those of the last visit that hold anything.
Received ReceivedRewards() {
  // Before any top data has arrived the list is simply empty.
  const auto& top = Recapture().topData;
  Received received = top ? top->received_rewards : Received();
  std::erase_if(received, [](const auto& place) { return place.rewards.empty(); });
  return received;
}

// Titles of guilds are only for those who belong to one.
bool IsMissed(const cache::RewardSimple& reward) {
  return RewardSimpleEx::IsGuildTitleReward(reward) && !GuildManager::isGuildJoined();
}

} // namespace

engine::Task<> RecaptureBattleReward::OnInitialize(PageEvent&) {
  const Received received = ReceivedRewards();
  // Judged from the unfiltered rewards, because the rows remove the missed titles themselves and
  // the player would otherwise see no reason.
  Show(go_WarningNotGetGuildTitle,
       std::ranges::any_of(received, [](const auto& place) { return std::ranges::any_of(place.rewards, IsMissed); }));
  FillList(lst_List, received, this, &RecaptureBattleRewardListItem::Setup);
  return {};
}

void RecaptureBattleRewardListItem::Setup(const proto::RecaptureBattleCompleteRewardInfo& reward) {
  std::vector<cache::RewardSimple> rewards = reward.rewards;
  // Works on a copy, as the record is const. A place whose only reward is a missed title keeps its
  // row, with an empty list.
  std::erase_if(rewards, IsMissed);
  SetText(txt_Title, Words("recapture_battle", 40, reward.number));
  ShowRewardIcons(lst_itemList, rewards, IconDetails::Touch::Long);
}

void RecaptureBattleRewardListItem2::Setup(const cache::RewardSimple& reward) {
  if (itemIcon) itemIcon->SetRewardIcon(reward);
}

engine::Task<> RecaptureBattleDropReward::OnInitialize(PageEvent&) {
  // With no place chosen, title and list are left as they are.
  if (const auto location = RecaptureBattleManager::instance()->GetLocation()) {
    SetText(txt_Title, Words("recapture_battle_stage", 32, location->location_base.number));
    FillList(lst_List, location->drop_rewards, this, &RecaptureBattleDropRewardListItem::Show);
  }
  return {};
}

void RecaptureBattleDropRewardListItem::Show(const cache::RewardSimple& reward) {
  if (!itemIcon) return;
  itemIcon->SetRewardIcon(reward);
  // Hidden after the icon is set; RecaptureBattleRewardListItem2 leaves the number as
  // SetRewardIcon made it.
  if (itemIcon->num) itemIcon->num->SetVisble(false);
  auto* button = itemIcon->longDownButton ? itemIcon->longDownButton->button() : nullptr;
  if (button) button->longDownEventName = "OpenItemSimpleDetail";
}
