#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "game/characters/CharaRankBenefitRewards.h"
#include "game/room/IOfficeWork.h"
#include "game/room/OfficeWorkManager.h"
#include "pages/room/RoomOfficeWorkDispatchResultInfo.h"
#include "shared/room/RoomCharaManager.h"
#include "sound/OneVoice.h"
#include "ui/WidgetClasses.h"

class RoomOfficeWorkDispatchInfo;
class RoomOfficeWorkOrderInfo;
class RoomOfficeWorkTopInfoList;

// Office work at home: the slots, the orders for one of them, an order with who goes, a slot at work, and what comes of
// it. One of these is seen at a time. What is chosen lies in the manager, so that it is still there when the player
// comes back from choosing cards.
//
// RoomOfficeWorkTopInfo.cpp has the way from one to the other, RoomOfficeWorkFlows.cpp sends cards to work and calls
// them back, RoomOfficeWorkResults.cpp fetches them.
class RoomOfficeWorkTopInfo : public engine::Component, public IOfficeWorkView {
 public:
  enum class DispatchState { SlotList, OrderList, OrderInfo, AssistCardList, DispatchOrderInfo, OrderResultInfo };
  enum class HeaderType { Top = 1, OrderList, OrderInfo }; // and its title

  engine::Ref<RoomOfficeWorkTopInfoList> cmp_RoomOfficeWorkTopInfoList;
  engine::Ref<engine::SceneObject> go_TopMenu; // with both lists
  engine::Ref<RoomOfficeWorkOrderInfo> cmp_RoomOfficeWorkOrderInfo;
  engine::Ref<RoomOfficeWorkDispatchInfo> cmp_RoomOfficeWorkDispatchInfo;
  engine::Ref<RoomOfficeWorkDispatchResultInfo> cmp_RoomOfficeWorkDispatchResultInfo;
  engine::Ref<engine::SceneObject> go_Header; // where home's own has no way back
  engine::Ref<engine::Text> txt_Header;
  engine::Ref<engine::SceneObject> go_CharaChangeArrow;
  std::string effectNameStart = "ef_ui_00000_001_001_08";
  float effectWaitTimeStart = 1;
  std::vector<std::string> effectNames = {"ef_ui_00000_001_001_09", "ef_ui_00000_001_001_10", "ef_ui_00000_001_001_11"};
  std::string cpUpEffect = "ef_ui_00000_001_001_05";
  float resultEffectWaitTime = 1; // 0 for as long as the effect lasts
  engine::Ref<TweenGroup> twn_CpUpEffect;
  engine::Ref<engine::SceneObject> go_ResultTitle;
  engine::Ref<Switcher> swt_ResultTitle;
  engine::Ref<SplitAlphaImage> img_EventBanner;
  engine::Ref<engine::SceneObject> go_EventBanner;
  engine::Ref<engine::Text> txt_EventSchedule;
  engine::Ref<ButtonEx> btn_EventDetail;

  DispatchState dispatchState() const { return dispatchState_; }

  void Initialize(Page& page, const std::string& formerPage) override;
  void OnReturn(const PageEvent& ev) override;
  void OnFinalize(bool isCloaseHome) override;
  bool OnEvent(PageEvent& ev) override;
  void UpdateSlotList() override;

  void OnFrame() override;

  COMPONENT_CLASS(RoomOfficeWorkTopInfo, Component)

 private:
  using Results = std::shared_ptr<proto::FinishOfficeWorkReceiveData>;
  using Then = engine::Callback<void()>;

  static OfficeWorkManager& Office() { return *OfficeWorkManager::instance(); }
  IOfficeWorkHome* Home() const { return home_.Get(); }
  bool& IsChoosingParty() const;
  static void ForgetParties();
  Refused OnWarning();

  // From one to the other
  void ShowPanel(const engine::Component* panel); // null for the lists
  void ToSlotList(bool isAtOnce);
  void LeaveSlot();
  void ToOrderList(bool isResetScroll);
  void FetchOrders(const Then& then);
  void SelectOrder(int32_t index);
  void SelectDispatchOrder(int32_t slot);
  void BackStatus();
  void EnterState(DispatchState state);
  void UpdateHeader(HeaderType type);
  void DrawCharaDefaluteMessage() const;
  void React(int32_t reactId) const;
  void SetupEventBanner();
  void MaintenanceCheck();
  void SendRemoveNewBadge();
  void StopVoice();

  bool GoBack(PageEvent& ev);
  bool StepBack(PageEvent& ev);
  void SelectSlot(PageEvent& ev);
  void ChooseOrder(PageEvent& ev);
  void ChooseDispatchOrder(PageEvent& ev);
  bool ResetOrder(PageEvent& ev);
  bool EditParty(PageEvent& ev);
  void TellLock(PageEvent& ev);
  void StepResult(PageEvent& ev);
  void ScrollLog();

  // To work and back
  void StartOfficeWork();
  void TellRefusal(int32_t text, bool isSlotShut);
  engine::Task<> PlayStart(engine::Hold stays);
  engine::Task<> PlayVoice(OfficeWorkManager::Party party);
  void CancelOrder(PageEvent& ev);

  // What comes of it
  void FinishOne(PageEvent& ev);
  void FinishAll();
  void FinishOfficeWork(const std::vector<int32_t>& slots);
  void RememberExperience(const std::vector<int32_t>& slots);
  void OnFinished(const Results& results, bool isSingle);
  void CountResults(const proto::FinishOfficeWorkReceiveData& results);
  void ShowResults(const Results& results);
  engine::Task<> PlayResultEffect(Results results);
  engine::Task<> BringClient(int32_t battleCardId);
  engine::Task<> PlayCPEffect(bool isCpLevelup);
  void ToRareQuestNotice();
  void ToCpRewardNotice();
  bool ToJVSupportUserList(PageEvent& ev);
  void PostNextNotice();
  bool CloseResult(PageEvent& ev);
  void AfterResults(bool isAgain);
  void ShowBars(bool isShown);

  DispatchState dispatchState_ = DispatchState::SlotList;
  HeaderType headerType_ = HeaderType::Top;
  int64_t selectOfficeWorkOrderID_ = 0;
  int64_t limitOrderTime_ = 0; // until when that can be taken
  engine::Ref<Page> page_;
  engine::Ref<IOfficeWorkHome> home_;

  OneVoice voice_;
  engine::TaskHandle waitPlayVoiceTask_;

  engine::Hold resultsStay_; // until the player has seen them all
  OfficeExperience before_;
  OfficeNotices notices_;
  std::vector<proto::OfficeWorkWorkerSupportInfo> officeWorkWorkerSupportInfos_;
  int32_t cannableGuildThanksCount_ = 0;
  CharaRankBenefitRewards charaRankBenefitRewards_;
  bool isClientOwned_ = false;
  bool isAllCheckResult_ = false; // several came at once: the next order takes any free slot
};
