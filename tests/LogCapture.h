#pragma once

#include <string>

#include "engine/base/Log.h"

namespace engine {

// Collects what is logged while it stands, one line an entry: "Error tag: text".
struct LogCapture : LogSink {
  void Write(LogLevel level, std::string_view tag, std::string_view text) override {
    static constexpr const char* names[] = {"Debug ", "Info ", "Warning ", "Error "};
    (((entries += names[int(level)]) += tag) += ": ") += text;
    entries += '\n';
  }
  bool Has(std::string_view part) const { return entries.find(part) != std::string::npos; }

  std::string entries;
};

} // namespace engine
