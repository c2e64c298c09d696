#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/items/RuneManager.h"
#include "pages/items/RuneView.h"
#include "shared/dialogs/CountStepper.h"
#include "ui/lists/FilledList.h"

class RuneMaterialIcon;

// The results of refining that wait for the player's decision, as the server keeps them for a rune.
namespace RefineLots {

using Lots = std::vector<std::vector<int32_t>>; // the sub effects of each
Lots Of(int64_t runeUniqId);                    // empty when none wait

} // namespace RefineLots

// The three steps of refining, each with a panel of its own. All show the rune.
class RuneRefineBase : public engine::Component {
 public:
  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<engine::Text> txt_RuneName;
  engine::Ref<engine::Text> txt_RuneLevel;
  engine::Ref<engine::Text> txt_EffectParamType;
  engine::Ref<engine::Text> txt_RunePower;
  RuneView::Texts txt_SubEffectName;
  RuneView::Icons img_SubEffectIcon;

  void InitRuneData(const RuneData& rune);

  COMPONENT_CLASS(RuneRefineBase, Component)
};

// How often it is refined.
class RuneRefineExecute : public RuneRefineBase {
 public:
  static constexpr int32_t MostAtOnce = 5;

  engine::Ref<engine::Text> txt_RefineNum;
  engine::Ref<RuneMaterialIcon> cmp_Material;
  engine::Ref<ButtonEx> btn_Reset;
  engine::Ref<ButtonEx> btn_Minus;
  engine::Ref<engine::SceneObject> go_MinusDisable;
  engine::Ref<ButtonEx> btn_Plus;
  engine::Ref<engine::SceneObject> go_PlusDisable;
  engine::Ref<ButtonEx> btn_Max;
  engine::Ref<engine::SceneObject> go_MaxDisable;

  void InitRefineData(const RuneData& rune);
  CountStepper count;
  int32_t itemId() const { return itemId_; }
  int32_t need() const { return need_; } // for one time

  COMPONENT_CLASS(RuneRefineExecute, RuneRefineBase)

 private:
  void UpdateUI();

  int32_t itemId_ = 0;
  int32_t need_ = 0;
};

// Which of the results the player wants.
class RuneRefineChoose : public RuneRefineBase {
 public:
  engine::Ref<DynamicList> lst_SubLotList;

  void InitSubLotData(const RuneData& rune);
  void SelectSubLot(int32_t index);
  int32_t GetChooseSubLotIndex() const { return selected_; }

  COMPONENT_CLASS(RuneRefineChoose, RuneRefineBase)

 private:
  RefineLots::Lots lots_;
  int32_t selected_ = 0;
};

class RuneSubLotListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::SceneObject> go_Select;
  engine::Ref<engine::Text> txt_RefineLotNumber;
  RuneView::Texts txt_ResultSubEffectText;
  RuneView::Icons img_ResultSubEffectIcon;

  COMPONENT_CLASS(RuneSubLotListItem, FilledListItem)
};

// What the rune does now, and what it will do.
class RuneRefineResult : public engine::Component {
 public:
  struct SetEffectObject {
    engine::Ref<RuneIcon> cmp_RuneIcon;
    engine::Ref<engine::Text> txt_RuneName;
    RuneView::Texts txt_SubEffectName;
    RuneView::Icons img_SubEffectIcon;

    void Show(const RuneData& rune, const std::vector<int32_t>& subids) const;
    DESCRIBED_IN_SOURCE(SetEffectObject)
  };

  std::vector<SetEffectObject> setEffects; // now, then
  engine::Ref<engine::Text> txt_announce;

  void InitSubLotData(const RuneData& rune, int32_t lot); // -1 for none

  COMPONENT_CLASS(RuneRefineResult, Component)
};
