// The chat of the guild, and the stamps that the player uses there.
#include "records/methods/GuildChat.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildRequests.h"
#include "records/SvErr.h"
#include "records/methods/Guilds.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"

bool GuildManager::isOfficeWorkStampFilterEnabled() {
  return GlobalSettings::Current().option.systemOfficeWorkStampFilterEnabled;
}

// The filter is applied when messages are taken into a log, so rows already listed stay as they
// are until the list is fetched anew.
void GuildManager::SetOfficeWorkStampFilterEnabled(bool isEnabled) {
  GlobalSettings::instance()->option.systemOfficeWorkStampFilterEnabled = isEnabled;
  GlobalSettings::instance()->SaveOption();
}

// What has been said

void GuildManager::AskForChat(const Done& cb, const Refused& refused, bool isAwaited) {
  // Read once, so that the log, the owner and the kind of request agree with each other.
  const bool isInstant = IsInstantMode();
  // The reply has to go to the log it was asked for, even if the mode changes meanwhile; hence the
  // reference that the callback captures.
  GuildChatLog& log = currentChat();
  if (!isInstant && !isGuildJoined()) return cb(); // its hall is still open, but they have just left
  const int64_t owner = isInstant ? InstantGuildType() : guild()->cache_guildid;
  // May empty the log when the owner has changed, and notes the state against which the reply is
  // checked later.
  const GuildChatLog::Question question = log.Ask(owner);
  const auto received = [=, &log](const auto& reply) {
    // The list may have been emptied meanwhile, or show another guild.
    if (!log.IsWanted(question)) return;
    // Take comes before UpdateLastId: it compares with the old lastId to find where the unread
    // messages begin. A reply no longer wanted has returned above, without calling cb.
    log.Take(reply->chat_list, question);
    log.UpdateLastId(reply->next_since_chatid, owner);
    cb();
  };
  // Generic because the two chats have different request types; both share the choice between an
  // awaited request and a quiet one.
  const auto send = [&](const auto& request) {
    if (isAwaited) {
      SocialsvProtoGen::Send(request, {this, received}, refused);
    } else {
      SocialsvProtoGen::SendQuietly(request, {this, received}, refused);
    }
  };
  if (isInstant) {
    send(proto::GetInstantGuildChatListSendData{question.since, owner});
  } else {
    send(proto::GetGuildChatListSendData{question.since});
  }
}

// Only the warning about the interval leads to a delayed repeat. Other refusals go to
// GuildRequests::OnRefused with the count and a way to ask again.
void GuildManager::GetChat(const Done& cb, const Refused& cb_warning, int32_t sendCount) {
  const auto refused = [=, this](int64_t code, const std::string& text) {
    if (code != int64_t(SvErr::GuildChatGetListIntervalWarn)) {
      const Done again(this, [=, this] { GetChat(cb, cb_warning, sendCount + 1); });
      return GuildRequests::OnRefused(code, text, sendCount, again, cb_warning);
    }
    // With a limit of 3 and a first call with 1, attempts 1 and 2 are repeated after a pause and
    // the refusal of attempt 3 opens the message. On that last way neither cb nor cb_warning is
    // called.
    if (sendCount < OutGameSettings::Current().guildSettings.contenLockWarnResendCount) {
      StartTask(DoChatResend(cb, cb_warning, sendCount + 1));
      return;
    }
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("guild_lock_warn", 1));
  };
  AskForChat(cb, {this, refused}, true);
}

// The server was asked too soon.
engine::Task<> GuildManager::DoChatResend(Done cb, Refused cb_warning, int32_t sendCount) {
  // Null when the player is elsewhere; the wait goes on without holding that page.
  PageBase* page = PageManager::isValid() ? PageManager::instance()->mainContext->FindPage("GuildTop") : nullptr;
  {
    // Both holds end with this block, before the chat is asked for again.
    const engine::Hold busy = page ? page->HoldBusy() : engine::Hold();
    const engine::Hold shown = Connecting::HoldBusy();
    const auto* constants = ServerConstants();
    // One second if the server's constants aren't there.
    const double wait = constants ? constants->guildchat_get_list_retry_interval : 1;
    const engine::Clock& clock = engine::Clock::Current();
    const double end = clock.RealTime() + wait;
    while (clock.RealTime() < end) co_await engine::NextFrame();
  }
  // The caller has already raised sendCount.
  GetChat(cb, cb_warning, sendCount);
}

void GuildManager::ReloadChatList(const Done& cb) {
  ClearChatData();
  PollChatList(cb, {});
}

// What the player says. They aren't led home before the server has answered.

namespace {

// Nothing of the reply is used and no row is added here, so what was said shows up only when the
// chat is next fetched.
template <class Request>
void Say(const Request& request, const GuildManager::Done& cb, const Refused& cb_warning) {
  const auto said = [cb](const auto&) { cb(); };
  GuildRequests::Send(GuildManager::instance().Get(), request, said, cb_warning);
}

} // namespace

void GuildManager::SendChatMessage(const std::string& message, const Done& cb, const Refused& cb_warning) {
  if (IsInstantMode()) {
    Say(proto::SubmitInstantGuildChatSendData{message, {}, InstantGuildType()}, cb, cb_warning);
  } else {
    Say(proto::SubmitGuildChatSendData{message}, cb, cb_warning);
  }
}

void GuildManager::SendSubmitStampGuildChat(int32_t id, const Done& cb, const Refused& cb_warning,
                                            GuildChatSubmitType submit_type) {
  // Only an ordinary stamp goes to the instant guild. One with another submit type goes to the
  // player's own guild, even in instant mode.
  if (submit_type == GuildChatSubmitType::None && IsInstantMode()) {
    Say(proto::SubmitStampInstantGuildChatSendData{id, submit_type, InstantGuildType()}, cb, cb_warning);
  } else {
    Say(proto::SubmitStampGuildChatSendData{id, submit_type}, cb, cb_warning);
  }
  // That of thanks can't be chosen; and where it is sent from, nobody has read the others yet.
  if (submit_type == GuildChatSubmitType::None) RememberStamp(id);
}

void GuildManager::SendGuildChatDelete(int64_t chatid, const Done& cb, const Refused& cb_warning) {
  // The log is chosen when asking, not when the reply comes, so a change of mode in between can't
  // mark a row of the other chat.
  const auto take = [=, &log = currentChat()](const auto&) {
    // The row stays in the list and is only turned into a deleted one.
    log.Delete(chatid);
    cb();
  };
  if (IsInstantMode()) {
    GuildRequests::Send(this, proto::DeleteInstantGuildChatSendData{chatid, InstantGuildType()}, take, cb_warning);
  } else {
    GuildRequests::Send(this, proto::DeleteGuildChatSendData{chatid}, take, cb_warning);
  }
}

void GuildManager::SendGuildReportGuildChat(int64_t chatid, GuildChatReportType report_type,
                                            const Taker<const proto::ReportGuildChatReceiveData>& cb,
                                            const Refused& cb_warning) {
  const proto::GuildInfo* own = myGuildInfo();
  // In instant mode the report names the first instant guild joined, and 0 if there is none.
  if (IsInstantMode()) own = isJoinInstantGuild() ? &joinInstantGuilds[0]->guild : nullptr;
  GuildRequests::Send(this, proto::ReportGuildChatSendData{own ? own->guildid : 0, chatid, report_type}, cb,
                      cb_warning);
}

// Stamps

namespace {

constexpr std::string_view stampCount = "GuildStampHistoryCount";

std::string StampKey(size_t place) {
  return "GuildStampHistory_" + std::to_string(place);
}

// A limit of 0 or less means no limit: the largest size_t leaves each std::min with the real
// count.
size_t MostStamps() {
  const int32_t most = OutGameSettings::Current().guildSettings.stampHistoryMax;
  return most > 0 ? size_t(most) : std::numeric_limits<size_t>::max();
}

} // namespace

void GuildManager::LoadStampHistory() {
  stampHistory.clear();
  // A negative stored count is read as 0.
  const auto count = size_t(std::max(PlayerPrefsWrapper::GetInt(stampCount), 0));
  for (size_t i = 0; i < std::min(count, MostStamps()); i++) {
    // An entry that is missing gives -1 and is left out, so the history can be shorter than the
    // stored count.
    const int32_t id = PlayerPrefsWrapper::GetInt(StampKey(i), -1);
    if (id >= 0) stampHistory.push_back(id);
  }
}

// Entries past the count may remain on the device from a longer history; they do no harm, because
// loading stops at the count.
void GuildManager::SaveStampHistory() const {
  const size_t count = std::min(stampHistory.size(), MostStamps());
  PlayerPrefsWrapper::SetInt(stampCount, int32_t(count));
  for (size_t i = 0; i < count; i++) PlayerPrefsWrapper::SetInt(StampKey(i), stampHistory[i]);
}

// Newest first and each stamp once: with 3, 5, 8 stored, using 5 gives 5, 3, 8. It is called when
// the stamp is sent, without waiting for the answer.
void GuildManager::RememberStamp(int32_t id) {
  std::erase(stampHistory, id);
  stampHistory.insert(stampHistory.begin(), id);
  if (stampHistory.size() > MostStamps()) stampHistory.resize(MostStamps());
  SaveStampHistory();
}
