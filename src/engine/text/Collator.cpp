/*
 * Compares UTF-8 texts through an ICU collator, which is opened for a locale in the constructor
 * and closed in the destructor.
 */
#include "engine/text/Collator.h"

#include <stdexcept>
#include <string>

#include <unicode/ucol.h>

namespace engine {

Collator::Collator(const char* locale) {
  UErrorCode error = U_ZERO_ERROR;
  collator_ = ucol_open(locale, &error);
  if (U_FAILURE(error)) throw std::runtime_error(std::string("no order of texts for ") + locale);
}

Collator::~Collator() {
  ucol_close(collator_);
}

const Collator& Collator::Japanese() {
  static const Collator japanese("ja_JP");
  return japanese;
}

int Collator::Compare(std::string_view a, std::string_view b) const {
  UErrorCode error = U_ZERO_ERROR;
  // Sizes are passed along, so the views need no terminating zero.
  return ucol_strcollUTF8(collator_, a.data(), static_cast<int32_t>(a.size()), b.data(), static_cast<int32_t>(b.size()),
                          &error);
}

} // namespace engine
