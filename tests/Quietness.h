#pragma once

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/text/Format.h"
#include "tests/LogCapture.h"

// While it stands, no error belongs in the log but those that a test provokes: there ends what hooks, tasks and
// callbacks throw.
class Quietness : public engine::LogCapture {
 public:
  void Allow(const std::string& words) { allowed_.push_back(words); }

  void Write(engine::LogLevel level, std::string_view tag, std::string_view text) override {
    LogCapture::Write(level, tag, text);
    const std::string entry = engine::Format("{0}: {1}", tag, text);
    const auto isIn = [&entry](const std::string& words) { return entry.find(words) != entry.npos; };
    if (level == engine::LogLevel::Error && std::ranges::none_of(allowed_, isIn)) {
      ADD_FAILURE() << entry;
    } else {
      std::fprintf(stderr, "%s\n", entry.c_str());
    }
  }

 private:
  std::vector<std::string> allowed_;
};
