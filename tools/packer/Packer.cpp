/*
 * Packs the sources of a content folder into bundles for the server and copies a chosen part of
 * them into the shipped folder. Run leads through it: the record of the last run tells which
 * bundles can stay, the others are converted and written, and only then are the needs between
 * bundles checked. Any complaint ends the run before a manifest is written. The steps share
 * bundles_, complaints, dependencies_ and written_, so their order matters; old files are deleted
 * last.
 */
#include "Packer.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <filesystem>
#include <set>
#include <sstream>
#include <thread>
#include <utility>

#include "Digest.h"
#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/AssetReferences.h"
#include "core/text/Hash.h"
#include "engine/describe/Json.h"
#include "engine/files/Files.h"
#include "engine/text/Numbers.h"

namespace fs = std::filesystem;

namespace {

// Anybody can pack again what is lost; waiting for the disk isn't worth it.
constexpr engine::WriteOptions quick{.durable = false};

std::vector<int32_t> Listed(const Int4& hash) {
  return {hash.x, hash.y, hash.z, hash.w};
}

// Throws for fewer than four numbers; LoadState drops such records beforehand.
Int4 HashOf(const std::vector<int32_t>& listed) {
  return {listed.at(0), listed.at(1), listed.at(2), listed.at(3)};
}

// The place in encryptNames is taken as the value of the enum, so both must keep the same order.
AssetEncrypt EncryptOf(std::string_view bundle) {
  const auto found = std::ranges::find(AssetPath::encryptNames, bundle.substr(0, 3));
  return static_cast<AssetEncrypt>(found - AssetPath::encryptNames.begin());
}

// The name is made with bundleHash, which has to be set before.
AsciiString StoredNameOf(const PackedBundle& bundle) {
  return AssetBundleUtility::GetStoredFileName(AsciiString(bundle.name), HashOf(bundle.bundleHash));
}

bool HasAsset(const PackedBundle& bundle, std::string_view name, AssetType type) {
  return std::ranges::any_of(bundle.assets, [&](const PackedAsset& asset) {
    return asset.name == name && (type == AssetType::Any || asset.type == type);
  });
}

template <class T>
void Append(std::vector<T>& list, std::vector<T> more) {
  list.insert(list.end(), std::make_move_iterator(more.begin()), std::make_move_iterator(more.end()));
}

} // namespace

std::string Packer::ServerFolder() const {
  return options_.output + "/server/" + std::string(AssetBundleUtility::GetActivePlatformName()) + "/";
}

std::string Packer::ShippedFolder() const {
  return options_.output + "/shipped/AssetBundles/" + std::string(AssetBundleUtility::GetActivePlatformName()) + "/";
}

bool Packer::Run() {
  if (!fs::is_directory(options_.content)) {
    complaints.push_back(options_.content + ": there is no such folder");
    return false;
  }
  LoadState();
  // In a sketch the empty folder tells ContentFolder to keep no drawings.
  const ContentFolder content(options_.content, options_.sketch ? "" : options_.output + "/drawn");
  complaints = content.complaints;
  PackChanged(content);
  CheckNeeds();
  // Done before complaints are looked at, since a wrong line in the list of shipped bundles adds
  // one.
  const Names shipped = ShippedBundles();
  if (!complaints.empty()) {
    // Saved in spite of complaints, so that the bundles without a fault needn't be packed again.
    SaveState();
    return false;
  }

  Names all;
  for (const auto& [name, bundle] : bundles_) {
    all.push_back(name);
    size += bundle.size;
  }
  bundleCount = static_cast<int>(all.size());
  const std::string internal = AssetBundleUtility::GetInternalManifestName().ToString();
  // WriteVersion has to come first: it settles the version that the shipped manifest contains. The
  // state is saved only when all else is written.
  const bool isWritten = WriteVersion(all) && ShipBundles(shipped) && ShipIcon(content.DrawnPictures()) &&
                         Write(ShippedFolder() + internal, ManifestOf(shipped, internal)) && SaveState();
  if (isWritten) {
    // Not after a failure, because the last good manifest may still name the old files.
    DeleteOld();
  } else {
    complaints.push_back(options_.output + ": can't be written");
  }
  return isWritten;
}

void Packer::LoadState() {
  std::vector<PackedBundle> known;
  const std::optional<std::string> json = engine::ReadFile(options_.output + "/packed.json");
  if (!json || !engine::FromJson(*json, known)) return; // all is packed again
  for (PackedBundle& bundle : known) {
    if (bundle.bundleHash.size() != 4 || bundle.fileHash.size() != 4) continue;
    bundles_[bundle.name] = std::move(bundle);
  }
}

bool Packer::SaveState() {
  // Bundles that gave no assets are recorded too, else they would be converted in every run.
  std::vector<PackedBundle> known = passedOver_;
  for (const auto& [name, bundle] : bundles_) known.push_back(bundle);
  return engine::WriteFile(options_.output + "/packed.json", engine::ToJson(known), quick);
}

void Packer::PackChanged(const ContentFolder& content) {
  struct Job {
    const std::string& name;
    const std::vector<ContentFolder::Item>& items;
    std::string digest;
    Names problems;
  };
  // Starting from an empty map drops the bundles whose sources are gone.
  const std::map<std::string, PackedBundle> before = std::exchange(bundles_, {});
  std::vector<Job> own, forAnyThread;
  for (const auto& [name, items] : content.bundles) {
    std::string digest = DigestOf(items);
    const auto known = before.find(name);
    // A bundle stays if its digest is the same and its file still lies on the server side. One
    // without assets has no file to look for.
    const bool isThere =
        known != before.end() && known->second.digest == digest &&
        (known->second.assets.empty() || engine::FileExists(ServerFolder() + StoredNameOf(known->second).ToString()));
    if (isThere) {
      bundles_[name] = known->second;
      continue;
    }
    bundles_[name]; // its place, so that threads needn't make it
    // A single item that is bound to this thread keeps its whole bundle here.
    const bool isFree = std::ranges::all_of(items, &ContentFolder::Item::isForAnyThread);
    (isFree ? forAnyThread : own).push_back({name, items, std::move(digest), {}});
    packedCount++;
  }

  const auto pack = [&](Job& job) {
    PackedBundle packed = Pack(job.name, job.items, job.problems);
    // With problems the digest stays empty and equals none in the next run. The bundle is then
    // packed again and its problems are told again.
    if (job.problems.empty()) packed.digest = std::move(job.digest);
    // at() only looks up, and each job has its own entry, so threads can assign without a lock.
    bundles_.at(job.name) = std::move(packed);
  };
  std::atomic<size_t> next = 0;
  const auto packOthers = [&] {
    for (size_t i = next++; i < forAnyThread.size(); i = next++) pack(forAnyThread[i]);
  };
  {
    std::vector<std::jthread> threads;
    // The 1 stands for this thread. With 8 cores and 3 free jobs the count is 4, which starts 3
    // threads.
    const size_t count = std::min<size_t>(std::thread::hardware_concurrency(), forAnyThread.size() + 1);
    for (size_t i = 1; i < count; i++) threads.emplace_back(packOthers);
    for (Job& job : own) pack(job);
    // Once its own jobs are done, this thread helps with the rest. The end of the block joins the
    // others, so the problems below are complete.
    packOthers();
  }
  // Problems are gathered by job, not by which thread was ready first, which keeps their order the
  // same in each run.
  for (std::vector<Job>* jobs : {&own, &forAnyThread}) {
    for (Job& job : *jobs) Append(complaints, std::move(job.problems));
  }
  // Bundles without assets leave the map, so neither the checks nor the manifests see them;
  // passedOver_ keeps them for SaveState.
  std::erase_if(bundles_, [this](const auto& entry) {
    if (entry.second.assets.empty()) passedOver_.push_back(entry.second);
    return entry.second.assets.empty();
  });
}

std::string Packer::DigestOf(const std::vector<ContentFolder::Item>& items) const {
  Digest digest;
  // Part of every bundle's digest, so a change of it packs everything again.
  digest.Add(options_.digest);
  for (const ContentFolder::Item& item : items) {
    digest.Add(item.name);
    digest.Add(item.digest);
  }
  return digest.Text();
}

PackedBundle Packer::Convert(const std::string& name, const std::vector<ContentFolder::Item>& items,
                             AssetBundleWriter& writer, Names& problems) {
  PackedBundle bundle{.name = name};
  for (const ContentFolder::Item& item : items) {
    Conversion conversion(item.path);
    try {
      item.convert(conversion);
    } catch (const std::exception& error) {
      // An exception costs only its source: it becomes a complaint, and the other items are still
      // converted.
      conversion.Complain(error.what());
    }
    for (Conversion::Asset& asset : conversion.assets) {
      // A name may stand twice in a bundle with different types. With the same type the first one
      // stays, and the rest of this source's assets are left out.
      if (HasAsset(bundle, asset.name, asset.type)) {
        conversion.Complain("the bundle has another " + asset.name);
        break;
      }
      bundle.assets.push_back({asset.name, asset.type});
      writer.Add(asset.type, asset.name, std::move(asset.bytes));
    }
    Append(bundle.needs, std::move(conversion.needs));
    Append(bundle.definitions, std::move(conversion.definitions));
    Append(problems, std::move(conversion.complaints));
  }
  return bundle;
}

// Runs on several threads at once, so it changes no member and hands problems back through its
// argument.
PackedBundle Packer::Pack(const std::string& name, const std::vector<ContentFolder::Item>& items,
                          Names& problems) const {
  AssetBundleWriter writer;
  PackedBundle bundle = Convert(name, items, writer, problems);
  if (bundle.assets.empty()) {
    // Four numbers are needed even here, or LoadState would throw the record away.
    bundle.bundleHash = bundle.fileHash = Listed({});
    return bundle;
  }
  std::string bytes = writer.Write();
  Digest digest;
  digest.Add(bytes);
  // Taken from the bytes before protection, because the stored name needs this hash and the
  // protection needs the stored name. The file's own hash and size follow from the protected
  // bytes.
  bundle.bundleHash = Listed(digest.First());
  const AsciiString storedName = StoredNameOf(bundle);
  bytes = AssetBundleUtility::Protect(std::move(bytes), EncryptOf(name), storedName);
  bundle.fileHash = Listed(Hash::FromBytes(bytes));
  bundle.size = static_cast<int32_t>(bytes.size());
  if (!engine::WriteFile(ServerFolder() + storedName.ToString(), bytes, quick)) {
    problems.push_back(name + ": its bundle can't be written");
  }
  return bundle;
}

// Needs all bundles, packed now or kept, since a definition in one may answer a need in another.
// The set only views strings in bundles_, which must not lose entries meanwhile.
void Packer::CheckNeeds() {
  std::set<std::string_view> definitions;
  for (const auto& [_, bundle] : bundles_) definitions.insert(bundle.definitions.begin(), bundle.definitions.end());
  for (const auto& [name, bundle] : bundles_) {
    for (const Need& need : bundle.needs) {
      const bool isDefinition = need.kind == Need::Kind::Defined;
      const std::string missing = !isDefinition                     ? Missing(bundle, need)
                                  : definitions.contains(need.name) ? ""
                                                                    : "there is no " + need.name;
      const std::string field = need.field.empty() ? "" : need.field + ": ";
      if (!missing.empty()) complaints.push_back(TellPlace(need.source, need.line) + field + missing);
    }
    // Called for its complaints about circles; the result is remembered for the manifests.
    DependenciesOf(name);
  }
}

std::string Packer::Missing(const PackedBundle& asking, const Need& need) const {
  const AssetReference reference(need.name);
  // A reference without a bundle means the bundle that asks.
  const auto found = bundles_.find(reference.bundle.empty() ? asking.name : reference.bundle);
  if (found == bundles_.end()) return "there is no bundle " + reference.bundle + " for '" + need.name + "'";
  // The game may ask for a bundle as such.
  if (need.kind == Need::Kind::AtHand && AssetPath(need.name).asset.isEmpty()) return "";
  if (HasAsset(found->second, reference.asset, need.type)) return "";
  // Looks again without the type, to tell a wrong kind from a missing asset.
  const bool isOther = HasAsset(found->second, reference.asset, AssetType::Any);
  return isOther ? "'" + need.name + "' is another kind of asset than asked for"
                 : "there is no '" + reference.asset + "' in the bundle " + found->first;
}

// Goes down through the needs and remembers each result. way_ holds the bundles on the present
// path, so meeting one of them again is a circle. If a needs b and b needs a, the complaint comes
// while b is visited and the need back to a is skipped, which ends the descent.
const Packer::Names& Packer::DependenciesOf(const std::string& name) {
  const auto known = dependencies_.find(name);
  if (known != dependencies_.end()) return known->second;
  std::set<std::string> needed;
  way_.push_back(name);
  for (const Need& need : bundles_[name].needs) {
    const std::string bundle = AssetReference(need.name).bundle;
    // Only assets loaded together make a dependency. A bundle that doesn't exist has already been
    // complained of by CheckNeeds.
    if (need.kind != Need::Kind::Loaded || bundle == name || !bundles_.contains(bundle)) continue;
    if (std::ranges::count(way_, bundle) > 0) {
      complaints.push_back(TellPlace(need.source, need.line) + "the bundles " + bundle + " and " + name +
                           " need each other; neither could be loaded");
      continue;
    }
    const Names& further = DependenciesOf(bundle);
    needed.insert(bundle);
    // The list holds indirect needs as well: if a needs b and b needs c, a lists both.
    needed.insert(further.begin(), further.end());
  }
  way_.pop_back();
  return dependencies_[name] = Names(needed.begin(), needed.end());
}

// A line names a bundle or a folder of them. With the slash, "xor/one/se" takes
// "xor/one/se/se_hit" but not "xor/one/sea/a". What these need is shipped along. Without the file
// nothing is shipped, and that is no complaint.
Packer::Names Packer::ShippedBundles() {
  std::set<std::string> shipped;
  std::istringstream lines(engine::ReadFile(options_.content + "/shipped.txt").value_or(""));
  std::string line;
  for (int number = 1; std::getline(lines, line); number++) {
    if (line.empty() || line.starts_with('#')) continue;
    bool isFound = false;
    for (const auto& [name, _] : bundles_) {
      if (name != line && !name.starts_with(line + "/")) continue;
      isFound = true;
      shipped.insert(name);
      const Names& needed = DependenciesOf(name);
      shipped.insert(needed.begin(), needed.end());
    }
    if (!isFound) complaints.push_back(TellPlace("shipped.txt", number) + "there is no bundle " + line);
  }
  return {shipped.begin(), shipped.end()};
}

// The main manifest, under the number of the last one as long as that says the same. A new number is the time: whoever
// has played with another copy of the project would else take its manifest for this one.
bool Packer::WriteVersion(const Names& bundles) {
  const std::string name = AssetBundleUtility::GetManifestName().ToString();
  if (options_.version == 0) {
    const std::optional<std::string> last = engine::ReadFile(VersionFile());
    // Has to be set before the comparison, because ManifestOf writes this number into the bytes
    // that are compared with the last manifest.
    options_.version = last ? engine::ParseInt(*last).value_or(0) : 0;
    if (!last || engine::ReadFile(ServerFolder() + *last) != ManifestOf(bundles, name)) {
      const auto now = std::chrono::system_clock::now().time_since_epoch();
      options_.version =
          std::max(options_.version + 1, int(std::chrono::duration_cast<std::chrono::seconds>(now).count()));
    }
  }
  const std::string version = std::to_string(options_.version);
  // The version file comes second, so it doesn't name a manifest that failed to be written.
  return Write(ServerFolder() + version, ManifestOf(bundles, name)) && Write(VersionFile(), version);
}

// The name is used for the protection as well. The main manifest is therefore protected under its
// fixed name, though its file is called by the number.
std::string Packer::ManifestOf(const Names& bundles, const std::string& storedName) {
  AssetBundleDataWriter table;
  for (const std::string& name : bundles) {
    const PackedBundle& bundle = bundles_[name];
    table.Add({name, HashOf(bundle.bundleHash), HashOf(bundle.fileHash), bundle.size, DependenciesOf(name)});
  }
  AssetBundleWriter writer;
  writer.Add(AssetType::Manifest, "AssetBundleManifestInfo",
             AssetBundleManifestInfo::ToBytes(std::to_string(options_.version), table.Write()));
  return AssetBundleUtility::Protect(writer.Write(), AssetEncrypt::xor_, AsciiString(storedName));
}

bool Packer::Write(const std::string& path, const std::string& bytes) {
  // Remembered so that DeleteOld spares the file.
  written_.insert(path);
  return engine::WriteFile(path, bytes, quick);
}

bool Packer::ShipBundles(const Names& bundles) {
  for (const std::string& name : bundles) {
    const std::string storedName = StoredNameOf(bundles_[name]).ToString();
    // Noted even when the copy is already there, else DeleteOld would remove it.
    written_.insert(ShippedFolder() + storedName);
    // The stored name is made with the hash of the contents, so a file of that name needn't be
    // copied again.
    if (engine::FileExists(ShippedFolder() + storedName)) continue;
    const std::optional<std::string> bytes = engine::ReadFile(ServerFolder() + storedName);
    if (!bytes || !engine::WriteFile(ShippedFolder() + storedName, *bytes, quick)) return false;
  }
  return true;
}

bool Packer::ShipIcon(const Pictures& pictures) {
  const WantedPicture* icon = pictures.Find("appicon");
  std::string reason;
  // Content without a picture of that name is no failure.
  return !icon || Write(options_.output + "/shipped/icon.png", pictures.Draw(pictures.Compose(*icon), reason));
}

void Packer::DeleteOld() {
  // Pack doesn't note its files, as it runs on several threads, and kept bundles weren't written
  // in this run. All are noted here.
  for (const auto& [_, bundle] : bundles_) written_.insert(ServerFolder() + StoredNameOf(bundle).ToString());
  // Paths are collected first, because deleting while the iterator walks the folder could change
  // what it still visits.
  Names old;
  for (const std::string& folder : {ServerFolder(), ShippedFolder()}) {
    std::error_code error;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, error)) {
      // Paths are compared as text, so written_ must hold them built from the same folder strings.
      if (entry.is_regular_file() && !written_.contains(entry.path().string())) old.push_back(entry.path().string());
    }
  }
  for (const std::string& path : old) engine::DeleteFile(path);
}
