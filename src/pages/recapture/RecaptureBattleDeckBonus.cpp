/*
 * Shows what strengthens the edited team at the current place, on two tabs: levels reached by
 * cards of one element, and bonuses of locations. OnInitialize fills both lists and opens tab 0;
 * after that a tab event only switches and scrolls back. ShowElement counts the cards once and
 * hands the number to the rows, so heading and rows agree.
 */
#include "pages/recapture/RecaptureBattleDeckBonus.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/recapture/RecaptureBattleBonuses.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RecaptureBattleDeckBonus, swt_Tab, swt_Info, img_Element, txt_Lv, txt_LvInfo, lst_Elements,
                 lst_StageBonus)
COMPONENT_FIELDS(RecaptureBattleDeckBonusListItem, txt_Title, txt_CharacterNum, txt_Body, go_Disable, bonusEnableColor)

namespace {

// Of the team that the player edits.
int32_t CardsOf(ElementType element) {
  const auto deck = DeckUtility::GetEditDeckInfo();
  // Without a deck to edit the count is 0, and the levels still show.
  return deck ? UserDeckInfoEx::GetElementBonusCount(*deck, element) : 0;
}

std::string BonusWords(int32_t id, auto... arguments) {
  return Words("battle_elementbonus", id, arguments...);
}

} // namespace

engine::Task<> RecaptureBattleDeckBonus::OnInitialize(PageEvent&) {
  ShowElement();
  FillList(lst_StageBonus, Recapture().locationBonusList, this, &RecaptureBattleBonusListItem::ShowBonus);
  ShowTab(0);
  return {};
}

// Both switchers have to move together, as OnEvent asks only swt_Info which tab is open.
void RecaptureBattleDeckBonus::ShowTab(int tab) {
  swt_Tab->SetActiveSwitcherIndex(tab);
  swt_Info->SetCurrentIndex(tab);
}

void RecaptureBattleDeckBonus::ShowElement() {
  const auto place = RecaptureBattleManager::instance()->GetLocation();
  // Without a place the element tab stays unfilled, but OnInitialize still fills the other list.
  if (!place) return;
  const ElementType element = place->location_base.deck_bonus_element;
  LoadSupportUtility::LoadElementIcon(*img_Element, element);
  const int32_t count = CardsOf(element), lv = RecaptureBattleLocationInfoEx::GetDeckBonus(*place, count).lv;
  const auto& rules = place->location_base.deck_bonus_element_rules;
  SetText(txt_Lv, BonusWords(lv > 0 ? 10 : 11, lv));
  // Levels count from 1 and rules from 0, so lv is also the index of the next rule. With rules at
  // 3, 6 and 9 cards and 4 in the team, lv is 1 and 6 - 4 = 2 more cards lead to level 2. At the
  // last level no rule follows.
  SetText(txt_LvInfo, size_t(lv) < rules.size() ? BonusWords(12, Words("element_name", int32_t(element)),
                                                             rules[size_t(lv)].count - count, lv + 1)
                                                : BonusWords(13));
  FillList<RecaptureBattleDeckBonusListItem>(
      lst_Elements, int(rules.size()), this,
      [rules, count](auto& row, int index) { row.ShowLevel(rules, size_t(index), count); });
}

bool RecaptureBattleDeckBonus::OnEvent(PageEvent& ev) {
  if (ev.name != "DetailTab") return Page::OnEvent(ev);
  // Choosing the open tab again keeps its scroll position.
  if (ev.id == swt_Info->currentIndex()) return true;
  ShowTab(ev.id);
  for (const auto& list : {lst_Elements, lst_StageBonus}) list->ResetScroll();
  return true;
}

void RecaptureBattleDeckBonusListItem::ShowLevel(const std::vector<proto::BattleBonusCountRuleInfo>& rules,
                                                 size_t level, int32_t cards) {
  constexpr int32_t wholeDeck = 12;
  // A level reaches to one card below the next: rules at 3 and 6 give 3 to 5 and 6 to 12. The
  // rules must be in rising order, and level must be a valid index.
  const int32_t most = level + 1 < rules.size() ? rules[level + 1].count - 1 : wholeDeck;
  SetText(txt_Title, BonusWords(20, int32_t(level) + 1));
  SetText(txt_CharacterNum, BonusWords(21, rules[level].count, most));
  SetText(txt_Body, rules[level].description);
  ZunUIUtility::ReplaceColorTagToColorCode(*txt_Body, bonusEnableColor);
  // With 4 cards a level that needs 6 is marked as disabled, one that needs 3 isn't.
  Show(go_Disable, rules[level].count > cards);
}
