#include "pages/recapture/RecaptureBattleEnemies.h"

#include "core/objects/TemplateLinker.h"
#include "data/EnumExtensions.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/OfferUtility.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "shared/icons/EnemyThumbnail.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/quests/QuestLists.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/SliderEx.h"

COMPONENT_FIELDS(RecaptureBattleInfoEnemyListItem, lnk_IconLinker)
COMPONENT_FIELDS(RecaptureBattleEnemyDetail, txt_Title, lst_List, txt_Rank)
COMPONENT_FIELDS(RecaptureBattleEnemyDetailListItem, lnk_IconLinker)
COMPONENT_FIELDS(RecaptureBattleBossDetail, txt_Title, img_BossImage, img_Element, txt_BossName, txt_Hp, sld_HpGauge,
                 lst_List, txt_Rank)
COMPONENT_FIELDS(RecaptureBattleBossDetailListItem, lnk_IconLinker, btn_SelectButton, go_SelectFlame)
COMPONENT_FIELDS(RecaptureBattleInfo, txt_TotalPowerNum, lst_EnemyList, lst_OfferList, txt_CEOOrderEmptyLabel,
                 img_BonusElement, txt_Place, txt_Rank, img_Stage)

namespace {

// At the chosen place; null past the last one.
EnemyIcon::Enemy EnemyAt(int index) {
  const auto place = Recapture().GetLocation();
  if (!place) return nullptr;
  const auto enemies = RecaptureBattleLocationBaseInfoEx::GetBossTopSortEnemyList(place->location_base);
  return size_t(index) < enemies.size() ? std::make_shared<proto::EnemyInfo>(enemies[size_t(index)]) : nullptr;
}

void ShowEnemy(const engine::Ref<TemplateLinker>& linker, int index, bool isShowHp) {
  auto* thumbnail = ShowLinked<EnemyThumbnail>(linker);
  if (!thumbnail) return;
  const EnemyIcon::Enemy enemy = EnemyAt(index);
  enemy ? thumbnail->Set(enemy, isShowHp) : thumbnail->ShowEmpty();
}

} // namespace

void RecaptureBattleInfoEnemyListItem::UpdateItem(int index, int, int) {
  ShowEnemy(lnk_IconLinker, index, false);
}

void RecaptureBattleEnemyDetailListItem::UpdateItem(int index, int, int) {
  ShowEnemy(lnk_IconLinker, index, true);
}

engine::Task<> RecaptureBattleEnemyDetail::OnInitialize(PageEvent&) {
  const auto place = Recapture().GetLocation();
  const proto::RecaptureBattleLocationBaseInfo base =
      place ? place->location_base : proto::RecaptureBattleLocationBaseInfo();
  SetText(txt_Title, Words("recapture_battle_stage", 31, base.number));
  SetText(txt_Rank, std::to_string(base.enemy_rank));
  if (lst_List) DynamicListEx::Initialize(*lst_List, int(base.enemies.size()));
  return {};
}

bool RecaptureBattleEnemyDetail::OnEvent(PageEvent& ev) {
  if (ev.name != "OpenEnemyDetail") return Page::OnEvent(ev);
  CommonEnemyDetail::OpenEnemyDetail(ev);
  return true;
}

// The boss

engine::Task<> RecaptureBattleBossDetail::OnInitialize(PageEvent&) {
  const auto place = Recapture().GetLocation();
  const int count = place ? int(place->location_base.enemies.size()) : 0;
  int32_t& chosen = Recapture().selectEnemyDetailIdx;
  if (chosen >= count) chosen = 0; // at another place there were more
  UpdateDetail();
  if (lst_List) DynamicListEx::Initialize(*lst_List, count);
  return {};
}

void RecaptureBattleBossDetail::UpdateDetail() {
  const auto place = Recapture().GetLocation();
  const EnemyIcon::Enemy enemy = EnemyAt(Recapture().selectEnemyDetailIdx);
  if (!place || !enemy) return;
  SetText(txt_Title, Words("recapture_battle_stage", 30, place->location_base.number));
  SetText(txt_Rank, std::to_string(place->location_base.enemy_rank));
  const auto card = BattleCardContainer::Find(enemy->battle_cardid);
  SetText(txt_BossName, card ? BattleCardContainerEx::shortName(*card) : enemy->name);

  // Unhurt unless the server says otherwise.
  const cache::BattleKeepEnemyCache kept = enemy->keep.empty() ? cache::BattleKeepEnemyCache() : enemy->keep[0];
  const int32_t hp = enemy->keep.empty() || kept.bprm.nowhp < 0 ? kept.maxhp : kept.bprm.nowhp;
  SetText(txt_Hp, kept.maxhp > 0 ? std::to_string(hp) : "");
  if (sld_HpGauge) sld_HpGauge->SetValue(kept.maxhp > 0 ? float(hp) / float(kept.maxhp) : 1);

  if (img_Element) LoadSupportUtility::LoadElementIcon(*img_Element, enemy->element);
  if (!img_BossImage) return;
  ShowPicture(img_BossImage, LoadSupportUtility::GetCardAlphaImageAssetPath(enemy->imageid));
}

bool RecaptureBattleBossDetail::OnEvent(PageEvent& ev) {
  if (ev.name == "SelectEnemy") {
    if (std::exchange(Recapture().selectEnemyDetailIdx, ev.id) == ev.id) return true;
    UpdateDetail();
    if (lst_List) lst_List->UpdateAllItem();
    return true;
  }
  if (ev.name != "OpenEnemyDetail") return Page::OnEvent(ev);
  if (const auto enemy = EnemyAt(ev.id)) CommonEnemyDetail::OpenEnemyDetail(ev, enemy);
  return true;
}

void RecaptureBattleBossDetailListItem::UpdateItem(int index, int, int) {
  ShowEnemy(lnk_IconLinker, index, true);
  if (btn_SelectButton) btn_SelectButton->clickEventID = btn_SelectButton->longDownEventID = index;
  Show(go_SelectFlame, index == Recapture().selectEnemyDetailIdx);
}

// The battle

engine::Task<> RecaptureBattleInfo::OnInitialize(PageEvent&) {
  const auto place = Recapture().GetLocation();
  if (!place) return {};
  const auto& base = place->location_base;
  const std::vector<std::string> offers = OfferUtility::GetOfferDescriptions(base.offer_detail);
  Show(txt_CEOOrderEmptyLabel, offers.empty());
  QuestLists::ShowOffers(lst_OfferList, this, offers);
  if (img_BonusElement) LoadSupportUtility::LoadElementIcon(*img_BonusElement, base.deck_bonus_element);
  const auto battle = BattleContentContainerEx::GetRecaptureBattleBattleContent(BattleContentContainer::instance(),
                                                                                base.recapture_battle_locationid);
  SetText(txt_Place, battle ? EnumExtensions::ToNameString(battle->place) : "");
  if (battle && img_Stage) {
    ShowPicture(img_Stage, LoadSupportUtility::GetRecaptureBattleStegePlaceBGPath(battle->place));
  }
  SetText(txt_TotalPowerNum, std::to_string(base.recommend_power));
  SetText(txt_Rank, std::to_string(base.enemy_rank));
  if (lst_EnemyList) DynamicListEx::Initialize(*lst_EnemyList, int(base.enemies.size()));
  return {};
}
