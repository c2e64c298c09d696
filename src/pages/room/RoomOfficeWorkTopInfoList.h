#pragma once

#include <vector>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "records/data/OfficeWork.h"
#include "ui/WidgetClasses.h"

class Page;

// The two lists of office work, one at a time: the slots, and the orders that one of them can take.
class RoomOfficeWorkTopInfoList : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_SlotList;
  engine::Ref<DynamicList> lst_SlotList;
  engine::Ref<ButtonEx> btn_RecvAll;
  engine::Ref<engine::SceneObject> go_DisableRecvAll;
  engine::Ref<engine::SceneObject> go_OrderList;
  engine::Ref<DynamicList> lst_OrderList;
  engine::Ref<engine::SceneObject> go_DisableResetOrder;

  void ShowSlots(Page& page, bool isAtOnce);
  void ShowOrders(Page& page, bool isResetScroll);
  void HideOrders();
  void UpdateSlotList();
  // Behind the orders on offer come those at which somebody works.
  void UpdateOrderList(bool isResetScroll);

  // Each frame, for the list that is seen.
  void UpdateOrderListElement(Page& page);
  void UpdateOfficeWorkOrderListElement();

  COMPONENT_CLASS(RoomOfficeWorkTopInfoList, Component)

 private:
  // What follows runs at once where nothing can play.
  static void PlayFadoTween(Page& page, const engine::Ref<engine::SceneObject>& list, bool isFadeIn, bool isImmediate,
                            const engine::Callback<void()>& then);
  template <class Data>
  void Fill(const engine::Ref<DynamicList>& list, const std::vector<Data>& datas);

  std::vector<proto::OfficeWorkWorkerSlotInfo> slots_;
  std::vector<proto::OfficeWorkOrderInfo> orders_;
};
