/*
 * Runs the palette of stamps below the guild's chat: its opening and closing motions, its tabs and
 * the chosen stamp. Setup must run first, since it finds the motions and connects the scrolling
 * that drops a choice. UpdateStampList puts a tab's stamps into the shared stampViewList and
 * builds the rows from it, so selectStampIndex counts within the tab now shown. Choosing is a task
 * that waits for the list to rest; UnselectStamp stops it, and so ends a choice that is still
 * waiting.
 */
#include "pages/guild/GuildStampList.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/guild/StampUtility.h"
#include "shared/quests/StampIcon.h"
#include "ui/Widgets.h"
#include "ui/root/UISystemManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildStampList, lst_StampList, rt_StampList, go_EmptyStampList, btn_Stamp, go_StampBase, tgl_StampTag,
                 historyTabIndex)

namespace {

bool Covers(const engine::Ref<engine::RectTransform>& rectangle, const engine::Vector2& onScreen) {
  // A missing or inactive rectangle covers nothing, so a hidden palette does not catch a tap.
  if (!rectangle || !rectangle->Object().IsActive()) return false;
  const auto point = rectangle->ScreenToLocal(onScreen, UISystemManager::instance()->uiCamera.Get());
  return point && rectangle->LocalRect().Contains(*point);
}

} // namespace

void GuildStampListItem::Show(const StampRow* stamp) {
  // DoSelectStamp finds a row by the same nowIndex, so the number sent by a tap leads back to the
  // tapped row.
  if (cmp_StampIcon->cmp_btn) cmp_StampIcon->cmp_btn->clickEventID = nowIndex;
  StampSlideMenuListItem::Show(stamp);
}

// Its first tab is built once while nobody sees it.
engine::Task<> GuildStampList::Setup() {
  Guilds().LoadStampHistory();
  Show(go_StampBase);
  twn_StampIn_ = TweenGroup::Find(go_StampBase.Get(), "In");
  twn_StampOut_ = TweenGroup::Find(go_StampBase.Get(), "Out");
  // Scrolling by the player drops the choice. While isStampFocus_ is set, the list is moving
  // towards the chosen stamp itself, and the choice has to stay.
  scrolled_ = lst_StampList->onValueChanged.Connect({this, [this](const engine::Vector2&) {
                                                       if (!isStampFocus_) UnselectStamp();
                                                     }});
  UpdateStampList(0);
  // The base stays active for one frame after the rows are built, and is hidden after that.
  co_await engine::NextFrame();
  Hide(go_StampBase);
}

// Opening and closing

void GuildStampList::Play(const engine::Ref<TweenGroup>& motion, const engine::Ref<TweenGroup>& opposite,
                          const Done& then) {
  // The opposite motion is stopped first, so that the two do not move the palette against each
  // other.
  if (opposite) opposite->StopTweens();
  // Without a motion the callback runs at once, so callers can rely on it in both cases.
  motion ? motion->PlayTweens(then) : then();
}

void GuildStampList::OpenStampMenu(const Done& unbusy, const Done& updateChatListSize) {
  // The flag changes when the motion starts, not when it ends; IsPlayingTween tells whether the
  // palette is still on its way.
  isStampOpen = true;
  selectStampIndex = -1;
  Show(go_StampBase);
  Play(twn_StampIn_, twn_StampOut_, {this, [=] {
                                       unbusy();
                                       updateChatListSize();
                                     }});
}

void GuildStampList::CloseStampMenu(const Done& unbusy, const Done& updateChatListSize, const Done& cb) {
  isStampOpen = false;
  selectStampIndex = -1;
  Play(twn_StampOut_, twn_StampIn_, {this, [=, this] {
                                       unbusy();
                                       // The base is hidden before the chat is resized, because
                                       // Height gives 0 only once it is inactive.
                                       Hide(go_StampBase);
                                       updateChatListSize();
                                       cb();
                                     }});
}

void GuildStampList::ResetStampParam() {
  isStampOpen = false;
  selectStampIndex = -1;
  for (const auto& motion : {twn_StampIn_, twn_StampOut_}) {
    // Without this, the callbacks of a motion that was cut short could still run when the base is
    // shown again.
    if (motion) motion->onComplete = nullptr;
  }
  Hide(go_StampBase);
}

// A hidden motion waits for its object to be shown again.
bool GuildStampList::IsPlayingTween() const {
  const auto isPlaying = [](const auto& motion) { return motion && motion->isPlaying(); };
  return go_StampBase && go_StampBase->IsActive() && (isPlaying(twn_StampIn_) || isPlaying(twn_StampOut_));
}

float GuildStampList::Height() const {
  return go_StampBase && go_StampBase->IsActive() && rt_StampList ? rt_StampList->Size().y : 0;
}

// Choosing

void GuildStampList::UpdateStampList(int32_t tab_index) {
  // With three tabs, 0 to 2 are accepted; any other number leaves the list and the choice as they
  // are.
  if (!tgl_StampTag || tab_index < 0 || size_t(tab_index) >= tgl_StampTag->switchers.size()) return;
  // This comes before the rows are destroyed, as it resets the motion of the rows and the old
  // index means nothing in the new list.
  UnselectStamp();
  tgl_StampTag->SetActiveSwitcherIndex(tab_index);
  const auto& tab = tgl_StampTag->switchers[size_t(tab_index)];
  const auto* label = tab ? tab->Object().GetBelow<engine::Text>(true) : nullptr;
  // A reference, so the assignment below replaces the list that GuildManager shares with others.
  auto& shown = Guilds().stampViewList;
  // The history has a tab of its own; for the others the words on the tab pick the category, and a
  // tab without a label asks for an empty one.
  shown = tab_index == historyTabIndex ? StampUtility::ApplyHistory(Guilds().stampHistory)
                                       : StampUtility::ApplyCategory(label ? label->GetText() : "");
  Show(go_EmptyStampList, shown.empty());
  lst_StampList->DestroyList();
  FillList(lst_StampList, shown, this, &GuildStampListItem::Show);
  lst_StampList->ResetScroll();
}

void GuildStampList::SelectStamp(int32_t index) {
  select_ = StartTask(DoSelectStamp(index));
}

void GuildStampList::UnselectStamp() {
  // The task is stopped even if nothing is chosen yet, or it could choose a stamp later. The
  // exchange then clears the index and spares the walk over the rows if it was already negative.
  select_.Stop();
  if (std::exchange(selectStampIndex, -1) < 0) return;
  for (const auto& item : lst_StampList->GetItemList()) {
    if (auto* row = item ? item->As<GuildStampListItem>() : nullptr) row->ResetTween();
  }
}

engine::Task<> GuildStampList::DoSelectStamp(int32_t index) {
  // Scrolling drops a choice, so a list still in motion would undo this one at once.
  co_await engine::Until([this] { return !lst_StampList->isMove(); });
  for (const auto& item : lst_StampList->GetItemList()) {
    auto* row = item && item->nowIndex == index ? item->As<GuildStampListItem>() : nullptr;
    // If no active row has the index, nothing is chosen and selectStampIndex keeps its value.
    if (!row || !row->Object().IsActive()) continue;
    selectStampIndex = index;
    row->PlayTween();
    // This keeps the scrolling done by BringIntoView from dropping the choice through the handler
    // in Setup; the old value returns at the end of the scope.
    const engine::ScopedValue<bool> focusing(isStampFocus_, true);
    co_await StampSlideMenuListItem::BringIntoView(lst_StampList, index);
    break;
  }
}

// Around it

void GuildStampList::SetDisableStampButton(bool disable) {
  SetUsable(btn_Stamp, !disable);
}

bool GuildStampList::IsOutChatScreen(const engine::Vector2& position,
                                     const engine::Ref<engine::RectTransform>& rt_chat) const {
  // Without a button this is null, which Covers takes as covering nothing.
  const engine::Ref<engine::RectTransform> button = btn_Stamp ? &btn_Stamp->Rectangle() : nullptr;
  return !Covers(rt_StampList, position) && !Covers(rt_chat, position) && !Covers(button, position);
}
