/*
 * Casts the characters of a text to unsigned bytes in place, so the pointer holds only until the
 * text changes or ends.
 */
#pragma once

#include <string>
#include <string_view>

// Texts as libcrypto takes them.
inline unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}
inline const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
