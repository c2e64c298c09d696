/*
 * Spares a conversion whose result an earlier run has left in a file.
 */
#include "ConvertOnce.h"

#include <chrono>
#include <filesystem>

#include "engine/describe/MessagePack.h"
#include "engine/files/Files.h"
#include "texts/TextError.h"

namespace fs = std::filesystem;

void ConvertOnce(const std::string& path, Conversion& conversion, const std::function<void(Conversion&)>& make) {
  if (!path.empty() && engine::FileExists(path)) {
    const std::optional<std::string> kept = engine::ReadFile(path);
    if (kept && engine::FromMessagePack(*kept, conversion.assets)) {
      std::error_code ignored; // those that nobody takes any more get old
      fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);
      return;
    }
  }
  // A kept file that can't be decoded may have left some assets behind.
  conversion.assets.clear();
  try {
    make(conversion);
    // Faulty results aren't kept, so the next run makes them again and repeats the complaints.
    if (path.empty() || !conversion.complaints.empty()) return;
    engine::WriteFile(path, engine::ToMessagePack(conversion.assets), {.durable = false});
  } catch (const TextError& error) {
    // The message goes in as it is, because Complain would put a second place before it.
    conversion.complaints.emplace_back(error.what()); // it knows the line
  }
}
