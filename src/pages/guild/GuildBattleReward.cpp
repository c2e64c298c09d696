/*
 * Fills three lists: the rewards for felling the boss, the bonuses by number of battles and those
 * by element. The boss and its rewards arrive with the page event as a GuildBattleRewardStart,
 * while both bonus lists are read from the manager and so have to be there before the page opens.
 * Each of the three parts is skipped on its own when its data is null.
 */
#include "pages/guild/GuildBattleReward.h"

#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildBattleManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "records/methods/GuildBattle.h"
#include "shared/dialogs/CommonListItem.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(GuildBattleReward, img_BossIcon, txt_BossName, txt_BossLevel, lst_RewardList, lst_BonusList,
                 lst_ElementList, img_Element)
COMPONENT_FIELDS(GuildBattleBonusListItem, txt_Count, txt_Description, go_Now)

engine::Task<> GuildBattleReward::OnInitialize(PageEvent& ev) {
  if (const auto fall = ev.Take<GuildBattleRewardStart>().fall) {
    const auto boss = BattleCardContainer::Find(fall->enemy_cardids.empty() ? 0 : fall->enemy_cardids[0]);
    if (boss) {
      SetText(txt_BossName, BattleCardContainerEx::shortName(*boss));
      ShowPicture(img_BossIcon, LoadSupportUtility::GetFaceImageAssetPath(boss->imageid));
    }
    SetText(txt_BossLevel, "Lv." + std::to_string(fall->enemy_level));
    std::vector<cache::RewardCommon> rewards;
    // The rows are drawn by CommonListItem::Show, so the simple rewards are converted first.
    for (const cache::RewardSimple& reward : fall->rewards) {
      rewards.push_back(RewardManager::ConvertCommon(reward));
    }
    FillList(lst_RewardList, rewards, this, &CommonListItem::Show);
  }
  const auto top = GuildBattles().guildBattleTopData;
  if (const auto bonuses = GuildBattles().countBonuses) {
    // Matching by equality marks the step in force and not the ones already passed: with
    // exec_bonus at 10 and rules for 5, 10 and 20, just the row of 10 shows go_Now. Without a
    // bonus, now is 0 and no rule above 0 is marked.
    const int32_t now = top && !top->exec_bonus.empty() ? top->exec_bonus[0].count : 0;
    FillList<GuildBattleBonusListItem>(lst_BonusList, int(bonuses->bonuses.size()), this,
                                       [bonuses, now](auto& row, int index) {
                                         const auto& rule = bonuses->bonuses.at(size_t(index));
                                         row.Setup(Words("guild_battle", 15, rule.count), rule, rule.count == now);
                                       });
  }
  if (const auto elements = GuildBattles().elementBonusData) {
    LoadSupportUtility::LoadElementIcon(*img_Element, elements->need_element_type);
    FillList<GuildBattleBonusListItem>(lst_ElementList, int(elements->element_bonuses.size()), this,
                                       [elements](auto& row, int index) {
                                         const auto& rule = elements->element_bonuses.at(size_t(index));
                                         // How many cards of the element the player has isn't
                                         // worked out here, so these rows are not marked as
                                         // reached.
                                         row.Setup(Words("guild_battle", 14, rule.count), rule, false);
                                       });
  }
  return {};
}

// The caller words the count, because the two lists use different texts for it.
void GuildBattleBonusListItem::Setup(const std::string& count, const proto::BattleBonusCountRuleInfo& rule,
                                     bool isReached) {
  SetText(txt_Count, count);
  SetText(txt_Description, RecaptureBattleManager::BuildBonusDescription(rule));
  Show(go_Now, isReached);
}
