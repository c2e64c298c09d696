/*
 * Compares a JSON record with its description field by field, so that a missing, surplus or
 * misplaced field is named in the error.
 */
#include "Method.h"

#include "engine/describe/JsonValue.h"

namespace servers {

void CheckFields(std::string_view json, const engine::Description& record) {
  engine::JsonValue value;
  if (engine::ReadResult result = engine::JsonValue::Parse(json, value); !result) throw ProtocolError(result.error);
  const auto members = value.Members();
  for (size_t i = 0; i < record.fields.size(); i++) {
    const std::string name(record.fields[i].name);
    if (i == members.size()) throw ProtocolError("the field " + name + " is missing");
    if (members[i].first != name) throw ProtocolError(members[i].first + " stands where " + name + " belongs");
  }
  if (members.size() > record.fields.size()) {
    // The loop has matched all described fields by now, so the first surplus member stands right
    // at this index.
    throw ProtocolError("there is no field " + members[record.fields.size()].first);
  }
}

} // namespace servers
