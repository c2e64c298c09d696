/*
 * Shows the competition for which a deck is being edited: the chosen conditions, the points they
 * bring against the best score, and the enemies with their place. CompetitionEditInfo::Setup
 * gathers the conditions and sums their points, then hands them to the list, the point panel and
 * the quest panel. The list is built as data elements first, and the item classes write their
 * widgets later, when Refresh gives them their element.
 */
#include "pages/decks/CompetitionEditInfo.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/CompetitionUtility.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "shared/icons/CompetitionIcons.h"
#include "shared/quests/QuestInfoCommon.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/Switcher.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CompetitionSelectBonusList, lst_DynamicElements)
COMPONENT_FIELDS(CompetitionSelectBonusListItem, txt_EffectValue, img_AttributeIcon)
COMPONENT_FIELDS(CompetitionSelectBonusTitleItem, txt_Title, img_Back, titleColor)
COMPONENT_FIELDS(CompetitionEditPointInfo, txt_DeckCost, txt_DeckCostBonus, txt_TotalBonusPoint, txt_HighScore,
                 go_NotUpdateHighScore, img_Rank, img_highSocreRank, highScoreColors, costBonus)
COMPONENT_FIELDS(CompetitionEditInfo, tabSwitcherGroup, infoSwitcherGroup, cmp_CompetitionSelectBonusList,
                 cmp_CompetitionEditPointInfo, cmp_QuestInfoCommon)

// Conditions

void CompetitionSelectBonusList::CreateList(const std::vector<CompetitionCondition>& conditions) {
  using Title = CompetitionSelectBonusTitleItem;
  // The values are indices into the models of lst_DynamicElements, so their order must match: the
  // condition first, then the title.
  enum Model { Row, Heading };
  constexpr float space = 5, groupSpace = 10;
  engine::Vector2 place, total;
  // Adds an element at the running place and leaves a gap of 5 below it. Both place and total
  // carry over from call to call, so elements must be added from top to bottom.
  const auto add = [&](Model model, const engine::Value& data) {
    lst_DynamicElements->AddElementPositionMove(model, total, place, 0, data, 1);
    place.y += space;
  };
  const auto addTitle = [&](const std::string& title, Title::TitleColorType color) {
    add(Heading, std::make_shared<Title::InfoData>(Title::InfoData{title, color}));
  };
  lst_DynamicElements->ClearElements();
  addTitle(Words("competition_cond_list", 2), Title::TitleColorType::Defalute);
  // Two passes put the enemies' conditions first and keep the given order within each side.
  for (const bool isEnemy : {true, false}) {
    const auto isOfSide = [isEnemy](const CompetitionCondition& condition) {
      return CompetitionUtility::IsEnemyCondType(condition.condType) == isEnemy;
    };
    // A side without conditions gets neither a heading nor a group gap.
    if (std::ranges::none_of(conditions, isOfSide)) continue;
    addTitle(Words("competition_select_bonus", isEnemy ? 1 : 2),
             isEnemy ? Title::TitleColorType::Enemy : Title::TitleColorType::Ally);
    for (const CompetitionCondition& condition : conditions) {
      // The element gets its own copy, since the caller's vector may be gone by the time Refresh
      // reads it.
      if (isOfSide(condition)) add(Row, std::make_shared<CompetitionCondition>(condition));
    }
    // Adds to the gap that the last row already left, so the next heading follows after 5 + 10 =
    // 15.
    place.y += groupSpace;
  }
  // A row with an empty value makes Refresh find no condition and write the word for "none".
  if (conditions.empty()) add(Row, {});
  lst_DynamicElements->ApplyElements(total);
}

void CompetitionSelectBonusListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto condition = element.obj.GetShared<CompetitionCondition>();
  // Only a condition bound to one element gets the element's prefix and icon; the null test comes
  // first because an empty row has no condition.
  const bool isOfElement = condition && condition->condElement != ElementType::None;
  const std::string effect =
      condition ? Words("battle_regulation_condition_info", int32_t(condition->condType),
                        CompetitionUtility::ConditionValueText(condition->condType, condition->condValue))
                : "なし";
  SetText(txt_EffectValue, isOfElement ? Words("competition_select_element", 0) + effect : effect);
  Show(img_AttributeIcon, isOfElement);
  if (isOfElement) LoadSupportUtility::LoadElementIcon(*img_AttributeIcon, condition->condElement);
}

void CompetitionSelectBonusTitleItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto data = element.obj.GetShared<InfoData>();
  if (!data) return;
  SetText(txt_Title, data->title);
  // The enum value is the index into titleColor; if the list is too short, the text keeps its
  // colour.
  const auto color = size_t(data->colorType);
  if (color < titleColor.size()) txt_Title->SetColor(titleColor[color]);
  Show(img_Back, data->colorType == TitleColorType::Defalute);
}

// Points

void CompetitionEditPointInfo::Setup(const proto::CompetitionInfo& competition, int32_t conditionPoints,
                                     int32_t deckCost) {
  // With a base of 1000, conditions worth 300 and a costBonus of 0, the total is 1300. Against a
  // high score of 1300 that isn't beaten, as an equal score doesn't count.
  const int32_t total = competition.detail.base_point + conditionPoints + costBonus;
  const bool isBeaten = total > competition.high_score;
  SetNumber(txt_DeckCost, deckCost);
  SetNumber(txt_DeckCostBonus, costBonus);
  SetNumber(txt_TotalBonusPoint, total);
  // The flag picks the colour: false takes the first, for a beaten score, and true the second.
  SetColor(txt_TotalBonusPoint, highScoreColors, !isBeaten);
  SetNumber(txt_HighScore, competition.high_score);
  Show(go_NotUpdateHighScore, !isBeaten);
  AssetLoader& loader = Object().GetOrAdd<AssetLoader>();
  // Ranks both scores by the same table of the competition, so the two images can be compared. A
  // score without a rank hides its image.
  const auto showRank = [&](const engine::Ref<ImageEx>& image, int32_t score) {
    const CompetitionScoreRank rank = CompetitionUtility::GetScoreRank(score, competition.score_ranks);
    Show(image, rank != CompetitionScoreRank::None);
    if (image) CompetitionUtility::LoadRankImage(loader, *image, rank);
  };
  showRank(img_Rank, total);
  showRank(img_highSocreRank, competition.high_score);
}

// Both tabs

void CompetitionEditInfo::Setup() {
  const CompetitionManager& competitions = *CompetitionManager::instance();
  const int32_t id = competitions.selectCompetitionid;
  const auto* competition = competitions.GetEventCompetitionInfo(id);
  const auto deck = DeckUtility::GetEditDeckInfo();
  // Without the competition nothing is written and the tab stays as it was.
  if (!competition) return;
  std::vector<CompetitionCondition> chosen;
  int32_t points = 0;
  for (const auto& [key, condition] : competitions.GetSelectConditionList(id)) {
    chosen.push_back(condition);
    points += condition.bonusPoint;
  }
  cmp_CompetitionSelectBonusList->CreateList(chosen);
  // Without a deck the cost is shown as 0.
  cmp_CompetitionEditPointInfo->Setup(*competition, points, deck ? UserDeckInfoEx::GetTotalCost(*deck) : 0);
  cmp_QuestInfoCommon->UpdateDisplay(competition->bossname, 0, "", competition->detail.place,
                                     competition->detail.enemies);
  // Each setup goes back to the conditions tab, whichever was open before.
  ChangeInfo(InfoType::CondInfo);
}

void CompetitionEditInfo::ChangeInfo(InfoType type) {
  // The value of InfoType is the index in both switchers, so their entries must be in the order of
  // the enum: conditions 0, quest 1. Setting both here keeps tab and content together.
  if (tabSwitcherGroup) tabSwitcherGroup->SetActiveSwitcherIndex(int(type));
  if (infoSwitcherGroup) infoSwitcherGroup->SetCurrentIndex(int(type));
}
