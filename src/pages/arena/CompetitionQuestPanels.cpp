/*
 * Fills the panels that tell about a competition: the place, the enemies, the difficulty, the
 * offers and the chosen conditions. Each panel is filled by one call from outside and keeps none
 * of what it is given. The offers and the conditions are laid out by hand: clear the list, add
 * each element at a computed place, then apply the total size. An element carries its data in
 * `obj`, so the type that CreateList puts in must be the one that Refresh takes out.
 */
#include "pages/arena/CompetitionQuestPanels.h"

#include <algorithm>
#include <cmath>

#include "assets/load/AssetLoader.h"
#include "data/EnumExtensions.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/OfferUtility.h"
#include "shared/icons/CompetitionIcons.h"
#include "shared/icons/EnemyThumbnail.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/FilledList.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(CompetitionQuestAreaInfo, txt_AreaName, img_AreaIcon)
COMPONENT_FIELDS(CompetitionQuestEnemyInfo, lst_EnemyList, horizonEnemycount)
COMPONENT_FIELDS(CompetitionCEOOfferListItem, txt_Title)
COMPONENT_FIELDS(CompetitionCEOOfferDifficultyElement, txt_Title)
COMPONENT_FIELDS(CompetitionDifficultyElement, txt_Rate)
COMPONENT_FIELDS(CompetitionCEOInfo, lst_DynamicElements, go_EmptyInfo, baseElementSizeX, elementFontSize,
                 alphanumericElementFontSize, baseElementSpaceY, widthSpace)
COMPONENT_FIELDS(CompetitionSelectConditionElement, condImage, condRateLabel, condPointLabel)
COMPONENT_FIELDS(CompetitionSelctConditionInfo, lst_DynamicElements, go_EmptyInfo, newLineElementCount)

namespace {

// The gap between elements: below each offer, and in both directions between chosen conditions.
constexpr float space = 5;

} // namespace

void CompetitionQuestAreaInfo::UpdatePlace(FavoritePlace place) {
  SetText(txt_AreaName, EnumExtensions::ToNameString(place));
  LoadSupportUtility::LoadFavoritePlace(*img_AreaIcon, place);
}

void CompetitionQuestEnemyInfo::UpdateEnemyList(const std::vector<proto::EnemyInfo>& enemies) {
  // Scrolling is on only when the enemies don't fit: with the default of 2, two stay fixed and a
  // third makes the list scroll.
  lst_EnemyList->horizontal = int32_t(enemies.size()) > horizonEnemycount;
  FillList<EnemyThumbnail>(lst_EnemyList, enemies, this,
                           [](EnemyThumbnail& row, const proto::EnemyInfo& enemy) { row.ShowRow(enemy, false); });
}

// Offers

void CompetitionCEOOfferListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  SetText(txt_Title, element.obj.Get<std::string>());
}

void CompetitionCEOOfferDifficultyElement::Setup(Difficulty difficulty) {
  for (const auto& text : txt_Title) SetText(text, std::string(engine::EnumName(difficulty)));
}

void CompetitionDifficultyElement::Setup(float rate) {
  // A rate with a fraction keeps one decimal, a whole one has none: 12.5 gives "+12.5%", 20 gives
  // "+20%".
  const bool isFractional = rate > 0 && rate != std::floor(rate);
  for (const auto& text : txt_Rate) {
    SetText(text, isFractional ? engine::Format("+{0:F1}%", rate) : engine::Format("+{0:D}%", int32_t(rate)));
  }
}

// Estimates the width without laying the text out. With the default sizes, ten wide and five
// narrow characters take 54 + 120 + 40 = 214, which is too much for a viewport of 220, as 220 - 10
// = 210.
bool CompetitionCEOInfo::TakesTwoLines(const std::string& text) const {
  const auto isNarrow = [](char c) { return (c >= 'A' && c <= 'z') || (c >= '0' && c <= '9') || c == '-'; };
  // Narrow characters are counted in bytes, the whole text in UTF-16 units. That fits together
  // because bytes of multibyte characters never count as narrow, so the subtraction can't go below
  // zero. Spaces count as wide.
  const auto narrow = size_t(std::ranges::count_if(text, isNarrow)), wide = engine::Utf16Length(text) - narrow;
  const float width = baseElementSizeX + elementFontSize * float(wide) + alphanumericElementFontSize * float(narrow);
  return width >= lst_DynamicElements->viewportSize().x + widthSpace;
}

void CompetitionCEOInfo::CreateList(const proto::StoryOfferDetail& offers) {
  const std::vector<std::string> texts = OfferUtility::GetOfferDescriptions(offers);
  Show(lst_DynamicElements, !texts.empty());
  Show(go_EmptyInfo, texts.empty());
  engine::Vector2 place, total;
  lst_DynamicElements->ClearElements();
  for (const std::string& text : texts) {
    lst_DynamicElements->AddElementPositionMove(0, total, place, 0, text, 1);
    place.y += space;
    if (!TakesTwoLines(text)) continue;
    // The second line needs the height of one more element. The total is raised here as well,
    // because this room is added after the element was, and a long last text would otherwise reach
    // beyond the content.
    place.y += lst_DynamicElements->GetModelElementSize(0).y + baseElementSpaceY;
    total.y = std::max(total.y, place.y);
  }
  lst_DynamicElements->ApplyElements(total);
}

// Chosen conditions

void CompetitionSelectConditionElement::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto condition = element.obj.GetShared<CompetitionCondition>();
  if (!condition) return;
  CompetitionUtility::ShowCondition(condRateLabel, condImage, Object().GetOrAdd<AssetLoader>(), *condition);
  SetText(condPointLabel, engine::Format("{0:D}pt", condition->bonusPoint));
}

void CompetitionSelctConditionInfo::CreateList(const CompetitionManager::Conditions& chosen) {
  Show(lst_DynamicElements, !chosen.empty());
  Show(go_EmptyInfo, chosen.empty());
  std::vector<CompetitionCondition> conditions;
  for (const auto& [id, condition] : chosen) conditions.push_back(condition);
  // Conditions with the same sortID keep the order in which they were chosen from the container.
  std::ranges::stable_sort(conditions, {}, &CompetitionCondition::sortID);
  // At least one column, since the count is a divisor below.
  const auto columns = size_t(std::max(newLineElementCount, 1));
  const engine::Vector2 step = lst_DynamicElements->GetModelElementSize(0) + engine::Vector2(space, space);
  engine::Vector2 total;
  lst_DynamicElements->ClearElements();
  for (size_t i = 0; i < conditions.size(); i++) {
    // Fills row by row: with three columns, the element at index 4 goes to column 1 of row 1.
    const engine::Vector2 place(float(i % columns) * step.x, float(i / columns) * step.y);
    // Each element gets its own copy, as the local vector is gone when this method returns.
    lst_DynamicElements->AddElement(0, total, place, 0, std::make_shared<CompetitionCondition>(conditions[i]));
  }
  lst_DynamicElements->ApplyElements(total);
}
