#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "game/characters/CardSortFilter.h"
#include "records/data/Battle.h"
#include "records/enums/CardLists.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class ICardInfo;

// Where the cup's round is fought: the place with its rule, whom the round makes stronger, and who earns more in the
// event. Each tab is filled when it is first seen. LimitedPvpStageInfoBonuses.cpp has the second one.
class LimitedPvpStageInfoDialog : public Page, public CardSortFilter::IListener {
 public:
  enum class Tab : int32_t { StageInfo, ElementTagBonus, CharaBonus };

  // For an element or a skill tag. Those that are ticked count, or all while none is.
  struct ElementTagBonusInfo {
    proto::BattleRegulationLimitedRuleInfo ruleInfo;
    bool isFilter = false;
  };

  std::vector<engine::Ref<engine::SceneObject>> go_TabControls; // by Tab
  engine::Ref<SwitcherGroup> swt_Tab;

  engine::Ref<engine::Text> txt_MapName;
  engine::Ref<DynamicList> lst_OrderList; // what may be asked of the player there
  engine::Ref<engine::Text> txt_OrderEmptyLabel;
  engine::Ref<engine::Text> txt_Regulation;

  engine::Ref<DynamicList> lst_ElementTagBonusFilterList;
  engine::Ref<DynamicElements> lst_ElementTagBonusCharacterList;
  engine::Ref<engine::Text> txt_ParamType; // what the cards show
  engine::Ref<ImageEx> img_ParamType;
  int32_t xIdxMax = 5; // cards in a row
  float spaceX = 4, spaceY = 10;

  engine::Ref<CardSortFilterTab> cmp_CharacterBonusSortFilter;
  engine::Ref<DynamicList> lst_CharacterBonusList;

  const std::vector<ElementTagBonusInfo>& elementTagBonusList() const { return bonuses_; }
  CardSortType elementTagBonusParamType() const;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;
  void OnUpdateCardListSortFilter() override;

  COMPONENT_CLASS(LimitedPvpStageInfoDialog, Page)

 private:
  // Cards of one kind: the player's own battle and assist cards, then those that they could still get.
  struct CardInfo {
    std::shared_ptr<CardList> cardList;
    std::vector<int32_t> filterCardIdxList; // which of them the round makes stronger
  };

  void UpdateDisplay();
  void UpdateStageInfo();
  void ShowRegulation();
  void UpdateCharaBonus();

  void SetupCards();
  void UpdateElementTagBonus();
  void ShowParamType();
  void UpdateCardElements();
  bool IsStronger(const ICardInfo& card) const;
  void CreateCardElements();

  void SwitchTab(PageEvent& ev);
  void ToggleCheck(PageEvent& ev);
  void ResetFilter();
  void ChangeParam();
  void OpenCard(PageEvent& ev);
  void OpenBonusCard(PageEvent& ev);
  void SortSwitch();

  std::array<bool, 3> isLoaded_{}; // by Tab
  std::vector<ElementTagBonusInfo> bonuses_;
  int32_t paramTypeIndex_ = 0;
  std::array<CardInfo, 4> cards_;
  std::shared_ptr<CardList> bonusCards_; // null when the event has none
};
