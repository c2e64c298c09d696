/*
 * Fills a page about the battles of the current season in three parts that don't depend on each
 * other: offers, place and regulation. Offers and place come from the stage data of the current
 * arena mode. The regulation is found by way of the season id, which leads to the battle content
 * and from there to its rule.
 */
#include "pages/arena/ArenaStageInfo.h"

#include "data/EnumExtensions.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RegulationTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/quests/OfferUtility.h"
#include "records/methods/Arena.h"
#include "shared/quests/QuestLists.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicList.h"

COMPONENT_FIELDS(ArenaStageInfo, lst_OfferList, txt_StageName, img_StageIcon, go_OfferList, go_EmptyOfferMessage,
                 go_StageInfo, go_EmptyStageMessage, txt_Regulation)

namespace {

// May be null for the current mode, so both callers test it before use.
std::shared_ptr<const proto::GetArenaTargetUserListReceiveData> StageData() {
  ArenaManager& arena = *ArenaManager::instance();
  return arena.stageData[arena.mode];
}

} // namespace

engine::Task<> ArenaStageInfo::OnPretreat(PageEvent&) {
  ShowOffers();
  ShowPlace();
  ShowRegulation();
  return {};
}

void ArenaStageInfo::ShowOffers() {
  const auto list = StageData();
  const auto texts = list ? OfferUtility::GetOfferDescriptions(list->offer_detail) : std::vector<std::string>();
  Show(go_OfferList, !texts.empty());
  Show(go_EmptyOfferMessage, texts.empty());
  QuestLists::ShowOffers(lst_OfferList, this, texts);
}

void ArenaStageInfo::ShowPlace() {
  const auto list = StageData();
  const auto place = FavoritePlace(list ? list->place : 0);
  Show(go_StageInfo, place != FavoritePlace::None);
  Show(go_EmptyStageMessage, place == FavoritePlace::None);
  // Name and icon are left as they are when there is no place to look up.
  if (place == FavoritePlace::None) return;
  SetText(txt_StageName, EnumExtensions::ToNameString(place));
  LoadSupportUtility::LoadFavoritePlace(*img_StageIcon, place);
}

void ArenaStageInfo::ShowRegulation() {
  const auto battle = BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::Arena,
                                                    ArenaManager::instance()->seasonid);
  const auto rule = battle ? BattleRegulationContainer::Find(battle->regulationid) : nullptr;
  const std::string text = rule ? rule->description : "";
  // A rule with a description shows it; a missing rule or an empty description gives the stock
  // sentence. Without battle content for the season the text is not touched.
  if (battle) SetText(txt_Regulation, text.empty() ? Words("arena_empty_regulation", 1) : text);
}
