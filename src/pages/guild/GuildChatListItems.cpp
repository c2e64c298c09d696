/*
 * Measures and fills the rows of the chat. GuildChat asks a template for ExtraHeightFor when it
 * places a row; Refresh later draws a row from the line that its element holds, and leaves the
 * message itself to ShowMessage, which each kind of row overrides. Measuring and the text bubbles
 * both break their text with InLines, so that the height reserved fits the lines drawn. Rows are
 * refreshed for changing elements, so whatever depends on the line has to be set anew.
 */
#include "pages/guild/GuildChatListItems.h"

#include <algorithm>
#include <utility>

#include "data/tables/SceneTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/text/Numbers.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextBubble.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextProhibition.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildChatListItemBase, txt_Time, txt_UserName, img_CharacterIcon, btn_DeleteButton, btn_ReportButton,
                 txt_MessageTemplate)
COMPONENT_FIELDS(GuildChatListMessageItemBase, txt_Message, rt_TextArea, cmp_TextArea)
COMPONENT_FIELDS(GuildChatListEmoteItemBase, img_Stamp)
COMPONENT_FIELDS(GuildChatListSystemMessageItem, txt_Message)

namespace {

std::string Said(const proto::GuildChatInfo& line) {
  return line.msg.empty() ? "" : line.msg[0].text;
}

std::string SaidOrDeleted(const proto::GuildChatInfo& line) {
  const bool isDeleted = line.delete_type != GuildChatDeleteType::None;
  return isDeleted ? Words("guild_chat_delete_message", int32_t(line.delete_type)) : Said(line);
}

void ShowButton(const engine::Ref<ButtonEx>& button, int index, bool isShown) {
  if (!button) return;
  // Set even for a hidden button, so that it doesn't keep the index of a line shown before.
  button->clickEventID = index;
  Show(button, isShown);
}

} // namespace

float GuildChatListItemBase::ExtraHeightFor(const proto::GuildChatInfo& line) {
  if (line.msg.empty()) return 0;
  // A text that needs less room than the template gives 0, so no row gets lower than its model.
  return std::max(txt_MessageTemplate->GetPreferredHeightDifference(InLines(Said(line))), 0.0f);
}

std::string GuildChatListItemBase::InLines(const std::string& written) const {
  // With rich text on, tags that a player has typed would be taken as markup and not measured as
  // the characters they are.
  txt_MessageTemplate->SetRichText(false);
  return TextProhibition::Break(*txt_MessageTemplate, written);
}

void GuildChatListItemBase::Refresh(DynamicElements&, int elementIndex, DynamicElement& element) {
  const auto line = element.obj.GetShared<proto::GuildChatInfo>();
  if (!line) return;
  const bool hasUser = !line->user.empty();
  txt_Time->SetText(UnixTime::FromUnixTime(line->time).ToText(Words("guild_time", 11)));
  SetWritten(txt_UserName, hasUser ? line->user[0].name : "");
  const int32_t face = hasUser ? line->user[0].profile_cardid : 0;
  // Stores the new card and compares the former one, so the picture is asked for only when the
  // card changes.
  if (std::exchange(faceOf_, face) != face) ShowPlayerFace(img_CharacterIcon, face);
  ShowMessage(*line);
  ShowButtons(elementIndex, *line);
}

void GuildChatListItemBase::ShowButtons(int elementIndex, const proto::GuildChatInfo& line) {
  const GuildManager& guilds = *GuildManager::instance();
  const bool isOwn = GuildChatLog::IsOwn(line);
  // Outside the manage mode, and on deleted lines, both buttons stay hidden. Otherwise an own line
  // can only be deleted, and another's can be reported once, and deleted too by who leads.
  const bool isOpen = guilds.isChatManageMode && line.delete_type == GuildChatDeleteType::None;
  const bool isReported = !line.reported.empty() && line.reported[0] > 0;
  const bool isLeading = !guilds.IsInstantMode() && GuildManager::Leads(guilds.guildPost()); // nobody leads those
  ShowButton(btn_DeleteButton, elementIndex, isOpen && (isOwn || isLeading));
  ShowButton(btn_ReportButton, elementIndex, isOpen && !isOwn && !isReported);
}

void GuildChatListMessageItemBase::ShowMessage(const proto::GuildChatInfo& line) {
  // The text must be set before the bubble is fitted, since Fit measures it.
  SetWritten(txt_Message, InLines(SaidOrDeleted(line)));
  const float most = txt_MessageTemplate->Rectangle().Size().x;
  const float edges = cmp_TextArea->Padding().Along(engine::AxisX);
  rt_TextArea->Object().GetOrAdd<TextBubble>().Fit(*txt_Message, edges, most);
}

void GuildChatListEmoteItemBase::ShowMessage(const proto::GuildChatInfo& line) {
  // The line carries the stamp's number as text. What isn't a number counts as 0, and a stamp that
  // isn't found clears the picture, so none remains from another line.
  const StampRow* stamp = StampContainer::Find(engine::ParseInt<int32_t>(Said(line)).value_or(0));
  if (!stamp) return LoadSupportUtility::ShowNothing(img_Stamp.Get());
  ShowRowPicture(img_Stamp, LoadSupportUtility::GetStampAssetPath(stamp->iconid));
}

void GuildChatListSystemMessageItem::ShowMessage(const proto::GuildChatInfo& line) {
  SetWritten(txt_Message, WithoutBreaks(SaidOrDeleted(line)));
}
