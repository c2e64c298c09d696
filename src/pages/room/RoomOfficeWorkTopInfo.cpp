/*
 * Leads the player through the office on the home page: from the slots to the orders, to one order
 * or a work under way, and to the results. dispatchState_ says which of these is shown, and the
 * handlers, the frame update and the way back go by it. What is selected lives in the
 * OfficeWorkManager, so it outlasts this view. Lists and results come from requests whose replies
 * move the view on, while refusals go through OnWarning. Initialize has to come first, because it
 * sets the page that most other steps use.
 */
#include "pages/room/RoomOfficeWorkTopInfo.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/MenuBadges.h"
#include "game/room/RoomManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/room/RoomOfficeWorkDispatchInfo.h"
#include "pages/room/RoomOfficeWorkOrderInfo.h"
#include "pages/room/RoomOfficeWorkTopInfoList.h"
#include "records/methods/OfficeWork.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "shared/room/RoomStageManager.h"
#include "shared/story/AdventureTop.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(RoomOfficeWorkTopInfo, cmp_RoomOfficeWorkTopInfoList, go_TopMenu, cmp_RoomOfficeWorkOrderInfo,
                 cmp_RoomOfficeWorkDispatchInfo, cmp_RoomOfficeWorkDispatchResultInfo, go_Header, txt_Header,
                 go_CharaChangeArrow, effectNameStart, effectWaitTimeStart, effectNames, cpUpEffect,
                 resultEffectWaitTime, twn_CpUpEffect, go_ResultTitle, swt_ResultTitle, img_EventBanner, go_EventBanner,
                 txt_EventSchedule, btn_EventDetail)

using State = RoomOfficeWorkTopInfo::DispatchState;

namespace {

// What home remembers of the page on which the player chooses who goes.
struct PartyChoice {
  bool isOpen = false;
};

} // namespace

// What home tells it

void RoomOfficeWorkTopInfo::Initialize(Page& page, const std::string& formerPage) {
  // Set before the rest, because ToSlotList and IsChoosingParty use it. Until then OnFrame does
  // nothing.
  page_ = &page;
  home_ = page.As<IOfficeWorkHome>();
  if (RoomManager::Get().isMaintenance) RoomManager::Get().DrawMaintenanceMessage();
  OfficeWorkManager& office = Office();
  ShowPanel(nullptr);
  ToSlotList(true);
  DrawCharaDefaluteMessage();
  // Read and cleared at once, so that a later visit doesn't take itself for a return from the
  // choice of cards.
  const bool wasChoosing = std::exchange(IsChoosingParty(), false);
  // On a fresh visit this also drops the selected order, so the step below has nothing to reopen.
  // After a choice of cards both the party and the order are kept, and the order is shown again.
  if (!wasChoosing) ForgetParties();
  if (office.selectSlotIndex >= 0 && office.SelectedOrder()) {
    SelectOrder(office.selectOrderIndex);
    // The player had looked at something else meanwhile.
    if (wasChoosing && formerPage != "RoomOfficeWorkPartyCardList") page.PostEvent("EditOfficeWorkParty");
  }
  SetupEventBanner();
  MaintenanceCheck();
}

// Gives a reference into what the page remembers of the visit, so callers can exchange or set the
// flag in place.
bool& RoomOfficeWorkTopInfo::IsChoosingParty() const {
  return page_->Visit<PartyChoice>().isOpen;
}

void RoomOfficeWorkTopInfo::ForgetParties() {
  // The slot stays selected; only the parties being edited and the order are dropped.
  Office().ClearAllEditParty();
  Office().selectOrderIndex = -1;
}

void RoomOfficeWorkTopInfo::OnReturn(const PageEvent& ev) {
  if (dispatchState_ == State::OrderInfo) {
    // The party may have been changed on the page that has just closed, so its cards are drawn
    // anew.
    cmp_RoomOfficeWorkOrderInfo->SetupEditChara(Office().editParty(Office().selectSlotIndex));
  }
  // EditParty hid the tabs and set the flag. Both are undone here together, and only if that page
  // was really opened.
  if (std::exchange(IsChoosingParty(), false) && Home()) Home()->SetActiveTab(true);
  if (dispatchState_ != State::OrderResultInfo) UpdateHeader(headerType_); // that of home was there for a moment
  if (ev.page == "RoomOfficeWorkDispatchResultMessage") DrawCharaDefaluteMessage(); // it broke off the words
}

void RoomOfficeWorkTopInfo::OnFinalize(bool isCloaseHome) {
  StopVoice();
  // AfterResults, which usually brings the bars back, won't run any more if the view is left
  // during the results.
  if (dispatchState_ == State::OrderResultInfo) ShowBars(true); // the player didn't wait for the end
  resultsStay_.GiveBack();
  // Only read here, not cleared: the next Initialize needs it to find the way back to the order.
  const bool isChoosing = IsChoosingParty();
  if (!isChoosing) ForgetParties();
  if (Home()) Home()->SetRoomTouchable(true);
  Header* header = Header::Instance();
  // While cards are chosen the header is left as it is, since the player is still within the
  // office.
  if (header && !isChoosing) {
    header->ShowBackButton(isCloaseHome);
    const bool isAtHome = !isCloaseHome; // which has no title
    header->BeforeUpdate("", header->existHelp, header->existSubTutorial, isAtHome, header->GetIsHome().value_or(true));
    header->AfterUpdate();
  }
  Show(go_CharaChangeArrow);
}

void RoomOfficeWorkTopInfo::UpdateSlotList() {
  // In the other states the slots aren't in view, and ToSlotList fills them when the player
  // returns.
  if (dispatchState_ == State::SlotList) cmp_RoomOfficeWorkTopInfoList->UpdateSlotList();
}

bool RoomOfficeWorkTopInfo::OnEvent(PageEvent& ev) {
  using View = RoomOfficeWorkTopInfo;
  // Built once and shared by all calls. Handlers that return a bool decide themselves whether the
  // event is used up; GoBack, for one, returns false to let the page be left.
  static const PageActions<View> actions{
      {"BACK_KEY", &View::GoBack},
      {"[BACK]", &View::GoBack},
      {"StatusBack", &View::StepBack},
      {"SelectOrderList", &View::SelectSlot},
      {"SelectOrder", &View::ChooseOrder},
      {"SelectDispatchOrder", &View::ChooseDispatchOrder},
      {"ResetOrder", &View::ResetOrder},
      {"EditOfficeWorkParty", &View::EditParty},
      {"LockOrderList", &View::TellLock},
      {"MaintenanceLock", &View::MaintenanceCheck},
      {"NextReward", &View::StepResult},
      {"PrevReward", &View::StepResult},
      {"BottomChat", &View::ScrollLog},
      {"StartOfficeWork", &View::StartOfficeWork},
      {"CancelOrder", &View::CancelOrder},
      {"FinishOfficeWork", &View::FinishOne},
      {"FinishAllOfficeWork", &View::FinishAll},
      {"ToRareQuestNotice", &View::ToRareQuestNotice},
      {"ToCpRewardNotice", &View::ToCpRewardNotice},
      {"ToJVSupportUserList", &View::ToJVSupportUserList},
      {"CloseResult", &View::CloseResult},
  };
  return actions.Run(*this, ev);
}

void RoomOfficeWorkTopInfo::OnFrame() {
  if (!page_) return;
  if (dispatchState_ == State::DispatchOrderInfo) cmp_RoomOfficeWorkDispatchInfo->UpdateLimitTime();
  if (dispatchState_ == State::OrderList) cmp_RoomOfficeWorkTopInfoList->UpdateOfficeWorkOrderListElement();
  if (dispatchState_ == State::SlotList) cmp_RoomOfficeWorkTopInfoList->UpdateOrderListElement(*page_);
  // Cleared as it is read, so each request for an update is carried out once, whatever the state.
  // The list keeps its scroll position.
  if (std::exchange(Office().isUpdateOrderList, false)) {
    cmp_RoomOfficeWorkTopInfoList->UpdateOrderList(false);
    SendRemoveNewBadge();
  }
}

// The page tells it; a story that leads through the office can't go on.
Refused RoomOfficeWorkTopInfo::OnWarning() {
  return {this, [this](int64_t code, const std::string& text) {
            const auto tutorials = TutorialManager::instance();
            // The story has to be broken off before the page shows the warning, as its next step
            // waits for something that has just been refused.
            if (tutorials && tutorials->isPlayTutorialAdventure()) AdventureTop::Interruption();
            if (page_) page_->CommonWarningCallbackWithMaintenanceToHome(code, text);
          }};
}

// From one to the other

void RoomOfficeWorkTopInfo::ShowPanel(const engine::Component* panel) {
  // Null means the top menu with its lists. A component that isn't one of the panels below hides
  // everything; PlayResultEffect passes this view itself to clear the screen for its scene.
  Show(go_TopMenu, panel == nullptr);
  const std::initializer_list<engine::Ref<engine::Component>> panels = {
      cmp_RoomOfficeWorkOrderInfo, cmp_RoomOfficeWorkDispatchInfo, cmp_RoomOfficeWorkDispatchResultInfo};
  for (const auto& one : panels) Show(one, one && one.Get() == panel);
}

void RoomOfficeWorkTopInfo::EnterState(State state) {
  // Set first, because DrawCharaDefaluteMessage picks its words by the state.
  dispatchState_ = state;
  // The room can be touched and its character changed only from the slot list; elsewhere both
  // would get in the way of the panels.
  Show(go_CharaChangeArrow, state == State::SlotList);
  if (Home()) Home()->SetRoomTouchable(state == State::SlotList);
  if (state != State::SlotList) DrawCharaDefaluteMessage(); // the player comes back there too often
}

void RoomOfficeWorkTopInfo::ToSlotList(bool isAtOnce) {
  ShowPanel(nullptr);
  cmp_RoomOfficeWorkTopInfoList->ShowSlots(*page_, isAtOnce);
  EnterState(State::SlotList);
  UpdateHeader(HeaderType::Top);
}

// Nothing is chosen any more.
void RoomOfficeWorkTopInfo::LeaveSlot() {
  Office().selectOrderIndex = Office().selectSlotIndex = -1;
  // The argument is worked out from the state that is being left, before ToSlotList changes it.
  // From a work or from the results the list appears at once.
  ToSlotList(dispatchState_ == State::DispatchOrderInfo || dispatchState_ == State::OrderResultInfo);
}

void RoomOfficeWorkTopInfo::ToOrderList(bool isResetScroll) {
  // Dropped before the list is shown, so that no order from an earlier look counts as selected.
  Office().selectOrderIndex = -1;
  ShowPanel(nullptr);
  cmp_RoomOfficeWorkTopInfoList->ShowOrders(*page_, isResetScroll);
  EnterState(State::OrderList);
  UpdateHeader(HeaderType::OrderList);
  // To show the list counts as having seen its new orders.
  SendRemoveNewBadge();
}

void RoomOfficeWorkTopInfo::FetchOrders(const Then& then) {
  using Reply = proto::GetOfficeWorkOrderListReceiveData;
  // The next step runs only after a successful reply. If the request is refused the state stays as
  // it was, and OnWarning tells the player why.
  Office().GetOffiseWorkOrderList(OfficeWorkManager::Success<Reply>(this, [then](std::shared_ptr<Reply>) { then(); }),
                                  OnWarning());
}

void RoomOfficeWorkTopInfo::SelectOrder(int32_t index) {
  Office().selectOrderIndex = index;
  const proto::OfficeWorkOrderInfo* order = Office().SelectedOrder();
  // The index may no longer fit, for example after the list has changed. Then the view goes back
  // to the slots instead of showing an empty panel.
  if (!order) return LeaveSlot();
  selectOfficeWorkOrderID_ = order->order.office_work_orderid;
  limitOrderTime_ = order->order.limit_time;
  ShowPanel(cmp_RoomOfficeWorkOrderInfo.Get());
  // The party belongs to the slot, not to the order, so it is fetched by the slot's index.
  cmp_RoomOfficeWorkOrderInfo->SetUp(*order, Office().editParty(Office().selectSlotIndex));
  EnterState(State::OrderInfo);
  UpdateHeader(HeaderType::OrderInfo);
}

void RoomOfficeWorkTopInfo::SelectDispatchOrder(int32_t slot) {
  const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
  const proto::OfficeWorkWorkerInfo* work = OfficeWorkManager::WorkOf(slots, slot);
  // A slot without work leaves the view as it is.
  if (!work) return;
  selectOfficeWorkOrderID_ = work->worker.office_work_orderid;
  ShowPanel(cmp_RoomOfficeWorkDispatchInfo.Get());
  cmp_RoomOfficeWorkDispatchInfo->SetUp(slot, *work, OnWarning());
  EnterState(State::DispatchOrderInfo);
  UpdateHeader(HeaderType::OrderInfo);
}

void RoomOfficeWorkTopInfo::BackStatus() {
  if (dispatchState_ == State::OrderInfo) {
    // To step back from an order gives up the party put together for it, so the next order starts
    // with an empty one for this slot.
    Office().ClearOrderParty(Office().selectSlotIndex);
    Office().ClearEditParty(Office().selectSlotIndex);
    Office().selectOrderIndex = -1;
    ShowPanel(nullptr);
    cmp_RoomOfficeWorkTopInfoList->HideOrders(); // until they are told anew
    // Only the state and the header change now, so that the back button already works while the
    // request runs. ToOrderList does the rest when the reply comes, and keeps the scroll position.
    dispatchState_ = State::OrderList;
    UpdateHeader(HeaderType::OrderList);
    FetchOrders({this, [this] { ToOrderList(false); }});
  } else if (dispatchState_ != State::SlotList) {
    // From the order list, a work or the results there is one step, back to the slots. In the slot
    // list itself nothing happens.
    LeaveSlot();
  }
}

void RoomOfficeWorkTopInfo::UpdateHeader(HeaderType type) {
  // Remembered so that OnReturn can restore the title after another page has used the shared
  // header.
  headerType_ = type;
  const bool hasWayBack = type != HeaderType::Top;
  const std::string& title = Words("office_work_header", type);
  // The view's own header shows only at the top, where there is no way back; deeper in, the shared
  // header has the title and the back button.
  Show(go_Header, !hasWayBack);
  SetText(txt_Header, title);
  Header* header = Header::Instance();
  if (!header) return;
  header->ShowBackButton(hasWayBack);
  header->BeforeUpdate(title, true, true, false, true);
  header->AfterUpdate();
}

// What the room says to it

void RoomOfficeWorkTopInfo::DrawCharaDefaluteMessage() const {
  const OutGameSettings& settings = OutGameSettings::Current();
  switch (dispatchState_) {
    case State::SlotList: {
      const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
      // A finished work goes before the time of day: its words tell the player that somebody is
      // back.
      const bool isAnyBack = std::ranges::any_of(slots, OfficeWorkManager::IsFinished);
      constexpr int32_t zoneStep = RoomCharaReaction::ReactIDTime1 - RoomCharaReaction::ReactIDTime0;
      // Turns the reaction for the present time into a zone counted from 0. If it lies two steps
      // after ReactIDTime0, the zone is 2 and the line below takes officeWorkTopReactIDStart - 2;
      // the ids run downwards.
      const int32_t zone = (RoomCharaReaction::GetNowTimeReactID() - RoomCharaReaction::ReactIDTime0) / zoneStep;
      return React(isAnyBack ? settings.finishOfficeWorkTopReactID : settings.officeWorkTopReactIDStart - zone);
    }
    case State::OrderList:
      return React(settings.officeWorkOrderListReactID);
    case State::OrderInfo:
      return React(settings.officeWorkOrderInfoReactID);
    case State::DispatchOrderInfo:
      return React(settings.officeWorkDispatchedInfoReactID);
    case State::OrderResultInfo:
      return React(settings.officeWorkResultAllReactID);
    case State::AssistCardList:
      return;
  }
}

void RoomOfficeWorkTopInfo::React(int32_t reactId) const {
  const bool isGiving = PageManager::instance()->mainContext->FindPage("HomeGiftCPLevelUp");
  // An id of 0 means that there is nothing to say. While the page for a gift's level-up is open
  // the room stays silent too.
  if (reactId != 0 && !isGiving && RoomCharaManager::isValid()) {
    RoomCharaManager::instance()->React(reactId, RoomCharaManager::ReactType::NonBlock);
  }
}

void RoomOfficeWorkTopInfo::StopVoice() {
  waitPlayVoiceTask_.Stop();
  voice_.Stop();
}

void RoomOfficeWorkTopInfo::SetupEventBanner() {
  // Hidden first, so it stays away if no open event is found.
  Hide(go_EventBanner);
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    // The first event that has office works and is open wins, as the loop ends with it.
    if (top->event_office_works.empty() || !ScheduleSimpleEx::IsOpen(top->schedule)) continue;
    Hide(img_EventBanner); // until it is there
    ShowPicture(img_EventBanner, LoadSupportUtility::GetEventTopBigBannerAssetPath(top->home_iconid));
    SetText(txt_EventSchedule, ScheduleSimpleEx::GetTermString(top->main_schedule, false));
    btn_EventDetail->clickEventID = top->event_topid;
    return Show(go_EventBanner);
  }
}

void RoomOfficeWorkTopInfo::MaintenanceCheck() {
  if (!MenuBadges::IsShut(ContentType::OfficeWork)) return;
  const auto toHomeTab = [] {
    constexpr int32_t homePlace = 2;
    if (RoomStageManager::isValid()) RoomStageManager::instance()->ChangeCamera(homePlace);
  };
  PageManager::instance()->OpenSystemTopMaintenanceContent(toHomeTab, true);
}

void RoomOfficeWorkTopInfo::SendRemoveNewBadge() {
  std::vector<int64_t> seen;
  for (const auto& info : Office().officeWorkOrders) {
    // Only orders still marked as new are reported, and without any no request goes out.
    if (!info.order.is_new.empty()) seen.push_back(info.order.office_work_orderid);
  }
  if (!seen.empty()) Office().RemoveOfficeWorkOrderNew(seen);
}

// What the player does

bool RoomOfficeWorkTopInfo::GoBack(PageEvent& ev) {
  // Swallowed, as the scene has to run to its end before the view can change.
  if (Office().isPlayResultEffect) return true;
  if (ev.name == "BACK_KEY") PageManager::PlayCancelSound();
  // At the top there is nothing to step back to, so false lets the page handle it.
  if (dispatchState_ == State::SlotList) return false;
  // Results aren't simply left: CloseResult restores the bars and the room, and may offer the next
  // order.
  if (dispatchState_ == State::OrderResultInfo) return CloseResult(ev);
  return StepBack(ev);
}

bool RoomOfficeWorkTopInfo::StepBack(PageEvent&) {
  BackStatus();
  return true;
}

void RoomOfficeWorkTopInfo::SelectSlot(PageEvent& ev) {
  // Set before the request, because everything that follows in the order list is meant for this
  // slot.
  Office().selectSlotIndex = ev.id;
  FetchOrders({this, [this] { ToOrderList(true); }});
}

void RoomOfficeWorkTopInfo::ChooseOrder(PageEvent& ev) {
  // The cast also turns away a negative id.
  if (size_t(ev.id) < Office().officeWorkOrders.size()) SelectOrder(ev.id); // behind them stand those at work
}

void RoomOfficeWorkTopInfo::ChooseDispatchOrder(PageEvent& ev) {
  SelectDispatchOrder(ev.id);
}

bool RoomOfficeWorkTopInfo::ResetOrder(PageEvent& ev) {
  const auto isPosted = [](const auto& info) { return SvTime::Available(info.order.limit_time); };
  const bool isAnyPosted = std::ranges::any_of(Office().officeWorkOrders, isPosted);
  // A reset costs something, so it is offered only when a price is known and at least one order
  // hasn't run out.
  if (isAnyPosted && !Office().officeWorkOrderResetInfo.need_money.empty()) {
    return MoneyShortcutStart{MoneyShortcutTarget::ORDER_RESET}.Open(ev, "ToOfficeWorkMoneyShortCut");
  }
  // With orders still posted it is the price that is missing, and text 1 says so; with none
  // posted, text 2 appears.
  ShowBelt("office_work_not_use_order_reset", isAnyPosted ? 1 : 2);
  return true;
}

bool RoomOfficeWorkTopInfo::EditParty(PageEvent&) {
  // Without an order there is nobody to choose cards for, so the event ends here.
  if (!Office().SelectedOrder()) return true;
  // Set before the page changes: OnFinalize looks at it to keep the parties and the selected
  // order.
  IsChoosingParty() = true;
  if (Home()) Home()->SetActiveTab(false);
  return false;
}

void RoomOfficeWorkTopInfo::TellLock(PageEvent& ev) {
  const auto* numbers = ServerConstants();
  const std::string& text = Words("purchase_shop_item", 26);
  // The slot's id counts from 0 and the constant from 1, so a constant of 4 means the slot with id
  // 3.
  const bool isForPass = numbers && ev.id + 1 == numbers->office_work_worker_season_pass_slot_no;
  if (isForPass && !text.empty()) PageManager::instance()->OpenSystemMessageBelt(text);
}

void RoomOfficeWorkTopInfo::StepResult(PageEvent& ev) {
  auto& panel = *cmp_RoomOfficeWorkDispatchResultInfo;
  // From result 1, "NextReward" asks for 2 and "PrevReward" for 0.
  panel.ChangeResult(panel.rewardIndex() + (ev.name == "NextReward" ? 1 : -1));
}

void RoomOfficeWorkTopInfo::ScrollLog() {
  // Both the results and a work under way have such a log; in other states the event does nothing.
  if (dispatchState_ == State::OrderResultInfo) cmp_RoomOfficeWorkDispatchResultInfo->DrawSystemLogBottom();
  if (dispatchState_ == State::DispatchOrderInfo) cmp_RoomOfficeWorkDispatchInfo->DrawSystemLogBottom();
}
