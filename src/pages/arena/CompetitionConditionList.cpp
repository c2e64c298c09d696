/*
 * Lays out the conditions of a competition in two columns and keeps the player's choice among
 * them. CreateList gathers the rows of one group into categories and gives each to an element,
 * together with a way back to the list. The choice lives in chosen_ alone: SelectCond and
 * ClearSelectCond change it and refresh the elements, which then ask the list what is chosen.
 * CreateList has to come first, because SelectCond looks up ids in the group stored there.
 */
#include "pages/arena/CompetitionConditionList.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/CompetitionIcons.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CompetitionConditionList, lst_DynamicElements)
COMPONENT_FIELDS(CompetitionConditionTitleElement, txt_Title)
COMPONENT_FIELDS(CompetitionConditionCategoryTitleElement, txt_Title)
COMPONENT_FIELDS(CompetitionConditionElement, txt_Title, condButtons, condBaseIcon, condEmptyIcon, condImage,
                 condRateLabel, condPointLabel, picked)

namespace {

// Both must match. Two conditions of one type but for different elements are separate categories
// and can be chosen together.
bool IsSameKind(const CompetitionCondition& a, const CompetitionCondition& b) {
  return a.condType == b.condType && a.condElement == b.condElement;
}

// A competition may have words of its own for the elements.
std::string ElementText(ElementType element) {
  using Container = CompetitionBattleRegulationConditionElementContainer;
  // The words of the selected competition go first, and group 0 fills in for an element that has
  // none there. If neither has a row, the text is empty.
  for (const int32_t group : {CompetitionManager::instance()->selectCompetitionid, 0}) {
    const auto words = Container::Find(group);
    const auto row = words ? words->container.Get(int32_t(element)) : nullptr;
    if (row) return row->effect_value;
  }
  return "";
}

std::string TitleOf(const CompetitionCondition& condition) {
  const auto row = CompetitionBattleRegulationConditionTypeContainer::Find(int32_t(condition.condType));
  // The element's words are put into the row's text. An unknown type gives an empty title.
  return row ? engine::Format(row->text, ElementText(condition.condElement)) : "";
}

} // namespace

void CompetitionConditionList::CreateList(int32_t groupId, const Conditions& chosen) {
  groupId_ = groupId;
  // A copy to work on: later taps change only this one, and whoever wants the result reads it with
  // GetSelectConditionList.
  chosen_ = chosen;
  std::vector<CompetitionCondition> all;
  if (const auto group = CompetitionBattleRegulationConditionContainer::Find(groupId)) all = group->container.items;
  // Stable, so that rows with the same sortID keep the order of the table. The order fixes that of
  // the levels and, by the first level of each, that of the categories.
  std::ranges::stable_sort(all, {}, &CompetitionCondition::sortID);
  std::vector<std::shared_ptr<CompetitionConditionElement::Category>> categories;
  for (const CompetitionCondition& condition : all) {
    // front() is always there, since a category is created with its first condition.
    const auto own = std::ranges::find_if(
        categories, [&](const auto& category) { return IsSameKind(category->levels.front(), condition); });
    if (own != categories.end()) {
      (*own)->levels.push_back(condition);
    } else {
      // Shared, because the elements use the category after this function has returned.
      categories.push_back(std::make_shared<CompetitionConditionElement::Category>(
          CompetitionConditionElement::Category{{condition}, this}));
    }
  }
  constexpr size_t columns = 2;
  constexpr float space = 5;
  const engine::Vector2 step = lst_DynamicElements->GetModelElementSize(0) + engine::Vector2(space, space);
  engine::Vector2 total;
  lst_DynamicElements->ClearElements();
  for (size_t i = 0; i < categories.size(); i++) {
    // Fills row by row. With a model of 200 by 100 the step is 205 by 105, so the fourth category
    // (i = 3) stands in column 1 of row 1, at 205, 105.
    const engine::Vector2 place(float(i % columns) * step.x, float(i / columns) * step.y);
    lst_DynamicElements->AddElement(0, total, place, 0, categories[i]);
  }
  lst_DynamicElements->ApplyElements(total);
}

void CompetitionConditionList::SelectCond(int32_t conditionId) {
  const auto group = CompetitionBattleRegulationConditionContainer::Find(groupId_);
  const auto condition = group ? group->container.Get(conditionId) : nullptr;
  // An id that the group doesn't have leaves the choice as it is.
  if (!condition) return;
  // If erase finds the id, this was the second tap and nothing more is needed. Otherwise the other
  // level of its kind has to go before this one comes in: with 11 chosen, a tap on 12 of the same
  // kind leaves 12 alone, and another tap on 12 leaves neither.
  if (chosen_.erase(conditionId) == 0) {
    std::erase_if(chosen_, [&](const auto& other) { return IsSameKind(other.second, *condition); });
    chosen_.emplace(conditionId, *condition);
  }
  lst_DynamicElements->RefreshAllInstance();
}

void CompetitionConditionList::ClearSelectCond() {
  chosen_.clear();
  lst_DynamicElements->RefreshAllInstance();
}

int32_t CompetitionConditionList::totalBonusPoint() const {
  int32_t points = 0;
  // Chosen conditions worth 10 and 30 make 40; with none chosen the sum is 0.
  for (const auto& [id, condition] : chosen_) points += condition.bonusPoint;
  return points;
}

void CompetitionConditionTitleElement::Refresh(DynamicElements&, int, DynamicElement& element) {
  SetText(txt_Title, element.obj.Get<std::string>());
}

void CompetitionConditionCategoryTitleElement::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto condition = element.obj.GetShared<CompetitionCondition>();
  if (!condition) return;
  const std::string title = Words("battle_regulation_condition_type", int32_t(condition->condType));
  // A type without words shows its enum name, marked as provisional, rather than an empty title.
  SetText(txt_Title, title.empty() ? "仮表示：" + std::string(engine::EnumName(condition->condType)) : title);
}

void CompetitionConditionElement::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto category = element.obj.GetShared<Category>();
  if (!category || !category->list) return;
  const auto& levels = category->levels;
  SetText(txt_Title, TitleOf(levels.front()));
  // Found again at each refresh instead of being added once more.
  AssetLoader& loader = Object().GetOrAdd<AssetLoader>();
  for (size_t i = 0; i < condButtons.size(); i++) {
    const bool isThere = i < levels.size();
    // The key comes back as the event's id when the button is tapped. Places without a level are
    // set to 0, so that no key from an earlier refresh stays behind.
    if (condButtons[i]) condButtons[i]->clickEventID = isThere ? levels[i].key : 0;
    if (i < condBaseIcon.size()) Show(condBaseIcon[i], isThere);
    if (i < condEmptyIcon.size()) Show(condEmptyIcon[i], !isThere);
    const bool isChosen = isThere && category->list->GetSelectConditionList().contains(levels[i].key);
    if (i < picked.size()) Show(picked[i], isChosen);
    // The lists of widgets may differ in length. With five places and three levels, the last two
    // show only their empty sign and stop here.
    if (!isThere || i >= condImage.size() || i >= condRateLabel.size() || i >= condPointLabel.size()) continue;
    CompetitionUtility::ShowCondition(condRateLabel[i], condImage[i], loader, levels[i]);
    SetText(condPointLabel[i], engine::Format("{0:D}pt", levels[i].bonusPoint));
  }
}
