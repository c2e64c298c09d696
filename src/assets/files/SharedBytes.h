#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

// Bytes that nobody changes any more, and parts of them: all share one text, and nothing is copied.
class SharedBytes {
 public:
  SharedBytes() = default;
  explicit SharedBytes(std::string bytes) : SharedBytes(std::make_shared<const std::string>(std::move(bytes))) {}
  explicit SharedBytes(std::shared_ptr<const std::string> bytes) : view_(*bytes), owner_(std::move(bytes)) {}

  // Good as long as this or a part of it.
  std::string_view View() const { return view_; }
  // What lies outside is cut off.
  SharedBytes Part(size_t start, size_t length = std::string_view::npos) const {
    SharedBytes part = *this;
    part.view_ = view_.substr(std::min(start, view_.size()), length);
    return part;
  }

 private:
  std::string_view view_;
  std::shared_ptr<const std::string> owner_;
};
