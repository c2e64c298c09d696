/*
 * Runs a program that lies beside the test program and collects its output and errors through one
 * pipe. Output is read only inside WaitFor and Wait, which add to the same text, so a test has to
 * call one of them to see anything new. End asks the program to stop and waits, and the destructor
 * kills what still runs.
 */
#include "Program.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

Program::Program(const std::string& name, std::vector<std::string> arguments, const std::string& dataFolder) {
  const std::string path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / name;
  arguments.insert(arguments.begin(), path);
  // execv needs plain pointers into the strings, so arguments must not change from here on.
  std::vector<char*> argv;
  for (std::string& argument : arguments) argv.push_back(argument.data());
  argv.push_back(nullptr);

  int ends[2];
  // Both ends close at execv, but the copies that dup2 makes stay open as the program's outputs.
  if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("no pipe");
  process_ = fork();
  if (process_ == 0) {
    dup2(ends[1], STDOUT_FILENO);
    dup2(ends[1], STDERR_FILENO);
    setenv("XDG_DATA_HOME", (dataFolder + "/data").c_str(), 1);
    setenv("XDG_CACHE_HOME", (dataFolder + "/cache").c_str(), 1);
    execv(path.c_str(), argv.data());
    // Reached only if execv fails. _exit leaves without running the test program's own exit
    // handlers in the child.
    _exit(127);
  }
  // While this end stays open here, read would never report the end of the output.
  close(ends[1]);
  pipe_ = ends[0];
}

Program::~Program() {
  // For kill, 0 means the whole process group and -1 every process it may reach, so neither a
  // finished program nor a failed fork may get there.
  if (process_ > 0) {
    kill(process_, SIGKILL);
    waitpid(process_, nullptr, 0);
  }
  close(pipe_);
}

// False at the end of the output.
bool Program::Read(double seconds) {
  pollfd watched{pipe_, POLLIN, 0};
  if (poll(&watched, 1, int(seconds * 1000)) <= 0) return true;
  char bytes[4096];
  ssize_t count = read(pipe_, bytes, sizeof(bytes));
  if (count > 0) output_.append(bytes, size_t(count));
  return count > 0;
}

bool Program::WaitFor(std::string_view text, int times) {
  const auto hasSaid = [&] {
    size_t at = 0;
    // Each search starts one past the last find, so overlapping finds count: 'aa' is twice in
    // 'aaa'. The whole output since the start is searched.
    for (int i = 0; i < times && at != output_.npos; i++) at = output_.find(text, at + (i > 0));
    return at != output_.npos;
  };
  for (const double end = Now() + patience; !hasSaid();) {
    if (Now() > end || !Read(0.1)) return hasSaid();
  }
  return true;
}

int Program::End() {
  if (process_ > 0) kill(process_, SIGTERM);
  return Wait();
}

int Program::Wait(double seconds) {
  const double end = Now() + seconds;
  // Reading goes on while waiting, since a full pipe would block the program before its end.
  while (Now() < end && Read(0.1)) {
  }
  // It may close its outputs a moment before it ends.
  int status = 0;
  while (waitpid(process_, &status, WNOHANG) != process_) {
    // process_ stays set, so the destructor can still kill the program.
    if (Now() > end) return -1;
    usleep(10'000);
  }
  process_ = 0;
  return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

double Program::PeakMemory() const {
  // The numbers are there only until Wait has collected the process; after that the result is 0.
  // VmHWM is in kilobytes, so 2048 gives 2.
  std::ifstream status("/proc/" + std::to_string(process_) + "/status");
  for (std::string word; status >> word;) {
    if (word != "VmHWM:") continue;
    double kilobytes = 0;
    status >> kilobytes;
    return kilobytes / 1024;
  }
  return 0;
}
