/*
 * Fills the block that describes a quest: texts, map picture, enemies and event bonus. The
 * overload for a co-op quest looks up its table row and passes the values on to the general
 * UpdateDisplay, which splits the enemies into a boss and a list of others. UpdateDisplay also
 * hides the event bonus, so UpdateEventBonus has to be called after it, and again whenever the
 * block is filled anew.
 */
#include "shared/quests/QuestInfoCommon.h"

#include <algorithm>

#include "data/EnumExtensions.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/story/StoryManager.h"
#include "records/data/Arena.h"
#include "records/data/Battle.h"
#include "records/player/Items.h"
#include "shared/icons/EnemyThumbnail.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(QuestEnemyDetailListItem, cmp_EnemyTmb)
COMPONENT_FIELDS(QuestInfoCommon, txt_QuestName, txt_QuestStrengthLabel, txt_QuestStrength, txt_MapName, img_MapImage,
                 cmp_BossIcon, lst_EnemyList, txt_EventBonus, go_EventBonus, scrollEnemyCount)

namespace {

// By how many per cent the player's passes raise the points of the event's bosses.
int32_t BoughtEventPoints(int32_t event_topid) {
  const auto& player = DiffResultDataManagerGen::Current();
  int32_t perCent = 0;
  for (const auto& bought : player.user_purchase_item()) {
    const auto effects = PurchaseItemEffectGroupContainer::Find(bought->purchase_itemid);
    // Purchases without effects, or without a row of their own in the tables, add nothing.
    if (!effects || !PurchaseItemContainer::Find(bought->purchase_itemid)) continue;
    for (const PurchaseItemEffect& effect : effects->container.items) {
      // A target of 0 means that the effect holds for any event.
      const bool isMeant = effect.type_targetid == 0 || effect.type_targetid == event_topid;
      // Each effect is rounded down by itself before it is added: a value of 1050 adds 10, and two
      // of 150 add 1 each, 2 in all.
      if (effect.type == PurchaseItemEffectType::BattleBoostEventPoint && isMeant) perCent += effect.type_value / 100;
    }
  }
  return perCent;
}

} // namespace

void QuestEnemyDetailListItem::Show(const proto::EnemyInfo& enemy) {
  // The thumbnail gets a copy of its own, so it doesn't depend on the caller's vector.
  cmp_EnemyTmb->Set(std::make_shared<proto::EnemyInfo>(enemy), false);
  // A tap reports the row's present index, which counts within the list without the boss.
  cmp_EnemyTmb->SetClickEventID(nowIndex);
}

void QuestEnemyDetailListItem::SetClickEventName(const std::string& name) {
  if (cmp_EnemyTmb->btn()) cmp_EnemyTmb->btn()->clickEventName = name;
}

void QuestInfoCommon::UpdateDisplay(const proto::CoopInfo& coop) {
  const auto row = CoopContainer::Find(coop.coopid);
  // For an unknown quest the block keeps what it showed before.
  if (!row) return;
  UpdateDisplay(row->name, CoopContainerItemEx::GetNeedPower(row, 0), Words("story_detail", 11),
                CoopContainerItemEx::GetPlace(row, FavoritePlace::None), coop.enemies);
}

void QuestInfoCommon::UpdateDisplay(const std::string& title, int32_t power, const std::string& powerLabel,
                                    FavoritePlace place, const std::vector<proto::EnemyInfo>& enemies) {
  SetText(txt_QuestName, title);
  SetText(txt_QuestStrengthLabel, powerLabel);
  SetNumber(txt_QuestStrength, power);
  SetText(txt_MapName, EnumExtensions::ToNameString(place));
  LoadSupportUtility::LoadFavoritePlace(*img_MapImage, place);
  // Clears the bonus of the quest shown before; UpdateEventBonus shows it again where it applies.
  Hide(go_EventBonus);
  ShowEnemies(enemies);
}

void QuestInfoCommon::ShowEnemies(const std::vector<proto::EnemyInfo>& enemies) {
  // Points into the caller's vector, which outlives this call. If several enemies are marked as
  // bosses, the last one gets the icon.
  const proto::EnemyInfo* boss = nullptr;
  std::vector<proto::EnemyInfo> others;
  for (const proto::EnemyInfo& enemy : enemies) {
    if (enemy.is_boss) {
      boss = &enemy;
    } else {
      others.push_back(enemy);
    }
  }
  Show(cmp_BossIcon, boss);
  if (boss) cmp_BossIcon->Show(*boss);
  FillList<QuestEnemyDetailListItem>(lst_EnemyList, others, this,
                                     [](QuestEnemyDetailListItem& row, const proto::EnemyInfo& enemy) {
                                       row.SetClickEventName("");
                                       row.Show(enemy);
                                     });
  // Counts the others without the boss: at the default of 3, two stay fixed and three can be
  // scrolled.
  lst_EnemyList->horizontal = int32_t(others.size()) >= scrollEnemyCount;
}

void QuestInfoCommon::UpdateEventBonus(int32_t deckIndex, EventRewardBonusType bonusType) {
  const StoryManager& stories = *StoryManager::instance();
  const int32_t event = stories.selectEventId();
  const auto story = StoryContainer::Find(stories.selectStoryId());
  // Needs a chosen event and a known story that has a boss; otherwise the bonus stays hidden.
  const bool isShown = event > 0 && story && story->bossType != BossType::None;
  Show(go_EventBonus, isShown);
  if (!isShown) return;
  const auto deck = DeckUtility::GetEditDeckInfo(deckIndex);
  const int32_t perMille = deck ? UserDeckInfoEx::GetTotalBonus(*deck, -1, bonusType) : 0;
  // The deck's bonus is in tenths of a per cent and never counts below 0; the passes are whole per
  // cents. A deck with 125 and passes with 10 give 12 + 10, shown as "+22%". Without a deck the
  // passes still count.
  const int32_t perCent = std::max(perMille, 0) / 10 + BoughtEventPoints(event);
  SetText(txt_EventBonus, engine::Format("+{0}%", perCent));
}
