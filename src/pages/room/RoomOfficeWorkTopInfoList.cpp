/*
 * Fills a list of slots and a list of orders from what OfficeWorkManager holds, and fades from one
 * to the other. On the way to the slots, the orders fade out first, and only then are the slots
 * filled and faded in. On the way to the orders, the slots go at once. The data is copied into
 * slots_ and orders_ on each fill, and the per-frame updates work on those copies and on the rows
 * already built.
 */
#include "pages/room/RoomOfficeWorkTopInfoList.h"

#include <algorithm>

#include "game/room/OfficeWorkManager.h"
#include "pages/room/RoomOfficeWorkOrderListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomOfficeWorkTopInfoList, go_SlotList, lst_SlotList, btn_RecvAll, go_DisableRecvAll, go_OrderList,
                 lst_OrderList, go_DisableResetOrder)

namespace {

// Passes over empty entries, items of another kind and rows that are not active, so the per-frame
// work is spent on visible rows alone.
void ForEachSeen(const engine::Ref<DynamicList>& list, auto action) {
  if (!list) return;
  for (const auto& item : list->GetItemList()) {
    auto* row = item ? item->As<RoomOfficeWorkOrderListItem>() : nullptr;
    if (row && row->Object().IsActive()) action(*row);
  }
}

} // namespace

void RoomOfficeWorkTopInfoList::PlayFadoTween(Page& page, const engine::Ref<engine::SceneObject>& list, bool isFadeIn,
                                              bool isImmediate, const engine::Callback<void()>& then) {
  if (!list) return then();
  // Both move the same list: when it comes back, neither may begin anew by itself.
  for (const char* name : {"FadeIn", "FadeOut"}) {
    if (TweenGroup* group = TweenGroup::Find(list.Get(), name)) group->resetOnDisable = false;
  }
  TweenGroup* fade = TweenGroup::Find(list.Get(), isFadeIn ? "FadeIn" : "FadeOut");
  // A fade-out keeps the list up only if there is a group to play and the list was up before. One
  // that is already hidden stays hidden instead of flashing up to fade, and without a group it is
  // hidden right here.
  Show(list, isFadeIn || (fade && list->IsActiveSelf()));
  if (!fade || !list->IsActive()) return then();
  // The list is hidden after its fade-out has played, not before, and what follows runs last, so
  // it finds the list in its final state.
  const auto onEnd = [list, isFadeIn, then] {
    Show(list, isFadeIn);
    then();
  };
  page.PlayTweenGroup(fade, !isImmediate, {list.Get(), onEnd});
  if (isImmediate) fade->FinishImmediate();
}

void RoomOfficeWorkTopInfoList::ShowSlots(Page& page, bool isAtOnce) {
  // This may run only when the orders have faded out, and it holds the page by reference, so the
  // page has to live until then.
  const auto showSlots = [this, &page, isAtOnce] {
    UpdateSlotList();
    PlayFadoTween(page, go_SlotList, true, isAtOnce, {});
  };
  PlayFadoTween(page, go_OrderList, false, isAtOnce, {this, showSlots});
}

void RoomOfficeWorkTopInfoList::ShowOrders(Page& page, bool isResetScroll) {
  PlayFadoTween(page, go_SlotList, false, true, {});
  Show(go_OrderList);
  // The rows are filled before the fade-in starts, so the old orders are not what fades in.
  UpdateOrderList(isResetScroll);
  PlayFadoTween(page, go_OrderList, true, false, {});
}

void RoomOfficeWorkTopInfoList::HideOrders() {
  Hide(go_OrderList);
}

// Rows that are there already show the new data, too.
template <class Data>
void RoomOfficeWorkTopInfoList::Fill(const engine::Ref<DynamicList>& list, const std::vector<Data>& datas) {
  // The callback refers to datas without copying it and is still needed by UpdateAllItem after
  // FillList has returned. That is why the callers hand over the members and not a local vector.
  // An index past the end leaves the row as it was.
  FillList<RoomOfficeWorkOrderListItem>(list, int(datas.size()), this,
                                        [&datas](RoomOfficeWorkOrderListItem& row, int index) {
                                          if (size_t(index) < datas.size()) row.SetUp(index, datas[size_t(index)]);
                                        });
  if (list) list->UpdateAllItem();
}

void RoomOfficeWorkTopInfoList::UpdateSlotList() {
  Show(go_SlotList);
  slots_ = OfficeWorkManager::officeWorkWorkerSlots();
  Fill(lst_SlotList, slots_);
}

void RoomOfficeWorkTopInfoList::UpdateOrderList(bool isResetScroll) {
  const OfficeWorkManager& office = *OfficeWorkManager::instance();
  orders_ = office.officeWorkOrders;
  for (const auto& slot : OfficeWorkManager::officeWorkWorkerSlots()) {
    // The test for an empty worker_info must come first, as its first entry is read below. With 3
    // orders on offer and 4 slots, of which one is empty, one is finished and two are at work, the
    // list gets 3 + 2 = 5 rows.
    const bool isAtWork = !slot.worker_info.empty() && !OfficeWorkManager::IsFinished(slot);
    if (isAtWork) orders_.push_back(slot.worker_info[0].order_info);
  }
  lst_OrderList->settings.isRepositionWhenInitialize = isResetScroll;
  Fill(lst_OrderList, orders_);
  Show(go_DisableResetOrder, office.officeWorkOrderResetInfo.need_money.empty());
}

void RoomOfficeWorkTopInfoList::UpdateOrderListElement(Page& page) {
  ForEachSeen(lst_SlotList, [&](RoomOfficeWorkOrderListItem& row) {
    row.UpdateLimitTime();
    row.PlaySlotReleaseEffect(page);
  });
  // Asked anew on each call, so the button follows a slot that finishes while the list is up,
  // without a refill.
  const bool isAnyBack = std::ranges::any_of(slots_, OfficeWorkManager::IsFinished);
  SetUsable(btn_RecvAll, go_DisableRecvAll, isAnyBack);
}

void RoomOfficeWorkTopInfoList::UpdateOfficeWorkOrderListElement() {
  ForEachSeen(lst_OrderList, [](RoomOfficeWorkOrderListItem& row) { row.UpdateLimitTime(); });
}
