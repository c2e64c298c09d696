/*
 * Finds the cards that the round's rules make stronger and lists them under filters that can be
 * ticked. `SetupCards` builds four sorted lists, `UpdateElementTagBonus` gathers the targets in
 * `bonuses_`, `UpdateCardElements` notes the indices of matching cards, and `CreateCardElements`
 * lays these out. A changed tick runs the last two again. The indices hold only for the order the
 * lists had at that time, so sorting a list anew calls for `UpdateCardElements`. The manager's
 * `eventLimitedPvpInfo` must be there before the bonuses are gathered.
 */
#include <algorithm>

#include "cards/CardManager.h"
#include "cards/info/CardInfos.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpRules.h"
#include "pages/arena/LimitedPvpStageInfoDialog.h"
#include "pages/arena/LimitedPvpStageInfoItems.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/FilledList.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/Switcher.h"

// Whom the cup's round makes stronger: the elements and skill tags of its rules, and all cards that have them.

COMPONENT_FIELDS(LimitedPvpStageInfoFilterListItem, btn_Toggle, swt_Toggle, go_ElementRoot, img_Element,
                 txt_ElementName, go_SkillTagRoot, cmp_SkillTag)
COMPONENT_FIELDS(LimitedPvpStageInfoCharacterListLabelItem, txt_Label)
COMPONENT_FIELDS(LimitedPvpStageInfoCharacterListItem, cmp_CharIcon, go_Disable, btn)

namespace {

using Rule = LimitedPvpRules::Rule;

// Empty lists match nothing. Otherwise two rules for different tags would count as the same
// because neither names an element.
template <class T>
bool HasSameFirst(const std::vector<T>& a, const std::vector<T>& b) {
  return !a.empty() && !b.empty() && a[0] == b[0];
}

} // namespace

void LimitedPvpStageInfoDialog::SetupCards() {
  const auto settings = CardInventoryManager::instance()->Get(hierarchyData->name);
  constexpr auto available = SpCardSortTypeFlags::Available;
  // The order carries meaning: the first two lists are the owned cards, which are sorted
  // differently below, and the position plus 1 picks the group's label.
  cards_ = {CardInfo{std::make_shared<HaveBattleCardList>(*settings), {}},
            CardInfo{std::make_shared<HaveAssistCardList>(*settings), {}},
            CardInfo{std::make_shared<UnownedBattleCardList>(*settings, available), {}},
            CardInfo{std::make_shared<UnownedAssistCardList>(*settings, available), {}}};
  for (size_t i = 0; i < cards_.size(); i++) {
    cards_[i].cardList->SortFilter(CardFilterTypeFlags::None, i < 2 ? CardSortType::LimitBreak : CardSortType::Rarity,
                                   true);
  }
}

// Each element and each tag once.
void LimitedPvpStageInfoDialog::UpdateElementTagBonus() {
  for (const Rule& rule : LimitedPvp().eventLimitedPvpInfo->limited_rule_info.prms) {
    // What `bonuses_` already holds counts as well, so a second call adds no target twice and
    // keeps the ticks.
    const bool isKnown = std::ranges::any_of(bonuses_, [&rule](const ElementTagBonusInfo& bonus) {
      return HasSameFirst(bonus.ruleInfo.tgt_element_type, rule.tgt_element_type) ||
             HasSameFirst(bonus.ruleInfo.tgt_skilltag, rule.tgt_skilltag);
    });
    const bool hasTarget = !rule.tgt_element_type.empty() || !rule.tgt_skilltag.empty();
    if (hasTarget && !isKnown) bonuses_.push_back({rule});
  }
  const auto show = [this](LimitedPvpStageInfoFilterListItem& row, int index) {
    const auto& [rule, isTicked] = bonuses_[size_t(index)];
    row.Show(rule, isTicked);
  };
  FillList<LimitedPvpStageInfoFilterListItem>(lst_ElementTagBonusFilterList, int(bonuses_.size()), this, show);
  ShowParamType();
  UpdateCardElements();
}

// The cards

void LimitedPvpStageInfoDialog::UpdateCardElements() {
  for (auto& [list, shown] : cards_) {
    shown.clear();
    for (int32_t i = 0; i < list->num(); i++) {
      // The index into the list is kept, not the card; the row's `Refresh` fetches the card by it.
      if (IsStronger(*list->cards()[i])) shown.push_back(i);
    }
  }
  CreateCardElements();
}

// By a rule that names its element or one of its tags, and holds for cards of its kind.
bool LimitedPvpStageInfoDialog::IsStronger(const ICardInfo& card) const {
  const auto& kinds = LimitedPvp().eventLimitedPvpInfo->limited_rule_info.apply_infos;
  // Battle cards are bit 1 (value 2) and the others bit 2 (value 4), so flags of 6 cover both
  // kinds.
  const uint32_t kind = CardInfoEx::IsBattle(card) ? 1 << 1 : 1 << 2;
  // Ticks narrow the choice only once there is one; with none, all bonuses count. Several ticks
  // add up: a card needs to match just one of them.
  const bool countsTicked = std::ranges::any_of(bonuses_, &ElementTagBonusInfo::isFilter);
  return std::ranges::any_of(bonuses_, [&](const ElementTagBonusInfo& bonus) {
    const Rule& rule = bonus.ruleInfo;
    if (countsTicked && !bonus.isFilter) return false;
    const bool isNamed = (!rule.tgt_element_type.empty() && rule.tgt_element_type[0] == card.data()->element) ||
                         (!rule.tgt_skilltag.empty() &&
                          std::ranges::count(card.data()->skillTags, rule.tgt_skilltag[0], &SkillTagData::name) > 0);
    // Being named isn't enough. If the rule's type is applied with flags of 2 alone, an assist
    // card of the right element stays out.
    return isNamed && std::ranges::any_of(kinds, [&](const auto& applied) {
             return applied.type == rule.type && (applied.chara_type_flags & kind) != 0;
           });
  });
}

void LimitedPvpStageInfoDialog::CreateCardElements() {
  constexpr int cardModel = 0, labelModel = 1;
  DynamicElements& view = *lst_ElementTagBonusCharacterList;
  const engine::Vector2 card = view.GetModelElementSize(cardModel), label = view.GetModelElementSize(labelModel);
  // At least one column, as the count is a divisor below.
  const int32_t columns = std::max(xIdxMax, 1);
  engine::Vector2 total{0};
  float y = 0;
  view.ClearElements();
  for (size_t group = 0; group < cards_.size(); group++) {
    const auto& [list, shown] = cards_[group];
    // A group without matches takes neither a label nor any height.
    if (shown.empty()) continue;
    // The id becomes the number of the label's text in `Refresh`.
    view.AddElement(labelModel, total, {0, y}, int32_t(group) + 1);
    y += label.y + spaceY;
    const engine::Value data = std::make_shared<LimitedPvpStageInfoCharacterListItem::Data>(list, this);
    for (int32_t i = 0; i < std::ssize(shown); i++) {
      // The integer division is meant: with 5 columns, card 7 lands in column 2 of row 1.
      const engine::Vector2 place(float(i % columns) * (card.x + spaceX), y + float(i / columns) * (card.y + spaceY));
      view.AddElement(cardModel, total, place, shown[size_t(i)], data);
    }
    // Rounds up to whole rows, so the next label clears a row that is only partly filled: 11 cards
    // in 5 columns take (11 + 4) / 5 = 3 rows.
    y += float((std::ssize(shown) + columns - 1) / columns) * (card.y + spaceY);
  }
  view.ApplyElements(total);
  view.SetNormalizedPosition(engine::AxisY, 1);
}

void LimitedPvpStageInfoCharacterListLabelItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  SetText(txt_Label, Words("limited_pvp_stage_info_chara_label", element.id));
}

void LimitedPvpStageInfoCharacterListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto data = element.obj.GetShared<Data>();
  std::shared_ptr<ICardInfo> card;
  CardSortType sortType{};
  // `GetItem` fills in the card, so nothing below may run unless it succeeds.
  if (!data || !data->page || !data->cards->GetItem(element.id, card, sortType)) return;
  if (btn) {
    btn->clickEventID = btn->longDownEventID = card->cardId();
    // Owned and unowned cards send different click events, though the id is the card's in both
    // cases.
    btn->clickEventName = card->isHave() ? "CharIcon" : "CharacterLong";
  }
  cmp_CharIcon->SetCard(card, false);
  cmp_CharIcon->SetViewStatus(data->page->elementTagBonusParamType());
  Show(go_Disable, !card->isHave());
}

// What the cards show

CardSortType LimitedPvpStageInfoDialog::elementTagBonusParamType() const {
  return CardManager::drawCardListParamType[size_t(paramTypeIndex_)];
}

void LimitedPvpStageInfoDialog::ShowParamType() {
  const CardSortType type = elementTagBonusParamType();
  SetText(txt_ParamType, EnumExtensions::ToNameString(type));
  bool isThere = false;
  LoadSupportUtility::LoadStatusIcon(*img_ParamType, type, isThere);
  Show(img_ParamType, isThere);
}

// Only competitions know the last one.
void LimitedPvpStageInfoDialog::ChangeParam() {
  // With 6 types `last` is 4, so the index runs from 0 to 4 and back to 0, and never reaches 5.
  const auto last = int32_t(CardManager::drawCardListParamType.size()) - 2;
  paramTypeIndex_ = paramTypeIndex_ < last ? paramTypeIndex_ + 1 : 0;
  ShowParamType();
  // The type changes only what the cards show, not which ones are listed, so a redraw does and the
  // scroll position isn't reset.
  lst_ElementTagBonusCharacterList->RefreshAllInstance();
}

// Ticks

void LimitedPvpStageInfoFilterListItem::Show(const Rule& rule, bool isTicked) {
  // The row's index is its place in `bonuses_`, and `ToggleCheck` gets it back as the event's id.
  btn_Toggle->clickEventID = nowIndex;
  swt_Toggle->SetOn(isTicked);
  LimitedPvpRules::Target{go_ElementRoot, img_Element, txt_ElementName, go_SkillTagRoot, cmp_SkillTag}.Show(rule);
}

void LimitedPvpStageInfoDialog::ToggleCheck(PageEvent& ev) {
  if (ev.id < 0 || size_t(ev.id) >= bonuses_.size()) return;
  // The flag must flip first, since both the filter rows and the card choice are drawn from it.
  bonuses_[size_t(ev.id)].isFilter ^= true;
  lst_ElementTagBonusFilterList->UpdateAllItem();
  UpdateCardElements();
}

void LimitedPvpStageInfoDialog::ResetFilter() {
  const bool wasTicked = std::ranges::any_of(bonuses_, &ElementTagBonusInfo::isFilter);
  for (ElementTagBonusInfo& bonus : bonuses_) bonus.isFilter = false;
  // Without a tick the list is already complete. Leaving here spares the rebuild, which would also
  // reset the scroll position.
  if (!wasTicked) return;
  lst_ElementTagBonusFilterList->UpdateAllItem();
  UpdateCardElements();
}
