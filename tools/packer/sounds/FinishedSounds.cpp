/*
 * Fills a folder with finished sounds before packing and clears old ones out of it. A file's name
 * is a digest of what went into it, so a changed source is looked for under a new name and nothing
 * has to be marked as outdated. MakeAll gathers the sources without a file, converts them in
 * parallel and then deletes what is old.
 */
#include "FinishedSounds.h"

#include <chrono>
#include <cstdio>
#include <filesystem>

#include "engine/files/Files.h"
#include "tools/packer/ConvertOnce.h"
#include "tools/packer/Digest.h"
#include "tools/packer/OnAllCores.h"

namespace fs = std::filesystem;

std::string FinishedSounds::PathFor(const Source& source) {
  Digest digest;
  digest.Add(SOUND_MAKER);
  // Sketches get names of their own, so a silent one isn't taken for the real music.
  digest.Add(isSketch ? "sketch" : "");
  for (const auto& [path, bytes] : source.files) {
    digest.Add(path);
    digest.Add(bytes);
  }
  return folder + "/" + digest.Text();
}

void FinishedSounds::Convert(const Source& source, Conversion& conversion, Make make) {
  ConvertOnce(folder.empty() ? "" : PathFor(source), conversion, [&](Conversion& made) { make(source, made); });
}

void FinishedSounds::MakeAll(const std::string& content) {
  std::vector<std::pair<Source, const SourceKind::Rule*>> sources;
  std::error_code error;
  // With the error code, a folder that can't be opened gives no entries instead of throwing.
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(content, error)) {
    const std::string file = entry.path().filename().string();
    const SourceKind::Rule* rule = entry.is_regular_file() ? SourceKind::Find(file) : nullptr;
    if (!rule || rule->beside.empty()) continue; // only sounds need a file beside them
    const std::string path = entry.path().lexically_relative(content).string(), beside(rule->beside);
    Source source{path, file.substr(0, file.size() - rule->ending.size()), {}};
    for (const std::string& needed : {path, beside}) {
      // A missing file counts as empty but stays in the digest, so the name changes once it is
      // there.
      source.files[needed] = engine::ReadFile(content + "/" + needed).value_or("");
    }
    if (!engine::FileExists(PathFor(source))) sources.emplace_back(std::move(source), rule);
  }

  constexpr size_t many = 10;
  if (sources.size() > many && !isSketch) {
    fprintf(stderr, "Playing %zu sounds into files, which takes some seconds once.\n", sources.size());
  }

  // Each index has its own source and Conversion, so the calls here share nothing that they
  // change.
  OnAllCores(sources.size(), [&](size_t i) {
    Conversion conversion(sources[i].first.path); // what is wrong is told when all is packed
    sources[i].second->convert(sources[i].first, conversion);
  });
  DeleteOld();
}

// What nobody has wanted for a month was made of sources that are gone.
void FinishedSounds::DeleteOld() {
  const auto oldest = fs::file_time_type::clock::now() - std::chrono::days(30);
  for (const std::string& name : engine::ListFiles(folder)) {
    std::error_code error;
    const auto used = fs::last_write_time(folder + "/" + name, error);
    // A file whose time can't be read is left alone.
    if (!error && used < oldest) engine::DeleteFile(folder + "/" + name);
  }
}
