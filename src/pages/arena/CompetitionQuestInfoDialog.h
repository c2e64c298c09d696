#pragma once

#include "ui/navigation/Page.h"

class CompetitionCEOInfo;
class CompetitionConditionList;
class CompetitionQuestAreaInfo;
class CompetitionQuestEnemyInfo;
class CompetitionQuestPointInfo;
class CompetitionSelctConditionInfo;

// Where the player of a competition chooses conditions, before they choose their team, or from there. The server gets
// them when they go on.
class CompetitionQuestInfoDialog : public Page {
 public:
  enum class TabInfoType : int32_t { QuestInfo, TermsDetail };

  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<engine::SceneObject> go_QuestInfo;
  engine::Ref<engine::SceneObject> go_TermsDetail;
  engine::Ref<CompetitionQuestPointInfo> cmp_CompetitionQuestPointInfo;
  engine::Ref<CompetitionQuestAreaInfo> cmp_CompetitionQuestAreaInfo;
  engine::Ref<CompetitionQuestEnemyInfo> cmp_CompetitionQuestEnemyInfo;
  engine::Ref<CompetitionConditionList> cmp_CompetitionConditionList;
  engine::Ref<CompetitionCEOInfo> cmp_CompetitionCEOInfo;
  engine::Ref<CompetitionSelctConditionInfo> cmp_CompetitionSelctConditionInfo;
  engine::Ref<ButtonEx> btn_DisableResetCond;
  engine::Ref<engine::SceneObject> go_DisableResetCond;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CompetitionQuestInfoDialog, Page)

 private:
  void ShowTab(TabInfoType tab);
  void ShowChoice();

  void ChangeTab(PageEvent& ev);
  void Select(PageEvent& ev);
  void Reset();
  void Decide();
  bool ToMission(PageEvent& ev);
  void OpenEnemy(PageEvent& ev);
  void GoOn();

  bool isOfTeam_ = false; // it lies above the page of teams
};
