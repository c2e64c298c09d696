// The stages of content/stages/*.stage.txt, each a scene: xor/one/stage/<name>. And what characters' shadows fall on.
#include "StageKind.h"

#include "StageAssets.h"
#include "engine/describe/JsonValue.h"
#include "engine/math/Rotations.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "tools/packer/ConvertOnce.h"
#include "tools/packer/Digest.h"
#include "tools/packer/ReferenceScan.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/texts/TextError.h"

namespace {

constexpr int skySize = 1536;

// What the scene or template refers to.
void ScanObjects(Conversion& conversion) {
  const auto objects = std::ranges::find_if(conversion.assets, [](const Conversion::Asset& asset) {
    return asset.type == AssetType::Scene || asset.type == AssetType::Template;
  });
  if (objects == conversion.assets.end()) return;
  engine::JsonValue json;
  if (const auto parsed = engine::JsonValue::Parse(objects->bytes, json); !parsed)
    return conversion.Complain(parsed.error);
  ReferenceScan(objects->bytes, conversion, ReferenceScan::Source::Made).ScanObject(json);
}

// What a sketch of a stage shows: the ground, what stands on it in rows, which other scenes refer to, and where people
// stand.
std::vector<TextLine> GroundOnly(std::vector<TextLine> lines) {
  constexpr std::string_view kept[] = {"hours", "light", "ground", "row", "point"};
  std::erase_if(lines, [&](const TextLine& line) { return std::ranges::count(kept, line.Peek().text) == 0; });
  return lines;
}

struct Shadow {
  std::string name, shader;
  float size; // metres
};
const Shadow shadows[] = {{"shadow_caster_panel", "ShadowPanel", 16}, {"chara_shadow", "ShadowSpot", 0.9f}};

// Made once for each digest: finding out light and shadows takes its time.
void AddMadeOnce(const std::string& path, const std::string& source, const std::vector<std::string_view>& madeOf,
                 const std::function<void(Conversion&)>& make, TextAssets& assets) {
  Digest digest;
  for (const std::string_view part : madeOf) digest.Add(part);
  const std::string made = digest.Text(), kept = assets.keptFolder.empty() ? "" : assets.keptFolder + "/" + made;
  assets.assets.push_back({path, source, made,
                           [make, kept](Conversion& conversion) {
                             ConvertOnce(kept, conversion, make);
                             ScanObjects(conversion);
                           },
                           true});
}

// The furniture of the player's office, where all of it stands at about the same angle in the room's light.
void ListFurniture(const std::shared_ptr<const stages::StageKit>& kit, const std::string& common, TextAssets& assets) {
  constexpr std::string_view prefix = "furniture_", room = "bg_00_001_02";
  const engine::Vector3 light(30, 62 - 110, 0);
  for (const auto& [name, lines] : kit->things) {
    const auto number = name.starts_with(prefix) ? engine::ParseInt(name.substr(prefix.size())) : std::nullopt;
    if (!number || lines.empty()) continue;
    const std::string asset = engine::Format("furniture_{0:D9}", *number);
    const auto make = [kit, asset, name = name, light, room = std::string(room),
                       isSketch = assets.isSketch](Conversion& conversion) {
      stages::StageMesh mesh;
      stages::Furnisher(kit->things, kit->palette, mesh)
          .Put(name, engine::Matrix4(1), engine::Color::White, kit->things.at(name).front());
      if (isSketch) { // that of the room has no lamps, whose material these would share
        mesh.lamps.clear();
        mesh.motes.clear();
      }
      mesh.Light(engine::FromEuler(light) * -engine::Forward);
      stages::AddThing(asset, mesh, room, conversion);
    };
    AddMadeOnce("xor/one/furniture/" + asset, lines.front().place, {STAGE_MAKER, common, name}, make, assets);
  }
}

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
    ListFurniture(kit, common, assets);
    for (const ContentTexts::File& file : files) {
      const auto make = [kit, name = file.name, lines = ReadTextLines(file.text, file.path),
                         isSketch = assets.isSketch](Conversion& conversion) {
        stages::Stage stage(*kit, isSketch ? GroundOnly(lines) : lines);
        if (!isSketch) stage.Light();
        stages::AddAssets(name, stage, isSketch ? 4 : skySize, conversion);
      };
      AddMadeOnce("xor/one/stage/" + file.name, file.path, {STAGE_MAKER, common, file.path, file.text}, make, assets);
    }
  } catch (const TextError& error) {
    assets.complaints.emplace_back(error.what());
  }
}
