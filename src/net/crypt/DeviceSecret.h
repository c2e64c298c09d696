#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// A secret text of this installation, of letters, digits, "-" and "_": for what is stored on this device alone.
// It is drawn at random at the first call and kept below the data folder in the file "secrets/<name>", which only the
// user can read; see LastingFile for how it survives damage. Who needs a certain value writes that file before the
// first start. A file that is removed while the client runs is written again when it ends. Where the file can't be read
// or written, the secret is one for this run: what it protects doesn't last.
enum class SecretState { Kept, Unreadable, Unwritable };
std::string DeviceSecret(std::string_view name, size_t length, SecretState* state = nullptr);

// Puts one that can't be used aside: the next call draws another. What it protected can't be read any more.
bool GiveUpDeviceSecret(std::string_view name);
// Nothing needs this one any more: no trace of it stays.
void DeleteDeviceSecret(std::string_view name);
