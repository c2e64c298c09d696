// Folders that become a zip archive, such as comics made of web pages.
#include <memory>

#include <zip.h>

#include "Conversion.h"
#include "SourceKind.h"
#include "engine/text/Numbers.h"
#include "pictures/SvgPicture.h"
#include "pictures/SvgTag.h"

namespace {

// Its SVG pictures are drawn: not everything that shows web pages can do that.
std::string Draw(const std::string& svg, std::string& reason) {
  // Only the text before the first '>' is searched for the size, or all of it if there is none.
  const TextValues size = SvgAttributes(svg.substr(0, svg.find('>')));
  const auto length = [&size](std::string_view name) {
    const auto found = size.find(name);
    // An attribute that is absent or isn't a number counts as 0 and is refused below.
    return found != size.end() ? engine::ParseInt(found->second).value_or(0) : 0;
  };
  if (length("width") < 1 || length("height") < 1) {
    reason = "it has no width and height";
    return "";
  }
  const engine::Picture picture = DrawSvg(svg, length("width"), length("height"), &reason);
  // Whether drawing worked is told by the reason alone, so callers must pass it in empty.
  return reason.empty() ? picture.EncodePng() : "";
}

// The same bytes each time. Nothing when the library refuses.
std::string Zip(const std::map<std::string, std::string>& files) {
  zip_source_t* bytes = zip_source_buffer_create(nullptr, 0, 0, nullptr);
  zip_t* archive = bytes ? zip_open_from_source(bytes, ZIP_CREATE | ZIP_TRUNCATE, nullptr) : nullptr;
  if (!archive) return "";
  // Closing the archive gives up its hold on the buffer. This second hold keeps the packed bytes
  // readable afterwards, and the pointer below releases it on every way out.
  zip_source_keep(bytes);
  const std::unique_ptr<zip_source_t, decltype(&zip_source_free)> kept(bytes, zip_source_free);
  for (const auto& [name, content] : files) {
    // The 0 means that the library neither copies nor frees the content, so files must stay
    // unchanged until zip_close has read it.
    zip_source_t* source = zip_source_buffer(archive, content.data(), content.size(), 0);
    const zip_int64_t index = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    // The archive owns the source once it is added. If adding fails, it is still ours to free.
    if (index < 0) zip_source_free(source);
    // A fixed time stamp, month 1 and day 1 of the format's first year, because the current time
    // would make each run's bytes differ.
    if (index >= 0) zip_file_set_dostime(archive, zip_uint64_t(index), 0, (1 << 5) | 1, 0);
  }
  if (zip_close(archive) != 0) {
    // A failed close leaves the archive open, so it has to be thrown away explicitly.
    zip_discard(archive);
    return "";
  }
  zip_stat_t size;
  if (zip_source_stat(bytes, &size) != 0 || zip_source_open(bytes) != 0) return "";
  std::string packed(size.size, '\0');
  const zip_int64_t count = zip_source_read(bytes, packed.data(), packed.size());
  zip_source_close(bytes);
  return count == zip_int64_t(packed.size()) ? packed : "";
}

void ConvertArchive(const Source& source, Conversion& conversion) {
  constexpr std::string_view drawn = ".svg";
  std::map<std::string, std::string> files;
  for (const auto& [path, bytes] : source.files) {
    // Swaps the source's path for its name: with the path "a/b" and the name "b", "a/b/1.svg"
    // becomes "b/1.svg", and later "b/1.png".
    std::string name = source.name + path.substr(source.path.size());
    if (!name.ends_with(drawn)) {
      files[name] = bytes;
      continue;
    }
    std::string reason;
    name.replace(name.size() - drawn.size(), drawn.size(), ".png");
    // A picture that can't be drawn stays in the archive as an empty file, and the complaint names
    // it without the folder.
    files[name] = Draw(bytes, reason);
    if (!reason.empty()) conversion.Complain(path.substr(source.path.size() + 1) + " can't be drawn: " + reason);
  }
  std::string archive = Zip(files);
  if (archive.empty()) return conversion.Complain("it can't be packed");
  conversion.Add(AssetType::Text, source.name, std::move(archive));
}

// Converting works on its arguments and local values only, which is what lets it run on any
// thread.
const SourceKind archives({.ending = ".zip/", .convert = ConvertArchive, .isForAnyThread = true});

} // namespace
