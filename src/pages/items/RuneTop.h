#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/items/RuneInventoryManager.h"
#include "pages/items/RuneView.h"
#include "ui/navigation/Page.h"

class CardSortFilterTab;
class RuneSetEffect;
class RuneSetEffectScrollbarListener;
struct RuneDisassembly;

// All runes of the player, and what the chosen one does. From here they are raised, refined, locked, and taken apart:
// then each touch adds a rune to those that go.
class RuneTop : public Page {
 public:
  static constexpr int32_t MostSelected = 100;

  engine::Ref<DynamicList> lst_RuneList;
  engine::Ref<engine::SceneObject> go_RuneListEmpty;
  engine::Ref<engine::SceneObject> go_HasNone;  // in it: why
  engine::Ref<engine::SceneObject> go_NoneFits; // the filter
  engine::Ref<engine::Text> txt_RuneTotalNum;
  engine::Ref<engine::Text> txt_RuneTotalMaxNum;
  engine::Ref<ButtonEx> btn_RuneStorageExtend;
  engine::Ref<CardSortFilterTab> cmp_RuneSort;
  engine::Ref<engine::SceneObject> go_FilterCnt;
  engine::Ref<engine::Text> txt_FilterCnt;

  // The chosen one
  engine::Ref<engine::SceneObject> go_RuneDetailEmpty;
  engine::Ref<engine::SceneObject> go_Lines;
  engine::Ref<engine::SceneObject> go_RuneIcon;
  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<engine::Text> txt_RuneName;
  engine::Ref<engine::Text> txt_RuneLevel;
  engine::Ref<engine::Text> txt_RuneMaxLevel;
  engine::Ref<engine::Text> txt_MainEffectName;
  engine::Ref<engine::Text> txt_MainEffectParam;
  RuneView::Texts txt_SubEffectName;
  RuneView::Icons img_SubEffectIcon;
  engine::Ref<engine::SceneObject> go_NothingSetEffectMsg;
  engine::Ref<RuneSetEffect> cmp_RuneSetEffect;
  engine::Ref<ScrollRectEx> lst_SetEffectList;
  engine::Ref<RuneSetEffectScrollbarListener> go_SetEffectListScrollBar;
  engine::Ref<engine::SceneObject> go_RuneLock;
  std::vector<engine::Ref<engine::SceneObject>> go_RuneLockIcon; // open, locked
  engine::Ref<ButtonEx> btn_SubEffectList;
  engine::Ref<ButtonEx> btn_RuneReinforce;
  engine::Ref<engine::SceneObject> go_RuneReinforceDisable;
  engine::Ref<ButtonEx> btn_RuneRefine;
  engine::Ref<engine::SceneObject> go_RuneRefineDisable;

  // Taking apart
  engine::Ref<ButtonEx> btn_ToDisassembly;
  engine::Ref<engine::SceneObject> go_NotDisassemblyMode;
  engine::Ref<engine::SceneObject> go_DisassemblyMode;
  engine::Ref<engine::SceneObject> go_DisassemblyFilter;
  engine::Ref<engine::Text> txt_DisassemblyCount;
  engine::Ref<ButtonEx> btn_Disassembly;
  engine::Ref<engine::SceneObject> go_BtnDisassemblyDisable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneTop, Page)

 private:
  using Inventory = RuneInventoryManager;

  void ShowList();
  void ShowSortFilter();
  void UpdateTotalRuneNum();
  // The same rune as before, in its new place; those that are to be taken apart stay chosen, unless they were locked.
  void Refresh();
  void ShowSorted();
  void ShowChosen(); // for being taken apart

  void SelectRune(int32_t index);
  bool AddToDisassembly(int32_t index);
  void ShowRune(const RuneInventoryData* rune);
  void SwitchDisassemblyMode(bool isOn);
  void ShowDisassemblyCount();

  void Select(PageEvent& ev);
  void Lock();
  bool ToRune(PageEvent& ev);
  bool ToSubEffectList(PageEvent& ev);
  bool ToSortFilter(PageEvent& ev);
  void ReverseOrder();
  bool ToStorageExtend(PageEvent& ev);
  void ToDisassemblyMode();
  bool CancelDisassembly(PageEvent& ev);
  void ResetDisassembly();
  bool OpenDetail(PageEvent& ev);
  bool GoBack(PageEvent& ev);

  void SelectGroups(uint32_t rarities);
  void Disassemble();

  bool isDisassembly_ = false;
  int64_t touchedLast_ = 0;                 // selected again when nothing is taken apart after all
  std::shared_ptr<RuneDisassembly> agreed_; // what the player wants taken apart
  Inventory::SettingsTab sortFilterTab_ = Inventory::SettingsTab::Filter;
};
