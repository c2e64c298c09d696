// Turns the readable sources of content/ into the bundles and manifests that the game loads.
#include <cstdio>

#include "Digest.h"
#include "Packer.h"
#include "engine/files/Files.h"
#include "engine/program/CommandLine.h"

int main(int argumentCount, char** arguments) {
  Packer::Options options{.content = "content", .output = "build/content"};
  engine::CommandLine line("packer", "Packs the sources of a content folder into bundles and manifests.");
  line.AddText("--content", "FOLDER", "where the sources are; default: content", options.content);
  line.AddText("--output", "FOLDER", "where the bundles go; default: build/content", options.output);
  line.AddNumber("--version", "the patch version that the servers announce; default: 1", options.version);
  int status = 0;
  if (!line.Read(argumentCount, arguments, status)) return status;

  Digest program;
  program.Add(engine::ReadFile("/proc/self/exe").value_or(""));
  options.digest = program.Text();

  Packer packer(options);
  const bool isPacked = packer.Run();
  for (const std::string& complaint : packer.complaints) fprintf(stderr, "%s\n", complaint.c_str());
  if (!isPacked) return 1;
  printf("%d bundles with %.1f MB, %d of them packed anew\n", packer.bundleCount, double(packer.size) / 1e6,
         packer.packedCount);
  return 0;
}
