#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"

// Which kinds of procedural events there are: the game names its own list once, before any events are loaded.
namespace ProceduralEventFormatBase {

enum class ID_BASE : int32_t { EVENT_COLLIDER };
ENUM_NAMES(ID_BASE, EVENT_COLLIDER)

// The number of the kind of that name, -1 when there is none.
int32_t ValueOf(std::string_view name);

void SetFormatEnumType(const engine::Enumeration& type);
template <class Enum>
void SetFormatEnumType() {
  SetFormatEnumType(DescribeEnumeration(static_cast<Enum*>(nullptr)));
}

} // namespace ProceduralEventFormatBase
