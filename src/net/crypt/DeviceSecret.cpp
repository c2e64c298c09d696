/*
 * Hands out random texts that are kept in files, one for each name, and remembers them while the
 * process runs. DeviceSecret reads the file or draws a new text, and reports through the state
 * whether the file holds it. Secrets that are kept go into GivenSecrets, which writes missing
 * files back when the application quits. Reading, writing and removal happen under the lock of the
 * data folder, so that clients sharing it take turns.
 */
#include "net/crypt/DeviceSecret.h"

#include <map>
#include <stdexcept>

#include <openssl/rand.h>

#include "engine/base/Log.h"
#include "engine/base/Tracked.h"
#include "engine/device/Application.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/LastingFile.h"

namespace {

using engine::LastingFile;

std::string RandomText(size_t length) {
  static constexpr char characters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
  std::string text(length, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(text.data()), int(length)) != 1) {
    throw std::runtime_error("this machine gives no random bytes");
  }
  // 64 characters divide the 256 byte values evenly, 4 to each, so none is favoured. The byte 200
  // gives 200 & 63 = 8, the letter I.
  for (char& c : text) c = characters[c & 63];
  return text;
}

std::string WithoutLineEnd(std::string text) {
  if (text.ends_with('\n')) text.pop_back(); // written with an editor
  return text;
}

LastingFile FileOf(std::string_view name, size_t length) {
  return {engine::DataFolder() + "/secrets/" + std::string(name),
          [length](const std::string& text) { return WithoutLineEnd(text).size() == length; }};
}

// What was given out, in case that somebody removes the files of a running client.
class GivenSecrets : public engine::Tracked {
 public:
  static GivenSecrets& Current() {
    static GivenSecrets all;
    return all;
  }

  GivenSecrets() { quitting_ = engine::Application::Current().Quitting.Connect({this, &GivenSecrets::WriteMissing}); }
  void Add(const LastingFile& file, const std::string& secret) { secrets_.insert_or_assign(file.Path(), secret); }
  void Forget(const LastingFile& file) { secrets_.erase(file.Path()); }

 private:
  void WriteMissing() {
    const std::string folder = engine::DataFolder();
    const engine::FolderLock lock(folder);
    for (const auto& [path, secret] : secrets_) {
      // Paths outside the present data folder are left alone, since this lock doesn't cover them.
      // A file that exists wins over the remembered text.
      if (path.starts_with(folder) && engine::FileIsMissing(path)) LastingFile(path, {}).Write(secret);
    }
  }

  std::map<std::string, std::string> secrets_; // by path
  engine::Connection quitting_;
};

} // namespace

std::string DeviceSecret(std::string_view name, size_t length, SecretState* state) {
  SecretState unasked;
  SecretState& found = state ? *state : unasked;
  found = SecretState::Kept;
  const engine::FolderLock lock(engine::DataFolder()); // another client may be making it
  const LastingFile file = FileOf(name, length);
  const LastingFile::Content stored = file.Read();
  // The random text also stands in for a damaged or unreadable file, but is not written over it
  // then.
  std::string secret = stored.state == LastingFile::State::Whole ? WithoutLineEnd(stored.text) : RandomText(length);

  // A file that is there but can't be used may still be mended: it is what stored data depends on.
  if (stored.state == LastingFile::State::Damaged || stored.state == LastingFile::State::Unreadable) {
    found = SecretState::Unreadable;
    engine::LogError("secrets", file.Path() + " can't be used; what it protects can't be read in this run");
  } else if (stored.state == LastingFile::State::Missing && !file.Write(secret)) {
    found = SecretState::Unwritable;
    engine::LogError("secrets", file.Path() + " can't be written; what is stored now can't be read in the next run");
  }
  // A text that isn't in the file must not be remembered, or it could be written at the end in
  // place of the real one.
  if (found == SecretState::Kept) GivenSecrets::Current().Add(file, secret);
  return secret;
}

bool GiveUpDeviceSecret(std::string_view name) {
  const engine::FolderLock lock(engine::DataFolder());
  const LastingFile file = FileOf(name, 0);
  // Otherwise the old secret would be written back at the end, as its file is then missing.
  GivenSecrets::Current().Forget(file);
  return file.SetAside();
}

void DeleteDeviceSecret(std::string_view name) {
  const engine::FolderLock lock(engine::DataFolder());
  const LastingFile file = FileOf(name, 0);
  GivenSecrets::Current().Forget(file);
  file.Delete();
}
