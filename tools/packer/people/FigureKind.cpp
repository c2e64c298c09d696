// The 3D models of all people, made of their texts: xor/one/chara_model_base/<model>, and how their faces look in
// stories.
#include "FigureKind.h"

#include "Figure.h"
#include "FigureMaterials.h"
#include "FigureTemplate.h"
#include "engine/describe/Json.h"
#include "engine/describe/JsonValue.h"
#include "engine/describe/MessagePack.h"
#include "stage/story/FaceAdventureData.h"
#include "tools/packer/Digest.h"
#include "tools/packer/ReferenceScan.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/texts/TextError.h"

namespace {

// Everything that the text of a person says, also by what it is like.
std::string DigestOf(const Character& person) {
  // The order of these calls is part of the result: the same facts added in another order would
  // make another digest.
  Digest digest;
  digest.Add(std::to_string(person.height) + (person.isFemale ? "f" : "m"));
  for (const auto& [name, colour] : person.colours) digest.Add(name + colour);
  for (const auto* words : {&person.eyes.words, &person.hair.words, &person.wear}) {
    // The size goes first so that a word moving from the end of one list to the start of the next
    // still changes what is digested.
    digest.Add(std::to_string(words->size()));
    for (const std::string& word : *words) digest.Add(word);
  }
  return digest.Text();
}

// How faces make the looks that stories name, as FaceAdventureData holds it.
std::string FacesJson(const Faces& faces, std::vector<std::string>& complaints) {
  // Still empty until the first face is written, which picks the brace or the comma below; a face
  // left out therefore adds no stray comma.
  std::string json;
  for (int i = 0; i < int(FaceType::Max); i++) {
    const std::string_view name = engine::EnumName(FaceType(i));
    const Face& face = faces.Find(name);
    // Find returns a Face in either case, so only its name shows whether it is the one asked for.
    // The loop goes on after a complaint, so that one run tells all missing faces.
    if (face.name != name) {
      complaints.push_back("characters: a line of a *.faces.txt should tell the face '" + std::string(name) + "'");
      continue;
    }
    FaceAdventureData::ShapeGroup group{.e = face.eyes, .m = face.mouth, .eye = face.iris, .blink = face.blink};
    // The two axes swap places and the vertical one changes sign: a gaze of (3, 5) becomes the
    // angles (-5, 3).
    group.eyeAngles = {-face.gaze.y, face.gaze.x}; // downwards, to the right
    json += json.empty() ? '{' : ',';
    engine::AppendJsonText(json, name);
    json += ':' + engine::ToJson(group);
  }
  return json + '}';
}

// How much room somebody takes in battle, as *.sizes.txt tell it: the model's CharacterModelSetting and
// InGameCharaModelExtension in JSON.
std::map<std::string, std::string> ReadSizes(const ContentTexts& texts) {
  // By model. A second line for the same model replaces the first one whole.
  std::map<std::string, std::string> sizes;
  for (TextLine& line : texts.Lines(".sizes.txt")) {
    const std::string model = line.TakeWord();
    std::string shadow = "M", size = "Default";
    // These stand for whatever a line leaves out. The words may come in any order, and a repeated
    // one overrides the earlier.
    float radius = 0.35f, gauge = -1, hit = 1;
    while (line.HasMore()) {
      if (line.Skips("radius")) {
        radius = line.TakeNumber();
      } else if (line.Skips("gauge")) {
        gauge = line.TakeNumber();
      } else if (line.Skips("hit")) {
        hit = line.TakeNumber();
      } else if (line.Skips("shadow")) {
        shadow = line.TakeWord();
      } else if (line.Skips("size")) {
        size = line.TakeWord();
      } else {
        // The unknown word is only peeked at, not taken, so the loop relies on Fail to throw.
        line.Fail("there is no '" + line.Peek().text + "' here");
      }
    }
    const auto number = [](float value) { return engine::ToJson(value); };
    // Two objects with a comma between but no brackets around them: Add puts them into a list that
    // already exists.
    sizes[model] = R"({"class":"CharacterModelSetting","fields":{"modelSize":")" + size + R"(","shadowSize":")" +
                   shadow + R"("}},{"class":"InGameCharaModelExtension","fields":{"modelSettings":{"modelRadius":)" +
                   number(radius) + R"(,"statusUIHeight":)" + number(gauge) +
                   R"(},"effectSettings":{"scaleSettings":{"hit":)" + number(hit) + "}}}}";
  }
  return sizes;
}

// Reads the shared texts once, then serves the conversions of all people. Its methods are const,
// and ListFigures hands it out through a shared pointer to const.
class FigureMaker {
 public:
  FigureMaker(const ContentTexts& texts, bool isSketch)
      : workshop(texts, isSketch), materials_(figures::ReadMaterials(texts)), sizes_(ReadSizes(texts)) {}

  // Turns exceptions into complaints, so that one person who can't be built doesn't stop the
  // others. Add calls Build before it adds anything, so a failure there leaves no half of a figure
  // behind.
  void Convert(const std::string& model, const Character& person, Conversion& conversion) const {
    try {
      Add(model, person, conversion);
    } catch (const TextError& error) {
      conversion.complaints.emplace_back(error.what()); // it knows the line
    } catch (const std::invalid_argument& error) {
      conversion.Complain(error.what());
    }
  }

  // Public because ListFigures reads its look and faces too.
  const figures::Workshop workshop;

 private:
  void Add(const std::string& model, const Character& person, Conversion& conversion) const {
    const figures::Figure figure = workshop.Build(person);
    figures::FigureMeshes meshes;
    for (const auto& [name, part] : figure.parts) {
      // Those of faces are thin layers, which would pierce each other.
      const bool isFace = name == "face_skin" || !part.shapes.empty(), staysWhole = isFace || workshop.isSketch;
      const float coarseness = staysWhole ? 0 : 0.005f;
      // The meshes stay in the map after their turn because the template below needs all of them,
      // with their lists of bones.
      const figures::FigureMesh& made = meshes.try_emplace(name, part, figure.rig, coarseness).first->second;
      conversion.Add(AssetType::Mesh, figures::MeshName(name), engine::ToMessagePack(made.mesh));
      if (!made.fromAfar.indices.empty()) {
        // AddRenderer in FigureTemplate.cpp writes this same name with the same ending under the
        // same condition; change both together.
        conversion.Add(AssetType::Mesh, figures::MeshName(name) + "_afar", engine::ToMessagePack(made.fromAfar));
      }
      AddMaterial(name, conversion);
    }
    std::string json = figures::MakeTemplate(model, person, figure.rig, meshes);
    constexpr std::string_view components = R"("components":[)"; // of the model itself
    // The first such list in the JSON belongs to the model, which is written before its children.
    // The comma after the inserted text is right because a CharaModel component always follows.
    if (const auto size = sizes_.find(model); size != sizes_.end()) {
      json.insert(json.find(components) + components.size(), size->second + ",");
    }
    engine::JsonValue value;
    // A template that can't be parsed is not added, though its meshes and materials already are.
    if (const auto parsed = engine::JsonValue::Parse(json, value); !parsed) return conversion.Complain(parsed.error);
    ReferenceScan(json, conversion, ReferenceScan::Source::Made).ScanObject(value);
    conversion.Add(AssetType::Template, model, json);
  }

  // The material is stored under the name of the part, which is also what the renderer in the
  // template refers to. A missing one is a complaint only, so the other parts are still converted.
  void AddMaterial(const std::string& part, Conversion& conversion) const {
    const auto material = materials_.find(part);
    if (material == materials_.end()) {
      return conversion.Complain("no *.materials.txt says how '" + part + "' is drawn");
    }
    for (const auto& [_, texture] : material->second.textures) {
      conversion.Ask(Need::Kind::Loaded, texture, 0, AssetType::Texture);
    }
    conversion.Add(AssetType::Material, part, engine::ToJson(material->second));
  }

  std::map<std::string, MaterialRecord> materials_;
  std::map<std::string, std::string> sizes_;
};

const TextKind figureKind(ListFigures);

} // namespace

// Without a rig there are no figures at all, and that is no complaint.
void ListFigures(TextAssets& assets) {
  const ContentTexts& texts = *assets.texts;
  if (texts.Find(".rig.txt").empty()) return;
  try {
    const auto maker = std::make_shared<const FigureMaker>(texts, assets.isSketch);
    // A change in these texts changes the digest of each person, while a change in one person's
    // words changes only that person's.
    const std::string common = FIGURE_MAKER + texts.DigestOf({".rig.txt", ".wardrobe.txt", ".faces.txt", ".colours.txt",
                                                              ".materials.txt", ".sizes.txt"});
    // This text is both the digest of each face asset and its content, and it is the same for all
    // people.
    const std::string faces = "FaceAdventureData\n" + FacesJson(maker->workshop.faces, assets.complaints);
    std::vector<std::string> told; // what is wrong with people is told by those who draw them
    for (const auto& [model, person] : ReadCharacters(texts, maker->workshop.look, told)) {
      // The function holds a copy of the shared pointer, so the maker lives as long as the last of
      // these assets.
      assets.assets.push_back(
          {"xor/one/chara_model_base/" + model, "characters/" + model + ".character.txt", common + DigestOf(person),
           [maker, model, person](Conversion& conversion) { maker->Convert(model, person, conversion); }, true});
      const std::string name = "face_adv_" + model;
      assets.assets.push_back(
          {"off/one/chara_anim_adv/" + name, "characters/" + model + ".character.txt", faces,
           [name, faces](Conversion& conversion) { conversion.Add(AssetType::Settings, name, faces); }, true});
    }
  } catch (const TextError& error) {
    // The maker and the list of people are complete before the loop starts, so a TextError from
    // them leaves no person listed.
    assets.complaints.emplace_back(error.what());
  }
}
