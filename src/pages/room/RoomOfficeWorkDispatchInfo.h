#pragma once

#include <vector>

#include "game/room/OfficeWorkManager.h"
#include "pages/room/OfficeOrderParts.h"

class ButtonEx;
class OfficeWorkSystemLog;

// A slot at work: who is there, how long it still takes, and what has happened so far.
class RoomOfficeWorkDispatchInfo : public engine::Component {
 public:
  OfficeOrderSummary summary;
  engine::Ref<engine::Text> txt_Money;
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<engine::Text> txt_Cp;
  engine::Ref<DynamicList> lst_RewardItemList;
  int32_t listFixedNum = 2;
  OfficeSuccessRate rate;
  std::vector<EditCharaIcon> editCharaIcons;
  engine::Ref<engine::SceneObject> go_LimitTime;
  engine::Ref<engine::Text> txt_LimitTime;
  engine::Ref<engine::Text> txt_LogTitle;
  engine::Ref<OfficeWorkSystemLog> cmp_OfficeWorkSystemLog;
  engine::Ref<ButtonEx> btn_CancelButton;
  engine::Ref<engine::SceneObject> go_DisableCancelButton;

  // Without its log, whose refusal is told to `onWarning`, the rest is seen all the same.
  void SetUp(int32_t slot, const proto::OfficeWorkWorkerInfo& work, const Refused& onWarning);
  void UpdateLimitTime(); // each frame
  void DrawSystemLogBottom();

  COMPONENT_CLASS(RoomOfficeWorkDispatchInfo, Component)

 private:
  int64_t limitEndTime_ = 0;
  int32_t slot_ = -1; // whose log was asked for last
  int32_t startTime_ = 0;
};
