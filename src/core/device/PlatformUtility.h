#pragma once

#include <cstdint>
#include <string>

// Where the device lets the client keep its files.
namespace PlatformUtility {

std::string GetStoragePath();
int64_t GetStorageFreeSize(); // bytes

} // namespace PlatformUtility
