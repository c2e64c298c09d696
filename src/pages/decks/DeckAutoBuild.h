#pragma once

#include <vector>

#include "game/decks/DeckAutoBuildCard.h"
#include "ui/navigation/Page.h"

// The game fills the deck, after the player's wishes.
class DeckAutoBuild : public Page {
 public:
  // What is filled; all of it while nothing is on.
  engine::Ref<Switcher> swt_battleDeckBuild;
  engine::Ref<Switcher> swt_assitsDeckBuild;
  engine::Ref<Switcher> swt_runeDeckBuild;
  engine::Ref<SwitcherGroup> swt_priorityStatus;
  std::vector<engine::Ref<Switcher>> cmp_elementItems; // in the order of the elements; any while none is on
  engine::Ref<Switcher> cmp_pairBonus;
  engine::Ref<Switcher> cmp_runeSetEffect;
  engine::Ref<ButtonEx> btn_Ok;
  engine::Ref<engine::SceneObject> go_OkDisable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckAutoBuild, Page)

 private:
  void SwitchKind(PageEvent& ev);
  void SwitchElement(PageEvent& ev);
  void SwitchBonus(PageEvent& ev);
  void SetPriority(PageEvent& ev);
  void SetDefault();
  void SetNothing(PageEvent& ev);
  bool SelectTargets(PageEvent& ev);
  void BuildAll();

  void SetSwitches(bool isBonus);
  void ReadWishes();
  void CheckSetSlotBattleCards(); // whether there is somebody to build on
  void Build();

  DeckBuildWishes wishes_;
  // After "Remove", until one is touched again
  bool isNoKind_ = false;
  bool isNoElement_ = false;
};
