#pragma once

#include <optional>
#include <string>
#include <string_view>

// Fills named places such as {gold} or {gold:N} of a text. A doubled { stands for one.
namespace StringNamedFormat {

class IConverter {
 public:
  // What stands for the name under the option, which may be empty; nothing when the name is unknown.
  virtual std::optional<std::string> FormatNameToString(std::string_view name, std::string_view option) = 0;

 protected:
  ~IConverter() = default;
};

// Asked when the caller's converter knows no answer.
inline IConverter* converter = nullptr;

// Fills the text in place and gives it back. A name that nobody knows stands for itself; what was filled in isn't
// looked at again.
std::string& NamedFormat(std::string& sb, IConverter* own = nullptr);

} // namespace StringNamedFormat
