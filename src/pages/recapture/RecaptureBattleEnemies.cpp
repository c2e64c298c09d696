/*
 * Fills three pages about the enemies of the place that Recapture().GetLocation() returns. Each
 * OnInitialize reads the place once and hands its enemies, sorted by GetBossTopSortEnemyList, to a
 * list whose rows draw them through ShowEnemy. The boss page also keeps that sorted list, because
 * its rows send back only an index. The chosen index is held by the manager, where the page, its
 * event handler and its rows all read it.
 */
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
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/SliderEx.h"

using RecaptureBattleLocationBaseInfoEx::GetBossTopSortEnemyList;

COMPONENT_FIELDS(RecaptureBattleInfoEnemyListItem, lnk_IconLinker)
COMPONENT_FIELDS(RecaptureBattleEnemyDetail, txt_Title, lst_List, txt_Rank)
COMPONENT_FIELDS(RecaptureBattleEnemyDetailListItem, lnk_IconLinker)
COMPONENT_FIELDS(RecaptureBattleBossDetail, txt_Title, img_BossImage, img_Element, txt_BossName, txt_Hp, sld_HpGauge,
                 lst_List, txt_Rank)
COMPONENT_FIELDS(RecaptureBattleBossDetailListItem, lnk_IconLinker, btn_SelectButton, go_SelectFlame)
COMPONENT_FIELDS(RecaptureBattleInfo, txt_TotalPowerNum, lst_EnemyList, lst_OfferList, txt_CEOOrderEmptyLabel,
                 img_BonusElement, txt_Place, txt_Rank, img_Stage)

namespace {

// The thumbnail gets its own shared copy of the enemy, so it doesn't depend on how long the
// caller's record lives. A linker that yields no thumbnail is passed over.
void ShowEnemy(const engine::Ref<TemplateLinker>& linker, const proto::EnemyInfo& enemy, bool isShowHp) {
  auto* thumbnail = ShowLinked<EnemyThumbnail>(linker);
  if (thumbnail) thumbnail->Set(std::make_shared<proto::EnemyInfo>(enemy), isShowHp);
}

} // namespace

void RecaptureBattleInfoEnemyListItem::Show(const proto::EnemyInfo& enemy) {
  ShowEnemy(lnk_IconLinker, enemy, false);
}

void RecaptureBattleEnemyDetailListItem::Show(const proto::EnemyInfo& enemy) {
  ShowEnemy(lnk_IconLinker, enemy, true);
}

engine::Task<> RecaptureBattleEnemyDetail::OnInitialize(PageEvent&) {
  const auto place = Recapture().GetLocation();
  // Without a place a default record stands in, so title, rank and list are still filled, only
  // from default values.
  const proto::RecaptureBattleLocationBaseInfo base =
      place ? place->location_base : proto::RecaptureBattleLocationBaseInfo();
  SetText(txt_Title, Words("recapture_battle_stage", 31, base.number));
  SetNumber(txt_Rank, base.enemy_rank);
  FillList(lst_List, GetBossTopSortEnemyList(base), this, &RecaptureBattleEnemyDetailListItem::Show);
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
  enemies_ = place ? GetBossTopSortEnemyList(place->location_base) : std::vector<proto::EnemyInfo>();
  int32_t& chosen = Recapture().selectEnemyDetailIdx;
  // The cast turns a negative index into a huge one, so this single test catches both ends. With
  // no enemies 0 is still out of range, which UpdateDetail checks for itself. The correction has
  // to come before the rows are filled, since they compare themselves with this index.
  if (size_t(chosen) >= enemies_.size()) chosen = 0; // at another place there were more
  UpdateDetail();
  FillList(lst_List, enemies_, this, &RecaptureBattleBossDetailListItem::Show);
  return {};
}

void RecaptureBattleBossDetail::UpdateDetail() {
  const auto place = Recapture().GetLocation();
  const auto chosen = size_t(Recapture().selectEnemyDetailIdx);
  // Leaves the page as it was when there is nothing to show; the access to enemies_ below relies
  // on this test.
  if (!place || chosen >= enemies_.size()) return;
  const proto::EnemyInfo& enemy = enemies_[chosen];
  SetText(txt_Title, Words("recapture_battle_stage", 30, place->location_base.number));
  SetNumber(txt_Rank, place->location_base.enemy_rank);
  const auto card = BattleCardContainer::Find(enemy.battle_cardid);
  // An enemy whose card isn't in the table goes by the name in its own record.
  SetText(txt_BossName, card ? BattleCardContainerEx::shortName(*card) : enemy.name);

  // Unhurt unless the server says otherwise.
  const cache::BattleKeepEnemyCache kept = enemy.keep.empty() ? cache::BattleKeepEnemyCache() : enemy.keep[0];
  // A negative nowhp counts as full health, while 0 is a real value and stays 0. With maxhp 2000,
  // a nowhp of 500 gives the text 500 and a gauge of 0.25, and -1 gives 2000 and 1. If maxhp isn't
  // above 0, the text is blank and the gauge full, which also avoids a division by zero.
  const int32_t hp = enemy.keep.empty() || kept.bprm.nowhp < 0 ? kept.maxhp : kept.bprm.nowhp;
  SetText(txt_Hp, kept.maxhp > 0 ? std::to_string(hp) : "");
  sld_HpGauge->SetValue(kept.maxhp > 0 ? float(hp) / float(kept.maxhp) : 1);

  LoadSupportUtility::LoadElementIcon(*img_Element, enemy.element);
  ShowPicture(img_BossImage, LoadSupportUtility::GetCardAlphaImageAssetPath(enemy.imageid));
}

bool RecaptureBattleBossDetail::OnEvent(PageEvent& ev) {
  if (ev.name == "SelectEnemy") {
    // Stores the new index and compares the old one in a single step, so touching the chosen enemy
    // again redraws nothing.
    if (std::exchange(Recapture().selectEnemyDetailIdx, ev.id) == ev.id) return true;
    UpdateDetail();
    // The flame depends on the chosen index, so the row that loses it needs an update as much as
    // the one that gains it.
    lst_List->UpdateAllItem();
    return true;
  }
  if (ev.name != "OpenEnemyDetail") return Page::OnEvent(ev);
  // An index outside the list opens nothing, yet the event still counts as handled.
  if (size_t(ev.id) < enemies_.size()) {
    CommonEnemyDetail::OpenEnemyDetail(ev, std::make_shared<proto::EnemyInfo>(enemies_[size_t(ev.id)]));
  }
  return true;
}

void RecaptureBattleBossDetailListItem::Show(const proto::EnemyInfo& enemy) {
  ShowEnemy(lnk_IconLinker, enemy, true);
  // Click and long press both carry the row's index, which OnEvent uses to look into enemies_.
  // This holds only while the list is filled from enemies_ in the same order. The call below needs
  // its :: because the member Show hides the global one.
  btn_SelectButton->clickEventID = btn_SelectButton->longDownEventID = nowIndex;
  ::Show(go_SelectFlame, nowIndex == Recapture().selectEnemyDetailIdx);
}

// The battle

engine::Task<> RecaptureBattleInfo::OnInitialize(PageEvent&) {
  const auto place = Recapture().GetLocation();
  if (!place) return {};
  const auto& base = place->location_base;
  const std::vector<std::string> offers = OfferUtility::GetOfferDescriptions(base.offer_detail);
  Show(txt_CEOOrderEmptyLabel, offers.empty());
  QuestLists::ShowOffers(lst_OfferList, this, offers);
  LoadSupportUtility::LoadElementIcon(*img_BonusElement, base.deck_bonus_element);
  // The battle's content supplies only the name and picture of the place. If it isn't found, the
  // name is blank and the picture stays as it is, but the rest is still filled.
  const auto battle = BattleContentContainerEx::GetRecaptureBattleBattleContent(BattleContentContainer::instance(),
                                                                                base.recapture_battle_locationid);
  SetText(txt_Place, battle ? EnumExtensions::ToNameString(battle->place) : "");
  if (battle) ShowPicture(img_Stage, LoadSupportUtility::GetRecaptureBattleStegePlaceBGPath(battle->place));
  SetNumber(txt_TotalPowerNum, base.recommend_power);
  SetNumber(txt_Rank, base.enemy_rank);
  FillList(lst_EnemyList, GetBossTopSortEnemyList(base), this, &RecaptureBattleInfoEnemyListItem::Show);
  return {};
}
