#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/items/RuneDisassembly.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class RuneIcon;

// By which rarities runes are chosen to be taken apart: answers RuneDisassemblyGroups.
class RuneDisassemblyGroupSelectPopup : public Page {
 public:
  std::vector<engine::Ref<engine::SceneObject>> go_Enables; // N, R, SR, SSR
  engine::Ref<ButtonEx> btn_Ok;
  engine::Ref<engine::SceneObject> go_OkBtnDisable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneDisassemblyGroupSelectPopup, Page)

 private:
  void ShowGroups();

  RuneDisassemblyGroups groups_;
};

// The runes that the player has chosen to take apart, those among them that one may want to keep, and what comes back.
class RuneDisassemblyPopup : public Page {
 public:
  engine::Ref<DynamicList> lst_Disassembly;
  engine::Ref<DynamicList> lst_Reward;
  engine::Ref<engine::Text> txt_CautionText;
  engine::Ref<engine::SceneObject> go_StackOverWarning;
  engine::Ref<ButtonEx> btn_OkButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneDisassemblyPopup, Page)

 private:
  static uint32_t CautionsOf(const RuneData& rune); // a bit for each reason
  void ShowCautions();
  void ShowRewards();
  void AskForNothing();

  RuneInventoryManager::List runes_;
  std::shared_ptr<RuneDisassembly> disassembly_;
  bool isNothingAgreed_ = false;
};

class RuneDisassemblyListItem : public FilledListItem {
 public:
  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<engine::SceneObject> go_Caution;

  COMPONENT_CLASS(RuneDisassemblyListItem, FilledListItem)
};
