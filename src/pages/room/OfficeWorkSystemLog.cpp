/*
 * Builds the talk of a running work from its progress entries and keeps it scrolled to the end.
 * InitChatList pairs each entry with its table row, adds those whose minute has come, then the
 * waiting mark if asked, and applies the total size. Only then can the hidden height be known, on
 * which both the scrolling and the bottom button depend.
 */
#include "pages/room/OfficeWorkSystemLog.h"

#include "data/time/SvTime.h"
#include "engine/text/Utf.h"
#include "pages/room/OfficeWorkSystemLogItems.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(OfficeWorkSystemLog, lst_ChatList, int_TextHeight, spacePosY, newLinePosY, addNewLineCount,
                 btn_BottomButton, scrollBottomCheckInterval)

namespace {

constexpr int systemModel = 0, firstSpeaker = 1, waitModel = 4;

} // namespace

void OfficeWorkSystemLog::InitChatList(int32_t startTime, const std::vector<cache::OfficeWorkProgressLogCache>& entries,
                                       bool isWaiting) {
  systemLogList_ = std::make_shared<SystemLogList>();
  // Entries without a row are kept too, so that an index means the same entry in both lists.
  for (const auto& entry : entries) {
    systemLogList_->push_back({OfficeWorkProgressEventContainer::Find(entry.progress_eventid), entry});
  }
  lst_ChatList->elementSnapCheckListener = this;
  lst_ChatList->ClearElements();
  chatListTotalSize_ = chatListPos_ = engine::Vector2(0);
  for (int32_t i = 0; i < int32_t(entries.size()); i++) {
    constexpr int64_t minute = 60;
    // Minutes count from the start: a start of 1000 and minute 5 give the time 1300.
    const bool isDue = !SvTime::Available(startTime + entries[size_t(i)].minute * minute);
    if (isDue) AddChat(i);
  }
  if (isWaiting) {
    constexpr int down = 1;
    lst_ChatList->AddElementPositionMove(waitModel, chatListTotalSize_, chatListPos_, 0, systemLogList_, down);
  }
  lst_ChatList->ApplyElements(chatListTotalSize_);
  Hide(btn_BottomButton);
  FocusChatBottom();
}

void OfficeWorkSystemLog::AddChat(int32_t index) {
  const SystemLogData& entry = (*systemLogList_)[size_t(index)];
  // HeightOf reads the row without asking, so entries without one must end here.
  if (!entry.item) return;
  const bool isSystem = entry.item->eventKind == OfficeWorkProgressEventKind::Announce;
  // Apart from announcements, the model is the event kind less one; only 1 to 3 are speakers, and
  // other kinds are skipped.
  const int model = isSystem ? systemModel : int(entry.item->eventKind) - 1;
  if (!isSystem && (model < firstSpeaker || model >= waitModel)) return;
  const engine::Vector2 size(lst_ChatList->GetModelElementSize(model).x, HeightOf(entry));
  lst_ChatList->AddElement(model, chatListTotalSize_, chatListPos_, index, systemLogList_, size);
  // Moved on only after the element is placed, so the next one starts right below it.
  chatListPos_.y += size.y;
}

float OfficeWorkSystemLog::HeightOf(const SystemLogData& entry) const {
  const std::string message = SystemLogText(entry);
  if (entry.item->eventKind == OfficeWorkProgressEventKind::Announce) {
    const int32_t letters = int32_t(engine::ToUtf16(message).size());
    const int32_t lines = int_TextHeight > 0 ? letters / int_TextHeight : 0;
    // With 25 letters to a line and addNewLineCount 2, 60 letters give 2 lines and room for one
    // more, 75 give 3 and room for two.
    const float more = lines >= addNewLineCount ? newLinePosY * float(lines - addNewLineCount + 1) : 0;
    return lst_ChatList->GetModelElementSize(systemModel).y + spacePosY + more;
  }
  const float height = lst_ChatList->GetModelElementSize(firstSpeaker).y;
  // Measured on the model, as the element itself needs its size before it is shown.
  const auto* speaker = lst_ChatList->elementModels[firstSpeaker].As<OfficeWorkSystemLogCharacterTextItem>().Get();
  if (!speaker || !speaker->txt_MessageTemplate || message.empty()) return height;
  return height + std::max(speaker->txt_MessageTemplate->GetPreferredHeightDifference(message), 0.0f);
}

float OfficeWorkSystemLog::Hidden() const {
  return chatListTotalSize_.y - lst_ChatList->viewportSize().y;
}

void OfficeWorkSystemLog::FocusChatBottom() {
  constexpr float seconds = 0.25f;
  if (Hidden() > 0) lst_ChatList->SetFocus(engine::Vector2(0, Hidden()), seconds);
}

void OfficeWorkSystemLog::SnapCheckDynamicElements(DynamicElements& view) {
  // With 300 hidden and an interval of 10, the button shows while the view stands above 290.
  Show(btn_BottomButton, Hidden() > 0 && view.elementViewPosition().y < Hidden() - scrollBottomCheckInterval);
}
