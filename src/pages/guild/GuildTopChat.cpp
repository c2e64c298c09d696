// The talk in the guild's hall.
#include <algorithm>

#include "data/tables/SceneTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildAccusation.h"
#include "pages/guild/GuildStampList.h"
#include "pages/guild/GuildTop.h"
#include "records/SvErr.h"
#include "records/data/Guilds.h"
#include "ui/navigation/PageManager.h"

Refused GuildTop::ChatWarning() {
  return {this, &GuildTop::ChatWarningCallback};
}

void GuildTop::ChatWarningCallback(int64_t code, const std::string& text) {
  if (code != MaintenanceCode) return GuildManager::WarningCallback(code, text);
  cmp_GuildChat->ChatWarningCallback(BusyUntilCalled());
}

// The panel tells of maintenance, and who was thrown out hears it. A guild for an event ends with it, and its hall
// closes. After all else the next question is a new try.
Refused GuildTop::ChatFailure() {
  return {this, [this](int64_t code, const std::string& text) {
            if (SvErr(code) == SvErr::InstantGuildNotJoinWarn) return UpdateGuild();
            if (code == MaintenanceCode || SvErr(code) == SvErr::GuildNotJoinWarn) ChatWarningCallback(code, text);
          }};
}

// Only who comes in waits for the talk. One question at a time: what is said meanwhile comes with the next answer.
engine::Task<bool> GuildTop::AskForChat(AutoFocusType focus) {
  co_await engine::Until([this] { return !isAskingChat_; });
  const engine::ScopedValue<bool> asking(isAskingChat_, true);
  chatFocus_ = std::max(chatFocus_, focus);
  const engine::Answer<bool> answered;
  const auto taker = [&] { return Done(this, [take = answered.Taker()] { take(true); }); };
  if (isInitialized_) {
    Guilds().PollChatList(taker(), ChatFailure());
  } else {
    Guilds().SendGuildGetChatList(taker(), ChatWarning());
  }
  co_return co_await answered;
}

void GuildTop::ShowNewLines() {
  cmp_GuildChat->AddChats(std::exchange(chatFocus_, AutoFocusType::None));
}

engine::Task<> GuildTop::FetchChat(AutoFocusType focus, Done cb) {
  if (!co_await AskForChat(focus)) co_return;
  ShowNewLines();
  cb();
}

// The line is there before the palette goes, and comes into sight behind it.
engine::Task<> GuildTop::ShowSentStamp() {
  cmp_GuildChat->cmp_GuildStampList->UnselectStamp(); // another tap doesn't send it again
  const bool isThere = co_await AskForChat(AutoFocusType::Force);
  const auto show = [this, isThere] {
    if (isThere) ShowNewLines(); // otherwise it comes into sight with the next answer
  };
  if (!cmp_GuildChat->cmp_GuildStampList->isStampOpen) co_return show(); // a touch beside it was faster
  cmp_GuildChat->CloseStampMenu({}, {this, show});
}

// What was refused stays in the field.
void GuildTop::SendChat() {
  if (cmp_GuildChat->bDisableChatSend) {
    PageManager::instance()->OpenSystemMessage(Words("guild_chat_send_interval", 1));
    return;
  }
  cmp_GuildChat->StartTask(cmp_GuildChat->OnChatSendInterval());
  const std::string text = cmp_GuildChat->inputText();
  const Done said(this, [this, text] {
    if (cmp_GuildChat->inputText() == text) cmp_GuildChat->ResetInputText(); // they may be writing the next one
    StartTask(FetchChat(AutoFocusType::Force));
  });
  Guilds().SendChatMessage(text, said, ChatWarning());
}

void GuildTop::ToBottom() {
  cmp_GuildChat->FocusChatBottom();
}

void GuildTop::ToggleChatManage() {
  cmp_GuildChat->SetChatManageMode(!Guilds().isChatManageMode);
  cmp_GuildChat->UpdateChatList();
}

// The line is chosen now: the list may grow while the player is asked.
void GuildTop::AskToDelete(PageEvent& ev) {
  const auto line = cmp_GuildChat->LineAt(ev.id);
  if (!line) return;
  const auto answered = [this, id = line->chatid](bool isYes) {
    if (isYes) Delete(id);
  };
  PageManager::instance()->OpenSystemYesNo(std::vector{Words("guild_chat_delete", 3), Words("guild_chat_delete", 4)},
                                           {this, answered}, Words("guild_chat_delete", 1),
                                           Words("guild_chat_delete", 2));
}

void GuildTop::Delete(int64_t chatid) {
  const Done deleted(this, [this] { cmp_GuildChat->RefleshChat(false, {}); });
  const auto refused = [this](int64_t code, const std::string& text) {
    if (code != int64_t(SvErr::GuildChatDeleteWarn)) return ChatWarningCallback(code, text);
    const Done reload(this, [this] { cmp_GuildChat->RefleshChat(true, ChatFailure()); });
    PageManager::instance()->OpenSystemMessage(text, reload);
  };
  Guilds().SendGuildChatDelete(chatid, deleted, {this, refused});
}

bool GuildTop::ToAccusation(PageEvent& ev) {
  const auto line = cmp_GuildChat->LineAt(ev.id);
  if (!line) return true;
  ev.Give(GuildAccusation::Start{line->chatid});
  ev.name = "ToAccusation";
  return false;
}

void GuildTop::ChangeFilter(PageEvent& ev) {
  GuildManager::SetOfficeWorkStampFilterEnabled(ev.id != 0);
  Guilds().ReloadChatList({this, [this] { cmp_GuildChat->AddChats(AutoFocusType::Auto); }});
}

// Stamps

void GuildTop::ToggleStamps() {
  if (cmp_GuildChat->cmp_GuildStampList->isStampOpen) {
    cmp_GuildChat->CloseStampMenu(BusyUntilCalled());
  } else {
    cmp_GuildChat->OpenStampMenu(BusyUntilCalled());
  }
}

void GuildTop::ChangeStampTab(PageEvent& ev) {
  cmp_GuildChat->cmp_GuildStampList->UpdateStampList(ev.id);
}

void GuildTop::TapStamp(PageEvent& ev) {
  GuildStampList& stamps = *cmp_GuildChat->cmp_GuildStampList;
  if (!stamps.isStampOpen) return;
  if (stamps.selectStampIndex != ev.id) {
    stamps.UnselectStamp();
    stamps.SelectStamp(ev.id);
    return;
  }
  const auto& shown = Guilds().stampViewList;
  if (ev.id < 0 || size_t(ev.id) >= shown.size()) return;
  const Done sent(this, [this] { StartTask(ShowSentStamp()); });
  Guilds().SendSubmitStampGuildChat(shown[size_t(ev.id)]->key, sent, ChatWarning());
}
