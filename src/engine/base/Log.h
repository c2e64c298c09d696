#pragma once

#include <string_view>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };

// The lowest level that is written. Ask LogEnabled before composing a costly text.
inline LogLevel lowestLogLevel = LogLevel::Info;
inline bool LogEnabled(LogLevel level) {
  return level >= lowestLogLevel;
}

// Writes one entry to stderr and to the log file, from any thread. The tag names who speaks.
// Passwords, keys, session ids and whole addresses with their query never belong in the text.
void WriteLog(LogLevel level, std::string_view tag, std::string_view text);

inline void Log(LogLevel level, std::string_view tag, std::string_view text) {
  if (LogEnabled(level)) WriteLog(level, tag, text);
}
inline void LogDebug(std::string_view tag, std::string_view text) {
  Log(LogLevel::Debug, tag, text);
}
inline void LogInfo(std::string_view tag, std::string_view text) {
  Log(LogLevel::Info, tag, text);
}
inline void LogWarning(std::string_view tag, std::string_view text) {
  Log(LogLevel::Warning, tag, text);
}
inline void LogError(std::string_view tag, std::string_view text) {
  Log(LogLevel::Error, tag, text);
}

// Starts this run's log file, readable by its user only. False when it can't be written; stderr goes on alone.
bool OpenLogFile(std::string_view path);
void CloseLogFile();

// While one stands, it gets the entries in place of stderr and the file. The newest one hears.
class LogSink {
 public:
  LogSink();
  virtual ~LogSink();
  LogSink(const LogSink&) = delete;
  LogSink& operator=(const LogSink&) = delete;

  virtual void Write(LogLevel level, std::string_view tag, std::string_view text) = 0;

 private:
  LogSink* before_;
};

} // namespace engine
