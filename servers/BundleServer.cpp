/*
 * Answers requests for files below a folder and reads the version number kept there. AnswerFile
 * has the whole file read, then cuts out what the Range header asks for: without a range that
 * PartOf understands the answer is the full file, otherwise 206 with the part, or 416 when the
 * part is empty.
 */
#include "BundleServer.h"

#include <algorithm>
#include <filesystem>
#include <optional>

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/text/Numbers.h"

namespace servers {
namespace {

// Links are followed before it is judged where the path leads.
std::optional<std::string> ReadBelow(const std::string& folder, const std::string& path) {
  std::error_code error;
  const std::filesystem::path top = std::filesystem::canonical(folder, error);
  const std::filesystem::path file = std::filesystem::canonical(folder + "/" + path, error);
  // Compares name by name, not letter by letter: "/data/packed2" doesn't count as below
  // "/data/packed".
  const bool isBelow = std::ranges::mismatch(top, file).in1 == top.end();
  if (error || !isBelow || !std::filesystem::is_regular_file(file, error)) return std::nullopt;
  return engine::ReadFile(file);
}

struct Part {
  // The byte at `end` is no longer part of it.
  size_t first, end;
};

// "bytes=first-last", "bytes=first-" or "bytes=-length"; nothing for anything else.
std::optional<Part> PartOf(std::string_view range, size_t size) {
  constexpr std::string_view unit = "bytes=";
  const size_t dash = range.find('-');
  if (!range.starts_with(unit) || dash == range.npos) return std::nullopt;
  const auto first = engine::ParseInt<uint64_t>(range.substr(unit.size(), dash - unit.size()));
  const auto last = engine::ParseInt<uint64_t>(range.substr(dash + 1));
  // "bytes=-500" of 2,000 bytes gives 1,500 to 2,000; a length beyond the size gives the whole
  // file.
  if (!first) return last ? std::optional<Part>({size - std::min(size, *last), size}) : std::nullopt;
  // "bytes=0-99" names its last byte, so the end is 100. A first byte beyond the size is left for
  // AnswerFile to refuse.
  return Part{*first, last ? std::min(size, *last + 1) : size};
}

} // namespace

HttpAnswer AnswerFile(const std::string& folder, const std::string& path, const HttpRequest& request) {
  std::optional<std::string> bytes = ReadBelow(folder, path);
  if (!bytes) {
    engine::LogWarning("bundle server", "there is no file " + path);
    return {404};
  }
  const size_t size = bytes->size();
  const std::optional<Part> part = PartOf(request.Header("Range"), size);
  if (!part) return {.body = std::move(*bytes)};
  const std::string total = "/" + std::to_string(size) + "\r\n";
  if (part->first >= part->end) return {416, "", "Content-Range: bytes *" + total};
  return {206, bytes->substr(part->first, part->end - part->first),
          "Content-Range: bytes " + std::to_string(part->first) + "-" + std::to_string(part->end - 1) + total};
}

int32_t PackedVersion(const std::string& folder) {
  // Without a file or a number in it the version is 1.
  return engine::ParseInt(engine::ReadFile(folder + "/version").value_or("")).value_or(1);
}

} // namespace servers
