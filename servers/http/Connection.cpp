/*
 * Moves bytes between a client's socket and the buffers of its Connection, and turns socket errors
 * into false.
 */
#include "Connection.h"

#include <array>
#include <system_error>

namespace servers {

void Connection::HoldBack(double seconds) {
  sendAt_ = Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
}

bool Connection::Receive() try {
  std::array<char, 1 << 16> bytes;
  const size_t count = socket_.Receive(bytes);
  received.append(bytes.data(), count);
  heardAt_ = Clock::now();
  return count > 0;
} catch (const std::system_error&) {
  return false;
}

bool Connection::Flush() try {
  // Being held back is no failure, so the connection stays.
  if (Clock::now() < sendAt_) return true;
  while (IsSending()) {
    const size_t count = socket_.Send(std::string_view(unsent_).substr(sent_));
    // Nothing was taken; sent_ remembers where the next call goes on.
    if (count == 0) return true;
    sent_ += count;
  }
  unsent_.clear();
  sent_ = 0;
  return !isClosing_;
} catch (const std::system_error&) {
  return false;
}

} // namespace servers
