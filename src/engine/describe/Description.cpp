/*
 * Copies fields through their type tables, joins the field tables of base and derived classes, and
 * looks up fields and enumeration members by walking their lists. Copy goes down through records,
 * lists and optionals, while shared objects and references are handed over as they are. Lookups
 * take the first match.
 */
#include "engine/describe/Description.h"

#include <algorithm>
#include <cstring>

namespace engine {

void Type::Copy(void* field, const void* from) const {
  switch (kind) {
    case Kind::Text:
      *static_cast<std::string*>(field) = *static_cast<const std::string*>(from);
      break;
    case Kind::Record:
      for (const Field& inner : record().fields) inner.type->Copy(inner.In(field), inner.In(from));
      break;
    case Kind::List:
    case Kind::Optional: {
      std::span<const std::byte> originals = Elements(from);
      // Elements are measured in bytes: 24 bytes of 8-byte elements make 3. The target gets its
      // length first, since the loop copies into existing elements.
      auto* copies = static_cast<std::byte*>(resize(field, originals.size() / element->size));
      for (size_t at = 0; at < originals.size(); at += element->size) element->Copy(copies + at, &originals[at]);
      break;
    }
    case Kind::Shared:
    case Kind::Ref:
      share(field, from);
      break;
    default: // numbers and groups of them
      std::memcpy(field, from, size);
  }
}

const Field* Description::Find(std::string_view field) const {
  for (const Field& candidate : fields) {
    if (candidate.name == field) return &candidate;
  }
  return nullptr;
}

std::span<const Field> describing::Extend(const Description& base, ptrdiff_t offset, std::span<const Field> own) {
  if (base.fields.empty()) return own;
  const size_t inherited = base.fields.size(), count = inherited + own.size();
  std::span fields(new Field[count], count);
  std::ranges::copy(base.fields, fields.begin());
  // Only the copied entries are shifted: for a base that lies 16 bytes into the class, a field at
  // 8 moves to 24.
  for (Field& field : fields.first(inherited)) field.offset += offset;
  std::ranges::copy(own, fields.begin() + inherited);
  return fields;
}

std::string_view Enumeration::NameOf(int64_t value) const {
  for (const Member& member : members) {
    if (member.value == value) return member.name;
  }
  return {};
}

std::optional<int64_t> Enumeration::ValueOf(std::string_view member) const {
  for (const Member& candidate : members) {
    if (candidate.name == member) return candidate.value;
  }
  return std::nullopt;
}

} // namespace engine
