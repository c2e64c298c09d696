/*
 * The functions named after a level all pass through Write, which puts the message together and
 * hands it to the engine's log.
 */
#pragma once

#include <string_view>

#include "engine/base/Log.h"
#include "engine/text/Format.h"

// The framework's log: a tagged message with its arguments.
namespace Kavik::DebugLog {

// One switch for the whole program, as the variable is inline.
inline bool enabled = true;

template <class... Arguments>
void Write(engine::LogLevel level, std::string_view tag, std::string_view format, const Arguments&... arguments) {
  // Both checks come before Format, so a suppressed message costs no formatting. Its arguments are
  // still evaluated by the caller.
  if (enabled && engine::LogEnabled(level)) engine::WriteLog(level, tag, engine::Format(format, arguments...));
}
template <class... Arguments>
void Log(std::string_view tag, std::string_view format, const Arguments&... arguments) {
  Write(engine::LogLevel::Info, tag, format, arguments...);
}
template <class... Arguments>
void LogWarning(std::string_view tag, std::string_view format, const Arguments&... arguments) {
  Write(engine::LogLevel::Warning, tag, format, arguments...);
}
template <class... Arguments>
void LogError(std::string_view tag, std::string_view format, const Arguments&... arguments) {
  Write(engine::LogLevel::Error, tag, format, arguments...);
}

} // namespace Kavik::DebugLog
