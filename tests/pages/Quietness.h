#pragma once

#include <cstdio>

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/text/Format.h"

// While it stands, no error belongs in the log: there ends what hooks, tasks and callbacks throw.
class Quietness : public engine::LogSink {
  void Write(engine::LogLevel level, std::string_view tag, std::string_view text) override {
    const std::string entry = engine::Format("{0}: {1}", tag, text);
    if (level == engine::LogLevel::Error) ADD_FAILURE() << entry;
    if (level != engine::LogLevel::Error) std::fprintf(stderr, "%s\n", entry.c_str());
  }
};
