// Fetches those who have worked, and tells what they bring.
#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "game/room/OfficeWorkUtility.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/room/RoomOfficeWorkSupportUserList.h"
#include "pages/room/RoomOfficeWorkTopInfo.h"
#include "records/methods/OfficeWork.h"
#include "records/player/Cards.h"
#include "settings/OutGameSettings.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/menus/MenuBars.h"
#include "shared/room/RoomStageManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/Switcher.h"

namespace {

// Of effects and titles: there are none for a failure, which looks like a plain success.
int32_t LookOf(OfficeWorkResult result) {
  // The distance from Success picks the effect and the title: Success gives 0, the next two values
  // 1 and 2. Whatever lies outside of that range falls back to 0.
  const int32_t look = int32_t(result) - int32_t(OfficeWorkResult::Success);
  return look >= 0 && look <= 2 ? look : 0;
}

engine::Task<> CoverRests() {
  // It also ends when the UIManager is gone; otherwise a coroutine could wait here for good.
  co_await engine::Until([] { return !UIManager::isValid() || !UIManager::instance()->isFadeAnimPlaying(); });
}

// Until it is given back.
engine::Task<engine::Hold> CoverScreen() {
  // Taken before the wait, so the fade that is waited for is the one that this hold starts. The
  // caller owns the hold and uncovers the screen by giving it back.
  const engine::Hold cover = UIManager::instance()->HoldCover();
  co_await CoverRests();
  co_return cover;
}

} // namespace

void RoomOfficeWorkTopInfo::FinishOne(PageEvent& ev) {
  // The slot stays selected through the results, so that CloseResult can offer another order for
  // the same one.
  Office().selectSlotIndex = ev.id;
  isAllCheckResult_ = false;
  FinishOfficeWork({ev.id});
}

void RoomOfficeWorkTopInfo::FinishAll() {
  const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
  std::vector<int32_t> finished;
  for (size_t i = 0; i < slots.size(); i++) {
    // The request wants places in the slot list, so the index is collected and not the slot.
    if (OfficeWorkManager::IsFinished(slots[i])) finished.push_back(int32_t(i));
  }
  if (finished.empty()) return;
  isAllCheckResult_ = true;
  FinishOfficeWork(finished);
}

void RoomOfficeWorkTopInfo::RememberExperience(const std::vector<int32_t>& slots) {
  // Has to run before the request goes out: CountResults later holds these ranks against the
  // current ones, and the result panel gets the cards' former experience. Slots without work,
  // clients whom the player doesn't own and cards that aren't found are left out.
  before_ = {};
  const auto all = OfficeWorkManager::officeWorkWorkerSlots();
  for (const int32_t slot : slots) {
    const proto::OfficeWorkWorkerInfo* work = OfficeWorkManager::WorkOf(all, slot);
    if (!work) continue;
    const auto client = UserCharaInfoEx::GetCharaInfo(OfficeWorkUtility::GetOrderCharaId(work->order_info.order));
    if (client) before_.ranks[client->charaid] = client->chara_rank;
    for (const auto& worker : work->worker.assist_cards) {
      std::shared_ptr<AssistCardInfo> card;
      const int64_t id = worker.assist_card_uniqid;
      if (CardManager::instance()->GetCard(id, card)) before_.cards[id] = card->status()->exp();
    }
  }
}

void RoomOfficeWorkTopInfo::FinishOfficeWork(const std::vector<int32_t>& slots) {
  RememberExperience(slots);
  // The number of slots is noted by value, since the reply comes after the caller's vector may be
  // gone. It counts what was asked for, not what the reply holds.
  const auto onFinished = [this, isSingle = slots.size() == 1](const Results& results) {
    OnFinished(results, isSingle);
  };
  Office().FinishOfficeWork(slots, OfficeWorkManager::Success<proto::FinishOfficeWorkReceiveData>(this, onFinished),
                            OnWarning());
}

void RoomOfficeWorkTopInfo::OnFinished(const Results& results, bool isSingle) {
  if (Home()) Home()->RestartUpdateOfficeWorkBadgeTask();
  // With nothing to show, the view leaves before it takes resultsStay_ or hides the bars, so there
  // is nothing to undo.
  if (results->result_infos.empty()) return LeaveSlot();
  // Held over the whole telling of results. AfterResults gives it back, or OnFinalize if the
  // player leaves earlier.
  resultsStay_ = GameManager::KeepFromHome();
  CountResults(*results);
  if (Home()) Home()->SkipMissionInfo();
  ShowBars(false);
  Hide(go_Header);
  if (!isSingle) {
    // Several results skip the scene with the client and go straight to the panel.
    ShowResults(results);
    return EnterState(DispatchState::OrderResultInfo);
  }
  // Set by hand rather than through EnterState, which would also start the room's usual words for
  // this state and so talk into the scene that PlayResultEffect is about to play.
  dispatchState_ = DispatchState::OrderResultInfo;
  if (Home()) Home()->SetRoomTouchable(false);
  Hide(go_CharaChangeArrow);
  StartTask(PlayResultEffect(results));
}

// What has to be told afterwards.
void RoomOfficeWorkTopInfo::CountResults(const proto::FinishOfficeWorkReceiveData& results) {
  // These members outlive one round of results, so they are emptied before they are added to.
  officeWorkWorkerSupportInfos_.clear();
  cannableGuildThanksCount_ = 0;
  charaRankBenefitRewards_.ClearRewards();
  for (const auto& result : results.result_infos) {
    const bool canThank = !result.cannable_guild_thanks.empty() && result.cannable_guild_thanks[0] == 1;
    // The bool adds 0 or 1, so this counts the works for which thanks are possible, not the
    // helpers.
    cannableGuildThanksCount_ += canThank;
    officeWorkWorkerSupportInfos_.insert(officeWorkWorkerSupportInfos_.end(), result.supports.begin(),
                                         result.supports.end());
    const int32_t client = OfficeWorkUtility::GetOrderCharaId(result.worker_info.order_info.order);
    // Each result overwrites this, so after several it tells of the last one. PlayResultEffect,
    // which reads it, runs for a single slot.
    isClientOwned_ = UserCharaInfoEx::GetCharaInfo(client) != nullptr;
  }
  for (const auto& [charaid, rank] : before_.ranks) {
    const auto chara = UserCharaInfoEx::GetCharaInfo(charaid);
    // The rank from before the work is handed over, as the start of the rise. If it was 3 and is
    // now 4, the reward is added with 3; an unchanged rank adds nothing.
    if (chara && rank < chara->chara_rank) charaRankBenefitRewards_.AddRewards(charaid, rank);
  }
  // Each flag stands for one notice still to be told. The handler of a notice clears its own flag
  // and then lets PostNextNotice pick what is left.
  notices_ = {.isRareQuest = !results.is_rare_order.empty(),
              .isCpReward = charaRankBenefitRewards_.canOpen(),
              .isJVSupport = cannableGuildThanksCount_ > 0};
}

void RoomOfficeWorkTopInfo::ShowResults(const Results& results) {
  ShowPanel(cmp_RoomOfficeWorkDispatchResultInfo.Get());
  cmp_RoomOfficeWorkDispatchResultInfo->SetUp(results, before_, notices_);
}

void RoomOfficeWorkTopInfo::ShowBars(bool isShown) {
  if (Home()) Home()->SetActiveTab(isShown);
  ShowMenuBars(isShown, true);
}

// Who asked comes and says thanks. However this ends, the screen is uncovered and the view goes on.
engine::Task<> RoomOfficeWorkTopInfo::PlayResultEffect(Results results) {
  // A reference into the reply. The parameter is taken by value, so the coroutine itself keeps the
  // reply alive over its waits. OnFinished has already turned away an empty list.
  const proto::OfficeWorkWorkerResultInfo& result = results->result_infos[0];
  const int32_t look = LookOf(result.result);
  // This cleans up when the hold is given back below, or when the coroutine is dropped halfway. By
  // then the managers or the view may be gone, hence the checks and the Ref instead of a plain
  // this.
  engine::Hold playing([view = engine::Ref<RoomOfficeWorkTopInfo>(this)] {
    constexpr float atOnce = 0;
    if (OfficeWorkManager::isValid()) OfficeWorkManager::instance()->isPlayResultEffect = false;
    if (RoomStageManager::isValid()) RoomStageManager::instance()->ResetShiftX(atOnce);
    if (view) Hide(view->go_ResultTitle);
  });
  // While this is set, GoBack swallows the back key and button.
  Office().isPlayResultEffect = true;
  engine::Hold busy = page_->HoldBusy();
  engine::Hold cover = co_await CoverScreen();
  ShowPanel(this); // neither the lists nor a panel
  // The character is exchanged while the screen is covered, and the cover is lifted only when the
  // stage has finished loading.
  co_await BringClient(result.worker_info.worker.order_base.battle_cardid);
  cover.GiveBack();

  // If effectNames holds fewer names than there are looks, the name stays empty instead of being
  // read from behind the end.
  const std::string effect = size_t(look) < effectNames.size() ? effectNames[size_t(look)] : "";
  // A waiting time of zero or less is passed on as -1.
  co_await CharacterLevelupMessage::DoPlayEffect(effect, resultEffectWaitTime > 0 ? resultEffectWaitTime : -1);
  swt_ResultTitle->SetCurrentIndex(look);
  Show(go_ResultTitle);
  ::PlayTweenGroup(go_ResultTitle, "FadeIn");
  busy.GiveBack(); // the words wait for a touch
  if (RoomCharaManager::isValid()) {
    RoomCharaManager::instance()->React(OutGameSettings::Current().officeWorkResultReactID,
                                        RoomCharaManager::ReactType::Adv,
                                        {"result:", std::to_string(int32_t(result.result))});
    // The scene stays until the client has finished talking, or until there is no RoomCharaManager
    // left to ask.
    co_await engine::Until([] { return !RoomCharaManager::isValid() || !RoomCharaManager::instance()->isReacting(); });
  }
  busy = page_->HoldBusy();
  // The screen is covered a second time, so that the way back from the scene to the panel isn't
  // seen.
  cover = co_await CoverScreen();
  constexpr float shiftSpeed = 3;
  if (RoomStageManager::isValid()) RoomStageManager::instance()->ResetShiftX(shiftSpeed);
  Hide(go_ResultTitle);
  cover.GiveBack();
  co_await CoverRests();
  // Given back before the panel appears: this clears isPlayResultEffect, and from then on going
  // back works again and leads to CloseResult.
  playing.GiveBack();
  ShowResults(results);
  busy.GiveBack();
  if (isClientOwned_) co_await PlayCPEffect(notices_.isCpReward);
}

// Stands in the middle, in place of who is in the office.
engine::Task<> RoomOfficeWorkTopInfo::BringClient(int32_t battleCardId) {
  const auto card = BattleCardContainer::Find(battleCardId);
  // Without a stage or a card the scene goes on with whoever stands there.
  if (!RoomStageManager::isValid() || !card) co_return;
  RoomStageManager::instance()->OverrideShiftX(0, 0);
  RoomStageManager::instance()->ChangeChara(card->modelid);
  co_await engine::NextFrame();
  co_await engine::Until([] { return !RoomStageManager::isValid() || !RoomStageManager::instance()->isBusy(); });
}

engine::Task<> RoomOfficeWorkTopInfo::PlayCPEffect(bool isCpLevelup) {
  const engine::Hold busy = page_->HoldBusy();
  Show(twn_CpUpEffect);
  co_await PlayToEnd(twn_CpUpEffect);
  // The tween above plays for any client that the player owns, this effect only if a rank has
  // risen and its reward can be opened.
  if (isCpLevelup) {
    co_await CharacterLevelupMessage::DoPlayEffect(cpUpEffect, resultEffectWaitTime > 0 ? resultEffectWaitTime : -1);
  }
  Hide(twn_CpUpEffect);
}

// What follows, one after the other

void RoomOfficeWorkTopInfo::PostNextNotice() {
  // The page may be gone when a message or story closes and calls this. The name of the next
  // notice is posted as an event, which comes back through OnEvent to one of the handlers below.
  if (page_) page_->PostEvent(notices_.Next());
}

void RoomOfficeWorkTopInfo::ToRareQuestNotice() {
  // Cleared before the message opens; otherwise PostNextNotice could choose the same notice again.
  notices_.isRareQuest = false;
  constexpr std::string_view group = "office_work_order_occurrence";
  PageManager::instance()->OpenSystemMessage(Words(group, 2), {this, &RoomOfficeWorkTopInfo::PostNextNotice},
                                             Words(group, 1));
}

void RoomOfficeWorkTopInfo::ToCpRewardNotice() {
  notices_.isCpReward = false;
  if (!charaRankBenefitRewards_.canOpen()) return PostNextNotice();
  const auto goOn = [this] {
    // The list of helpers shows the new stories itself when it closes. Asking here as well would
    // ask twice.
    if (notices_.isJVSupport) return PostNextNotice();
    // A new story may lead the player away.
    StoryManager::instance()->ShowAdded({this, [this](PageEvent* ev) {
                                           // No answer or a refusal goes on with the notices. With
                                           // OK the chain ends here, because the player goes off
                                           // to the story.
                                           if (!ev || !ev->isOkOrYes()) PostNextNotice();
                                         }});
  };
  charaRankBenefitRewards_.Open({this, goOn});
}

bool RoomOfficeWorkTopInfo::ToJVSupportUserList(PageEvent& ev) {
  notices_.isJVSupport = false;
  // The page gets its own copy of the helpers, and a callback with which it hands control back to
  // the chain once it has closed.
  const OfficeHelpers opened{.helpers = officeWorkWorkerSupportInfos_,
                             .onEnd = Then(this, &RoomOfficeWorkTopInfo::PostNextNotice),
                             .canThank = cannableGuildThanksCount_ > 0};
  ev.Give(opened);
  // The event isn't used up here: it goes on with the helpers attached, to open the page.
  return false;
}

// Maybe the same slot goes on at once; after several any free one.
bool RoomOfficeWorkTopInfo::CloseResult(PageEvent&) {
  // A late or repeated event is swallowed, so the question below can't be asked after the results
  // have been left.
  if (dispatchState_ != DispatchState::OrderResultInfo) return true;
  const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
  // A reference to the manager's own field: choosing a free slot below changes the selection for
  // everyone.
  int32_t& slot = Office().selectSlotIndex;
  // Read and cleared in one step, so that the next single result isn't taken for one of several.
  if (std::exchange(isAllCheckResult_, false)) {
    const auto free = std::ranges::find_if(
        slots, [](const auto& one) { return one.worker_info.empty() && !OfficeWorkManager::IsShut(one); });
    // If slot 0 is at work and slot 1 is empty and open, this gives 1. If none is free it gives
    // -1.
    slot = free == slots.end() ? -1 : int32_t(free - slots.begin());
  }
  // As a size_t, -1 is larger than any list, so "none free" ends here together with a slot that
  // has been shut. Nothing is asked then.
  if (size_t(slot) >= slots.size() || OfficeWorkManager::IsShut(slots[size_t(slot)])) {
    AfterResults(false);
    return true;
  }
  constexpr std::string_view group = "office_work_order_retry";
  // The answer arrives in AfterResults as isAgain.
  PageManager::instance()->OpenSystemYesNo(Words(group, 2), {this, &RoomOfficeWorkTopInfo::AfterResults},
                                           Words(group, 1));
  return true;
}

void RoomOfficeWorkTopInfo::AfterResults(bool isAgain) {
  ShowBars(true);
  if (RoomStageManager::isValid()) RoomStageManager::instance()->ChangeChara(0);
  if (Home()) Home()->ShowMissionInfo();
  // Given back on both ways, before they part. Here it ends what OnFinished began, along with the
  // bars, the character and the missions above.
  resultsStay_.GiveBack();
  if (!isAgain) return LeaveSlot();
  // The slot is still selected, so the order list that follows is for the slot chosen in
  // CloseResult.
  FetchOrders({this, [this] { ToOrderList(true); }});
}
