#pragma once

#include <string>

#include "shared/dialogs/CountStepper.h"
#include "ui/navigation/Page.h"

// How often a co-op quest is to be played by itself, and whether it begins before the room is full. The team page opens
// it, and begins when it closes with yes.
class QuestMultAutoBattleSettingDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> ChallengeNum;
  engine::Ref<engine::Text> BeforeChallengeNum; // stamina
  engine::Ref<engine::Text> AfterChallengeNum;
  engine::Ref<ButtonEx> btn_Reset;
  engine::Ref<ButtonEx> btn_Minus;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<ButtonEx> btn_Max;
  engine::Ref<Switcher> CheckBox; // it begins before the room is full
  engine::Ref<engine::CanvasGroup> cmp_CheckBox;
  float alphaCheckBoxOff = 0.5f;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  static std::string CheckOneDigit(int32_t number); // with two digits at least

  COMPONENT_CLASS(QuestMultAutoBattleSettingDialog, Page)

 protected:
  virtual int32_t PlaysMax() const;
  virtual void UpdateDisplay();
  const CountStepper& count() const { return count_; }

 private:
  void Prepare();

  CountStepper count_;
};
