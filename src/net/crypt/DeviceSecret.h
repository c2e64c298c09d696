#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// A secret text of this installation, of letters, digits, "-" and "_": for what is stored on this device alone.
// It is drawn at random at the first call and kept below the data folder in the file "secrets/<name>", which only the
// user can read. Who needs a certain value writes that file before the first start.
std::string DeviceSecret(std::string_view name, size_t length);
