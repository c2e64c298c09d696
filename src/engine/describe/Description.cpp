#include "engine/describe/Description.h"

namespace engine {

const Field* Description::Find(std::string_view field) const {
  for (const Field& candidate : fields) {
    if (candidate.name == field) return &candidate;
  }
  return nullptr;
}

std::span<const Field> describing::Extend(const Description& base, ptrdiff_t offset, std::span<const Field> own) {
  if (base.fields.empty()) return own;
  auto* fields = new std::vector<Field>(base.fields.begin(), base.fields.end());
  for (Field& field : *fields) field.offset += offset;
  fields->insert(fields->end(), own.begin(), own.end());
  return *fields;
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
