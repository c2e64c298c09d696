// Shows what the texts of content/ describe, without the game: see ./run --page, --figure, --effect and --stage.
#include <cstdio>

#include "EffectStudio.h"
#include "PageSheet.h"
#include "PageStudio.h"
#include "StageStudio.h"
#include "engine/files/Files.h"
#include "engine/program/CommandLine.h"
#include "tools/packer/scenery/FigureView.h"
#include "tools/packer/scenery/Scenery.h"

namespace {

// The defaults hold for whatever the command line leaves out. An empty page, figure, effect or
// stage means that it wasn't asked for, and main chooses its work by that.
struct Options {
  std::string content = "content", output = "build/pages", kept = "build/content/drawn";
  std::string page, feature, figure, motion, effect, stage;
  bool pages = false, effects = false;
  int percent = 50;
  int width = 1136, height = 640;
};

// Paths of written pictures go to the standard output and failures to the error output, so a
// script can read the paths alone.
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
    // The slash at the end keeps a feature from matching longer folder names: "home" takes
    // pages/home/ but not pages/homework/.
    const bool isWanted = options.feature.empty() || file.path.starts_with("pages/" + options.feature + "/");
    if (!isWanted || file.name.find('.') != file.name.npos) continue; // templates are seen in their pages
    const engine::Picture picture = studio.Draw(file.name, options.width, options.height);
    // Written without Save, so single pages aren't printed and only the path of the sheet is.
    engine::WriteFile(options.output + "/" + file.name + ".png", picture.EncodePng(), {.durable = false});
    sheet.Add(picture, file.name);
  }
  Save(options.output + "/" + (options.feature.empty() ? "all" : options.feature) + ".sheet.png", sheet.Draw());
}

// Some from all sides, or in several moments of a motion; everybody once.
void DrawFigures(FigureView& figures, const Options& options) {
  using Angle = FigureView::Angle;
  const bool isEverybody = options.figure == "all", isMoving = !options.motion.empty();
  // isMoving is kept apart from the name, because idl_01 given on the command line should still be
  // shown in several moments, while idl_01 as the default is only a pose to stand in.
  const std::string motion = isMoving ? options.motion : "idl_01";
  PageSheet sheet;
  const auto add = [&](const std::string& model, float moment, const Angle& angle) {
    const engine::Picture picture = figures.Draw(model, motion, moment, angle);
    if (!picture.pixels.empty()) sheet.Add(picture, model);
  };
  for (const std::string& model : isEverybody ? figures.Models() : SplitWords(options.figure, ',')) {
    // Tested before the motion, so "all" together with a motion shows each model once, at moment 0
    // of that motion.
    if (isEverybody) {
      add(model, 0, {});
    } else if (isMoving) {
      // Six moments for each model, so two names with a comma between give a sheet of up to twelve
      // pictures.
      for (const float moment : {0.0f, 0.2f, 0.4f, 0.6f, 0.8f, 1.0f}) add(model, moment, {});
    } else {
      for (const Angle& angle : {Angle{20}, Angle{90}, Angle{200}, Angle{0, true}, Angle{40, true}, Angle{130, true}}) {
        add(model, 0, angle);
      }
    }
  }
  // The names are used as they were typed, commas included: figure "a,b" with motion atk_atk is
  // saved as a,b.atk_atk.png, and without a motion as a,b.png.
  Save(options.output + "/" + options.figure + (isMoving ? "." + motion : "") + ".png", sheet.Draw());
}

// One percent holds for all effects, so they are compared at the same share of their time. A
// motion from the command line isn't passed on here; it counts only for a single effect.
void DrawEffects(EffectStudio& studio, const Options& options) {
  PageSheet sheet;
  for (const std::string& name : studio.Names()) sheet.Add(studio.Draw(name, options.percent), name);
  Save(options.output + "/effects.sheet.png", sheet.Draw());
}

// One as battles show it, and from all sides; a room also from within, at its times of day; or a sheet of all.
void DrawStages(StageStudio& studio, const Options& options) {
  const std::string path = options.output + "/" + options.stage;
  PageSheet sheet;
  // "all" is no stage name but a request for one sheet with each stage at turn 0, so it returns
  // before the views of a single stage.
  if (options.stage == "all") {
    for (const std::string& name : studio.Names()) sheet.Add(studio.Draw(name), name);
    return Save(path + ".stages.png", sheet.Draw());
  }
  // Turn 0 is missing here because it gets a file of its own below.
  for (const int turn : {90, 180, 270}) {
    sheet.Add(studio.Draw(options.stage, float(turn)), std::to_string(turn));
  }
  // The index serves as both point and time of day, so point 2 is seen at time 2: at most four
  // pictures, not every point at every time. Stages without such points give pictures without
  // pixels, and no file is written for them.
  for (int i = 0; i < 4; i++) {
    const engine::Picture picture = studio.DrawPoint(options.stage, i, i);
    if (!picture.pixels.empty()) Save(path + ".point" + std::to_string(i) + ".png", picture);
  }
  Save(path + ".png", studio.Draw(options.stage));
  Save(path + ".around.png", sheet.Draw());
}

// Turns complaints into the exit status: 0 when there are none, otherwise 1, however many there
// are. Call it after drawing, so that complaints made on the way are counted too.
int Tell(const std::vector<std::string>& complaints) {
  for (const std::string& complaint : complaints) fprintf(stderr, "%s\n", complaint.c_str());
  return complaints.empty() ? 0 : 1;
}

} // namespace

int main(int argumentCount, char** arguments) {
  Options options;
  engine::CommandLine line("studio", "Takes pictures of pages, with sample data, of 3D figures, effects and places.");
  // Each option is tied to a field of options, which Read fills in; a field nobody names keeps its
  // default.
  line.AddText("--page", "NAME", "hometop for content/pages/home/hometop.page.txt", options.page);
  line.AddFlag("--pages", "all pages, and a sheet of them", options.pages);
  line.AddText("--feature", "FOLDER", "with --pages: only those of content/pages/FOLDER", options.feature);
  line.AddText("--figure", "NAME", "a 3D figure, chr_001_001_01; several with commas between, or all", options.figure);
  line.AddText("--motion", "NAME", "with --figure: moments of that motion, atk_atk or 1_1; with --effect too",
               options.motion);
  line.AddText("--effect", "NAME", "ef_btl_01_hit01_00 of content/effects", options.effect);
  line.AddFlag("--effects", "a sheet of all effects", options.effects);
  line.AddText("--stage", "NAME", "a place of battles, bg_00_001_01; or all", options.stage);
  line.AddNumber("--at", "when, in percent of the effect's time; default: 50", options.percent);
  line.AddNumber("--width", "of the screen; default: 1136", options.width);
  line.AddNumber("--height", "of the screen; default: 640", options.height);
  line.AddText("--content", "FOLDER", "where the texts are; default: content", options.content);
  line.AddText("--output", "FOLDER", "where the pictures go; default: build/pages", options.output);
  line.AddText("--kept", "FOLDER", "what the packer has drawn; default: build/content/drawn", options.kept);
  int status = 0;
  // When Read returns false the program ends here, with the status Read has set.
  if (!line.Read(argumentCount, arguments, status)) return status;

  // The kinds of work exclude each other, and the first one asked for wins: figures, then effects,
  // then stages, then pages. With both --figure and --stage, only the figure is drawn.
  if (!options.figure.empty()) {
    FigureView figures(options.content);
    DrawFigures(figures, options);
    return Tell(figures.Complaints());
  }

  if (options.effects || !options.effect.empty()) {
    EffectStudio studio(options.content, options.kept);
    if (!options.effect.empty()) {
      // An effect needs a motion to be drawn with, so idl_01 steps in when none is named.
      const std::string motion = options.motion.empty() ? "idl_01" : options.motion;
      Save(options.output + "/" + options.effect + ".png", studio.Draw(options.effect, options.percent, motion));
    }
    if (options.effects) DrawEffects(studio, options);
    return Tell(studio.Complaints());
  }

  if (!options.stage.empty()) {
    StageStudio studio(options.content, options.kept);
    DrawStages(studio, options);
    return Tell(studio.Complaints());
  }

  // Only pages need this step, so the other kinds return before it. A single complaint ends the
  // run before any page is drawn.
  if (const auto complaints = Scenery::TakeAll(options.content, options.kept); !complaints.empty()) {
    return Tell(complaints);
  }
  PageStudio studio(options.content, options.kept);
  if (!options.page.empty()) {
    const std::string path = options.output + "/" + options.page + ".png";
    Save(path, studio.Draw(options.page, options.width, options.height));
  }
  // Not an alternative to --page: with both, the single page is saved first and the sheet follows,
  // from the same studio.
  if (options.pages) DrawPages(studio, options);
  return Tell(studio.complaints);
}
