#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "game/room/DispatchOrder.h"
#include "pages/room/RoomOfficeWorkTopInfo.h"
#include "records/enums/OfficeWork.h"

class ICardInfo;
class SwitcherGroup;

// Panels by which cards can be sent to work without orders: what slots do, for what and how long, and who. They show
// what they are given, and send events; whoever places them in a page carries these out.

class RoomDispatchBase : public engine::Component {
 public:
  bool is_Open() const { return isOpen_; }
  virtual void Initialize() {}
  virtual void Open();
  virtual void Close();

  COMPONENT(RoomDispatchBase, Component)

 private:
  bool isOpen_ = false;
};

// A slot.
class RoomDispatchOrder : public engine::Component {
 public:
  // The story that opens it.
  struct UnLockStoryInfo {
    int32_t categoryId = 0, largeId = 0, middleId = 0, smallId = 0;
    bool isHard = false;
    DESCRIBE(UnLockStoryInfo, categoryId, largeId, middleId, smallId, isHard)
  };

  engine::Ref<engine::SceneObject> go_OrderInfo;
  engine::Ref<engine::Text> txt_OrderTitleName;
  std::vector<engine::Ref<engine::SceneObject>> go_Icons; // by the kind of work
  engine::Ref<engine::SceneObject> go_Timer;
  engine::Ref<engine::Text> txt_Timer;
  engine::Ref<engine::SceneObject> go_Complete;
  engine::Ref<engine::SceneObject> go_Info;
  engine::Ref<engine::Text> txt_Info;
  engine::Ref<engine::SceneObject> go_Lock;
  engine::Ref<ButtonEx> btn_Order;
  engine::Ref<engine::Text> txt_LockMessage;
  UnLockStoryInfo cmp_UnLockInfo;
  engine::Ref<TweenGroup> twn_UnlockTween;
  engine::Ref<engine::SceneObject> go_Badge;

  void WaitOrder(OfficeWorkType type, bool isInfo);
  void Dispatch(OfficeWorkType type);
  void Complete(OfficeWorkType type);
  void Lock(int32_t slotIndex);
  void UpdateTimer(const engine::TimeSpan& time); // hours of a day, without its days
  void DoUnlockEffect(const engine::Callback<void()>& callback);

  COMPONENT_CLASS(RoomDispatchOrder, Component)

 private:
  void ShowState(const std::string& title, OfficeWorkType icon, std::string_view event);
  void SelectIcon(OfficeWorkType type);

  OfficeWorkType iconType_ = OfficeWorkType::None;
};

class RoomDispatchOrderRecieve : public RoomDispatchBase {
 public:
  using OrderType = DispatchOrderType;

  std::vector<engine::Ref<RoomDispatchOrder>> cmp_Orders;
  engine::Ref<engine::SceneObject> startMultiDispatchDesable;
  engine::Ref<engine::SceneObject> multiReceiveRewardDesable;
  engine::Ref<ButtonEx> btn_multiReceiveReward;
  engine::Ref<engine::SceneObject> go_Badge;

  void SetOrderType(int32_t slot, OrderType order, OfficeWorkType work, bool isInfo);
  RoomDispatchOrder* Slot(int32_t index) const; // null where there is none
  void SetStartMultiDispatchDesable(bool isDisabled);
  void SetMultiReceiveRewardDesable(bool isDisabled);

  COMPONENT_CLASS(RoomDispatchOrderRecieve, RoomDispatchBase)
};

// For what, and how long.
class RoomDispatchSetting : public RoomDispatchBase {
 public:
  enum class SettingDispatchType { Security, Search, Slay };

  std::vector<engine::Ref<Switcher>> swt_DispatchTypes;
  std::vector<engine::Ref<Switcher>> swt_TimeTypes;
  std::vector<int32_t> numHours; // by the number of the time

  SettingDispatchType selectExpeditionType() const { return type_; }
  int32_t selectTimeTypeIdx() const { return time_; }
  int32_t GetIndexForHour(int32_t index) const;

  void Initialize() override;
  void SelectExpeditionType(SettingDispatchType type);
  void SelectTimeType(int32_t index);
  using RoomDispatchBase::Open;
  void Open(OfficeWorkType work, int32_t hours);

  COMPONENT_CLASS(RoomDispatchSetting, RoomDispatchBase)

 private:
  static void Choose(const std::vector<engine::Ref<Switcher>>& switchers, int32_t before, int32_t now);

  SettingDispatchType type_ = SettingDispatchType::Search;
  int32_t time_ = 0;
};

// Who goes.
class RoomDispatchDeck : public RoomDispatchBase {
 public:
  using DispatchState = RoomOfficeWorkTopInfo::DispatchState;
  using Card = std::shared_ptr<ICardInfo>;
  struct AssistCardIcon {
    engine::Ref<CharaIcon> charaIcon;
    engine::Ref<engine::SceneObject> selectFrame;
    engine::Ref<ButtonEx> button;
    DESCRIBED_IN_SOURCE(AssistCardIcon)
  };

  std::vector<AssistCardIcon> cmp_AssistCardIcons;
  engine::Ref<ButtonEx> btn_Close;
  engine::Ref<engine::SceneObject> go_btn_DispatchDesable;
  engine::Ref<ButtonEx> btn_Dispatch;
  engine::Ref<engine::Text> txt_Dispatch;
  engine::Ref<engine::Text> txt_Cancel;
  engine::Ref<ButtonEx> btn_Open; // beside the panel, where a page has one

  int32_t setCardSlotCount() const;
  using RoomDispatchBase::Initialize;
  void Initialize(const std::vector<Card>& cards);
  void SetState(DispatchState state);
  void Close() override; // from the choice of cards only back to the order
  void SetSelectFrame(int32_t slot);
  int32_t SetCard(const Card& card); // into the selected place; answers the next empty one, -1 for none
  void SetCards(const std::vector<Card>& cards);

  COMPONENT_CLASS(RoomDispatchDeck, RoomDispatchBase)

 private:
  void ShowCard(size_t slot, const Card& card);
  void CheckDispatch();

  DispatchState state_ = DispatchState::SlotList;
  int32_t selectSlotIndex_ = -1;
  std::vector<bool> isSetCards_;
};
