#pragma once

#include <cstdint>
#include <string>

#include "core/collections/List.h"

// Keeps errors that a test raises by itself, each with a report ready to be read.
namespace ErrorGenerater {

struct GenerateErrorLog {
  std::string file_name;
  int32_t line_name = 0; // in that file
  std::string generate_name;
  std::string message;
  bool post_mantis = false; // belongs into the list of faults
  std::string error_message;
};

void GenerateError(const std::string& name, const std::string& message, const std::string& file_name, int32_t line_nam,
                   bool post_mantis);

// All of this run.
Kavik::Collections::List<GenerateErrorLog>& GetErrorLogs();

} // namespace ErrorGenerater
