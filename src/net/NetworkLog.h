#pragma once

#include <string_view>

#include "engine/base/Log.h"

// What the network has to say, under its own tags. Keys, tokens and bodies never belong in it.
namespace NetworkLog {

inline constexpr std::string_view Tag = "Network";
inline constexpr std::string_view TagPing = "Ping";
inline bool enablePingLog = true;

inline void Log(std::string_view text) {
  engine::LogInfo(Tag, text);
}
inline void LogWarning(std::string_view text) {
  engine::LogWarning(Tag, text);
}
inline void LogError(std::string_view text) {
  engine::LogError(Tag, text);
}
inline void LogPing(std::string_view text) {
  if (enablePingLog) engine::LogDebug(TagPing, text);
}

} // namespace NetworkLog
