#pragma once

#include <cstdint>
#include <memory>

#include "game/items/RuneManager.h"
#include "ui/WidgetClasses.h"

class RuneSetEffect;

// A panel that tells what one rune does, for any page's text. It says so while it shows none.
class RuneDetailPopup : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_DetailTop;
  engine::Ref<engine::SceneObject> go_NoneMessage;
  engine::Ref<engine::Text> txt_RuneName;
  engine::Ref<engine::Text> txt_ParamLabel;
  engine::Ref<engine::Text> txt_ParamNum;
  engine::Ref<engine::SceneObject> go_SubParam_01;
  engine::Ref<SplitAlphaImage> img_SubParamIcon_01;
  engine::Ref<engine::Text> txt_SubParamLabel_01;
  engine::Ref<engine::Text> txt_SubParamNum_01;
  engine::Ref<engine::SceneObject> go_SubParam_02;
  engine::Ref<SplitAlphaImage> img_SubParamIcon_02;
  engine::Ref<engine::Text> txt_SubParamLabel_02;
  engine::Ref<engine::Text> txt_SubParamNum_02;
  engine::Ref<engine::SceneObject> go_SubParam_03;
  engine::Ref<SplitAlphaImage> img_SubParamIcon_03;
  engine::Ref<engine::Text> txt_SubParamLabel_03;
  engine::Ref<engine::Text> txt_SubParamNum_03;
  engine::Ref<RuneSetEffect> cmp_RuneSetEffect;
  engine::Ref<engine::SceneObject> go_EquipBtn;

  // For whose place on which card it is being chosen.
  int64_t battleCardUniqId = 0;
  int32_t selectIndex = 0;
  bool isEquipInfo = true;

  void SetRune(int64_t uniqId) { SetRune(RuneManager::instance()->GetRune(uniqId)); }
  void SetRune(std::shared_ptr<const RuneData> rune); // null for none
  void UpdateRuneInfo();                              // after the rune has changed
  void SetEmpty();
  void SetSubParameter(int32_t row, int32_t subId); // the rows count from 1
  void SetEquipBattleCard(int64_t cardUniqId, int32_t slot);

  COMPONENT_CLASS(RuneDetailPopup, Component)

 private:
  std::shared_ptr<const RuneData> rune_;
};
