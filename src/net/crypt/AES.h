#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

// Enciphers and scrambles bytes that stay on this device.
namespace AES {

// Rijndael with key and block of 256 bits, chained, with PKCS#7 padding. Key and start value are texts of 32 bytes;
// without them those of this installation serve.
std::string EncryptRJ256(std::string_view bytes, std::optional<std::string_view> key = std::nullopt,
                         std::optional<std::string_view> startValue = std::nullopt);
// Nothing when the bytes are damaged or another key enciphered them, as far as the padding tells.
std::optional<std::string> DecryptRJ256(std::string_view bytes, std::optional<std::string_view> key = std::nullopt,
                                        std::optional<std::string_view> startValue = std::nullopt);

// Makes the bytes from the offset on unreadable at a glance, no more. False when there are no bytes.
bool Encode(std::span<uint8_t> data, size_t offset, size_t keyOffset);
// Undoes Encode with the same offsets.
bool Decode(std::span<uint8_t> data, size_t offset, size_t keyOffset);

} // namespace AES
