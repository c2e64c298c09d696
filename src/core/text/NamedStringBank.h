#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/collections/Dictionary.h"
#include "core/objects/Singleton.h"
#include "core/text/StringNamedFormat.h"

// Holds named texts for StringNamedFormat and answers there by default while it lives. An option is a row of letters:
// N groups the digits, Pcw pads with the character c to the width w, on the right for a negative one. It changes the
// stored text: later places of the same name see it changed.
class NamedStringBank : public Singleton<NamedStringBank>, public StringNamedFormat::IConverter {
 public:
  // These do nothing while there is no bank.
  static void Set(std::string_view name, std::string_view text);
  static void Set(std::string_view name, int value, int digitCount = 0, char padChar = '0');
  static void Set(std::string_view name, int64_t value);
  static void Set(std::string_view name, double value);
  static void Remove(std::string_view name);

  void OnSCreate() override;
  void OnSDelete() override;

  std::optional<std::string> FormatNameToString(std::string_view name, std::string_view option) override;

 protected:
  virtual void ProcessOption(std::string& value, std::string_view option);
  // For letters that the bank doesn't know: the letter stands at the position, which may move on to its last character.
  virtual void ProcessOption(std::string& /*value*/, std::string_view /*option*/, int& /*position*/) {}

 private:
  Kavik::Collections::Dictionary<std::string, std::string> dictionary_;
};
