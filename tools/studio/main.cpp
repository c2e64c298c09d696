// Shows what the texts of content/ describe, without the game: see ./run --page and ./run --pages.
#include <cstdio>

#include "PageSheet.h"
#include "PageStudio.h"
#include "engine/files/Files.h"
#include "engine/program/CommandLine.h"

namespace {

struct Options {
  std::string content = "content", output = "build/pages", kept = "build/content/drawn";
  std::string page, feature;
  bool pages = false;
  int width = 1136, height = 640;
};

void Save(const std::string& path, const engine::Picture& picture) {
  if (engine::WriteFile(path, picture.EncodePng(), {.durable = false})) {
    printf("%s\n", path.c_str());
  } else {
    fprintf(stderr, "%s can't be written\n", path.c_str());
  }
}

// One sheet of all, and each page by itself.
void DrawPages(PageStudio& studio, const Options& options) {
  PageSheet sheet;
  for (const ContentTexts::File& file : studio.texts->Find(".page.txt")) {
    const bool isWanted = options.feature.empty() || file.path.starts_with("pages/" + options.feature + "/");
    if (!isWanted || file.name.find('.') != file.name.npos) continue; // templates are seen in their pages
    const engine::Picture picture = studio.Draw(file.name, options.width, options.height);
    engine::WriteFile(options.output + "/" + file.name + ".png", picture.EncodePng(), {.durable = false});
    sheet.Add(picture, file.name);
  }
  Save(options.output + "/" + (options.feature.empty() ? "all" : options.feature) + ".sheet.png", sheet.Draw());
}

} // namespace

int main(int argumentCount, char** arguments) {
  Options options;
  engine::CommandLine line("studio", "Takes pictures of pages, with sample data.");
  line.AddText("--page", "NAME", "hometop for content/pages/home/hometop.page.txt", options.page);
  line.AddFlag("--pages", "all pages, and a sheet of them", options.pages);
  line.AddText("--feature", "FOLDER", "with --pages: only those of content/pages/FOLDER", options.feature);
  line.AddNumber("--width", "of the screen; default: 1136", options.width);
  line.AddNumber("--height", "of the screen; default: 640", options.height);
  line.AddText("--content", "FOLDER", "where the texts are; default: content", options.content);
  line.AddText("--output", "FOLDER", "where the pictures go; default: build/pages", options.output);
  line.AddText("--kept", "FOLDER", "what the packer has drawn; default: build/content/drawn", options.kept);
  int status = 0;
  if (!line.Read(argumentCount, arguments, status)) return status;

  PageStudio studio(options.content, options.kept);
  if (!options.page.empty()) {
    const std::string path = options.output + "/" + options.page + ".png";
    Save(path, studio.Draw(options.page, options.width, options.height));
  }
  if (options.pages) DrawPages(studio, options);
  for (const std::string& complaint : studio.complaints) fprintf(stderr, "%s\n", complaint.c_str());
  return studio.complaints.empty() ? 0 : 1;
}
