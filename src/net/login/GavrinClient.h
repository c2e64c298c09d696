#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"
#include "net/http/HttpPost.h"

// The account service `Gavrin` keeps the back-up of the player's account. Where the login server uses it, a session is
// opened there before the login. Owned by the login client.
class GavrinClient : public engine::Tracked {
 public:
  // Gets 200, the session's id and the shared key; or another code and two empty texts.
  using OnRes = engine::Callback<void(int64_t res_code, const std::string& session_id, const std::string& key)>;

  void NativeSessionCreate(const std::string& uuid, const std::string& native_token, const OnRes& on_res);

  bool isGavrinProduction = false; // or the service's test host
  std::string nativeUUID;          // of the last session asked for
  decltype(HttpPost::onFailure) onFailure;
};
