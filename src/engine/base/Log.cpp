/*
 * Composes each entry from time, level, tag and text and writes it to stderr and the open log
 * file, or hands it to the newest LogSink instead. One lock guards the sink, the file and the
 * writing, so entries of several threads don't mix.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <ctime>
#include <mutex>
#include <string>

#include <fcntl.h>
#include <sys/time.h>
#include <unistd.h>

namespace engine {
namespace {

// Never destroyed: static objects may log while the process ends.
std::recursive_mutex& Lock() {
  // Recursive, because OpenLogFile calls CloseLogFile under the lock, and a sink may log while it
  // writes.
  static auto* lock = new std::recursive_mutex;
  return *lock;
}

LogSink* sink = nullptr;
int file = -1;

std::string Head(LogLevel level) {
  timeval now;
  gettimeofday(&now, nullptr);
  tm local;
  localtime_r(&now.tv_sec, &local);
  char text[48];
  size_t length = strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &local);
  // The letters must stand in the order of LogLevel, whose value picks one.
  snprintf(text + length, sizeof text - length, ".%03d %c ", int(now.tv_usec / 1000), "DIWE"[int(level)]);
  return text;
}

// Texts may come from outside: they can't forge an entry of their own or steer the terminal.
void AppendHarmless(std::string& line, std::string_view text) {
  for (char c : text) {
    if (c == '\n') {
      // Indented, so that a text's further lines don't look like new entries.
      line += "\n    ";
    } else if ((c >= 0 && c < ' ' && c != '\t') || c == 0x7f) {
      line += '?';
    } else {
      // Bytes from 0x80 on get here too, which keeps UTF-8 letters whole.
      line += c;
    }
  }
}

void WriteAll(int to, std::string_view bytes) {
  while (!bytes.empty()) {
    // May take only a part of the bytes; the loop goes on with the rest.
    ssize_t written = write(to, bytes.data(), bytes.size());
    if (written <= 0) return; // nobody is left to tell
    bytes.remove_prefix(size_t(written));
  }
}

} // namespace

void WriteLog(LogLevel level, std::string_view tag, std::string_view text) {
  std::lock_guard locked(Lock());
  if (sink) {
    sink->Write(level, tag, text);
    return;
  }
  std::string line = Head(level);
  AppendHarmless(line, tag);
  line += ": ";
  AppendHarmless(line, text);
  line += '\n';
  WriteAll(STDERR_FILENO, line);
  if (file >= 0) WriteAll(file, line);
}

bool OpenLogFile(std::string_view path) {
  std::lock_guard locked(Lock());
  CloseLogFile();
  file = open(std::string(path).c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0600);
  return file >= 0;
}

void CloseLogFile() {
  std::lock_guard locked(Lock());
  if (file >= 0) close(file);
  file = -1;
}

LogSink::LogSink() {
  std::lock_guard locked(Lock());
  // Sinks form a chain, so they must end in the reverse order of their making.
  before_ = sink;
  sink = this;
}

LogSink::~LogSink() {
  std::lock_guard locked(Lock());
  sink = before_;
}

} // namespace engine
