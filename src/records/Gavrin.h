#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/describe/Description.h"

// The account service's one method: it opens the session whose id and key the login uses.

namespace proto {

struct NativeSessionCreateSendData {
  using Reply = struct NativeSessionCreateReceiveData;
  std::string UUID;
  int8_t deviceType = 2;
  std::string nativeToken;
  std::optional<std::string> nativeSessionId; // the service wants it to be null
  DESCRIBE(NativeSessionCreateSendData, UUID, deviceType, nativeToken, nativeSessionId)
};

struct NativeSessionCreateReceiveData {
  std::string nativeSessionId;
  std::string sharedSecurityKey;
  DESCRIBE(NativeSessionCreateReceiveData, nativeSessionId, sharedSecurityKey)
};

} // namespace proto
