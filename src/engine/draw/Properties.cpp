/*
 * Gives names small numbers and keeps shader values sorted by them. The setters wrap what they get
 * in a variant and pass it to Set, which stamps the block when something changed; the getters
 * search through Find and fall back to a default. The global block and the global keywords are
 * emptied by a reset.
 */
#include "engine/draw/Properties.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "engine/base/Statics.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

struct Names {
  std::deque<std::string> names{""}; // 0 stands for none
  // The keys look into the strings of `names`. A deque leaves its elements in place when it grows
  // at the end, so they stay valid; a vector would move them.
  std::unordered_map<std::string_view, int> ids;
};

Names& AllNames() {
  static Names names;
  return names;
}

template <class Values>
auto PlaceOf(Values& values, int id) {
  // The first entry whose id isn't smaller: among 2, 5 and 9, both 4 and 5 lead to 5, and 10 to
  // the end. Callers must still compare the id.
  return std::ranges::lower_bound(values, id, {}, [](const auto& entry) { return entry.first; });
}

// The names stay, because Property<...> holds their ids in constants for the whole run.
const ClearedOnReset cleared([] {
  GlobalProperties().Clear();
  GlobalKeywords() = {};
});

} // namespace

int PropertyId(std::string_view name) {
  Names& all = AllNames();
  if (auto found = all.ids.find(name); found != all.ids.end()) return found->second;
  int id = int(all.names.size());
  all.ids.emplace(all.names.emplace_back(name), id);
  return id;
}

const std::string& PropertyName(int id) {
  return AllNames().names.at(size_t(id));
}

void PropertyBlock::SetFloat(int id, float value) {
  Set(id, Vector4(value, 0, 0, 0));
}

void PropertyBlock::SetVector(int id, const Vector4& value) {
  Set(id, value);
}

void PropertyBlock::SetColor(int id, const Color& value) {
  Set(id, Vector4(value.r, value.g, value.b, value.a));
}

void PropertyBlock::SetMatrix(int id, const Matrix4& value) {
  Set(id, value);
}

void PropertyBlock::SetVectors(int id, std::vector<Vector4> values) {
  Set(id, std::move(values));
}

void PropertyBlock::SetTexture(int id, Texture* texture) {
  Set(id, Ref<Texture>(texture));
}

Vector4 PropertyBlock::GetVector(int id) const {
  const Value* value = Find(id);
  // A value of another type counts as not set: a matrix read as a vector gives zero.
  const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
  return vector ? *vector : Vector4(0);
}

Color PropertyBlock::GetColor(int id) const {
  Vector4 value = GetVector(id);
  return {value.x, value.y, value.z, value.w};
}

Matrix4 PropertyBlock::GetMatrix(int id) const {
  const Value* value = Find(id);
  const Matrix4* matrix = value ? std::get_if<Matrix4>(value) : nullptr;
  return matrix ? *matrix : Matrix4(1);
}

Texture* PropertyBlock::GetTexture(int id) const {
  const Value* value = Find(id);
  const Ref<Texture>* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
  return texture ? texture->Get() : nullptr;
}

const PropertyBlock::Value* PropertyBlock::Find(int id) const {
  auto place = PlaceOf(values_, id);
  return place != values_.end() && place->first == id ? &place->second : nullptr;
}

void PropertyBlock::Set(int id, Value value) {
  auto place = PlaceOf(values_, id);
  if (place == values_.end() || place->first != id) {
    values_.emplace(place, id, std::move(value));
  } else if (place->second == value) {
    // Without a new stamp, since nothing changed.
    return;
  } else {
    place->second = std::move(value);
  }
  Touch();
}

void PropertyBlock::Clear() {
  values_.clear();
  stamp_ = 0;
}

void PropertyBlock::Touch() {
  // Shared by all blocks, so no stamp is given out twice; a copy keeps its stamp until it is
  // changed.
  static uint64_t changes = 0;
  stamp_ = ++changes;
}

PropertyBlock& GlobalProperties() {
  static PropertyBlock properties;
  return properties;
}

void KeywordSet::Set(int keyword, bool on) {
  // Keeps the list sorted and free of duplicates, as the binary search in Has needs.
  auto place = std::ranges::lower_bound(keywords_, keyword);
  bool has = place != keywords_.end() && *place == keyword;
  if (on && !has) keywords_.insert(place, keyword);
  if (!on && has) keywords_.erase(place);
}

bool KeywordSet::Has(int keyword) const {
  return std::ranges::binary_search(keywords_, keyword);
}

KeywordSet& GlobalKeywords() {
  static KeywordSet keywords;
  return keywords;
}

} // namespace engine
