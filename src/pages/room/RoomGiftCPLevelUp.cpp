/*
 * Runs the page on which the player chooses how many of each present a character gets. Rows and
 * buttons send events, OnEvent turns them into changes of gifts_, and ShowChoice then redraws
 * rank, gauges, rows and button from it. EnterRoom borrows the room beside the page and LeaveRoom
 * gives it back. A change of tab there arrives in OnChangeActiveUI and either picks another
 * character or leaves the page. While isGiving_ is set, such a change waits in nextTab_ and typed
 * numbers are dropped.
 */
#include "pages/room/RoomGiftCPLevelUp.h"

#include "cards/CardManager.h"
#include "data/tables/CharaTables.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/home/HomeManager.h"
#include "game/room/IOfficeWork.h"
#include "pages/room/RoomCPExpItemListItem.h"
#include "pages/room/RoomGiftCPReward.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/menus/MenuBars.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomStageManager.h"
#include "shared/room/RoomTop.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomGiftCPLevelUp, txt_CharaName, txt_CPRank, txt_MaxCPRank, txt_NextExp, cmp_ExpGage, cmp_UpExpGage,
                 cmp_UpExpGageEffect, btn_Gift, go_GiftDisable, lst_GiftList, twn_CpGift, cmp_InputArea, cmp_CharaIcon,
                 img_Logo, float_invokeTime, float_initRepeatRate, float_addRepeatRate, float_minRepeatRate,
                 int_RepeatRateUpCount, scroll_element_count, gageAnimTime)

// Its life

engine::Task<> RoomGiftCPLevelUp::OnInitialize(PageEvent& ev) {
  Hide(cmp_CharaIcon);
  Hide(img_Logo);
  // The overlay may be missing. levelUpMessage_ then stays empty and CelebrateRank goes on without
  // it.
  if (engine::SceneObject* message = InstantiateOverlayObject(*this, "CPLevelup")) {
    levelUpMessage_ = message->Get<CharacterLevelupMessage>();
  }
  ChangeTargetChara(ev.Take<GiftsFor>().card);
  EnterRoom();
  return {};
}

void RoomGiftCPLevelUp::OnPageStart() {
  SetHeaderHelp(HeaderHelp::RoomGift, HeaderSubTutorial::Room_Gift);
}

// Whoever comes back to home from elsewhere chooses again who gets a present.
engine::Task<> RoomGiftCPLevelUp::OnFinalize(PageEvent& ev) {
  // Comes first and for each way out, so the room is given back whether or not the page is
  // forgotten below.
  LeaveRoom();
  if (ev.name != "[BACK]") {
    PageManager::mainHistory().Forget("HomeGiftCPLevelUp");
    HomeManager::instance()->isReSelectionCpGift = true;
  }
  return {};
}

// The room

void RoomGiftCPLevelUp::EnterRoom() {
  // Without a RoomTop among the pages nothing is borrowed, and FollowRoom is never reached, since
  // no tab change is listened to.
  room_ = PageManager::instance()->mainContext->FindPage<RoomTop>();
  if (!room_) return;
  room_->SetInputAreaParent(&cmp_InputArea->Object());
  cmp_InputArea->SetEnabled(false);
  if (auto* home = room_->As<IOfficeWorkHome>()) home->SetActiveTab(false);
  tabs_ = room_->onChangeActiveUI.Connect({this, &RoomGiftCPLevelUp::OnChangeActiveUI});
  if (RoomStageManager::isValid()) RoomStageManager::instance()->OverrideShiftX();
}

// Undoes EnterRoom. The signal is disconnected before the check of room_, so no tab change can
// reach a page that is closing.
void RoomGiftCPLevelUp::LeaveRoom() {
  tabs_.Disconnect();
  if (!room_) return;
  room_->SetInputAreaParent(nullptr);
  if (auto* home = room_->As<IOfficeWorkHome>()) home->SetActiveTab(true);
  if (RoomStageManager::isValid()) RoomStageManager::instance()->ResetShiftX();
}

// CharaGift goes on using cardInfo_ and gifts_ after each wait, so they must not be swapped under
// it. Only the latest tab is kept: going to 1 and then to 2 while giving leads to FollowRoom(2) at
// the end.
void RoomGiftCPLevelUp::OnChangeActiveUI(int32_t tab) {
  if (isGiving_) {
    nextTab_ = tab;
  } else {
    FollowRoom(tab);
  }
}

// In the office, before a picture, and before somebody whose card the player hasn't, nobody can be given anything.
void RoomGiftCPLevelUp::FollowRoom(int32_t tab) {
  using Tab = HomeManager::Tab;
  const bool isPicture = Tab(tab) == Tab::Home && RoomTop::isHome2DProtoMode();
  const RoomChara* chara = RoomCharaManager::isValid() ? RoomCharaManager::instance()->Find(tab) : nullptr;
  std::shared_ptr<ICardInfo> card;
  // The order counts: chara is tested before its cardID is read, and card is used below only after
  // GetCard has succeeded.
  if (Tab(tab) == Tab::OfficeWork || isPicture || !chara || !CardManager::instance()->GetCard(chara->cardID, card)) {
    PostEvent("[BACK]");
    return;
  }
  ChangeTargetChara(card);
  constexpr float atOnce = -1;
  if (RoomStageManager::isValid()) {
    RoomStageManager::instance()->OverrideShiftX(RoomStageManager::LeftShiftMoveX, atOnce);
  }
}

bool RoomGiftCPLevelUp::IsRoomTouched() const {
  return room_ && room_->isDown();
}

// The choice

void RoomGiftCPLevelUp::ChangeTargetChara(const std::shared_ptr<ICardInfo>& card) {
  // Without a card the former character and choice stay as they are.
  if (!card) return;
  cardInfo_ = card;
  SetText(txt_CharaName, CharaContainerEx::GetName(CharaContainer::Find(card->data()->charaid)));
  // The rows are built anew only if Start says so. The name above is written in either case.
  if (gifts_.Start(card->data()->charaid)) CreateGiftList();
}

void RoomGiftCPLevelUp::CreateGiftList() {
  // Captured by value below, so the row callback doesn't depend on this local.
  const RoomCPExpItemButton::Pace pace{.invokeTime = float_invokeTime,
                                       .first = float_initRepeatRate,
                                       .faster = float_addRepeatRate,
                                       .steps = int_RepeatRateUpCount,
                                       .shortest = float_minRepeatRate};
  const auto count = int32_t(gifts_.cpItemUseInfo.size());
  ShowRows<RoomCPExpItemListItem>(lst_GiftList, count, this, [this, pace](auto& row) { row.SetUp(*this, pace); });
  // With the default of 4, three rows stand still and four can be scrolled.
  lst_GiftList->vertical = count >= scroll_element_count;
  ShowChoice();
}

// A negative index becomes a huge size_t and so fails the same test as one past the end: -1 gives
// nullptr. The pointer leads into the vector itself, so don't keep it across a change of gifts_.
const GiftItemUseInfo* RoomGiftCPLevelUp::FindGift(int32_t index) const {
  return size_t(index) < gifts_.cpItemUseInfo.size() ? &gifts_.cpItemUseInfo[size_t(index)] : nullptr;
}

// Must follow each change of gifts_, since nothing here redraws by itself. Places in the list that
// are empty or hold another kind of item are passed over.
void RoomGiftCPLevelUp::ShowChoice() {
  for (const auto& item : lst_GiftList->GetItemList()) {
    if (auto* row = item ? item->As<RoomCPExpItemListItem>() : nullptr) row->ShowNumbers();
  }
  SetNumber(txt_CPRank, gifts_.additionCpRank());
  SetText(txt_MaxCPRank, "/" + std::to_string(gifts_.maxCpRank()));
  SetNumber(txt_NextExp, gifts_.NextExp());
  cmp_ExpGage->SetValue(gifts_.RateOf(gifts_.prevCpExp()));
  cmp_UpExpGage->SetValue(gifts_.RateOf(gifts_.additionExp()));
  Show(cmp_ExpGage, !gifts_.isLevelUp()); // it belongs to the rank before
  // At the highest rank there is no further gain to show.
  Show(cmp_UpExpGage, !gifts_.isMaxCP());
  SetUsable(btn_Gift, go_GiftDisable, gifts_.IsAnyChosen());
}

void RoomGiftCPLevelUp::InputUseNum(int32_t index, const std::string& text) {
  // While presents are being sent, the counts are what SendPresents still reads. The index is
  // tested here because the cast below would turn a negative one into a huge number.
  if (isGiving_ || index < 0) return;
  // Text that can't be read as a number counts as 0.
  gifts_.Set(size_t(index), engine::ParseInt(text).value_or(0));
  ShowChoice();
}

// What the player does

bool RoomGiftCPLevelUp::OnEvent(PageEvent& ev) {
  using GiftPage = RoomGiftCPLevelUp;
  // A press and its repeats share one handler. CountRepeat tells them apart by the name of the
  // event.
  static const PageActions<GiftPage> actions{{"UseItem", &GiftPage::AddOne},   {"RepeatUseItem", &GiftPage::AddOne},
                                             {"UseMinus", &GiftPage::TakeOne}, {"RepeatUseMinus", &GiftPage::TakeOne},
                                             {"UseMax", &GiftPage::AddAll},    {"Reset", &GiftPage::TakeAll},
                                             {"Gift", &GiftPage::Give}};
  // A finger on the room takes precedence: each event is swallowed until it is lifted.
  if (IsRoomTouched()) return true;
  // Below rank 1 the reward page would stay empty, as its OnInitialize lists nothing then.
  if (ev.name == "ToRoomGiftCPReward" && gifts_.nowCpRank() < 1) return true;
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void RoomGiftCPLevelUp::OnQuery(PageEvent& ev) {
  // RoomGiftCPReward takes this out again when it opens.
  if (ev.name == "ToRoomGiftCPReward") ev.Give(Friendship{cardInfo_->data()->charaid, gifts_.nowCpRank()});
}

void RoomGiftCPLevelUp::CountRepeat(const PageEvent& ev) {
  // "RepeatUseItem" counts as a repeat, "UseItem" doesn't. The sender may be missing or be no such
  // button, and then nothing is counted.
  auto* held = ev.name.starts_with("Repeat") && ev.sender ? ev.sender->Get<RoomCPExpItemButton>() : nullptr;
  if (held) held->AddRepeat();
}

bool RoomGiftCPLevelUp::AddOne(PageEvent& ev) {
  // The id of the event is the index of the row in cpItemUseInfo.
  gifts_.Add(size_t(ev.id), 1);
  ShowChoice();
  CountRepeat(ev);
  return false;
}

bool RoomGiftCPLevelUp::TakeOne(PageEvent& ev) {
  gifts_.Take(size_t(ev.id), 1);
  ShowChoice();
  CountRepeat(ev);
  return false;
}

bool RoomGiftCPLevelUp::AddAll(PageEvent& ev) {
  // Asks for more than there can be and leaves it to GiftChoice to stop at the limit.
  gifts_.Add(size_t(ev.id), INT32_MAX);
  ShowChoice();
  return false;
}

// Clears the one row whose id the event carries, not the whole choice.
bool RoomGiftCPLevelUp::TakeAll(PageEvent& ev) {
  gifts_.Take(size_t(ev.id), INT32_MAX);
  ShowChoice();
  return false;
}

bool RoomGiftCPLevelUp::Give(PageEvent&) {
  // A second press while CharaGift runs does nothing, so the same choice isn't sent twice.
  if (!isGiving_ && gifts_.IsAnyChosen()) StartTask(CharaGift());
  return false;
}
