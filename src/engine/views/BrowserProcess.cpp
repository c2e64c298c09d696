/*
 * Runs a second program and talks to it over a socket pair, while its pictures come through shared
 * memory. Tell queues a framed word and Send passes on as much as the socket takes; Hear sends
 * what is left, reads what has come and cuts it into messages with Take. The socket doesn't block,
 * so remainders wait in toSend_ and received_. Errors other than EINTR and EAGAIN lead to End,
 * after which IsRunning is false.
 */
#include "engine/views/BrowserProcess.h"

#include <array>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <filesystem>

#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/text/Numbers.h"

namespace engine {
namespace {

std::string ProgramPath() {
  std::error_code error;
  return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "browser";
}

} // namespace

bool BrowserProcess::IsInstalled() {
  const bool hasDisplay = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
  return hasDisplay && FileExists(ProgramPath());
}

BrowserProcess::BrowserProcess() {
  Start();
  if (!IsRunning()) LogWarning("browser", "it can't be started");
}

BrowserProcess::~BrowserProcess() {
  End();
  if (picture_) munmap(const_cast<std::byte*>(picture_), PictureSize);
}

void BrowserProcess::Start() {
  std::array<int, 2> sockets;
  const int memory = memfd_create("browser picture", MFD_CLOEXEC);
  if (memory < 0 || ftruncate(memory, PictureSize) != 0) return;
  void* shared = mmap(nullptr, PictureSize, PROT_READ, MAP_SHARED, memory, 0);
  if (shared != MAP_FAILED) picture_ = static_cast<const std::byte*>(shared);
  const bool isReady = picture_ && socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, sockets.data()) == 0;
  if (isReady) {
    // Copies above what the program expects, so that neither overwrites the other.
    constexpr int above = 10;
    const int theirs = fcntl(sockets[1], F_DUPFD_CLOEXEC, above), theirMemory = fcntl(memory, F_DUPFD_CLOEXEC, above);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // The copies made by dup2 don't carry the close-on-exec mark, so the program finds the socket
    // at 3 and the memory at 4.
    posix_spawn_file_actions_adddup2(&actions, theirs, 3);
    posix_spawn_file_actions_adddup2(&actions, theirMemory, 4);
    std::string program = ProgramPath();
    std::array<char*, 2> words{program.data(), nullptr};
    const bool isStarted = posix_spawn(&pid_, program.c_str(), &actions, nullptr, words.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    // The program's end of the socket must not stay open here, or recv wouldn't report 0 when the
    // program ends.
    for (const int handle : {theirs, theirMemory, sockets[1]}) close(handle);
    if (isStarted) {
      socket_ = sockets[0];
      fcntl(socket_, F_SETFL, O_NONBLOCK);
    } else {
      pid_ = -1;
      close(sockets[0]);
    }
  }
  // The mapping stays valid without the handle.
  close(memory);
}

void BrowserProcess::End() {
  if (socket_ >= 0) close(socket_);
  socket_ = -1;
  if (pid_ < 0) return;
  kill(pid_, SIGKILL); // it keeps nothing
  // Collects the exit status, so that no zombie is left behind.
  waitpid(pid_, nullptr, 0);
  pid_ = -1;
}

// Puts out the word, a space, the length of the text, a line break and the text: "size" with "800
// 600" starts with the line "size 7". The length lets a text hold line breaks itself.
void BrowserProcess::Tell(std::string_view word, std::string_view text) {
  if (!IsRunning()) return;
  ((toSend_ += word) += " " + std::to_string(text.size()) + "\n") += text;
  Send();
}

void BrowserProcess::Send() {
  while (IsRunning() && !toSend_.empty()) {
    // MSG_NOSIGNAL turns a closed other end into an error; SIGPIPE would by default end this
    // process.
    const ssize_t count = send(socket_, toSend_.data(), toSend_.size(), MSG_NOSIGNAL);
    if (count > 0) {
      toSend_.erase(0, size_t(count));
    } else if (errno != EINTR) {
      // A full socket is no failure: the rest stays in toSend_ until the next Tell or Hear.
      if (errno != EAGAIN) End();
      return;
    }
  }
}

std::vector<BrowserProcess::Message> BrowserProcess::Hear() {
  Send();
  std::array<char, 1 << 14> part;
  while (IsRunning()) {
    const ssize_t count = recv(socket_, part.data(), part.size(), 0);
    if (count > 0) {
      received_.append(part.data(), size_t(count));
    } else if (count == 0 || errno != EINTR) {
      if (count == 0 || errno != EAGAIN) End();
      break;
    }
  }
  // Runs after End too, so that what the program said last is still handed out.
  std::vector<Message> messages;
  for (Message message; Take(message);) messages.push_back(std::move(message));
  return messages;
}

bool BrowserProcess::Take(Message& message) {
  const size_t end = received_.find('\n');
  if (end == received_.npos) return false;
  const std::string_view head = std::string_view(received_).substr(0, end);
  // Without a space the whole line is the word, and the length comes out as 0.
  const size_t space = std::min(head.find(' '), end);
  const size_t length = ParseInt<size_t>(head.substr(space)).value_or(0);
  // The text hasn't fully come yet. Nothing is taken out, so a later Hear starts again at the same
  // line.
  if (received_.size() - end - 1 < length) return false;
  message = {received_.substr(0, space), received_.substr(end + 1, length)};
  received_.erase(0, end + 1 + length);
  return true;
}

} // namespace engine
