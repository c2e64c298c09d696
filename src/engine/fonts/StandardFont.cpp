#include "engine/fonts/StandardFont.h"

#include <cstdlib>
#include <filesystem>
#include <optional>

#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

// In the order in which they are asked for a character.
constexpr std::string_view FontFiles[] = {"ipaexg.ttf", "VL-PGothic-Regular.ttf"};

std::vector<std::string> FontFolders() {
  std::vector<std::string> folders;
  if (const char* data = std::getenv("XDG_DATA_HOME")) folders.push_back(std::string(data) + "/fonts");
  if (const char* home = std::getenv("HOME")) folders.push_back(std::string(home) + "/.local/share/fonts");
  folders.insert(folders.end(), {"/usr/local/share/fonts", "/usr/share/fonts"});
  return folders;
}

std::optional<std::string> FindFile(std::string_view name) {
  using Walk = std::filesystem::recursive_directory_iterator;
  for (const std::string& folder : FontFolders()) {
    std::error_code error;
    Walk file(folder, std::filesystem::directory_options::skip_permission_denied, error);
    for (; !error && file != Walk(); file.increment(error)) {
      if (file->path().filename() == name) return file->path().string();
    }
  }
  return std::nullopt;
}

Font* LoadStandardFont() {
  Font* standard = nullptr;
  for (std::string_view name : FontFiles) {
    auto path = FindFile(name);
    auto bytes = path ? ReadFile(*path) : std::nullopt;
    if (!bytes) continue;
    auto* font = new Font(name, std::move(*bytes));
    if (standard) {
      standard->AddFallback(font);
    } else {
      standard = font;
    }
  }
  if (standard) return standard;
  LogError("fonts", "no Japanese font is installed; texts show boxes");
  return new Font;
}

} // namespace

Font& StandardFont() {
  static Font& font = *LoadStandardFont();
  return font;
}

} // namespace engine
