#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Bytes that nobody changes any more, and parts of them: all share one text or one file mapped into memory, and
// nothing is copied.
class SharedBytes {
 public:
  SharedBytes() = default;
  explicit SharedBytes(std::string bytes) : SharedBytes(std::make_shared<const std::string>(std::move(bytes))) {}
  explicit SharedBytes(std::shared_ptr<const std::string> bytes) : view_(*bytes), owner_(std::move(bytes)) {}

  // The file from an offset on. It may be deleted or replaced meanwhile, but not written to.
  static std::optional<SharedBytes> FromFile(const std::string& path, size_t offset = 0);

  // Good as long as this or a part of it.
  std::string_view View() const { return view_; }
  // What lies outside is cut off.
  SharedBytes Part(size_t start, size_t length = std::string_view::npos) const;

 private:
  std::string_view view_;
  std::shared_ptr<const void> owner_;
};
