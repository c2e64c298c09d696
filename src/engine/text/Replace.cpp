/*
 * Replaces through ICU, which works on UTF-16, so the texts are converted and the result goes back
 * to UTF-8. The expression runs once to measure and, unless the result is empty, again to write.
 * ICU calls do nothing once the error holds a failure, so one check at the end covers the chain.
 */
#include "engine/text/Replace.h"

#include <memory>

#include <unicode/uregex.h>

#include "engine/text/Utf.h"

std::string engine::ReplaceMatches(std::string_view text, std::string_view expression, std::string_view with) {
  constexpr int32_t longest = 100; // about as many milliseconds
  const std::u16string pattern = ToUtf16(expression), subject = ToUtf16(text), other = ToUtf16(with);
  const auto length = [](const std::u16string& of) { return static_cast<int32_t>(of.size()); };
  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<URegularExpression, decltype(&uregex_close)> regex(
      uregex_open(pattern.data(), length(pattern), 0, nullptr, &error), &uregex_close);
  uregex_setTimeLimit(regex.get(), longest, &error);
  // ICU keeps a pointer to the subject, which must therefore outlive the regex.
  uregex_setText(regex.get(), subject.data(), length(subject), &error);

  // First it tells how long the result is.
  std::u16string result;
  result.resize(size_t(uregex_replaceAll(regex.get(), other.data(), length(other), nullptr, 0, &error)));
  if (error == U_BUFFER_OVERFLOW_ERROR) {
    // The overflow is the expected answer to a buffer of no size; left standing, it would stop the
    // second call.
    error = U_ZERO_ERROR;
    uregex_replaceAll(regex.get(), other.data(), length(other), result.data(), length(result), &error);
  }
  return U_SUCCESS(error) ? ToUtf8(result) : std::string(text);
}
