#pragma once

#include <string>

#include "pages/quests/StarRewards.h"

class QuestAcquiredSter;

// The rewards for the stars of a chapter, of its usual and its hard stages. Opened with the book.
class QuestProgressRewardPopup : public Page {
 public:
  engine::Ref<engine::Text> txt_SubTitle; // the chapter
  engine::Ref<QuestAcquiredSter> cmp_AcquiredSter;
  engine::Ref<QuestAcquiredSter> cmp_AcquiredSter_Hard;
  engine::Ref<ButtonEx> btn_GetAllButton;
  engine::Ref<engine::SceneObject> go_GetAllDisable;
  std::string charaGetEffectName = "ef_ui_00000_001_001_14";

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestProgressRewardPopup, Page)

 private:
  void UpdateDisplay();

  int32_t bookId_ = 0;
  StarRewards rewards_{*this};
};
