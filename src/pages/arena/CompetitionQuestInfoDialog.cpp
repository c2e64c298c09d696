/*
 * Shows a competition and lets the player choose conditions for it before going on to the team.
 * OnPretreat fills the panels and hands the stored choice to the condition list, which holds the
 * working copy from then on. Changes to it are followed by ShowChoice, which brings the points,
 * the summary and the reset button in line. Decide saves the choice if it has changed, and GoOn
 * records it as decided and leaves, back to the team page or on to it.
 */
#include "pages/arena/CompetitionQuestInfoDialog.h"

#include "game/missions/MissionManager.h"
#include "game/story/StoryManager.h"
#include "pages/arena/CompetitionConditionList.h"
#include "pages/arena/CompetitionQuestPanels.h"
#include "pages/arena/CompetitionQuestPointInfo.h"
#include "pages/arena/Competitions.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CompetitionQuestInfoDialog, swt_Tab, go_QuestInfo, go_TermsDetail, cmp_CompetitionQuestPointInfo,
                 cmp_CompetitionQuestAreaInfo, cmp_CompetitionQuestEnemyInfo, cmp_CompetitionConditionList,
                 cmp_CompetitionCEOInfo, cmp_CompetitionSelctConditionInfo, btn_DisableResetCond, go_DisableResetCond)

engine::Task<> CompetitionQuestInfoDialog::OnPretreat(PageEvent&) {
  // Whether the dialog lies above the team page. This decides where GoOn leads and whether
  // OnFinalize keeps an undecided choice.
  isOfTeam_ = PageManager::mainHistory().last() == "DeckQuestTop";
  const int32_t id = Competitions().selectCompetitionid;
  if (const proto::CompetitionInfo* competition = Competitions().GetEventCompetitionInfo(id)) {
    const proto::CompetitionDetailInfo& detail = competition->detail;
    Competitions().EntryBeforeSelectID(*competition);
    cmp_CompetitionQuestPointInfo->Initialize(*competition);
    // Has to come before ShowChoice, which reads the choice and its points from this list.
    cmp_CompetitionConditionList->CreateList(detail.cond_groupid, Competitions().GetSelectConditionList(id));
    cmp_CompetitionQuestAreaInfo->UpdatePlace(detail.place);
    cmp_CompetitionQuestEnemyInfo->UpdateEnemyList(detail.enemies);
    cmp_CompetitionCEOInfo->CreateList(detail.offer_detail);
    ShowTab(TabInfoType::TermsDetail);
    ShowChoice();
  }
  return {};
}

// What was only tried out is remembered for the next time. Above the team nothing changes without a decision.
engine::Task<> CompetitionQuestInfoDialog::OnFinalize(PageEvent&) {
  if (!isOfTeam_) {
    // The false marks a choice that nobody has confirmed; GoOn passes true.
    Competitions().DecisionSelectCondData(Competitions().selectCompetitionid,
                                          cmp_CompetitionConditionList->GetSelectConditionList(), false);
  }
  return {};
}

void CompetitionQuestInfoDialog::ShowTab(TabInfoType tab) {
  // The tab's value doubles as the index in the switcher, so the order of TabInfoType has to match
  // that of its buttons.
  swt_Tab->SetActiveSwitcherIndex(int(tab));
  Show(go_QuestInfo, tab == TabInfoType::QuestInfo);
  Show(go_TermsDetail, tab == TabInfoType::TermsDetail);
}

void CompetitionQuestInfoDialog::ShowChoice() {
  const auto& chosen = cmp_CompetitionConditionList->GetSelectConditionList();
  // The points of the choice are set before the total is updated, or the total would still count
  // the choice before.
  cmp_CompetitionQuestPointInfo->SetPoint(CompetitionQuestPointInfo::ScoreType::SelectPoint,
                                          cmp_CompetitionConditionList->totalBonusPoint());
  cmp_CompetitionQuestPointInfo->UpdateTotalScore();
  cmp_CompetitionSelctConditionInfo->CreateList(chosen);
  // These two are opposites: with nothing chosen the button can't be used and the object for its
  // disabled state shows.
  SetUsable(btn_DisableResetCond, !chosen.empty());
  Show(go_DisableResetCond, chosen.empty());
}

// What the player does

bool CompetitionQuestInfoDialog::OnEvent(PageEvent& ev) {
  using Dialog = CompetitionQuestInfoDialog;
  static const PageActions<Dialog> actions{
      {"ToChangeTab", &Dialog::ChangeTab}, {"SelectCond", &Dialog::Select},
      {"ResetCond", &Dialog::Reset},       {"ConditionDecision", &Dialog::Decide},
      {"ToMission", &Dialog::ToMission},   {"OpenEnemyDetail", &Dialog::OpenEnemy}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void CompetitionQuestInfoDialog::ChangeTab(PageEvent& ev) {
  // The id of the tab's button is the value of TabInfoType itself.
  ShowTab(TabInfoType(ev.id));
}

void CompetitionQuestInfoDialog::Select(PageEvent& ev) {
  // The id is the condition's key, which CompetitionConditionElement has written into the button.
  // Tapping a chosen one takes it back, so ShowChoice must follow in either case.
  cmp_CompetitionConditionList->SelectCond(ev.id);
  ShowChoice();
}

void CompetitionQuestInfoDialog::Reset() {
  cmp_CompetitionConditionList->ClearSelectCond();
  ShowChoice();
}

void CompetitionQuestInfoDialog::Decide() {
  if (!Competitions().CheckSchedule()) return;
  const auto& chosen = cmp_CompetitionConditionList->GetSelectConditionList();
  // Nothing is sent for a choice that is already the stored one: whoever opens the dialog and
  // confirms at once goes straight on.
  if (!Competitions().IsChangeSelectCondition(Competitions().selectCompetitionid, chosen)) {
    GoOn();
  } else {
    // GoOn is only the success callback. After a refusal the dialog stays open with the choice as
    // it was.
    Competitions().SaveConditions(chosen, {this, &CompetitionQuestInfoDialog::GoOn}, ShowRefusal());
  }
}

void CompetitionQuestInfoDialog::GoOn() {
  // Recorded before the page is left, while the condition list still holds the choice.
  Competitions().DecisionSelectCondData(Competitions().selectCompetitionid,
                                        cmp_CompetitionConditionList->GetSelectConditionList(), true);
  if (isOfTeam_) return PostEvent("[BACK]");
  // Taken out of the history, so that the way back from the team doesn't lead into this dialog.
  // Above the team page this isn't needed, as going back closes it.
  PageManager::mainHistory().Forget("CompetitionQuestInfoDialog");
  StoryManager::instance()->toPlay().OpenTeam();
}

// The way back leads here again.
bool CompetitionQuestInfoDialog::ToMission(PageEvent& ev) {
  // Outside training the id is replaced by one made of the event and its mission category. In
  // training the event keeps the id it came with.
  if (!Competitions().isTraining()) {
    const int32_t event = Competitions().selectEventTopid;
    const MissionManager& missions = *MissionManager::instance();
    ev.id = MissionManager::MakePageEventID(event, missions.GetToEventMissionCategory(event, {.checkExistence = true}));
  }
  PageBase* below = PageManager::instance()->mainContext->FindPage("CompetitionTop");
  // A note for CompetitionTop, the page beneath, that the missions were opened from here. If that
  // page isn't there, no note is left.
  if (below) below->Visit<ConditionsLeft>().isOpenCondSelectMissionList = true;
  // The note above takes care of the return, so the history must not hold the dialog as well.
  PageManager::mainHistory().Forget("CompetitionQuestInfoDialog");
  // Not finished here: false lets OnEvent pass the event, with its new id, on to Page::OnEvent.
  return false;
}

void CompetitionQuestInfoDialog::OpenEnemy(PageEvent& ev) {
  CommonEnemyDetail::OpenEnemyDetail(ev);
}
