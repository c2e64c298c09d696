/*
 * Fills a dialog with the number of tickets before and after the skips, and with the question
 * itself.
 */
#include "pages/quests/SkipConfirmTicket.h"

#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/quests/QuestPlayCost.h"
#include "ui/Widgets.h"
#include "ui/navigation/SystemDialogs.h"

COMPONENT_FIELDS(SkipConfirmTicket, txt_Info, txt_TicketNumBefore, txt_TicketNumAfter)

engine::Task<> SkipConfirmTicket::OnInitialize(PageEvent& ev) {
  const auto [story_id, count] = ev.Take<TicketSkips>();
  // For an unknown stage both numbers stay untouched, but the question is still asked.
  if (const auto story = StoryContainer::Find(story_id)) {
    const QuestPlayCost cost = QuestPlayCost::Of(*story);
    const int32_t after = cost.After(count);
    SetNumber(txt_TicketNumBefore, cost.hold);
    // A remainder below zero, such as -1, is replaced by a text.
    SetText(txt_TicketNumAfter, after < 0 ? Words("story_detail", 12) : std::to_string(after));
  }
  SetText(txt_Info, Words("ticket_confirm", 2, count));
  return CommonDialog::OnInitialize(ev);
}
