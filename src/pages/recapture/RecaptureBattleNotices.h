#pragma once

#include <string>
#include <vector>

#include "engine/ui/RectTransform.h"
#include "shared/dialogs/CommonDialog.h"
#include "ui/navigation/Page.h"

class RecaptureBattleRateGauge;

// What the map of the recapture battle tells when the player comes.

// The guild has a higher rank,
class RecaptureBattleRateNotice : public CommonDialog {
 public:
  engine::Ref<RecaptureBattleRateGauge> Gauge;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleRateNotice, CommonDialog)
};

// or the highest one.
class RecaptureBattleRateMaxNotice : public CommonDialog {
 public:
  std::string FX_NAME = "ef_ui_02000_001_003_01";
  std::string SE_NAME = "se_60400001";
  engine::Ref<RecaptureBattleRateGauge> Gauge;
  engine::Ref<engine::RectTransform> rt_EFAnchor;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;

  COMPONENT_CLASS(RecaptureBattleRateMaxNotice, CommonDialog)
};

// So its machine has better drinks.
class RecaptureBattleDrinkNotice : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_PrevRank;
  engine::Ref<engine::Text> txt_Rank;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleDrinkNotice, CommonDialog)
};

// A last boss has fallen. This takes its place off the manager's list.
class RecaptureBattleOpenDifficultyNotice : public Page {
 public:
  std::vector<engine::Ref<engine::SceneObject>> go_RewardIcons; // for the evening, and for all that follows
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_RewardMessage;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleOpenDifficultyNotice, Page)
};

// All teams rest: it says until when.
class RecaptureBattleTeamNotice : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleTeamNotice, Page)
};
