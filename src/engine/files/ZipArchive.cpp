/*
 * Unpacks an archive from memory through libzip in two passes. ProblemOf first goes over all
 * entries and judges names, links and sizes before a byte is written; then Unpack makes the
 * folders and files in the archive's order and stops at the first that fails. Both hand up a text,
 * where an empty one means success, and UnpackZip logs any other.
 */
#include "engine/files/ZipArchive.h"

#include <algorithm>
#include <array>
#include <memory>

#include <sys/stat.h>
#include <zip.h>

#include "engine/base/Log.h"
#include "engine/files/FileWriter.h"
#include "engine/files/Files.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// Closes both kinds of handle. Discarding suits an archive that is only read: there are no changes
// to write back.
struct Discard {
  void operator()(zip_t* archive) const { zip_discard(archive); }
  void operator()(zip_file_t* file) const { zip_fclose(file); }
};
using Archive = std::unique_ptr<zip_t, Discard>;

// The archive reads from the bytes as long as it is open.
Archive Open(std::string_view bytes) {
  if (bytes.empty()) return nullptr; // the library would take it for an archive without files
  zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
  if (!source) return nullptr;
  Archive archive(zip_open_from_source(source, ZIP_RDONLY, nullptr));
  // An opened archive owns the source; after a failure it is still ours to free.
  if (!archive) zip_source_free(source);
  return archive;
}

bool IsLink(zip_t* archive, zip_uint64_t index) {
  zip_uint8_t system = 0;
  zip_uint32_t attributes = 0;
  zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
  // Archives made on Unix keep the file's mode in the upper 16 bits.
  return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

bool StaysInside(std::string name) {
  std::ranges::replace(name, '\\', '/'); // separates folders on some systems
  if (name.empty() || name[0] == '/') return false;
  const auto folders = Split(name, '/');
  // Whole parts are compared: "a/../b" is refused, "a..b" is not.
  return std::ranges::find(folders, "..") == folders.end();
}

// Nothing when all is well.
std::string ProblemOf(zip_t* archive, uint64_t mostBytes) {
  uint64_t total = 0;
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); i++) {
    zip_stat_t entry;
    if (zip_stat_index(archive, i, 0, &entry) != 0) return "it is damaged";
    if (!StaysInside(entry.name) || IsLink(archive, i)) return std::string(entry.name) + " leads out of the folder";
    // Subtracted rather than added, as a huge size could overflow the sum. total stays within
    // mostBytes, so the difference can't wrap: with 100 allowed and 70 counted, an entry of 40 is
    // over the 30 left.
    if (entry.size > mostBytes - total) return "it holds too much";
    total += entry.size;
  }
  return "";
}

// Writes no more than the entry's own size, whatever is packed.
bool UnpackFile(zip_t* archive, const zip_stat_t& entry, const std::string& path) {
  const std::unique_ptr<zip_file_t, Discard> file(zip_fopen_index(archive, entry.index, 0));
  if (!file) return false;
  FileWriter writer(path, {.durable = false});
  std::array<char, 1 << 16> part;
  // Goes in parts of at most 64 KiB: 150000 bytes come as 65536, 65536 and 18928 when each read is
  // full. Data that ends too early is a failure, and the file isn't moved into place.
  for (uint64_t rest = entry.size; rest > 0;) {
    const zip_int64_t count = zip_fread(file.get(), part.data(), std::min<uint64_t>(rest, part.size()));
    if (count <= 0 || !writer.Write({part.data(), static_cast<size_t>(count)})) return false;
    rest -= count;
  }
  // The library compares the checksum only when it is asked for more than there is.
  return zip_fread(file.get(), part.data(), 1) == 0 && writer.MoveIntoPlace();
}

std::string Unpack(std::string_view bytes, const std::string& folder, uint64_t mostBytes) {
  const Archive archive = Open(bytes);
  if (!archive) return "it is no zip archive";
  if (std::string problem = ProblemOf(archive.get(), mostBytes); !problem.empty()) return problem;
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); i++) {
    zip_stat_t entry;
    zip_stat_index(archive.get(), i, 0, &entry);
    const std::string path = folder + "/" + entry.name;
    const bool isDone = path.ends_with('/') ? MakeFolder(path) : UnpackFile(archive.get(), entry, path);
    if (!isDone) return std::string(entry.name) + " can't be unpacked";
  }
  return "";
}

} // namespace

bool UnpackZip(std::string_view archive, const std::string& folder, uint64_t mostBytes) {
  const std::string problem = Unpack(archive, folder, mostBytes);
  if (!problem.empty()) LogError("files", "an archive is refused: " + problem);
  return problem.empty();
}

} // namespace engine
