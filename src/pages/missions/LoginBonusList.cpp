/*
 * Lays out the days of a bonus and plays how they are received, in one of three forms: two sets of
 * fixed slots and a list that scrolls. Initialize picks the form and must come first, as it
 * empties days_, received_ and icons_; Set then brings the days, and DirectGet and DirectedGet
 * show them being received. Fixed slots are driven through icons_. The list's rows are drawn from
 * days_ and received_, so these have to be right before UpdateAllItem is called.
 */
#include "pages/missions/LoginBonusList.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "pages/missions/LoginBonusIcon.h"
#include "ui/Widgets.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(LoginBonusList, go_List, lnk_BonusIcons, go_Lines, IconLineNums, LineWs, go_List2, lnk_BonusIcons2,
                 go_Lines2, IconLineNums2, LineWs2, isDefaultLayout, useLayout2RewardNum, go_List3, lst_BonusIconList3,
                 IconShowNum3, go_ScrollBtns, txt_DayText3, FirstDirectWaitTime3)

namespace {

size_t NumberAt(const std::vector<int32_t>& numbers, size_t place, size_t otherwise) {
  return place < numbers.size() ? size_t(std::max(numbers[place], 0)) : otherwise;
}

} // namespace

// Laying out

bool LoginBonusList::IsList() const {
  return bonus_.layout_type == LoginBonusLayoutType::ScreenfulMultiple ||
         bonus_.layout_type == LoginBonusLayoutType::ScreenfulSelect;
}

void LoginBonusList::Initialize(const proto::LoginBonusInfo& bonus) {
  bonus_ = bonus;
  days_.clear();
  received_ = 0;
  icons_.clear();
  // At least 1, since LayRopes takes days - 1 as an index.
  const size_t num = std::max<size_t>(bonus.bonuses.size(), 1);
  const bool hasLargeOnes = bonus.layout_type == LoginBonusLayoutType::ScreenfulPickup;
  // The second set serves for large icons and, where isDefaultLayout is set, for the one number of
  // days that asks for it or for more than the first set can hold.
  const bool isSecond =
      !IsList() &&
      (hasLargeOnes || (isDefaultLayout && (int32_t(num) == useLayout2RewardNum || num > lnk_BonusIcons.size())));
  Show(go_List, !IsList() && !isSecond);
  Show(go_List2, isSecond);
  Show(go_List3, IsList());
  if (IsList()) return InitializeList(bonus);
  const Slots& slots = isSecond ? lnk_BonusIcons2 : lnk_BonusIcons;
  const std::vector<int32_t>& lines = isSecond ? IconLineNums2 : IconLineNums;
  // The first number tells how many slots the first line has, the third how many are large.
  // Without them there is one line and no large slot.
  LayOut(slots, std::min(num, slots.size()), NumberAt(lines, 0, slots.size()),
         hasLargeOnes ? NumberAt(lines, 2, 0) : 0);
  isSecond ? LayRopes(go_Lines2, LineWs2, num) : LayRopes(go_Lines, LineWs, num);
}

// Days that don't fit on one line are shared out between the two. Large ones stand at the end of the slots.
void LoginBonusList::LayOut(const Slots& slots, size_t days, size_t firstLine, size_t large) {
  // Keeps the two subtractions below from wrapping around under zero.
  large = std::min({large, days, slots.size()});
  const size_t usual = days - large, usualSlots = slots.size() - large;
  // With 10 slots, 5 of them on the first line, 7 days are split into 3 and 4: slots 0 to 2 and 5
  // to 8. With 4 days, or with all 10, nothing is shared and the first line fills up first.
  const bool isShared = usual > firstLine && usual < usualSlots;
  const size_t onFirst = isShared ? usual / 2 : std::min(usual, firstLine);
  for (size_t i = 0; i < slots.size(); i++) {
    const bool isShown = i >= usualSlots || (i < firstLine ? i < onFirst : i - firstLine < usual - onFirst);
    Show(slots[i], isShown);
    // Only shown slots are kept, so icons_[n] stands for day n + 1 even where slots between are
    // left out.
    if (isShown) icons_.push_back(slots[i]->GetBelow<LoginBonusIcon>(true));
  }
}

void LoginBonusList::LayRopes(const std::vector<engine::Ref<engine::RectTransform>>& ropes,
                              const std::vector<LineW>& lengths, size_t days) {
  if (days > lengths.size()) return;
  const LineW& line = lengths[days - 1];
  for (size_t i = 0; i < std::min(ropes.size(), line.ws.size()); i++) {
    ropes[i]->SetSizeDelta({float(line.ws[i]), ropes[i]->SizeDelta().y});
    if (i < line.poss.size()) ropes[i]->SetAnchoredPosition(line.poss[i]);
  }
}

void LoginBonusList::InitializeList(const proto::LoginBonusInfo& bonus) {
  FillList<LoginBonusIconGroupListItem>(lst_BonusIconList3, int(bonus.bonuses.size()), this,
                                        [this](LoginBonusIconGroupListItem& row, int index) {
                                          const auto place = size_t(index);
                                          // Until Set is called days_ is empty, and the rows are
                                          // left alone.
                                          if (place < days_.size())
                                            row.ShowDay(days_[place], index < received_, HasStamp(index + 1));
                                        });
  FocusCentred(bonus.received_total - 1, true);
  const bool isToChoose = bonus.layout_type == LoginBonusLayoutType::ScreenfulSelect;
  // With a received_total of 5 out of 10 this says 4 where there is a choice and 5 otherwise.
  SetReceivedDay(bonus.received_total - (isToChoose ? 1 : 0), int32_t(bonus.bonuses.size()));
}

void LoginBonusList::Set(std::vector<Day> days) {
  days_ = std::move(days);
  for (size_t i = 0; i < icons_.size(); i++) {
    const bool isThere = i < days_.size() && !days_[i].rewards.empty();
    Show(icons_[i], isThere);
    if (isThere) icons_[i]->Set(int32_t(i) + 1, days_[i].rewards.front());
  }
  if (IsList()) lst_BonusIconList3->UpdateAllItem(true);
}

void LoginBonusList::SetReceivedDay(int32_t day, int32_t num) {
  if (IsList()) SetText(txt_DayText3, Words("loginbonus", 3, day, num));
}

// Scrolling

bool LoginBonusList::IsCanScroll() const {
  return IsList() && IconShowNum3 < int32_t(bonus_.bonuses.size());
}

void LoginBonusList::FocusCentred(int32_t index, bool isImmediate) {
  // With 5 shown, index 6 puts index 4 first and so stands in the middle; near the start it stops
  // at 0.
  if (IsCanScroll()) lst_BonusIconList3->FocusIndex(std::max(index - IconShowNum3 / 2, 0), isImmediate);
}

// The list tells what is at its centre; half a cell from its start is the first one seen.
int32_t LoginBonusList::FirstSeen() const {
  if (!IsCanScroll() || IconShowNum3 < 1) return 0;
  const float width = lst_BonusIconList3->Get<engine::RectTransform>()->Size().x;
  // Leads from the centre back to the middle of the first cell: at a width of 500 with 5 shown,
  // cells are 100 wide and 250 * (0.2 - 1) gives -200.
  return lst_BonusIconList3->GetShowCenterIndex(width / 2 * (1 / float(IconShowNum3) - 1));
}

void LoginBonusList::Scroll(int32_t step) {
  if (!IsCanScroll()) return;
  // With 10 days and 5 shown the furthest first place is 5. IsCanScroll has made sure that this is
  // above 0, so the clamp gets a proper range.
  const int32_t last = int32_t(bonus_.bonuses.size()) - IconShowNum3;
  lst_BonusIconList3->FocusIndex(std::clamp(FirstSeen() + step, 0, last), true);
}

void LoginBonusList::OnFrame() {
  if (go_ScrollBtns.size() < 2 || !IsList()) return;
  const int32_t first = FirstSeen();
  // Where all days fit, FirstSeen gives 0 and both buttons are hidden.
  Show(go_ScrollBtns[0], first > 0);
  Show(go_ScrollBtns[1], first + IconShowNum3 < int32_t(bonus_.bonuses.size()));
}

// What is played

void LoginBonusList::ForEachRow(auto action) const {
  if (!IsList()) return;
  for (const auto& item : lst_BonusIconList3->GetItemList()) {
    if (auto* row = item ? item->As<LoginBonusIconGroupListItem>() : nullptr) action(*row);
  }
}

engine::Task<> LoginBonusList::DirectIntro() {
  // Jumps to the last day, so that after the wait the list moves back over the days to the first.
  // Where it can't scroll only the wait remains.
  if (IsCanScroll()) lst_BonusIconList3->FocusIndexTail(int(bonus_.bonuses.size()) - 1, true);
  co_await engine::Seconds(FirstDirectWaitTime3);
  co_await DirectFocus(1);
}

engine::Task<> LoginBonusList::DirectFocus(int32_t day) {
  if (!IsCanScroll()) co_return;
  FocusCentred(day - 1, false);
  co_await engine::Until([this] { return !lst_BonusIconList3->isMove(); });
}

engine::Task<> LoginBonusList::DirectNext(std::vector<Day> next) {
  co_await PlayToEnd(TweenGroup::Find(&Object(), "Out"));
  // Set redraws the rows from received_, so this must be cleared first; both happen between the
  // two motions.
  received_ = 0;
  Set(std::move(next));
  co_await PlayToEnd(TweenGroup::Find(&Object(), "In"));
}

void LoginBonusList::DirectGet(int32_t num) {
  // Leaves received_ as it is; only DirectedGet moves it on.
  for (size_t i = 0; i < std::min(icons_.size(), size_t(std::max(num, 0))); i++) icons_[i]->DirectGet();
  ForEachRow([num](LoginBonusIconGroupListItem& row) {
    if (row.nowIndex < num) row.DirectGet();
  });
}

void LoginBonusList::DirectedGet(int32_t num) {
  received_ = num;
  for (size_t i = 0; i < std::min(icons_.size(), size_t(std::max(num, 0))); i++) icons_[i]->DirectedGet();
  FocusCentred(num - 1, true);
  if (IsList()) lst_BonusIconList3->UpdateAllItem(true);
}

bool LoginBonusList::HasStamp(int32_t day) const {
  if (bonus_.layout_type != LoginBonusLayoutType::ScreenfulSelect) return true;
  // In this layout a day without a select_idx gets no stamp, even when it lies among the received
  // ones.
  return day >= 1 && size_t(day) <= days_.size() && !days_[size_t(day) - 1].select_idx.empty();
}

void LoginBonusList::DirectNotice(int32_t day) {
  if (day >= 1 && size_t(day) <= icons_.size()) icons_[size_t(day) - 1]->DirectNotice();
}

bool LoginBonusList::isPlaying() const {
  bool isPlaying = std::ranges::any_of(icons_, [](const auto& icon) { return icon->isPlaying(); });
  ForEachRow([&isPlaying](const LoginBonusIconGroupListItem& row) { isPlaying |= row.isPlaying(); });
  return isPlaying;
}

void LoginBonusList::Finish() {
  for (const auto& icon : icons_) icon->Finish();
  // For rows this hides the received mark too; it comes back when the row is redrawn from
  // received_.
  ForEachRow([](LoginBonusIconGroupListItem& row) { row.Finish(); });
}
