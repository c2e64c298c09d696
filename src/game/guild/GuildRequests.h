#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "game/session/GameManager.h"
#include "net/social/Refused.h"
#include "net/social/SocialsvProtoGen.h"

// How the managers of guilds send their requests.
namespace GuildRequests {

using Done = engine::Callback<void()>;

// The server refuses for a moment while somebody else changes the guild: then `again` runs, a limited number of times,
// after which the player is told. All other refusals are the caller's.
void OnRefused(int64_t code, const std::string& text, int32_t sendCount, const Done& again, const Refused& cb_warning);

// A reason to go home that only waits, until a popup is closed, stops nobody: what they do there still counts.
inline bool IsGoingHome() {
  return GameManager::isValid() && GameManager::instance()->isHomeReturnOpen();
}

// `take` gets the reply. Nothing is sent while the game is on its way home, and no reply is taken then.
template <class Request, class Take>
void SendOnce(const engine::Tracked* manager, const Request& request, const Take& take, const Refused& cb_warning) {
  if (IsGoingHome()) return;
  const auto received = [take](const std::shared_ptr<typename Request::Reply>& reply) {
    if (!IsGoingHome()) take(reply);
  };
  SocialsvProtoGen::Send(request, {manager, received}, cb_warning);
}

// The same, and again while the guild is locked.
template <class Request, class Take>
void Send(const engine::Tracked* manager, const Request& request, const Take& take, const Refused& cb_warning,
          int32_t sendCount = 1) {
  const auto refused = [=](int64_t code, const std::string& text) {
    const Done again(manager, [=] { Send(manager, request, take, cb_warning, sendCount + 1); });
    OnRefused(code, text, sendCount, again, cb_warning);
  };
  SendOnce(manager, request, take, {manager, refused});
}

} // namespace GuildRequests
