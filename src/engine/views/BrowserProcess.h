#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The program "browser" beside the client, which shows web pages by the system's own engine: see its main.cpp for what
// both say to each other. It ends with this object.
class BrowserProcess {
 public:
  BrowserProcess();
  ~BrowserProcess();
  BrowserProcess(const BrowserProcess&) = delete;

  // Whether there is one, and a display for it.
  static bool IsInstalled();

  // False before it was started, and when it has ended.
  bool IsRunning() const { return socket_ >= 0; }

  struct Message {
    std::string word, text;
  };
  void Tell(std::string_view word, std::string_view text = "");
  // What came since the last time; sends what had to wait.
  std::vector<Message> Hear();

  // The memory that both share, four bytes a pixel.
  std::span<const std::byte> Picture() const { return {picture_, PictureSize}; }

 private:
  static constexpr size_t PictureSize = size_t(4096) * 2304 * 4; // takes memory as far as it is used

  void Start();
  void End();
  void Send();
  bool Take(Message& message);

  int pid_ = -1;
  int socket_ = -1;
  const std::byte* picture_ = nullptr;
  std::string toSend_, received_;
};

} // namespace engine
