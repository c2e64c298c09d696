/*
 * Reads the machine's name, system and memory once, when a Device is made, and keeps the list of
 * notices that wait for their time. Notify files a notice under a deadline on the real-time clock,
 * and each call of ShowDueNotices hands those that are due to the virtual ShowNotice. OpenAddress
 * checks an address before the virtual ShowInBrowser gets it, so an override need not check again.
 */
#include "engine/device/Device.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <string_view>

#include <strings.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/device/Clock.h"

namespace engine {
namespace {

// A file that can't be opened gives an empty line, on which ReadModel tries its next path. Device
// tree strings end in a zero byte, so that is cut off like trailing spaces.
std::string FirstLine(const char* path) {
  std::string line;
  std::getline(std::ifstream(path), line, '\n');
  while (!line.empty() && (line.back() == ' ' || line.back() == '\0')) line.pop_back();
  return line;
}

std::string ReadModel() {
  for (const char* path : {"/sys/devices/virtual/dmi/id/product_name", "/sys/firmware/devicetree/base/model"}) {
    if (std::string name = FirstLine(path); !name.empty()) return name;
  }
  return "unknown";
}

std::string ReadOperatingSystem() {
  constexpr std::string_view key = "PRETTY_NAME=";
  std::ifstream release("/etc/os-release");
  for (std::string line; std::getline(release, line);) {
    if (!line.starts_with(key)) continue;
    line.erase(0, key.size());
    std::erase(line, '"');
    if (!line.empty()) return line;
  }
  utsname kernel;
  return uname(&kernel) == 0 ? std::string(kernel.sysname) + " " + kernel.release : "unknown";
}

int ReadMemorySize() {
  // Widened to 64 bits before multiplying: 4194304 pages of 4096 bytes are 2^34 bytes, too many
  // for 32 bits, and come out as 16384.
  return int(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) / (1 << 20));
}

bool IsWebAddress(const std::string& address) {
  // As unsigned char, the bytes of UTF-8 letters count as above the space; as signed ones they
  // would be negative and refused.
  bool printable = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 0x7f; });
  return printable && (strncasecmp(address.c_str(), "https://", 8) == 0 || //
                       strncasecmp(address.c_str(), "http://", 7) == 0);
}

} // namespace

Device::Device() : memorySize(ReadMemorySize()), model(ReadModel()), operatingSystem(ReadOperatingSystem()) {}

void Device::Notify(int id, std::string title, std::string text, double seconds, double every) {
  CancelNotice(id);
  waitingNotices.push_back({id, std::move(title), std::move(text), Clock::Current().RealTime() + seconds, every});
}

void Device::CancelNotice(int id) {
  std::erase_if(waitingNotices, [id](const Notice& notice) { return notice.id == id; });
}

void Device::CancelNotices() {
  waitingNotices.clear();
}

void Device::ShowDueNotices() {
  if (waitingNotices.empty() || !areNoticesOn_) return;
  const double now = Clock::Current().RealTime();
  std::erase_if(waitingNotices, [&](Notice& notice) {
    if (notice.time > now) return false;
    ShowNotice(notice);
    if (notice.every <= 0) return true;
    // Skips the repeats that were missed: due at 100, every 60, now 250 gives 100 + 60 * 3 = 280,
    // with one notice shown instead of three.
    notice.time += notice.every * (1 + std::floor((now - notice.time) / notice.every));
    return false;
  });
}

bool Device::OpenAddress(const std::string& address) {
  if (!IsWebAddress(address)) {
    LogWarning("device", "refused to open an address that is not http or https");
    return false;
  }
  return ShowInBrowser(address);
}

bool Device::ShowInBrowser(const std::string& address) {
  openedAddress = address;
  return true;
}

} // namespace engine
