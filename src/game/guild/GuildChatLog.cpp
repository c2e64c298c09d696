/*
 * Turns the server's chat messages into rows, with a line above the unread ones and a row for each
 * new day, and keeps on the device how far the chat was read. A round starts with Ask, which
 * records the present state in a Question. Take then appends the reply by that Question, and
 * UpdateLastId moves the mark afterwards. Clear raises the generation, by which a reply to an
 * older Question is recognised.
 */
#include "game/guild/GuildChatLog.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/text/Numbers.h"
#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "settings/OutGameSettings.h"

using proto::GuildChatInfo;

namespace {

std::optional<int64_t> Stored(std::string_view key) {
  return engine::ParseInt<int64_t>(PlayerPrefsWrapper::GetString(key));
}

GuildChatTextType TypeOf(const GuildChatInfo& info) {
  return info.msg.empty() ? GuildChatTextType::None : info.msg[0].text_type;
}

// Deletion is tested before the type, so a deleted stamp shows as deleted; a message without a
// user counts as the system's.
GuildChatRow RowOf(const GuildChatInfo& info) {
  using enum GuildChatRow;
  if (info.user.empty()) return System;
  const bool isOwn = GuildChatLog::IsOwn(info);
  if (info.delete_type != GuildChatDeleteType::None) return isOwn ? DeleteSelf : DeleteOther;
  const GuildChatTextType type = TypeOf(info);
  if (type == GuildChatTextType::SystemInfo) return System;
  if (type == GuildChatTextType::Stamp) return isOwn ? StampSelf : StampOther;
  return isOwn ? TextSelf : TextOther;
}

// Some don't want to see thanks for office work.
bool IsHidden(const GuildChatInfo& info) {
  if (TypeOf(info) != GuildChatTextType::Stamp || !GuildManager::isOfficeWorkStampFilterEnabled()) return false;
  // msg[0] exists here, since TypeOf gives Stamp only when msg isn't empty.
  return std::ranges::count(OutGameSettings::Current().guildSettings.officeWorkStampFilterIDs, info.msg[0].text) > 0;
}

ChatData NewDay(engine::DateTime time) {
  const auto info = std::make_shared<GuildChatInfo>();
  info->msg = {{.text = time.ToText(Words("guild_time", 12))}};
  return {GuildChatRow::Time, info};
}

} // namespace

bool GuildChatLog::IsOwn(const GuildChatInfo& info) {
  return !info.user.empty() && UserAccount::isValid() &&
         info.user[0].user_inviteid == UserAccount::instance()->playerID();
}

GuildChatLog::Question GuildChatLog::Ask(int64_t owner) {
  if (lastId < 1) lastId = Stored(lastIdKey_).value_or(lastId);
  const auto formerOwner = Stored(ownerKey_);
  // Owner 0 is neither compared here nor stored by UpdateLastId.
  if (owner != 0 && formerOwner && *formerOwner != owner) {
    Clear();
    ClearLastId();
  }
  const bool isFirstTime = rows.empty();
  // An empty list is fetched whole. With lastId 40 and no rows, since is 0 and the line is to
  // follow message 40; with rows there, since is 40 and no line is drawn.
  return {.since = isFirstTime ? 0 : lastId,
          .isFirstTime = isFirstTime,
          .isRead = lastId < 1 || !isFirstTime,
          .generation = generation_};
}

void GuildChatLog::Take(const std::vector<GuildChatInfo>& chat, const Question& question) {
  // rows is tested again because another reply may have filled it since the question.
  bool isFirst = question.isFirstTime && rows.empty(), isRead = question.isRead, isLineDue = false;
  for (const GuildChatInfo& said : chat) {
    if (IsHidden(said) || Find(said.chatid)) continue;
    // Drawn only when another row follows, so the line can't end the list.
    if (std::exchange(isLineDue, false)) rows.push_back({GuildChatRow::Line, std::make_shared<GuildChatInfo>()});
    const engine::DateTime time = UnixTime::FromUnixTime(said.time);
    // A message older than the one before it starts no new day.
    if (isFirst || (time > lastTime_ && time.Day() != lastTime_.Day())) rows.push_back(NewDay(time));
    isFirst = false;
    lastTime_ = time;
    rows.push_back({RowOf(said), std::make_shared<GuildChatInfo>(said)});
    if (!isRead && said.chatid == lastId) isRead = isLineDue = true; // it comes with the next row
  }
}

void GuildChatLog::UpdateLastId(int64_t id, int64_t owner) {
  lastId = id;
  PlayerPrefsWrapper::SetString(lastIdKey_, std::to_string(id));
  if (owner != 0) PlayerPrefsWrapper::SetString(ownerKey_, std::to_string(owner));
}

void GuildChatLog::ClearLastId() {
  lastId = 0;
  PlayerPrefsWrapper::DeleteKey(lastIdKey_);
}

// lastTime_ stays; isFirst in Take brings the first day row regardless.
void GuildChatLog::Clear() {
  rows.clear();
  generation_++;
}

void GuildChatLog::ClearLine() {
  const auto line = std::ranges::find(rows, GuildChatRow::Line, &ChatData::modelType);
  if (line != rows.end()) rows.erase(line);
}

// From the end: what is new is asked for first, and mostly isn't there.
const ChatData* GuildChatLog::Find(int64_t chatid) const {
  // Id 0 matches nothing, which keeps the client's own rows out.
  const auto found = std::find_if(rows.rbegin(), rows.rend(),
                                  [chatid](const ChatData& row) { return chatid != 0 && row.info->chatid == chatid; });
  return found != rows.rend() ? &*found : nullptr;
}

void GuildChatLog::Delete(int64_t chatid) {
  for (ChatData& row : rows) {
    if (chatid == 0 || row.info->chatid != chatid) continue;
    const bool isOwn = IsOwn(*row.info);
    // The kind of deletion tells who removed it. modelType is set too, as it isn't derived again
    // from info.
    row.info->delete_type = isOwn ? GuildChatDeleteType::User : GuildChatDeleteType::Auth;
    row.modelType = isOwn ? GuildChatRow::DeleteSelf : GuildChatRow::DeleteOther;
  }
}
