/*
 * Resolves event names to numbers and reads event parameters with bounds checks, so that short
 * parameter lists yield defaults instead of failing. The typed getters all go through IsValidParam
 * before they index a list.
 */
#include "core/events/ProceduralEventData.h"

#include <algorithm>

#include "core/events/ProceduralEventFormatBase.h"

void ProceduralEventData::EventInfo::Initialize() {
  // Looked up in the enumeration set at this moment; a later SetFormatEnumType leaves the number
  // as it is until this runs again.
  enumValue = ProceduralEventFormatBase::ValueOf(name);
}

void ProceduralEventData::EventInfo::Copy(const EventInfo& from) {
  name = from.name;
  time = from.time;
  loop = from.loop;
  enumValue = from.enumValue;
  tagFlag = from.tagFlag;
  // A list is replaced whole, not merged: one float copied over three leaves one.
  if (!from.intParams.empty()) intParams = from.intParams;
  if (!from.floatParams.empty()) floatParams = from.floatParams;
  if (!from.stringParams.empty()) stringParams = from.stringParams;
}

bool ProceduralEventData::EventInfo::IsValidParam(SaveType type, int index) const {
  size_t count = 0;
  switch (type) {
    case SaveType::none:
      break;
    case SaveType::intType:
      count = intParams.size();
      break;
    case SaveType::floatType:
      count = floatParams.size();
      break;
    case SaveType::stringType:
    // Objects are named by text, so both types share the bounds of stringParams.
    case SaveType::objectType:
      count = stringParams.size();
      break;
  }
  // For SaveType::none the count is still 0, so no index passes.
  return index >= 0 && static_cast<size_t>(index) < count;
}

int32_t ProceduralEventData::EventInfo::GetIntParamSafe(int index, int32_t missing) const {
  return IsValidParam(SaveType::intType, index) ? intParams[index] : missing;
}

float ProceduralEventData::EventInfo::GetFloatParamSafe(int index, float missing) const {
  return IsValidParam(SaveType::floatType, index) ? floatParams[index] : missing;
}

std::string ProceduralEventData::EventInfo::GetStringParamSafe(int index, std::string_view missing) const {
  return IsValidParam(SaveType::stringType, index) ? stringParams[index] : std::string(missing);
}

engine::Object* ProceduralEventData::GetObject(std::string_view name) const {
  // Null can also mean that the name is listed but its reference is empty.
  const auto found = std::ranges::find(objectDatas, name, &ObjectData::name);
  return found == objectDatas.end() ? nullptr : found->obj.Get();
}
