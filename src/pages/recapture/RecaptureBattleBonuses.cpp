/*
 * Fills two pages with rows of bonuses and handles the choice of a boss's place. A BonusListItem
 * row has Choose switch on one of its looks and then writes to that one alone. The location number
 * goes out as a button's clickEventID, and OnEvent takes the id of a Select event to answer with a
 * belt message or the way back to the map.
 */
#include "pages/recapture/RecaptureBattleBonuses.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

using namespace RecaptureBattleLocationInfoEx;

DESCRIPTION_OF(RecaptureBattleBonusListItem::BaseGroup, go_Obj, txt_StageNo, txt_Body, clr_Param, go_Label,
               btn_Challenge)
COMPONENT_FIELDS(RecaptureBattleBonus, lst_List)
COMPONENT_FIELDS(RecaptureBattleRewardBonus, lst_List)
COMPONENT_FIELDS(RecaptureBattleRewardBonusListItem, txt_StageNo, txt_Effect, cor_text)
COMPONENT_FIELDS(RecaptureBattleBonusListItem, grp_bases)

namespace {

// Being complete isn't enough: a place for which IsAgain holds still leads back to the map.
bool IsOver(const proto::RecaptureBattleLocationInfo& place) {
  return IsComplete(place) && !IsAgain(place);
}

} // namespace

engine::Task<> RecaptureBattleBonus::OnInitialize(PageEvent&) {
  FillList(lst_List, Recapture().bossLocationList, this, &RecaptureBattleBonusListItem::ShowBoss);
  return {};
}

bool RecaptureBattleBonus::OnEvent(PageEvent& ev) {
  if (ev.name != "Select") return Page::OnEvent(ev);
  const auto place = Recapture().GetLocation(ev.id);
  // A number that finds no place takes the other branch and goes to the map as well.
  if (place && IsOver(*place)) {
    ShowBelt("recapture_battle_bonus", 2);
  } else {
    RecaptureBattleManager::BackToMap("Stage", ev.id);
  }
  return true;
}

engine::Task<> RecaptureBattleRewardBonus::OnInitialize(PageEvent&) {
  FillList(lst_List, Recapture().rewardLocationBonusList, this, &RecaptureBattleBonusListItem::ShowNewBonus);
  return {};
}

void RecaptureBattleRewardBonusListItem::UpdateItem(int index, int, int) {
  const auto& bonuses = Recapture().rewardLocationBonusList;
  // An index outside the list, a negative one included, leaves the row's texts as they were.
  if (size_t(index) < bonuses.size()) {
    const RecaptureBattleManager::BonusData& bonus = bonuses[size_t(index)];
    SetText(txt_StageNo, Words("recapture_battle", 40, bonus.stageNo));
    SetText(txt_Effect, ZunUIUtility::ReplaceColorTagToColorCode(
                            RecaptureBattleManager::BuildBonusDescription(bonus.info), cor_text));
  }
}

// Hides all looks but the chosen one. If that one doesn't exist, the row ends up with none shown
// and the caller gets null, so callers check before writing.
const RecaptureBattleBonusListItem::BaseGroup* RecaptureBattleBonusListItem::Choose(size_t look) {
  for (size_t i = 0; i < grp_bases.size(); i++) Show(grp_bases[i].go_Obj, i == look);
  return look < grp_bases.size() ? &grp_bases[look] : nullptr;
}

void RecaptureBattleBonusListItem::ShowBoss(const RecaptureBattleManager::Location& place) {
  const BaseGroup* look = Choose(IsComplete(*place) ? 0 : 1);
  if (!look) return;
  const int32_t number = place->location_base.number;
  SetText(look->txt_StageNo, Words("recapture_battle", 40, number));
  if (look->btn_Challenge) look->btn_Challenge->clickEventID = number;
  // The same test as in OnEvent, so the rows that look disabled are those that get the belt
  // message.
  ZunUIUtility::ShowButtonDisable(look->btn_Challenge.Get(), IsOver(*place));
  const auto& rules = place->location_base.complete_bonus_rules;
  // Only the first rule is described, even if the place has more.
  SetText(look->txt_Body,
          rules.empty() ? Words("recapture_battle_bonus", 1) : RecaptureBattleManager::BuildBonusDescription(rules[0]));
  // Works on the text in the widget, so it has to come after SetText.
  if (look->txt_Body) ZunUIUtility::ReplaceColorTagToColorCode(*look->txt_Body, look->clr_Param);
  // With rules only label 0 shows; without them label 0 hides and the others show.
  for (size_t i = 0; i < look->go_Label.size(); i++) Show(look->go_Label[i], (i == 0) != rules.empty());
}

void RecaptureBattleBonusListItem::ShowBonus(const Bonus& bonus) {
  if (const BaseGroup* look = Choose(bonus.isComplete ? 0 : 1)) Tell(*look, bonus);
}

// Uses look 1 even for a completed bonus, and hides the labels, which Tell doesn't touch.
void RecaptureBattleBonusListItem::ShowNewBonus(const Bonus& bonus) {
  const BaseGroup* look = Choose(1);
  if (!look) return;
  Tell(*look, bonus);
  for (const auto& label : look->go_Label) Hide(label);
}

void RecaptureBattleBonusListItem::Tell(const BaseGroup& look, const Bonus& bonus) {
  // These rows only inform, so the button that ShowBoss sets up has no use here.
  Hide(look.btn_Challenge);
  SetText(look.txt_StageNo, Words("recapture_battle", 40, bonus.stageNo));
  SetText(look.txt_Body, RecaptureBattleManager::BuildBonusDescription(bonus.info));
  if (look.txt_Body) ZunUIUtility::ReplaceColorTagToColorCode(*look.txt_Body, look.clr_Param);
}
