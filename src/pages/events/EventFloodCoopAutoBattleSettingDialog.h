#pragma once

#include <vector>

#include "shared/quests/QuestMultAutoBattleSettingDialog.h"

// The same for quests of the flood, which take tickets.
class EventFloodCoopAutoBattleSettingDialog : public QuestMultAutoBattleSettingDialog {
 public:
  struct ChallengeNumChangeButton {
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::SceneObject> desable; // covers it
    DESCRIBED_IN_SOURCE(ChallengeNumChangeButton)
  };
  enum ChallengeNumChangeButtonType : size_t { Max, Reset, Plus, Minus };

  std::vector<ChallengeNumChangeButton> cmp_challengeNumChangeButtons; // by their types
  engine::Ref<ImageEx> img_TicketIcon;
  engine::Ref<engine::Text> BeforeTicketNum;
  engine::Ref<engine::Text> AfterTicketNum;
  engine::Ref<engine::SceneObject> go_RewardBoost; // stamina, which gives more

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopAutoBattleSettingDialog, QuestMultAutoBattleSettingDialog)

 protected:
  int32_t PlaysMax() const override;
  void UpdateDisplay() override;
};
