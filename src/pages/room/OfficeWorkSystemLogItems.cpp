/*
 * Draws the three kinds of rows in the work log: a speaker's bubble, an announcement and the
 * waiting mark. Each Refresh gets the shared list from the element and, for the first two, finds
 * its entry by the element's id. SystemLogText makes the words for both, and the log uses it as
 * well to measure heights, so a change to it alters the layout too.
 */
#include "pages/room/OfficeWorkSystemLogItems.h"

#include "data/tables/CardId.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/graphics/Text.h"
#include "pages/room/OfficeOrderParts.h"
#include "pages/room/OfficeWorkSystemLog.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextBubble.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextProhibition.h"

COMPONENT_FIELDS(OfficeWorkSystemLogCharacterTextItem, txt_Message, txt_MessageTemplate, rt_TextArea, cmp_TextArea,
                 txt_Time, txt_UserName, img_CharacterIcon)
COMPONENT_FIELDS(OfficeWorkSystemLogSystemMessageItem, txt_Message, txt_Time)
COMPONENT_FIELDS(OfficeWorkSystemLogWaitItem, txt_Message, go_NextMessage, waitSecound)

namespace {

const SystemLogData* EntryOf(const DynamicElement& element) {
  const auto all = element.obj.GetShared<SystemLogList>();
  // A negative id turns into a huge number by the cast and fails the same test as one past the
  // end. The pointer leads into the shared list and is good only while that list lives.
  return all && size_t(element.id) < all->size() ? &(*all)[size_t(element.id)] : nullptr;
}

std::string NameOf(int32_t cardId) {
  const auto chara = CharaContainer::Find(CardId::GetCharaId(cardId));
  if (!chara) return "";
  // The short name is preferred; the full one stands in where it is empty.
  return chara->short_name.empty() ? chara->name : chara->short_name;
}

} // namespace

std::string SystemLogText(const SystemLogData& entry) {
  using enum OfficeWorkProgressEventType;
  if (!entry.item) return "";
  const bool tellsOfSkill = entry.item->eventType == Skill || entry.item->eventType == SkillEffect;
  // Only the first skill of the entry is looked up.
  const auto skill = tellsOfSkill && !entry.info.skillid.empty() ? OfficeWorkSkillContainer::Find(entry.info.skillid[0])
                                                                 : Found<OfficeWorkSkillRow>();
  // Without a skill row the message is returned as it is, with any placeholder left in it.
  return skill ? engine::Format(entry.item->message, skill->description) : entry.item->message;
}

void OfficeWorkSystemLogCharacterTextItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const SystemLogData* entry = EntryOf(element);
  if (!entry) return;
  // The first card is the one who speaks; with no cards, 0 is looked up.
  const int32_t speaker = entry->info.cardid.empty() ? 0 : entry->info.cardid[0];
  SetText(txt_UserName, NameOf(speaker));
  SetText(txt_Time, OfficeParts::HoursAndMinutes(entry->info.minute));
  // Cleared first, so that a row used again doesn't keep the face of its former speaker when the
  // new one has no profile.
  LoadSupportUtility::ShowNothing(img_CharacterIcon.Get());
  if (const auto profile = CharaProfileDataContainer::Find(CardId::GetCharaId(speaker))) {
    ShowPicture(img_CharacterIcon, LoadSupportUtility::GetFaceImageAssetPath(profile->imageId));
  }
  const std::string words = SystemLogText(*entry);
  // The lines are broken by the measure of the template, before the bubble is fitted to them.
  txt_Message->SetText(TextProhibition::Break(*txt_MessageTemplate, words));
  // The bubble is as wide as the longest of its lines.
  const float edges = cmp_TextArea->Padding().Along(engine::AxisX);
  rt_TextArea->Object().GetOrAdd<TextBubble>().Fit(*txt_Message, edges, INFINITY);
}

void OfficeWorkSystemLogSystemMessageItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const SystemLogData* entry = EntryOf(element);
  if (!entry) return;
  SetText(txt_Time, OfficeParts::HoursAndMinutes(entry->info.minute));
  SetText(txt_Message, SystemLogText(*entry));
}

void OfficeWorkSystemLogWaitItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto all = element.obj.GetShared<SystemLogList>();
  SetText(txt_Message, Words("office_work_log_waiting", 1));
  // With entries in the list the mark starts hidden and is left to Blink; without them it stands
  // still.
  Show(go_NextMessage, !all || all->empty());
  // The old task must end first, or two of them would switch the same mark after a second Refresh.
  blinking_.Stop();
  if (all && !all->empty()) blinking_ = StartTask(Blink());
}

engine::Task<> OfficeWorkSystemLogWaitItem::Blink() {
  for (bool isShown = true;; isShown = !isShown) {
    // Waits before the first change: with 3 seconds the mark appears at 3, goes at 6 and returns
    // at 9. The loop has no end of its own and runs until it is stopped.
    co_await engine::Seconds(waitSecound);
    Show(go_NextMessage, isShown);
  }
}
