#include "game/guild/GuildManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "game/home/OtherProfile.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/methods/Guilds.h"
#include "records/player/Battles.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

namespace {

std::shared_ptr<proto::UserGuildInfo> Guild() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player ? player->user_guild() : nullptr;
}

// The server refuses for a moment while somebody else changes the guild.
template <class Request>
void Send(const Request& request, const GuildManager::Done& cb, const GuildManager::Refused& cb_warning,
          int32_t sendCount = 1) {
  if (GameManager::instance()->IsHomeReturn()) return;
  GuildManager* manager = GuildManager::instance().Get();
  const auto received = [cb](const std::shared_ptr<typename Request::Reply>&) {
    if (!GameManager::instance()->IsHomeReturn()) cb();
  };
  const auto refused = [=](int64_t code, const std::string& text) {
    const GuildManager::Done again(manager, [=] { Send(request, cb, cb_warning, sendCount + 1); });
    UserAccount::ContentLockWarning(code, text, sendCount, again, cb_warning);
  };
  SocialsvProtoGen::Send(request, {manager, received}, {manager, refused});
}

} // namespace

bool GuildManager::isGuildJoined() {
  const auto guild = Guild();
  return guild && guild->cache_guildid != 0;
}

GuildPostType GuildManager::guildPost() {
  return isGuildJoined() ? Guild()->post_type : GuildPostType::None;
}

// Other players

void GuildManager::OpenUserProfile(int32_t userid, const Refused& cb_warning, bool isJoinRequest) {
  const auto open = [=](const std::shared_ptr<proto::GetUserProfileReceiveData>& reply) {
    Open(OtherProfile{.reply = reply, .userid = userid, .isJoinRequest = isJoinRequest});
  };
  SocialsvProtoGen::Send(proto::GetUserProfileSendData{userid}, {instance().Get(), open}, cb_warning);
}

void GuildManager::SendScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RequestScoutingGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendDropScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RemoveScoutingGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendRequestInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RequestInviteGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendRemoveInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RemoveInviteGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendApprovalJoinRequest(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::AcceptGuildJoinRequestSendData{userid}, cb, cb_warning);
}

// Refusals

void GuildManager::WarningCallback(int64_t error_code, const std::string& error_string) {
  static constexpr int64_t noGuild = -10190416;
  static constexpr int64_t changedGuild[] = {-10190411, -10190408, -10190407, -10190406, -10190404,
                                             -10190403, -10190402, -10190401, -10190400};
  if (error_code == Page::MaintenanceCode) return PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  // The manager hears of the answer: the page may be gone by then.
  PageManager* manager = PageManager::instance().Get();
  manager->OpenSystemMessage(error_string,
                             {manager, [manager, error_code] {
                                if (error_code == noGuild) {
                                  manager->mainContext->Change("HomeTop");
                                } else if (std::ranges::find(changedGuild, error_code) != std::end(changedGuild)) {
                                  instance()->topUpdateFlag = TopUpdateFlag::All;
                                  manager->mainContext->Change("GuildTop");
                                }
                              }});
}
