/*
 * Takes a stamp from the tap to the room, and limits how quickly stamps follow each other.
 * OnCreated enters the palette in the current StampRoom, and the static OnEvent hands taps to the
 * palette that entered last. An accepted stamp waits in sendStampPool_ and is shown at once
 * through RecvStamp, while OnFrame passes the pool to the room at intervals. RecvStamp also writes
 * to the room's log, and the room answers with OnAddStampLog. The history has to be read before
 * the first tab is shown, because it decides which tab that is.
 */
#include "shared/quests/StampSlideMenu.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/SceneTables.h"
#include "engine/device/Clock.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/StampUtility.h"
#include "settings/FeatureSettings.h"
#include "shared/quests/StampIcon.h"
#include "shared/quests/StampLog.h"
#include "shared/quests/StampRoom.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(StampSlideMenuListItem, cmp_StampIcon, twn_On)
COMPONENT_FIELDS(StampSlideMenu, btn_StampButton, btn_Blocker, go_Palette, lst_StampSlideMenuList, go_ListBlocker,
                 go_Empty, cmp_StampLog, swt_Tab, historyTabIndex, stampSendInterval, historyMax)

// One stamp

int32_t StampSlideMenuListItem::stamp_id() const {
  return stampData ? stampData->key : 0;
}

void StampSlideMenuListItem::Show(const StampRow* stamp) {
  stampData = stamp;
  if (!stampData || !cmp_StampIcon->Initialize(stampData->key)) return;
  cmp_StampIcon->SetTouchEnabled(true);
  ResetTween();
}

void StampSlideMenuListItem::PlayTween() {
  if (cmp_StampIcon->stampImage()) cmp_StampIcon->stampImage()->clipping = false;
  twn_On->PlayTweens();
}

void StampSlideMenuListItem::ResetTween() {
  if (cmp_StampIcon->stampImage()) cmp_StampIcon->stampImage()->clipping = true;
  twn_On->ResetTweens();
}

engine::Task<> StampSlideMenuListItem::BringIntoView(engine::Ref<DynamicList> list, int index) {
  const int columns = std::max(1, list->settings.constraintCount);
  const int line = index / columns, centerLine = list->GetShowCenterIndex() / columns;
  if (line == centerLine) co_return;
  const engine::Answer<bool> stopped;
  // Set before the scroll begins, so that a stop told during the focus call isn't missed and the
  // wait below can end.
  list->OnStop = {list.Get(), stopped.Closer()};
  line > centerLine ? list->FocusIndexTail(index, false) : list->FocusIndex(index, false);
  co_await stopped;
  co_await engine::NextFrame();
}

// Too many of them

bool StampLimiter::Accept() {
  // With the default limits, the first stamp of a check window makes check_ 1 and passes
  // uncounted. The second makes check_ 2 and count_ 1, and so on, until the stamp that brings
  // count_ to 10 is refused and starts the stop timer. While that timer runs, stamps are refused
  // without being counted.
  if (isStopped()) return false;
  check_++;
  if (checkTimer_ < 0) checkTimer_ = 0;
  if (coolTimer_ < 0) coolTimer_ = 0;
  if (check_ < continuousCheckNum || ++count_ < continuousStopCount) return true;
  stopTimer_ = 0;
  return false;
}

void StampLimiter::Advance(float seconds) {
  // The window runs from its first stamp and isn't prolonged by later ones. When it is over, the
  // next stamp opens a new one.
  if (checkTimer_ >= 0 && (checkTimer_ += seconds) >= continuousCheckTime) {
    checkTimer_ = -1;
    check_ = 0;
  }
  if (coolTimer_ >= 0 && (coolTimer_ += seconds) >= continuousCoolTime) {
    // Subtracting keeps the rest of the time: at 5.02 seconds of 5, the next round starts at 0.02.
    coolTimer_ -= continuousCoolTime;
    if (--count_ <= 0) coolTimer_ = -1;
  }
  if (stopTimer_ >= 0 && (stopTimer_ += seconds) >= continuousStopTime) {
    stopTimer_ = -1;
    // Starts the count anew. If it stayed near the limit, a few quick stamps would close the
    // palette again.
    count_ = 0;
  }
}

// Its life

void StampSlideMenu::OnCreated() {
  sentDeltaTime_ = stampSendInterval; // the first stamp goes out at once
  Hide(go_Palette);
  Hide(btn_Blocker);
  Hide(go_ListBlocker);
  if (StampRoom* room = StampRoom::Current()) room->stampSlideMenus.push_back(this);
}

void StampSlideMenu::OnFirstFrame() {
  // Has to come before OnSwitchTab below, which needs to know whether there is a history.
  LoadHistory();
  for (const auto& button : {btn_StampButton, btn_Blocker}) {
    if (button) connections_.push_back(button->onClick.Connect({this, &StampSlideMenu::ToggleMenu}));
  }
  const size_t tabs = swt_Tab->switchers.size();
  for (size_t i = 0; i < tabs; i++) {
    const auto& tab = swt_Tab->switchers[i];
    if (!tab || !tab->button) continue;
    connections_.push_back(tab->button->onClick.Connect({this, [this, i] { OnSwitchTab(int32_t(i)); }}));
  }
  // The list also reports the scrolling that DoSelect causes. Without the flag, that would undo
  // the very choice it brings into view.
  const auto scrolled = [this](const engine::Vector2&) {
    if (!isStampFocus_) UnselectIcon();
  };
  connections_.push_back(lst_StampSlideMenuList->onValueChanged.Connect({this, scrolled}));
  // With no history the tab after it opens instead. If there is no such tab, OnSwitchTab ignores
  // the index.
  OnSwitchTab(stampHistory_.empty() ? historyTabIndex + 1 : historyTabIndex);
  cmp_StampLog->Initialize();
}

void StampSlideMenu::OnTeardown() {
  SaveStampHistory();
  StampRoom* room = StampRoom::Current();
  // Takes out entries whose palette is gone as well, so that the back of the list is one that
  // still exists.
  if (room) std::erase_if(room->stampSlideMenus, [this](const auto& menu) { return !menu || menu.Get() == this; });
}

void StampSlideMenu::OnFrame() {
  const engine::Clock& clock = engine::Clock::Current();
  // The time stops growing at the interval, so after a pause the next stamp goes out in the next
  // frame. Stamps chosen before the interval is over collect in the pool and go out together.
  if (sentDeltaTime_ < stampSendInterval) sentDeltaTime_ += clock.FrameTime();
  if (sentDeltaTime_ >= stampSendInterval && !sendStampPool_.empty()) SendPending();
  // The blocker is hidden just in the frame in which the stop ends, so the state before Advance
  // has to be kept.
  const bool wasStopped = limiter_.isStopped();
  limiter_.Advance(clock.UnscaledFrameTime());
  if (wasStopped && !limiter_.isStopped()) Hide(go_ListBlocker);
}

// What was sent lately

void StampSlideMenu::LoadHistory() {
  stampHistory_.clear();
  const std::string stored = PlayerPrefsWrapper::GetDecryptedString(historyKey);
  for (size_t start = 0; start < stored.size();) {
    // Without a further comma, find gives npos, which min turns into the end of the text. "12,7"
    // gives 12 from 0 to 2, then 7 from 3 to 4, and start becomes 5, which ends the loop. Parts
    // that aren't numbers are left out.
    const size_t end = std::min(stored.find(',', start), stored.size());
    const auto id = engine::ParseInt<int32_t>(std::string_view(stored).substr(start, end - start));
    if (id) stampHistory_.push_back(*id);
    start = end + 1;
  }
}

void StampSlideMenu::SaveStampHistory() const {
  std::string stored;
  for (int32_t id : stampHistory_) stored += (stored.empty() ? "" : ",") + std::to_string(id);
  PlayerPrefsWrapper::SetEncryptedString(historyKey, stored);
}

void StampSlideMenu::UpdateHistory(int32_t stampId) {
  // Erasing first keeps each stamp in the history once: 5 sent again turns 3, 5, 8 into 5, 3, 8.
  // What exceeds historyMax falls off the end.
  std::erase(stampHistory_, stampId);
  stampHistory_.insert(stampHistory_.begin(), stampId);
  if (stampHistory_.size() > size_t(historyMax)) stampHistory_.resize(size_t(historyMax));
}

// Opening and tabs

void StampSlideMenu::CloseMenu() {
  if (isOpen_) ToggleMenu();
}

void StampSlideMenu::ToggleMenu() {
  isOpen_ = !isOpen_;
  Show(btn_Blocker, isOpen_);
  // Stops both motions, so that a quick second tap doesn't leave opening and closing at work on
  // the palette together.
  for (const char* motion : {"Open", "Close"}) {
    if (TweenGroup* former = TweenGroup::Find(go_Palette.Get(), motion)) former->StopTweens();
  }
  if (isOpen_) Show(go_Palette);
  // The palette must be visible before it can open, but stays visible while it closes. The
  // callback reads isOpen_ when it runs, so it follows the latest state and not the one at the
  // start.
  PlayTweenGroup(go_Palette, isOpen_ ? "Open" : "Close", {this, [this] { Show(go_Palette, isOpen_); }});
  if (SoundManagerEx::isValid()) {
    const auto& sounds = SoundSettings::Current().SE;
    SoundManagerEx::instance()->PlaySE(isOpen_ ? sounds.buttonTap : sounds.buttonCancel);
  }
  onToggleMenu(isOpen_);
}

int32_t StampSlideMenu::tabIndex() const {
  return swt_Tab->activeSwitcherIndex();
}

void StampSlideMenu::OnSwitchTab(int32_t index) {
  // A negative index becomes a huge one by the cast, so this one test covers both ends.
  if (size_t(index) >= swt_Tab->switchers.size()) return;
  swt_Tab->SetActiveSwitcherIndex(index);
  const auto& tab = swt_Tab->switchers[size_t(index)];
  const auto* label = tab ? tab->Object().GetBelow<engine::Text>(true) : nullptr;
  const bool isHistory = index == historyTabIndex;
  const auto stamps = isHistory ? StampUtility::ApplyHistory(stampHistory_)
                                : StampUtility::ApplyCategory(label ? label->GetText() : std::string());
  ShowStamps(stamps);
  Show(go_Empty, isHistory && stamps.empty());
}

void StampSlideMenu::ResetFilter() {
  ShowStamps(StampUtility::ResetFilter());
}

void StampSlideMenu::ShowStamps(const std::vector<const StampRow*>& stamps) {
  lst_StampSlideMenuList->DestroyList();
  FillList(lst_StampSlideMenuList, stamps, this, &StampSlideMenuListItem::Show);
  lst_StampSlideMenuList->ResetScroll();
  // The rows now show other stamps. With the choice cleared, the first tap on any of them chooses
  // again and doesn't send.
  UnselectIcon();
}

// Choosing

bool StampSlideMenu::OnEvent(const PageEvent& ev) {
  // Events of this name count as handled even where no palette or row is found, so the page
  // doesn't go on with them.
  if (ev.name != "Stamp") return false;
  const StampRoom* room = StampRoom::Current();
  StampSlideMenu* menu = room ? room->stampSlideMenu() : nullptr;
  auto* row = ev.sender ? ev.sender->GetAbove<StampSlideMenuListItem>() : nullptr;
  if (menu && row) menu->OnClickIcon(*row);
  return true;
}

void StampSlideMenu::OnClickIcon(StampSlideMenuListItem& row) {
  const int32_t id = row.stamp_id();
  // Has to be read before UnselectIcon, which sets the chosen id to 0. For the same reason a third
  // tap chooses again.
  const bool isSecondTap = id == lastSelectStampId_;
  UnselectIcon();
  if (isSecondTap) {
    SendStamp(id);
    UpdateHistory(id);
  } else {
    select_ = StartTask(DoSelect(&row));
  }
}

void StampSlideMenu::UnselectIcon() {
  // Stopped first, so that a DoSelect that still waits can't choose its row afterwards. Just the
  // id of the choice is kept, not its row, so the rows in the list are all reset.
  select_.Stop();
  if (std::exchange(lastSelectStampId_, 0) == 0) return;
  for (const auto& item : lst_StampSlideMenuList->GetItemList()) {
    if (auto* row = item ? item->As<StampSlideMenuListItem>() : nullptr) row->ResetTween();
  }
}

engine::Task<> StampSlideMenu::DoSelect(engine::Ref<StampSlideMenuListItem> row) {
  // The stamp counts as chosen when the list has come to rest; a further tap before that begins
  // the choice anew. The row may vanish during the wait, hence the test after it.
  co_await engine::Until([this] { return !lst_StampSlideMenuList->isMove(); });
  if (!row) co_return;
  lastSelectStampId_ = row->stamp_id();
  row->PlayTween();
  const engine::ScopedValue<bool> focusing(isStampFocus_, true);
  co_await StampSlideMenuListItem::BringIntoView(lst_StampSlideMenuList, row->nowIndex);
}

// Sending and receiving

bool StampSlideMenu::SendStamp(int32_t stampId) {
  constexpr size_t pendingMax = 10;
  const StampRoom* room = StampRoom::Current();
  // Tested before the limiter, so that a stamp refused for a full pool doesn't count as a quick
  // one.
  if (!room || sendStampPool_.size() >= pendingMax) return false;
  if (!limiter_.Accept()) {
    Show(go_ListBlocker);
    return false;
  }
  sendStampPool_.push_back(stampId);
  RecvStamp(room->OwnUserId(), {stampId});
  return true;
}

void StampSlideMenu::SendPending() {
  // Without a room the waiting stamps are dropped, and the interval starts again in either case.
  if (StampRoom* room = StampRoom::Current()) room->SendStamps(sendStampPool_);
  sendStampPool_.clear();
  sentDeltaTime_ = 0;
  if (FeatureEx::IsFix(Feature::Type::StampSaveHistorySend)) SaveStampHistory();
}

void StampSlideMenu::RecvStamp(int32_t userid, std::vector<int32_t> stampids) {
  constexpr size_t most = 10; // that a palette sends at once
  if (stampids.size() > most) stampids.resize(most);
  if (StampRoom* room = StampRoom::Current()) room->AddStampLog(userid, stampids);
  const auto pages = PageManager::instance();
  if (!pages || !pages->mainContext) return;
  PageBase* battle = pages->mainContext->FindPage("InGameTop");
  PageBase* page = battle ? battle : pages->mainContext->TopPage();
  // Each stamp becomes an event of its own: stamp 42 from user 7 is posted as "STAMP:42" with the
  // value 7. The battle page gets it even when another page lies on top.
  for (int32_t id : stampids) {
    if (page) page->PostEvent(std::string(EventName) + std::to_string(id), userid);
  }
}

void StampSlideMenu::OnAddStampLog() {
  cmp_StampLog->OnAddStampLog();
}

void StampSlideMenu::OnPopOrOutPlayer() {
  cmp_StampLog->OnPopOrOutPlayer();
}
