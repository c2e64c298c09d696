/*
 * Declares the page that closes a season; one set of widgets serves both of its steps, and Show
 * switches between them.
 */
#pragma once

#include "ui/navigation/Page.h"

// A season is over: how it ended for the player, then the next one.
class ArenaSeasonResult : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_ResultTitle;
  engine::Ref<engine::Text> txt_BestRank;
  engine::Ref<engine::SceneObject> go_BestRank;
  engine::Ref<engine::Text> txt_FinishRank;
  engine::Ref<engine::SceneObject> go_FinishRank;
  engine::Ref<engine::Text> txt_NextSchedule;
  engine::Ref<engine::SceneObject> go_NextSchedule;
  engine::Ref<engine::SceneObject> go_Tween;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaSeasonResult, Page)

 private:
  void Show(bool isNext);

  // The step on screen: once true, the next tap leaves.
  bool isNext_ = false;
  // A member, so that it outlives OnInitialize and lasts as long as the page.
  engine::Hold barsHidden_;
};
