/*
 * Fills the three lists of a quest's page from plain data. Enemies and offers go straight into
 * rows, while rewards are first gathered into one vector with their labels and then handed to
 * QuestDropListItem::Fill. Afterwards the lists of enemies and rewards are made scrollable if they
 * hold more than fits.
 */
#include "shared/quests/QuestLists.h"

#include "records/data/Battle.h"
#include "shared/icons/EnemyThumbnail.h"
#include "shared/icons/Icon.h"
#include "shared/quests/QuestBattleInfoOfferListItem.h"
#include "ui/lists/FilledList.h"

namespace {

// Three pictures stay fixed; from the fourth on the list scrolls.
constexpr size_t fittingPictures = 3;

void ScrollIfNeeded(const engine::Ref<DynamicList>& list, size_t pictures) {
  if (list) list->horizontal = pictures > fittingPictures;
}

} // namespace

void QuestLists::ShowEnemies(const engine::Ref<DynamicList>& list, const engine::Tracked* owner,
                             const std::vector<proto::EnemyInfo>& enemies, bool haveBossesGauge) {
  FillList<EnemyThumbnail>(list, enemies, owner, [=](EnemyThumbnail& row, const proto::EnemyInfo& enemy) {
    // The gauge needs both: a caller that asks for it and an enemy that is a boss.
    row.ShowRow(enemy, haveBossesGauge && enemy.is_boss == 1);
  });
  ScrollIfNeeded(list, enemies.size());
}

void QuestLists::ShowRewards(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& once,
                             const std::vector<cache::RewardSimple>& each) {
  std::vector<QuestDropListItem::RewardItem> items;
  const auto add = [&items](const std::vector<cache::RewardSimple>& rewards, QuestDropListItem::RewardLabel label) {
    for (const cache::RewardSimple& reward : rewards) {
      // Rewards without an icon type are left out here, before the count, so they make no empty
      // row and don't cause scrolling.
      if (Icon::GetSetupIconType(reward.type) != IconType::None) items.emplace_back(reward, label);
    }
  };
  add(once, QuestDropListItem::RewardLabel::Once);
  // With None, RewardItem takes the label from the reward's view_type, so a bonus is still marked
  // as one.
  add(each, QuestDropListItem::RewardLabel::None);
  QuestDropListItem::Fill(list, items, QuestDropListItem::Touch::Any);
  ScrollIfNeeded(list, items.size());
}

void QuestLists::ShowOffers(const engine::Ref<DynamicList>& list, const engine::Tracked* owner,
                            const std::vector<std::string>& descriptions) {
  FillList(list, descriptions, owner, &QuestBattleInfoOfferListItem::Show);
}
