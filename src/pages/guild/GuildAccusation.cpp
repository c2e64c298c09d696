/*
 * Lets the player report one line of the guild's chat. OnInitialize takes the line's id from the
 * event and shows what GuildManager knows of it; later events choose a reason and send it together
 * with that id. A report that went through leads back to the guild's top page, and so does a
 * refusal with GuildChatReportDeletedWarn.
 */
#include "pages/guild/GuildAccusation.h"

#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildManager.h"
#include "records/SvErr.h"
#include "records/data/Guilds.h"
#include "records/methods/GuildChat.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildAccusation, txt_Name, txt_Time, txt_Message, tgl_Reason)

engine::Task<> GuildAccusation::OnInitialize(PageEvent& ev) {
  chatId_ = ev.Take<Start>().chatid;
  tgl_Reason->SetActiveSwitcherIndex(0);
  const ChatData* row = GuildManager::instance()->GetChatData(chatId_);
  // A line that isn't known becomes an empty record, so the steps below need no further test of
  // row.
  const proto::GuildChatInfo line = row ? *row->info : proto::GuildChatInfo();
  // A stamp has no words to show, so its message stays blank.
  const bool hasText = !line.msg.empty() && line.msg[0].text_type != GuildChatTextType::Stamp;
  SetWritten(txt_Message, hasText ? line.msg[0].text : "");
  SetWritten(txt_Name, line.user.empty() ? "" : line.user[0].name);
  SetText(txt_Time, UnixTime::FromUnixTime(line.time).ToText("yyyy/MM/dd HH:mm"));
  return {};
}

bool GuildAccusation::OnEvent(PageEvent& ev) {
  if (ev.name == "[YES]") {
    Report();
    return true;
  }
  if (ev.name == "Reason") {
    tgl_Reason->SetActiveSwitcherIndex(ev.id);
    return true;
  }
  return Page::OnEvent(ev);
}

void GuildAccusation::Report() {
  // The switcher counts from 0 and the report types from 1: the third reason has index 2 and is
  // sent as 3.
  const auto reason = GuildChatReportType(tgl_Reason->activeSwitcherIndex() + 1);
  GuildManager::instance()->SendGuildReportGuildChat(chatId_, reason, {this, &GuildAccusation::OnReported},
                                                     {this, &GuildAccusation::OnRefused});
}

void GuildAccusation::OnReported(const std::shared_ptr<const proto::ReportGuildChatReceiveData>& reply) {
  PageManager::instance()->OpenSystemRichMessage(Words("guild_accusation", 3, reply->supportid),
                                                 {this, &GuildAccusation::BackGuildTitle}, Words("guild_accusation", 1),
                                                 Words("guild_accusation", 2));
}

void GuildAccusation::OnRefused(int64_t code, const std::string& text) {
  // Only this code leads away from the page here; other refusals get the common warning.
  if (code != int64_t(SvErr::GuildChatReportDeletedWarn)) return GuildManager::WarningCallback(code, text);
  PageManager::instance()->OpenSystemMessage(text, {this, &GuildAccusation::BackGuildTitle});
}

// Its chat is fetched anew there.
void GuildAccusation::BackGuildTitle() {
  // Set before the change, so that it is in place when GuildTop opens.
  GuildManager::instance()->topUpdateFlag = GuildManager::TopUpdateFlag::Chat;
  PageManager::instance()->mainContext->Change("GuildTop");
}
