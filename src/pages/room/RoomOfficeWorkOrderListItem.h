#pragma once

#include <vector>

#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "pages/room/OfficeOrderParts.h"
#include "ui/lists/FilledList.h"

class CharaIcon;
class Page;

// A row of office work: a slot with those who work there, one that is free or locked, or an order on offer. What slots
// at work and orders share lies in go_Base.
class RoomOfficeWorkOrderListItem : public FilledListItem {
 public:
  enum class DrawType { None, Empty, Lock, Dispatched, DispatcheEnd, OrderList };
  enum class UnlockType { None, OfficeWorkAdd, QuorinPass }; // why a slot is open for the first time

  OfficeOrderSummary summary;
  engine::Ref<engine::Text> txt_PostEndTime;
  engine::Ref<engine::SceneObject> go_PostEndTime;
  engine::Ref<engine::SceneObject> go_PostEndTimeLabel;
  engine::Ref<engine::Text> txt_PostEndTimeLabel;
  engine::Ref<ButtonEx> btn_Order;
  engine::Ref<engine::SceneObject> go_CharaBase;
  std::vector<engine::Ref<CharaIcon>> setCharaIcons; // who works
  engine::Ref<engine::Text> txt_Message;             // what happened last
  engine::Ref<engine::SceneObject> go_FinishOrder;
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<engine::SceneObject> go_EmptyFrame;
  engine::Ref<engine::SceneObject> go_LockFrame;
  engine::Ref<engine::Text> txt_LockFrame;
  engine::Ref<engine::SceneObject> go_MaintenanceLock;
  engine::Ref<ButtonEx> btn_LockButton;
  engine::Ref<TweenGroup> twn_UnlockTween;
  engine::Ref<TweenGroup> twn_MessageScrollAnim; // away to the left, out, and in again
  float moveTweenPosX = 15;                      // for each letter
  float durationTween = 15;
  float delayTween = 2;
  engine::Ref<engine::SceneObject> go_DispatchedBase;
  engine::Ref<engine::SceneObject> go_Time;
  engine::Ref<engine::SceneObject> go_NewOrder;
  engine::Ref<DynamicList> lst_RewardItemList;
  engine::Ref<engine::SceneObject> go_NoSelectFrame;
  engine::Ref<engine::Text> txt_NoSelectFrame;
  engine::Ref<engine::SceneObject> go_OrderBase;
  int32_t listFixedNum = 2;
  engine::Ref<engine::SceneObject> go_Rare;
  engine::Ref<engine::SceneObject> go_Event;

  void SetUp(int32_t index, const proto::OfficeWorkWorkerSlotInfo& slot);
  void SetUp(int32_t index, const proto::OfficeWorkOrderInfo& order);

  // Each frame: counts down, and changes with what ends. False once nothing is left to wait for.
  bool UpdateLimitTime();
  // A slot that has just opened says so, once on each device. Nothing can be done meanwhile.
  void PlaySlotReleaseEffect(Page& page);

  void OnObjectDisabled() override { busy_.GiveBack(); } // it says so when the player is back

  COMPONENT_CLASS(RoomOfficeWorkOrderListItem, FilledListItem)

 private:
  static UnlockType GetUnlockEffectType(int32_t index, const proto::OfficeWorkWorkerSlotInfo& slot);
  void SetOrderType(DrawType type);
  void SetTouch(std::string_view event);
  void ShowWork(const proto::OfficeWorkWorkerInfo& work);
  void ShowKind(const cache::OfficeWorkOrderBaseCache& order);
  void ShowMessage(const proto::OfficeWorkWorkerInfo& work);
  void ShowCountdown(const engine::TimeSpan& left);
  engine::Task<> ScrollMessage();
  void OnReleased();

  DrawType orderType_ = DrawType::None;
  UnlockType unlockType_ = UnlockType::None;
  int64_t limitEndTime_ = 0;
  int64_t expiredTime_ = -1; // when the slot closes
  engine::Hold busy_;        // while it says that it is open
  engine::TaskHandle scrolling_;
  float initTextPos_ = 0;
  bool isTextPosKnown_ = false;
};
