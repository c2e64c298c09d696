#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Conversion.h"
#include "engine/describe/Description.h"
#include "engine/describe/JsonValue.h"

// Looks through a described JSON source for the assets that it refers to, and for texts that are paths of assets or
// name them.
class ReferenceScan {
 public:
  enum class Source { Written, Made }; // only of what somebody has written the lines are worth telling

  ReferenceScan(std::string_view json, Conversion& conversion, Source source = Source::Written)
      : json_(json), conversion_(conversion), isWritten_(source == Source::Written) {}

  void ScanFields(const engine::JsonValue& fields, const engine::Description& description);
  // An object of a template with all below it.
  void ScanObject(const engine::JsonValue& object);

  // The source without what it refers to: what is still wrong with it can be told without loading other assets.
  std::string WithoutReferences() const;

 private:
  void Scan(const engine::JsonValue& value, const engine::Type& type);
  void ScanText(const engine::JsonValue& value);
  void ScanReference(const engine::JsonValue& value, const engine::Type& type);
  int LineOf(const engine::JsonValue& value) const;

  std::string_view json_;
  Conversion& conversion_;
  bool isWritten_;
  std::vector<std::string_view> references_; // where they stand in the text, in its order
};
