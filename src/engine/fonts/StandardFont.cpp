/*
 * Looks for certain font files in the user's and the system's font folders and builds two shared
 * fonts from them on first use. The title font falls back on the standard one, which in turn falls
 * back on the further files found. Both are allocated once and never deleted, so references to
 * them hold until the program ends.
 */
#include "engine/fonts/StandardFont.h"

#include <cstdlib>
#include <string>
#include <system_error>
#include <vector>

#include "engine/base/Log.h"

namespace engine {
namespace {

// In the order in which they are asked for a character.
constexpr std::string_view FontFiles[] = {"ipaexg.ttf", "VL-PGothic-Regular.ttf"};

// The user's folders come first, so a copy there wins over one of the system.
std::vector<std::string> FontFolders() {
  std::vector<std::string> folders;
  if (const char* data = std::getenv("XDG_DATA_HOME")) folders.push_back(std::string(data) + "/fonts");
  if (const char* home = std::getenv("HOME")) folders.push_back(std::string(home) + "/.local/share/fonts");
  folders.insert(folders.end(), {"/usr/local/share/fonts", "/usr/share/fonts"});
  return folders;
}

Font* LoadStandardFont() {
  Font* standard = nullptr;
  for (std::string_view name : FontFiles) {
    const std::filesystem::path file = FindInstalledFont(name);
    if (file.empty()) continue;
    auto* font = new Font(file);
    if (standard) {
      standard->AddFallback(font);
    } else {
      standard = font;
    }
  }
  if (standard) return standard;
  LogError("fonts", "no standard font is installed; boxes stand for characters that other fonts lack");
  return new Font;
}

} // namespace

std::filesystem::path FindInstalledFont(std::string_view fileName) {
  using Walk = std::filesystem::recursive_directory_iterator;
  for (const std::string& folder : FontFolders()) {
    std::error_code error;
    // A missing folder sets the error instead of throwing; its walk then ends at once and the next
    // folder has its turn.
    Walk file(folder, std::filesystem::directory_options::skip_permission_denied, error);
    for (; !error && file != Walk(); file.increment(error)) {
      if (file->path().filename() == fileName) return file->path();
    }
  }
  return {};
}

Font& StandardFont() {
  static Font& font = *LoadStandardFont();
  return font;
}

Font& TitleFont() {
  static Font& font = []() -> Font& {
    const std::filesystem::path file = FindInstalledFont("ipaexm.ttf");
    if (file.empty()) return StandardFont();
    Font& title = *new Font(file); // for as long as the program lives
    title.AddFallback(&StandardFont());
    return title;
  }();
  return font;
}

} // namespace engine
