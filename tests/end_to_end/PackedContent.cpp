/*
 * Packs the game's content with the real packer and keeps the result for many test runs. Shared
 * does it once per process, under a file lock, and only if the time on its mark file differs from
 * the newest input. Other instances copy that result into their own folder, where AddNews changes
 * the sources and Pack must follow to bring the change into the bundles.
 */
#include "PackedContent.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "Program.h"

namespace fs = std::filesystem;

namespace {

fs::path ProgramFolder() {
  return fs::read_symlink("/proc/self/exe").parent_path();
}

fs::file_time_type NewestIn(const std::string& folder) {
  fs::file_time_type newest = fs::last_write_time(folder); // tells also what was deleted
  for (const auto& entry : fs::recursive_directory_iterator(folder)) newest = std::max(newest, entry.last_write_time());
  return newest;
}

// Until it ends, other test programs wait.
class Turn {
 public:
  // flock waits here until the holder closes its file. O_CLOEXEC keeps the packer from inheriting
  // the descriptor, which would hold the lock beyond this object.
  explicit Turn(const std::string& path) : file_(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666)) {
    flock(file_, LOCK_EX);
  }
  ~Turn() { close(file_); }
  Turn(const Turn&) = delete;

 private:
  int file_;
};

} // namespace

const PackedContent& PackedContent::Shared() {
  static const PackedContent shared = [] {
    PackedContent content;
    content.folder_ = ProgramFolder() / "start_content";
    fs::create_directories(content.folder_);
    // The lock comes before the look at the mark, or two programs could both find it outdated and
    // pack into one folder.
    const Turn turn(content.folder_ + "/turn");
    const std::string mark = content.folder_ + "/packed_at";
    const auto newest = std::max(NewestIn("content"), fs::last_write_time(ProgramFolder() / "packer"));
    if (!fs::exists(mark) || fs::last_write_time(mark) != newest) {
      // Copying onto existing files would fail, and deleted sources would stay behind.
      fs::remove_all(content.folder_ + "/sources");
      fs::copy("content", content.folder_ + "/sources", fs::copy_options::recursive);
      std::ofstream(content.Source("shipped.txt")) << "xor\noff/one/effect\n";
      content.AddNews("first");
      content.Pack();
      std::ofstream(mark).close();
      // The mark comes last, so a failed packing isn't taken for a finished one. It gets the time
      // measured before the copy, so a source edited meanwhile still counts as newer.
      fs::last_write_time(mark, newest);
    }
    return content;
  }();
  return shared;
}

PackedContent::PackedContent(std::string folder) : folder_(std::move(folder)) {
  fs::create_directories(folder_);
  for (const char* part : {"/sources", "/packed"}) {
    fs::copy(Shared().folder_ + part, folder_ + part, fs::copy_options::recursive);
  }
}

void PackedContent::AddNews(const std::string& name, const std::string& text) const {
  fs::create_directories(Source("off/one/news"));
  std::ofstream(Source("off/one/news/" + name + ".csv")) << "key,message\n1," << text << "\n";
}

void PackedContent::Pack() {
  Program packer("packer", {"--content", folder_ + "/sources", "--output", folder_ + "/packed", "--sketch"}, folder_);
  constexpr double patience = 600; // on a busy machine
  // Wait also gives -1 when time runs out or a signal ends the packer.
  if (packer.Wait(patience) != 0) throw std::runtime_error("the content can't be packed: " + packer.Output());
}
