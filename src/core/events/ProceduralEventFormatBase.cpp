/*
 * Looks names up in one shared enumeration, that of ID_BASE until another is set.
 */
#include "core/events/ProceduralEventFormatBase.h"

namespace ProceduralEventFormatBase {
namespace {

const engine::Enumeration* formatEnumType = &DescribeEnumeration(static_cast<ID_BASE*>(nullptr));

} // namespace

int32_t ValueOf(std::string_view name) {
  return static_cast<int32_t>(formatEnumType->ValueOf(name).value_or(-1));
}

void SetFormatEnumType(const engine::Enumeration& type) {
  // Only the address is kept, so the enumeration must outlive the lookups.
  formatEnumType = &type;
}

} // namespace ProceduralEventFormatBase
