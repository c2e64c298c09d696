#pragma once

#include "ui/navigation/Page.h"

class QuestMultiChallengeNum;

// Tells that stamina for co-op battles has come back, and leads to them; while a flood goes on, to its event.
class QuestMultiGaugeInfoDialog : public Page {
 public:
  engine::Ref<QuestMultiChallengeNum> questChallengeNum;
  engine::Ref<engine::SceneObject> go_CheckOn; // not again today
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_OK;
  engine::Ref<ButtonEx> btn_OK;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiGaugeInfoDialog, Page)

 private:
  bool GoThere(); // false when the flood is locked
};
