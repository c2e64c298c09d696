/*
 * Draws the rows of the present box and of its history. Each row gets only an index, looks the
 * present up in the manager's list through PresentAt, and leaves icon, name and message to
 * ShowPresent. The rows differ in their times: the box tells how long a present can still be
 * received, the history when it was received.
 */
#include "pages/missions/PresentListItem.h"

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "records/data/Shops.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(PresentListItem, cmp_icon, txt_Name, txt_Message, txt_Time, txt_GetTime, btn_GetButton)
COMPONENT_FIELDS(PresentHistoryListItem, cmp_Icon, txt_Name, txt_Message, txt_Time, txt_GetTime)

namespace {

std::string DateText(uint32_t time) {
  return UnixTime::FromUnixTime(time).ToText("MM/dd HH:mm");
}

// Presents that are no longer waiting and those with a limit_tm of 0 get the fixed word at place
// 4; only the others have their remaining time worked out.
std::string LimitText(const proto::PresentInfo& present) {
  constexpr int32_t forEver = 4;
  if (present.state != PresentBoxState::NotYet || present.limit_tm == 0) return Words("present_limit", forEver);
  engine::TimeSpan remain;
  SvTime::RemainReal(present.limit_tm, remain);
  return TimeSpanEx::RemainText(remain, "present_limit");
}

// What both lists show. The words are the sender's, so nothing in them is a tag.
void ShowPresent(const proto::PresentInfo& present, Icon& icon, const engine::Ref<engine::Text>& name,
                 const engine::Ref<engine::Text>& message) {
  icon.SetRewardIcon(present.reward);
  // Both the long-press part and its button may be missing; the icon is then shown without the
  // detail event.
  if (auto* button = icon.longDownButton ? icon.longDownButton->button() : nullptr) {
    button->longDownEventName = "OpenItemSimpleDetail";
  }
  SetText(name, RewardView::GetName(present.reward));
  if (message) message->SetRichText(false);
  SetText(message, present.comment);
}

// Null for an index outside the list, on which the rows stay as they are. With 20 presents, 19 is
// the last one found, while 20 and -1 give null.
const proto::PresentInfo* PresentAt(const PresentManager::List& list, int index) {
  return index >= 0 && size_t(index) < list.presents.size() ? list.presents[size_t(index)].get() : nullptr;
}

} // namespace

void PresentListItem::UpdateItem(int index, int, int) {
  if (const auto* present = PresentAt(PresentManager::instance()->box, index)) {
    ShowPresent(*present, *cmp_icon, txt_Name, txt_Message);
    SetText(txt_Time, LimitText(*present));
    SetText(txt_GetTime, DateText(present->begin_tm));
    // The row's place in the whole box, not within its page: PresentTop::Receive takes such an
    // index and works out the page from it.
    btn_GetButton->clickEventID = index;
    SetUsable(btn_GetButton, present->state == PresentBoxState::NotYet);
  }
}

void PresentHistoryListItem::UpdateItem(int index, int, int) {
  if (const auto* present = PresentAt(PresentManager::instance()->history, index)) {
    ShowPresent(*present, *cmp_Icon, txt_Name, txt_Message);
    SetText(txt_Time, DateText(present->receive_tm));
    SetText(txt_GetTime, DateText(present->begin_tm));
  }
}
