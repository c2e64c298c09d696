// Turns the readable sources of content/ into the bundles and manifests that the game loads.
#include <cstdio>

#include "BuildId.h"
#include "Digest.h"
#include "Packer.h"
#include "engine/program/CommandLine.h"
#include "pages/UnplacedFields.h"
#include "scenery/Scenery.h"
#include "sounds/FinishedSounds.h"

int main(int argumentCount, char** arguments) {
  bool tellsUnplaced = false;
  Packer::Options options{.content = "content", .output = "build/content"};
  engine::CommandLine line("packer", "Packs the sources of a content folder into bundles and manifests.");
  line.AddText("--content", "FOLDER", "where the sources are; default: content", options.content);
  line.AddText("--output", "FOLDER", "where the bundles go; default: build/content", options.output);
  line.AddFlag("--sketch", "pictures are plain, music is silent, and both there at once: for tests", options.sketch);
  line.AddFlag("--unplaced", "only tells which widgets code fills and no page's text has", tellsUnplaced);
  int status = 0;
  // When Read returns false, the program ends here with the status it left.
  if (!line.Read(argumentCount, arguments, status)) return status;

  // This packs nothing; the exit status is 1 when there are such fields, so that a script can
  // tell.
  if (tellsUnplaced) {
    const std::set<UnplacedField> unplaced = FindUnplacedFields(ContentTexts::Read(options.content));
    for (const UnplacedField& field : unplaced) printf("%s\n", field.Text().c_str());
    return unplaced.empty() ? 0 : 1;
  }

  // A sketch gets another digest than a full run of the same build. It has to be in the options
  // before the packer is made of them.
  Digest program;
  program.Add(BuildId());
  if (options.sketch) program.Add("sketch");
  options.digest = program.Text();
  // These are shared by the whole program and have to be set before MakeAll runs.
  FinishedSounds::isSketch = options.sketch;
  FinishedSounds::folder = options.output + "/played";
  FinishedSounds::MakeAll(options.content);

  Packer packer(options);
  // This replaces the packer's complaints, so it stands before Run. If there are some already, Run
  // is not called, and they are printed below like its own.
  if (!options.sketch) packer.complaints = Scenery::TakeAll(options.content, options.output + "/drawn");
  const bool isPacked = packer.complaints.empty() && packer.Run();
  for (const std::string& complaint : packer.complaints) fprintf(stderr, "%s\n", complaint.c_str());
  if (!isPacked) return 1;
  printf("%d bundles with %.1f MB, %d of them packed anew\n", packer.bundleCount, double(packer.size) / 1e6,
         packer.packedCount);
  return 0;
}
