/*
 * Opens bundles and makes their assets on demand. The constructor checks the table of contents and
 * notes where the bytes of each asset are; Load then reads them through Decode and builds the
 * object through Make, which may load further assets that it refers to. Entries know their objects
 * only weakly, so an asset lives as long as its users and is made anew after that. Damaged bundles
 * and assets end in the log and a null pointer.
 */
#include "assets/files/AssetBundle.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <stdexcept>
#include <utility>

#include <zlib.h>

#include "assets/files/AssetBundleFormat.h"
#include "assets/files/AssetReferences.h"
#include "engine/base/Hold.h"
#include "engine/base/Log.h"
#include "engine/objects/Asset.h"
#include "engine/objects/SceneObject.h"

namespace {

using namespace AssetBundleFormat;

// Several bundles of one name can be open at once. The pointers own nothing: the constructor adds
// them and the destructor takes them out.
std::multimap<std::string, AssetBundle*, std::less<>>& OpenBundles() {
  static std::multimap<std::string, AssetBundle*, std::less<>> bundles;
  return bundles;
}

// Takes the parts of a bundle from the front; throws when the bytes end too early.
class Parts {
 public:
  explicit Parts(const BundleBytes& bytes) : bytes_(bytes) {}

  // Leaves them where they are and tells where that is.
  size_t Skip(size_t length) {
    // Compares with what is left instead of adding to at_, since a huge length could overflow the
    // sum.
    if (length > bytes_.Size() - at_) throw std::runtime_error("it is cut off");
    return std::exchange(at_, at_ + length);
  }
  SharedBytes Take(size_t length) { return bytes_.Read(Skip(length), length); }
  template <class T>
  std::vector<T> TakeAll(size_t count) {
    if (count > (bytes_.Size() - at_) / sizeof(T)) throw std::runtime_error("it is cut off");
    std::vector<T> all(count);
    if (count > 0) memcpy(all.data(), Take(count * sizeof(T)).View().data(), count * sizeof(T));
    return all;
  }

 private:
  const BundleBytes& bytes_;
  size_t at_ = 0;
};

std::string Unpack(std::string_view packed, size_t length) {
  std::string bytes(length, '\0');
  uLongf unpacked = length;
  const int result = uncompress(reinterpret_cast<Bytef*>(bytes.data()), &unpacked,
                                reinterpret_cast<const Bytef*>(packed.data()), packed.size());
  // Fewer bytes than the table promised are as bad as a zlib error, for the rest would be zeros.
  if (result != Z_OK || unpacked != length) throw std::runtime_error("its bytes are damaged");
  return bytes;
}

// A failing hook is reported and goes no further. The destructor of LoadedAsset relies on that, as
// an exception leaving it would end the program.
void Call(engine::Asset& asset, void (engine::Asset::*hook)()) {
  try {
    (asset.*hook)();
  } catch (...) {
    engine::ReportFailure(asset.Name().c_str());
  }
}

// An asset with what it refers to.
struct LoadedAsset {
  std::shared_ptr<const std::vector<std::shared_ptr<engine::Object>>> references;
  std::unique_ptr<engine::Object> object; // ends first

  engine::Asset* Asset() const { return dynamic_cast<engine::Asset*>(object.get()); }
  ~LoadedAsset() {
    if (Asset()) Call(*Asset(), &engine::Asset::OnObjectDisabled);
  }
};

// How many assets are being made, each for the one before it. A damaged bundle must not lead on and on.
int depth = 0;
constexpr int maxDepth = 50;

} // namespace

std::shared_ptr<AssetBundle> AssetBundle::Open(std::string_view name, BundleBytes bytes) {
  try {
    return std::shared_ptr<AssetBundle>(new AssetBundle(name, std::move(bytes)));
  } catch (const std::runtime_error& error) {
    engine::LogError("assets", "bundle " + std::string(name) + " can't be opened: " + error.what());
    return nullptr;
  }
}

// The bytes hold a head, the records, all names in one piece, and then the stored assets in the
// order of the records.
AssetBundle::AssetBundle(std::string_view name, BundleBytes bytes) : name_(name), bytes_(std::move(bytes)) {
  Parts parts(bytes_);
  const Head head = parts.TakeAll<Head>(1).front();
  if (head.mark != mark) throw std::runtime_error("it is no bundle");
  const std::vector<Record> records = parts.TakeAll<Record>(head.count);
  size_t nameLengths = 0;
  for (const Record& record : records) nameLengths += record.nameLength;
  // Kept as a member because the names of the entries are views into it.
  names_ = parts.Take(nameLengths);
  std::string_view names = names_.View();
  entries_.reserve(records.size());
  for (const Record& record : records) {
    // Equal lengths mean that the asset is stored as it is.
    const bool isPacked = record.length != record.storedLength;
    // Checked before anything is unpacked, so a small damaged file can't ask for huge memory.
    // Dividing avoids the overflow that a product could bring.
    if (isPacked && (record.length > maxUnpacked || record.length / maxRatio > record.storedLength)) {
      throw std::runtime_error("an asset is too large");
    }
    entries_.push_back({.type = record.type,
                        .name = names.substr(0, record.nameLength),
                        .start = parts.Skip(record.storedLength),
                        .storedLength = record.storedLength,
                        .length = record.length});
    names.remove_prefix(record.nameLength);
  }
  // Find searches by halves and needs this order. Equal names side by side are allowed.
  if (!std::ranges::is_sorted(entries_, {}, &Entry::name)) throw std::runtime_error("its names are out of order");
  // Comes last: if the constructor throws, no destructor runs to take the pointer out again.
  OpenBundles().emplace(name_, this);
}

AssetBundle::~AssetBundle() {
  // Goes by the pointer, since another open bundle may have the same name.
  std::erase_if(OpenBundles(), [this](const auto& open) { return open.second == this; });
}

AssetBundle* AssetBundle::FindOpen(std::string_view name) {
  const auto found = OpenBundles().find(name);
  return found == OpenBundles().end() ? nullptr : found->second;
}

bool AssetBundle::HasTemplate(std::string_view name) const {
  return std::ranges::any_of(Find(name), [this](size_t index) {
    return entries_[index].type == AssetType::Template || entries_[index].type == AssetType::Scene;
  });
}

std::shared_ptr<engine::Object> AssetBundle::LoadScene(std::string_view name) {
  for (const auto& [bundleName, bundle] : OpenBundles()) {
    for (size_t index : bundle->Find(name)) {
      // The first scene of that name decides: if it can't be loaded, the answer is null and no
      // other bundle is tried.
      if (bundle->entries_[index].type == AssetType::Scene) return bundle->Load(index);
    }
  }
  return nullptr;
}

std::shared_ptr<engine::Object> AssetBundle::Load(std::string_view name,
                                                  const std::function<bool(engine::Object&)>& fits) {
  std::vector<std::shared_ptr<engine::Object>> others; // the next one may refer to them
  for (size_t index : Find(name)) {
    // An asset has to be made before its class can be checked, so those of the same name that
    // don't fit are loaded as well.
    std::shared_ptr<engine::Object> asset = Load(index);
    if (asset && fits(*asset)) return asset;
    others.push_back(std::move(asset));
  }
  return nullptr;
}

std::vector<std::shared_ptr<engine::Object>> AssetBundle::LoadAll() {
  std::vector<std::shared_ptr<engine::Object>> all;
  for (size_t i = 0; i < entries_.size(); i++) {
    // Assets that fail are left out, so places in the result needn't match those of the entries.
    if (auto asset = Load(i)) all.push_back(std::move(asset));
  }
  return all;
}

std::vector<size_t> AssetBundle::Find(std::string_view name) const {
  std::vector<size_t> found;
  // Among the names a, b, b, c the search for b starts at 1 and gives 1 and 2; an unknown name
  // gives an empty list.
  auto entry = std::ranges::lower_bound(entries_, name, {}, &Entry::name);
  for (; entry != entries_.end() && entry->name == name; ++entry) found.push_back(entry - entries_.begin());
  return found;
}

std::shared_ptr<engine::Object> AssetBundle::Load(size_t index) {
  if (auto loaded = entries_[index].loaded.lock()) return loaded;
  // An asset that leads back to itself while it is being made gets null here instead of an endless
  // recursion.
  return entries_[index].isBeingMade ? nullptr : Make(index, Decode(index));
}

AssetMaker AssetBundle::Decode(size_t index) const {
  const Entry& entry = entries_[index];
  try {
    const AssetReader read = AssetReading::Find(entry.type);
    if (!read) throw std::runtime_error("nobody reads its type");
    const SharedBytes stored = bytes_.Read(entry.start, entry.storedLength);
    const bool isPacked = entry.length != entry.storedLength;
    return read(std::string(entry.name), isPacked ? SharedBytes(Unpack(stored.View(), entry.length)) : stored);
  } catch (const std::exception& error) {
    // The failure is kept and thrown again when Make calls this, so that it is logged there with
    // the names of bundle and asset.
    return [reason = std::string(error.what())](AssetReferences&) -> std::unique_ptr<engine::Object> {
      throw std::runtime_error(reason);
    };
  }
}

std::shared_ptr<engine::Object> AssetBundle::Make(size_t index, const AssetMaker& make) {
  Entry& entry = entries_[index];
  // The asset may have been made since it was decoded; a second object for the same entry would
  // split its users.
  if (auto loaded = entry.loaded.lock()) return loaded;
  engine::ScopedValue making(entry.isBeingMade, true);
  engine::ScopedValue deeper(depth, depth + 1);
  try {
    // The first asset of a chain has depth 1, so fifty may be nested and the fifty-first fails.
    if (depth > maxDepth) throw std::runtime_error("too many assets refer to one another");
    AssetReferences references(*this);
    auto made = std::make_shared<LoadedAsset>();
    made->object = make(references);
    made->references = std::make_shared<const std::vector<std::shared_ptr<engine::Object>>>(references.TakeFound());
    // A scene object gets the same list of references to hold, apart from the holder made here.
    if (auto* original = dynamic_cast<engine::SceneObject*>(made->object.get())) original->KeepAlive(made->references);
    // A missing reference is only logged; the asset is made without it.
    for (const std::string& missing : references.Missing()) {
      engine::LogError("assets", name_ + "#" + std::string(entry.name) + " refers to the missing '" + missing + "'");
    }
    if (engine::Asset* asset = made->Asset()) {
      // Named first, so that OnCreated can use the name and a failure in it is reported under it.
      asset->SetName(entry.name);
      Call(*asset, &engine::Asset::OnCreated);
    }
    // Points to the object but owns the whole LoadedAsset, so what the asset refers to lives at
    // least as long as its users hold it.
    std::shared_ptr<engine::Object> object(made, made->object.get());
    entry.loaded = object;
    return object;
  } catch (const std::exception& error) {
    engine::LogError("assets", name_ + "#" + std::string(entry.name) + " can't be loaded: " + error.what());
    return nullptr;
  }
}
