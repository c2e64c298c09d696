// The stages of content/stages/*.stage.txt, each a scene: xor/one/stage/<name>. And what characters' shadows fall on.
#include "StageKind.h"

#include "StageAssets.h"
#include "engine/describe/JsonValue.h"
#include "tools/packer/ConvertOnce.h"
#include "tools/packer/Digest.h"
#include "tools/packer/ReferenceScan.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/texts/TextError.h"

namespace {

constexpr int skySize = 1536;

void ScanScene(Conversion& conversion) {
  const auto scene = std::ranges::find(conversion.assets, AssetType::Scene, &Conversion::Asset::type);
  if (scene == conversion.assets.end()) return;
  engine::JsonValue json;
  if (const auto parsed = engine::JsonValue::Parse(scene->bytes, json); !parsed)
    return conversion.Complain(parsed.error);
  ReferenceScan(scene->bytes, conversion, ReferenceScan::Source::Made).ScanObject(json);
}

// What a sketch of a stage shows: the empty ground.
std::vector<TextLine> GroundOnly(std::vector<TextLine> lines) {
  constexpr std::string_view kept[] = {"hours", "light", "ground"};
  std::erase_if(lines, [&](const TextLine& line) { return std::ranges::count(kept, line.Peek().text) == 0; });
  return lines;
}

struct Shadow {
  std::string name, shader;
  float size; // metres
};
const Shadow shadows[] = {{"shadow_caster_panel", "ShadowPanel", 16}, {"chara_shadow", "ShadowSpot", 0.9f}};

const TextKind stageKind(ListStages);

} // namespace

void ListStages(TextAssets& assets) {
  const std::vector<ContentTexts::File> files = assets.texts->Find(".stage.txt");
  if (files.empty()) return;
  for (const Shadow& shadow : shadows) {
    assets.assets.push_back({"xor/one/system/" + shadow.name, "stages", STAGE_MAKER, [&shadow](Conversion& conversion) {
                               stages::AddShadowSquare(shadow.name, shadow.shader, shadow.size, conversion);
                             }});
  }
  try {
    const auto kit = std::make_shared<const stages::StageKit>(*assets.texts);
    const std::string common = assets.texts->DigestOf({".colours.txt", ".things.txt", ".hours.txt"});
    for (const ContentTexts::File& file : files) {
      Digest digest;
      for (const std::string_view part : {std::string_view(STAGE_MAKER), std::string_view(common),
                                          std::string_view(file.path), std::string_view(file.text)}) {
        digest.Add(part);
      }
      const std::string made = digest.Text(), kept = assets.keptFolder.empty() ? "" : assets.keptFolder + "/" + made;
      const auto make = [kit, name = file.name, lines = ReadTextLines(file.text, file.path),
                         isSketch = assets.isSketch](Conversion& conversion) {
        stages::Stage stage(*kit, isSketch ? GroundOnly(lines) : lines);
        if (!isSketch) stage.mesh.Light(stage.TowardsSun());
        stages::AddAssets(name, stage, isSketch ? 4 : skySize, conversion);
      };
      assets.assets.push_back({"xor/one/stage/" + file.name, file.path, made,
                               [make, kept](Conversion& conversion) {
                                 ConvertOnce(kept, conversion, make);
                                 ScanScene(conversion);
                               },
                               true});
    }
  } catch (const TextError& error) {
    assets.complaints.emplace_back(error.what());
  }
}
