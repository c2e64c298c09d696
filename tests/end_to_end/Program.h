#pragma once

#include <string>
#include <string_view>
#include <vector>

#include <sys/types.h>

// One of the project's programs, really running, in a process of its own; ended with this object at the latest.
class Program {
 public:
  // Its data lies below the folder.
  Program(const std::string& name, std::vector<std::string> arguments, const std::string& dataFolder);
  ~Program();
  Program(const Program&) = delete;

  // What it has said by now, on both outputs.
  const std::string& Output() const { return output_; }
  static constexpr double patience = 300; // seconds: where much else runs, even a start takes long
  // Until it has said that so many times; false when it ends or the time is over before.
  bool WaitFor(std::string_view text, int times = 1);
  // Asks it to end, as Ctrl-C does, and gives its exit status; -1 when it had to be killed.
  int End();
  int Wait(double seconds = patience);
  // In megabytes, while it runs.
  double PeakMemory() const;

 private:
  bool Read(double seconds);

  pid_t process_ = 0;
  int pipe_ = -1;
  std::string output_;
};
