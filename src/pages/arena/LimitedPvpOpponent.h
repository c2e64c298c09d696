/*
 * Declares the page with the player's opponents of the day, built on LimitedPvpVisit, which it
 * shares its display hook with. Its widgets are filled in UpdateDisplay alone, so that a redraw
 * needs no other call.
 */
#pragma once

#include <vector>

#include "pages/arena/LimitedPvpVisit.h"

class LimitedPvpOpponentListItem;

// The others in the player's group of the cup, whom they can fight on this day.
class LimitedPvpOpponent : public LimitedPvpVisit {
 public:
  engine::Ref<engine::SceneObject> go_Opponent;
  // Their number limits how many opponents are shown; users beyond it get no row.
  std::vector<engine::Ref<LimitedPvpOpponentListItem>> limitedPvpOpponentListItems;
  engine::Ref<engine::SceneObject> go_EmptyOpponent;
  engine::Ref<engine::SceneObject> go_RankingButton;
  engine::Ref<engine::SceneObject> go_HistoryButton;
  engine::Ref<engine::SceneObject> go_RuleButton;
  engine::Ref<engine::SceneObject> go_ChallengeBase;
  engine::Ref<engine::Text> txt_ChallengeNum;
  engine::Ref<engine::Text> txt_ChallengeMaxNum;
  engine::Ref<engine::SceneObject> go_RankBase;
  engine::Ref<SplitAlphaImage> img_Class;
  engine::Ref<engine::Image> img_ClassBackgroundColor;
  engine::Ref<engine::Image> img_Rank;
  engine::Ref<engine::Text> txt_RankPoint;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpOpponent, LimitedPvpVisit)

 protected:
  void UpdateDisplay() override;

 private:
  // True ends the event here; false lets it go on with the data that the method has put into it.
  bool ToDeckSelect(PageEvent& ev);
  void TellNoChallenge();
  bool ToPlayerDetail(PageEvent& ev);

  // Kept as a member so that a later start of the page can tell whether the wait is still running.
  engine::TaskHandle awaiting_; // the battle that the server plays
};
