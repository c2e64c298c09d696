/*
 * Turns a finished stage into assets of a conversion: meshes, materials and a sky picture for each
 * of its hours, and a scene in JSON that ties them together. SceneWriter adds the materials first,
 * then writes the scene's nodes, and drawing a node adds its mesh on the way. Links are plain
 * names, put together from part and hours as in "Ground_morning", so both ends of a link have to
 * build them alike. The scene starts with the first hours, and a component lists the materials for
 * each time of day if there are several. Things and shadow squares become templates by themselves.
 */
#include "StageAssets.h"

#include "SkyPainter.h"
#include "engine/describe/Json.h"
#include "engine/describe/MessagePack.h"
#include "engine/math/Rotations.h"
#include "settings/ShaderSettings.h"
#include "tools/packer/pictures/JpegWriter.h"

namespace stages {
namespace {

using engine::Vector4;

// Components as far as stages set them; the names are those of their fields.
struct GroundSettings {
  struct CharaLight {
    Vector3 angles;
    DESCRIBE(CharaLight, angles)
  };
  struct ShadowLight {
    Vector3 angles;
    float strength = 0.45f;
    Color color{0.12f, 0.08f, 0.2f}; // dark, but never black
    DESCRIBE(ShadowLight, angles, strength, color)
  };
  CharaLight charaLight;
  ShadowLight shadowLight;
  bool overwriteCharaAmbient = true;
  Color charaAmbient;
  bool overwriteDof = true; // behind who has won
  DESCRIBE(GroundSettings, charaLight, shadowLight, overwriteCharaAmbient, charaAmbient, overwriteDof)
};
struct ShaderFields {
  Kavik::ShaderSettings::Fog fog;
  DESCRIBE(ShaderFields, fog)
};
// Of a room: how each time of day looks. Each part has a material for each of them.
struct RoomFields {
  // TimesOfDay fills this by position, so the order of the fields counts; `hour` holds where the
  // time begins and where it ends.
  struct Data {
    Color fadeColor, charaColor;
    std::vector<int> hour;
    Kavik::ShaderSettings::Fog fog;
    DESCRIBE(Data, fadeColor, charaColor, hour, fog)
  };
  // Materials of one part, in the order of `datas`: the same index means the same time of day.
  struct Materials {
    std::vector<std::string> timezoneMaterials;
    DESCRIBE(Materials, timezoneMaterials)
  };
  struct Settings {
    float fadeOutTime = 0.8f, fadeInTime = 0.8f;
    std::vector<Data> datas;
    std::string stageSettings = "Stage";
    std::vector<Materials> materialReplacements2;
    DESCRIBE(Settings, fadeOutTime, fadeInTime, datas, stageSettings, materialReplacements2)
  };
  Settings settings;
  DESCRIBE(RoomFields, settings)
};
// Of a room, too: where people stand, and the camera before them.
struct PlaceFields {
  // Places fills this by position as well. The camera at an index belongs to the entry of
  // `charaPoints` at the same index.
  struct CameraPoint {
    float distance = 0, height = 0, shiftX = 0, shiftY = 0, rotY = 0;
    DESCRIBE(CameraPoint, distance, height, shiftX, shiftY, rotY)
  };
  struct CharaPoint {
    std::string target;
    DESCRIBE(CharaPoint, target)
  };
  struct Section {
    std::vector<CameraPoint> cameraPoints;
    std::vector<CharaPoint> charaPoints;
    DESCRIBE(Section, cameraPoints, charaPoints)
  };
  struct SeasonObject {
    int seasonID = 0;
    std::string target;
    DESCRIBE(SeasonObject, seasonID, target)
  };
  struct Season {
    std::vector<SeasonObject> activeObjects;
    DESCRIBE(Season, activeObjects)
  };
  struct Settings {
    std::vector<Section> sections;
    Season season;
    DESCRIBE(Settings, sections, season)
  };
  Settings settings;
  DESCRIBE(PlaceFields, settings)
};
struct RendererFields {
  std::string mesh;
  std::vector<std::string> materials;
  std::string castsShadow = "Off";
  DESCRIBE(RendererFields, mesh, materials, castsShadow)
};

// Of the layers that reflections leave out, and of those that they show.
constexpr int mirrorLayer = 4, stageLayer = 9;

// Gives an object such as {"class":"MeshRenderer","fields":{...}}. The name goes in as it is,
// without escaping, so it has to be a plain one.
template <class Fields>
std::string ComponentJson(std::string_view name, const Fields& fields) {
  return R"({"class":")" + std::string(name) + R"(","fields":)" + engine::ToJson(fields) + "}";
}

// The shine around lamps, and what drifts in the air: squares that the shader turns to the camera. The normal's x is
// their size, its y above 0 for what drifts, each in a way of its own. The colour's alpha: whether it shines with the
// lamps.
MeshRecord HalosOf(const StageMesh& mesh) {
  MeshRecord record;
  const auto add = [&](const Vector3& place, float size, float way, const Color& color) {
    // The four corners share one place and differ only in uv0, which tells the shader where each
    // belongs. `first` is taken before they are added, so that the two triangles count from it.
    const auto first = uint32_t(record.positions.size());
    const engine::Color32 bytes(color);
    for (const Vector2& corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)}) {
      record.positions.push_back(place);
      record.normals.emplace_back(size, way, 0);
      record.uv0.push_back(corner);
      record.colors.insert(record.colors.end(), {bytes.r, bytes.g, bytes.b, bytes.a});
    }
    record.indices.insert(record.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  };
  for (const StageMesh::Lamp& lamp : mesh.lamps) {
    // A lamp that reaches 5 gets a shine of size 1.1; its way of 0 marks it as one that doesn't
    // drift.
    if (lamp.hasHalo) add(lamp.place, 0.22f * lamp.reach, 0, Color::White);
  }
  float way = 0;
  for (const StageMesh::Mote& mote : mesh.motes) {
    // Ways begin at 0.37 and grow by as much with each mote, so none has the 0 of a lamp.
    add(mote.place, mote.size, way += 0.37f, {mote.color.r, mote.color.g, mote.color.b, mote.glows ? 1.0f : 0.0f});
  }
  return record;
}

MeshRecord SkyBox() {
  // A cube of size 2 with its bottom at -1 has its middle at the origin, so scaled by 300 it
  // reaches 300 to each side.
  const Solid box = BoxSolid(Vector3(2), {0, -1, 0});
  MeshRecord record;
  record.positions = box.points;
  for (const Solid::Face& face : box.faces) record.indices.insert(record.indices.end(), face.begin(), face.end());
  return record;
}

Vector4 Numbers(const Color& color, float alpha) {
  return {color.r, color.g, color.b, alpha};
}

// Keeps references to name, stage and conversion, so it must not outlive them; AddAssets uses it
// up within one statement.
class SceneWriter {
 public:
  SceneWriter(const std::string& name, const Stage& stage, int skySize, Conversion& conversion)
      : name_(name), stage_(stage), skySize_(skySize), conversion_(conversion) {}

  void Write() {
    for (const Hours& hours : stage_.hours) AddMaterials(hours);
    // Commas depend on the order: the parts before the sky may be missing and bring one after
    // them, the sky is always there and brings none, and points bring one before them. Another
    // part that may be missing belongs before the sky, with its comma at the end.
    std::string children;
    if (!stage_.water.vertices.empty()) children += WaterJson() + ",";
    if (!stage_.mesh.vertices.empty()) children += Drawn("Ground", stage_.mesh.ToRecord()) + ",";
    if (stage_.mesh.HasHalos()) children += Drawn("Halos", HalosOf(stage_.mesh)) + ",";
    for (const auto& [season, things] : stage_.seasons) children += SeasonJson(SeasonName(season), things) + ",";
    // So large that it is never taken for hidden.
    children += Drawn("Sky", SkyBox(), R"("scale":[300,300,300],)");
    for (size_t i = 0; i < stage_.points.size(); i++) children += "," + PointJson(i);
    conversion_.Add(AssetType::Scene, name_,
                    R"({"name":")" + name_ + R"(","children":[{"name":"Stage","layer":)" + std::to_string(stageLayer) +
                        R"(,"components":[)" + SettingsJson() + R"(],"children":[)" + children + "]}]}");
  }

 private:
  std::string SettingsJson() const {
    const Hours& hours = stage_.hours[0];
    GroundSettings settings;
    // People and shadows get the angles from which TowardsSun is reckoned too, so they agree with
    // the light on the ground.
    settings.charaLight.angles = settings.shadowLight.angles = stage_.lightAngles;
    settings.charaAmbient = hours.people;
    return ComponentJson("StageGroundSettings", settings) + "," +
           ComponentJson("StageShaderSettings", ShaderFields{FogOf(hours)}) +
           (stage_.hours.size() > 1 ? "," + ComponentJson("RoomStageTimeZone", TimesOfDay()) : "") +
           (stage_.points.empty() ? "" : "," + ComponentJson("RoomStageManager", Places()));
  }

  static Kavik::ShaderSettings::Fog FogOf(const Hours& hours) {
    Kavik::ShaderSettings::Fog fog;
    fog.fogColor = fog.stageFogColor = hours.fog;
    fog.zEnable = true;
    fog.zStart = hours.fogRange.x;
    fog.zEnd = hours.fogRange.y;
    return fog;
  }

  RoomFields TimesOfDay() const {
    RoomFields room;
    for (const Hours& hours : stage_.hours) {
      room.settings.datas.push_back({hours.fog, hours.people, {hours.from, hours.to}, FogOf(hours)});
    }
    for (const std::string part : {"Ground", "Halos", "Water", "Sky"}) {
      // The same conditions as in AddMaterials: a part listed here without its materials would
      // give names that lead nowhere.
      const bool isThere = part == "Halos" ? stage_.mesh.HasHalos() : part != "Water" || !stage_.water.vertices.empty();
      if (!isThere) continue;
      RoomFields::Materials& materials = room.settings.materialReplacements2.emplace_back();
      for (const Hours& hours : stage_.hours) materials.timezoneMaterials.push_back(part + "_" + hours.name);
    }
    return room;
  }

  PlaceFields Places() const {
    PlaceFields::Section section;
    for (const StagePoint& point : stage_.points) {
      // The size before adding is the index of this point, so the first gets "Stage/Point0", as
      // PointJson names it.
      section.charaPoints.push_back({"Stage/" + PointName(section.charaPoints.size())});
      section.cameraPoints.push_back(
          {point.cameraDistance, point.cameraHeight, point.cameraShift.x, point.cameraShift.y, point.cameraTurn});
    }
    PlaceFields places{{{section}, {}}};
    for (const auto& [season, things] : stage_.seasons) {
      places.settings.season.activeObjects.push_back({season, "Stage/" + SeasonName(season)});
    }
    return places;
  }
  static std::string PointName(size_t index) { return "Point" + std::to_string(index); }
  static std::string SeasonName(int season) { return "Season" + std::to_string(season); }

  // Of the first hours; a room puts those of others in their place.
  std::string Drawn(const std::string& part, const MeshRecord& mesh, const std::string& placing = "",
                    const std::string& owner = "") {
    // The owner goes only into the name of the mesh: a season's ground is the mesh
    // "Season3Ground", while its node is "Ground" and its material that of the room. Without it,
    // the meshes of seasons and room would share one name.
    conversion_.Add(AssetType::Mesh, owner + part, engine::ToMessagePack(mesh));
    // `placing` goes in as it is, so it has to be empty or end with a comma.
    return R"({"name":")" + part + R"(",)" + placing + R"("components":[)" +
           ComponentJson("MeshRenderer", RendererFields{owner + part, {part + "_" + stage_.hours[0].name}}) + "]}";
  }

  // Hidden until the room finds that it is the season.
  std::string SeasonJson(const std::string& name, const StageMesh& things) {
    std::string children;
    if (!things.vertices.empty()) children = Drawn("Ground", things.ToRecord(), "", name);
    if (things.HasHalos()) children += (children.empty() ? "" : ",") + Drawn("Halos", HalosOf(things), "", name);
    return R"({"name":")" + name + R"(","active":false,"children":[)" + children + "]}";
  }

  // Where somebody stands, and as its child the camera's place.
  std::string PointJson(size_t index) const {
    const StagePoint& point = stage_.points[index];
    // Reckoned from the person, whose yaw the parent node already holds. With distance 3, height
    // 1.4 and turn 0 the camera is 3 ahead and 1.4 up; the 180 added to its turn makes it look
    // back.
    const Vector3 camera = engine::FromEuler({0, point.cameraTurn, 0}) * engine::Forward * point.cameraDistance;
    return R"({"name":")" + PointName(index) + R"(","position":)" + engine::ToJson(point.place) + R"(,"rotation":)" +
           engine::ToJson(Vector3(0, point.yaw, 0)) + R"(,"children":[{"name":"Camera","position":)" +
           engine::ToJson(camera + engine::Up * point.cameraHeight) + R"(,"rotation":)" +
           engine::ToJson(Vector3(0, point.cameraTurn + 180, 0)) + "}]}";
  }

  // Mirrors don't show what lies on their own layer.
  std::string WaterJson() {
    conversion_.Add(AssetType::Mesh, "Water", engine::ToMessagePack(stage_.water.ToRecord()));
    return R"({"name":"Water","layer":)" + std::to_string(mirrorLayer) + R"(,"position":)" +
           engine::ToJson(Vector3(0, Ground::waterHeight, 0)) + R"(,"components":[)" +
           ComponentJson("MeshRenderer", RendererFields{"Water", {"Water_" + stage_.hours[0].name}}) +
           R"(,{"class":"SinglePlanarReflection"}]})";
  }

  // Names of assets end with that of the hours, so two hours with one name would meet under the
  // same names.
  void AddMaterials(const Hours& hours) {
    const Vector4 sun(stage_.TowardsSun(), 0), lamps = Numbers(hours.lamps, hours.LampShine());
    AddMaterial("Ground", hours,
                {{"_SunDirection", sun},
                 {"_SunColor", Numbers(hours.sun, 1)},
                 {"_SkyColor", Numbers(hours.sky, 1)},
                 {"_EarthColor", Numbers(hours.earth, 1)},
                 {"_LampColor", lamps}});
    if (stage_.mesh.HasHalos()) AddMaterial("Halos", hours, {{"_LampColor", lamps}});
    if (!stage_.water.vertices.empty()) {
      AddMaterial("Water", hours,
                  {{"_SunDirection", sun}, {"_SunColor", Numbers(hours.sun, 1)}, {"_SkyColor", Numbers(hours.sky, 1)}});
    }
    const std::string picture = "sky_" + hours.name;
    // Takes the direction of the sun that the materials get too, so sky and ground agree. The
    // material finds the picture by its name.
    conversion_.Add(AssetType::Texture, picture, WriteJpeg(PaintSky(hours, stage_.TowardsSun(), skySize_)));
    AddMaterial("Sky", hours, {}, {{"_MainTex", picture}});
  }

  void AddMaterial(const std::string& part, const Hours& hours, std::vector<MaterialRecord::Value> values,
                   std::vector<MaterialRecord::Picture> textures = {}) {
    MaterialRecord material;
    // The part names the shader as well, so another part needs a shader of that name.
    material.shader = "Quorin/Stage/" + part;
    material.values = std::move(values);
    material.textures = std::move(textures);
    conversion_.Add(AssetType::Material, part + "_" + hours.name, engine::ToJson(material));
  }

  const std::string& name_;
  const Stage& stage_;
  const int skySize_;
  Conversion& conversion_;
};

} // namespace

// The stage is not changed here, so Light() has to have been called before if its meshes are to be
// lit.
void AddAssets(const std::string& name, const Stage& stage, int skySize, Conversion& conversion) {
  SceneWriter(name, stage, skySize, conversion).Write();
}

// The materials are those of a stage added elsewhere, at its hours called morning, so that stage
// needs such hours, and materials for halos if the thing has any. The meshes have fixed names, so
// two things in one conversion would share them.
void AddThing(const std::string& name, const StageMesh& mesh, const std::string& stage, Conversion& conversion) {
  const auto drawn = [&](const std::string& part, const MeshRecord& record) {
    conversion.Add(AssetType::Mesh, part, engine::ToMessagePack(record));
    return R"({"name":")" + part + R"(","components":[)" +
           ComponentJson("MeshRenderer", RendererFields{part, {"xor/one/stage/" + stage + "#" + part + "_morning"}}) +
           "]}";
  };
  std::string children = drawn("Ground", mesh.ToRecord());
  if (mesh.HasHalos()) children += "," + drawn("Halos", HalosOf(mesh));
  conversion.Add(AssetType::Template, name, R"({"name":")" + name + R"(","children":[)" + children + "]}");
}

void AddShadowSquare(const std::string& name, const std::string& shader, float size, Conversion& conversion) {
  constexpr float lift = 0.03f; // above paving
  MeshRecord mesh;
  for (const Vector2& corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    // Corners run from 0 to 1 for the uv and are shifted by half for the place, so size 4 reaches
    // from -2 to 2 around the origin.
    mesh.positions.emplace_back((corner.x - 0.5f) * size, lift, (corner.y - 0.5f) * size);
    mesh.normals.push_back(engine::Up);
    mesh.uv0.push_back(corner);
  }
  mesh.indices = {0, 1, 2, 0, 2, 3};
  // Mesh and material have fixed names, so a second square in the same conversion would bring the
  // same names again.
  conversion.Add(AssetType::Mesh, "square", engine::ToMessagePack(mesh));
  MaterialRecord material;
  material.shader = "Quorin/Stage/" + shader;
  conversion.Add(AssetType::Material, "shadow", engine::ToJson(material));
  conversion.Add(AssetType::Template, name,
                 R"({"name":")" + name + R"(","components":[)" +
                     ComponentJson("MeshRenderer", RendererFields{"square", {"shadow"}}) + "]}");
}

} // namespace stages
