/*
 * Declares the popup that raises a rune's level. The rune and the counter are its only state of
 * its own: the price, the new level and the power are worked out from them whenever the counter
 * moves, so nothing else has to be kept in step.
 */
#pragma once

#include <memory>
#include <vector>

#include "data/tables/RuneCosts.h"
#include "game/items/RuneManager.h"
#include "shared/dialogs/CountStepper.h"
#include "ui/navigation/Page.h"

class RuneIcon;
class RuneMaterialIcon;

// Raises a rune by as many levels as the player wants and can pay. It is opened with the ChosenRune.
class RuneReinforcePopup : public Page {
 public:
  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<engine::Text> txt_RuneName;
  engine::Ref<engine::Text> txt_ParamName;
  engine::Ref<engine::Text> txt_BeforeLevel;
  engine::Ref<engine::Text> txt_AfterLevel;
  engine::Ref<engine::Text> txt_LevelUpNum;
  engine::Ref<engine::Text> txt_BeforePower;
  engine::Ref<engine::Text> txt_AfterPower;
  // Filled from the front, one for each material of the price; those left over are hidden.
  std::vector<engine::Ref<RuneMaterialIcon>> cmp_Materials;
  engine::Ref<ButtonEx> btn_Reset;
  engine::Ref<ButtonEx> btn_Minus;
  engine::Ref<engine::SceneObject> go_MinusDisable;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<engine::SceneObject> go_PlusDisable;
  engine::Ref<ButtonEx> btn_Max;
  engine::Ref<engine::SceneObject> go_MaxDisable;
  engine::Ref<ButtonEx> btn_LevelUp;
  engine::Ref<engine::SceneObject> go_LevelUpDisable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneReinforcePopup, Page)

 private:
  // Empty without a rune or while the server's constants are missing.
  std::optional<RuneCosts::Items> CostOf(int32_t levels) const;
  bool IsCanLevelUp(int32_t levels) const;
  int32_t HighestCount() const;
  void ShowRune();
  void UpdateUI();
  void LevelUp();

  // May be null, so test it before use.
  std::shared_ptr<RuneData> rune_;
  CountStepper count_;
};
