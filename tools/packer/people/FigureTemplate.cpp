/*
 * Turns parts into mesh records and writes the object tree that uses them as JSON. The caller
 * first makes a FigureMesh from each part and the rig, then hands all of them to MakeTemplate.
 * There a TemplateWriter appends to a single string: the model's components, the bones as nested
 * children, and one child with a renderer for each mesh. The two halves meet in FigureMesh::bones,
 * whose order the bone indices, the bind poses and the renderer's bone paths share.
 */
#include "FigureTemplate.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "Coarser.h"
#include "engine/describe/Json.h"
#include "engine/math/Rotations.h"
#include "engine/motion/BodyBones.h"
#include "stage/model/CharaModelTypes.h"
#include "stage/rig/SwingerData.h"

using engine::Vector3;

namespace figures {
namespace {

// A reference in JSON: a path or nothing.
using Reference = std::optional<std::string>;

struct RendererFields {
  std::string mesh;
  Reference meshFromAfar;
  std::vector<std::string> materials;
  std::vector<std::string> bones;
  DESCRIBE(RendererFields, mesh, meshFromAfar, materials, bones)
};

// In transforms and renderers the position carries the meaning, by the enum, so what is missing is
// kept as an empty reference. The other two lists hold only what is there.
struct ModelFields {
  std::vector<Reference> transforms;
  std::vector<Reference> renderers;
  std::vector<std::string> wepRenderers;
  std::vector<std::string> allRenderers;
  DESCRIBE(ModelFields, transforms, renderers, wepRenderers, allRenderers)
};

struct ArmFields {
  std::string arm, forearm, hand;
  DESCRIBE(ArmFields, arm, forearm, hand)
};
struct BodyFields {
  std::string spine, head, leftEye, rightEye;
  ArmFields leftArm, rightArm;
  DESCRIBE(BodyFields, spine, head, leftEye, rightEye, leftArm, rightArm)
};
struct AnimatorFields {
  BodyFields body;
  DESCRIBE(AnimatorFields, body)
};

// Mirrors the nesting of the JSON. Bones and colliders are given by their paths in the tree.
struct SwingerFields {
  struct Bone {
    std::string target;
    DESCRIBE(Bone, target)
  };
  struct Chain {
    std::vector<Bone> bones;
    std::vector<std::string> colliders;
    DESCRIBE(Chain, bones, colliders)
  };
  struct Data {
    Kavik::SwingerData::Parameter parameter;
    std::vector<Chain> rootDatas;
    DESCRIBE(Data, parameter, rootDatas)
  };
  Data data;
  DESCRIBE(SwingerFields, data)
};

// What hair and ribbons stay outside of: capsules that stand upright around bones, in metres.
struct Obstacle {
  std::string_view bone;
  float radius, height;
  Vector3 localPosition; // in the bone
};
// Used twice: AddObstacle puts the capsules on these bones, and SwingerOf lists the same bones as
// colliders.
constexpr Obstacle obstacles[] = {
    {"Head", 0.16f, 0.34f, {-0.20f, 0, 0}}, {"Spine02", 0.075f, 0.2f, {0, 0, 0}}, {"Spine", 0.09f, 0.3f, {0, 0, 0}}};
struct CapsuleFields {
  Vector3 localPosition, localAngles;
  float radius, height;
  DESCRIBE(CapsuleFields, localPosition, localAngles, radius, height)
};

// By CharaModelRendererType; what is empty no figure has.
constexpr std::string_view rendererNames[] = {"body",     "hair", "face_skin", "face_eye", "face_mouth",
                                              "face_tex", "eye",  "",          "",         "wep01"};

// For one template only: Write moves the text out at the end. The character, rig and meshes are
// held by reference and must outlive it.
class TemplateWriter {
 public:
  TemplateWriter(const Character& character, const Rig& rig, const FigureMeshes& meshes)
      : character_(character), rig_(rig), meshes_(meshes) {}

  std::string Write(const std::string& model) {
    Open(model);
    Begin("components");
    Add("CharaModel", ModelOf());
    Add("Animator", AnimatorFields{BodyOf()});
    if (!rig_.chains.empty()) Add("Swinger", SwingerOf());
    End();
    Begin("children");
    for (size_t i = 0; i < rig_.bones.size(); i++) {
      // Only bones without a parent start here; AddBone brings in everything below them.
      if (rig_.bones[i].parent < 0) AddBone(int(i));
    }
    for (const auto& [name, mesh] : meshes_) AddRenderer(name, mesh);
    End();
    json_ += '}';
    return std::move(json_);
  }

 private:
  void Open(std::string_view name) {
    Separate();
    json_ += "{\"name\":";
    engine::AppendJsonText(json_, name);
  }
  // The comma needs no check, because Open has already written the name as the first member of the
  // object.
  void Begin(std::string_view list) { ((json_ += ",\"") += list) += "\":["; }
  void End() { json_ += ']'; }
  void Separate() {
    // A closing brace at the end means that a sibling was just finished. After an opening bracket,
    // or at the very start, there is nothing to separate.
    if (json_.ends_with('}')) json_ += ',';
  }
  void Set(std::string_view name, const Vector3& value) {
    (((json_ += ",\"") += name) += "\":") += engine::ToJson(value);
  }
  template <class Fields>
  void Add(std::string_view component, const Fields& fields) {
    Separate();
    ((json_ += "{\"class\":\"") += component) += "\",\"fields\":" + engine::ToJson(fields) + "}";
  }

  // Writes a bone with all its descendants inside. Children are found by going through the whole
  // rig, so they needn't stand next to their parent, and siblings keep the rig's order.
  void AddBone(int bone) {
    Open(rig_.bones[size_t(bone)].name);
    Set("position", rig_.PlaceInParent(bone));
    // All axes of the rig lie along those of the world: whole degrees have no rounding left in them.
    Set("rotation", round(engine::ToEuler(rig_.AxesInParent(bone))));
    if (const float scale = ScaleOf(rig_.bones[size_t(bone)].name); scale != 1) Set("scale", Vector3(scale));
    AddObstacle(rig_.bones[size_t(bone)].name);
    Begin("children");
    for (size_t i = 0; i < rig_.bones.size(); i++) {
      if (rig_.bones[i].parent == bone) AddBone(int(i));
    }
    End();
    json_ += '}';
  }

  void AddObstacle(std::string_view bone) {
    const auto own = std::ranges::find(obstacles, bone, &Obstacle::bone);
    // Without chains there is no Swinger to refer to the capsules, so none are written.
    if (own == std::end(obstacles) || rig_.chains.empty()) return;
    Begin("components");
    const Vector3 upright(0, 90, 0); // these bones' own x goes up or down
    Add("SwingerCollisionCapsule", CapsuleFields{own->localPosition, upright, own->radius, own->height});
    End();
  }

  // Tall people have longer bodies, not bigger heads.
  float ScaleOf(std::string_view bone) const {
    constexpr float usualHeight = 1.6f, usualHead = 1.16f;
    // At a height of 1.76, Root gets 1.1 and Head 1.16 / 1.1, about 1.055. Under a scaled Root
    // that multiplies back to 1.16, whatever the height.
    const float size = character_.height / usualHeight;
    return bone == "Root" ? size : bone == "Head" ? usualHead / size : 1;
  }

  void AddRenderer(const std::string& name, const FigureMesh& mesh) {
    Open(name);
    Begin("components");
    RendererFields fields{MeshName(name), {}, {name}, {}};
    if (!mesh.fromAfar.indices.empty()) fields.meshFromAfar = MeshName(name) + "_afar";
    // Keeps the order of mesh.bones, since the bone indices of the vertices count within this
    // list.
    for (const int bone : mesh.bones) fields.bones.push_back(rig_.PathOf(bone));
    Add("SkinnedMeshRenderer", fields);
    End();
    json_ += '}';
  }

  SwingerFields SwingerOf() const {
    SwingerFields fields;
    fields.data.parameter = {.stiffness = 60, .drag = 0.35f, .gravity = -3, .radius = 0.02f};
    for (const BoneChain& chain : rig_.chains) {
      SwingerFields::Chain& own = fields.data.rootDatas.emplace_back();
      for (const int bone : chain.bones) own.bones.push_back({rig_.PathOf(bone)});
      // Each chain is kept out of all the capsules, not just the nearest.
      for (const Obstacle& obstacle : obstacles) own.colliders.push_back(PathOf(obstacle.bone));
    }
    return fields;
  }

  std::string PathOf(std::string_view bone) const { return rig_.PathOf(rig_.Find(bone)); }

  ModelFields ModelOf() const {
    ModelFields fields;
    for (int i = 0; i < int(CharaModelTransformType::sizeOf); i++) {
      std::string bone(engine::EnumName(CharaModelTransformType(i)));
      // The rig's eye bones have this ending: "L_Eye" is looked up as "L_Eye_m", the bone that
      // BodyOf names too.
      if (bone.ends_with("_Eye")) bone += "_m";
      fields.transforms.push_back(rig_.Has(bone) ? Reference(PathOf(bone)) : std::nullopt);
    }
    for (const std::string_view name : rendererNames) {
      const bool isThere = meshes_.contains(std::string(name));
      fields.renderers.push_back(isThere ? Reference(name) : std::nullopt);
      if (isThere) fields.allRenderers.emplace_back(name);
      // A weapon is listed twice, here and among all renderers.
      if (isThere && name.starts_with("wep")) fields.wepRenderers.emplace_back(name);
    }
    return fields;
  }

  // The rig must have all these bones: unlike ModelOf, this doesn't ask Has first.
  BodyFields BodyOf() const {
    const auto armOf = [this](const std::string& side) {
      return ArmFields{PathOf(side + "_Arm"), PathOf(side + "_ForeArm"), PathOf(side + "_Hand")};
    };
    return {PathOf("Spine"), PathOf("Head"), PathOf("L_Eye_m"), PathOf("R_Eye_m"), armOf("L"), armOf("R")};
  }

  const Character& character_;
  const Rig& rig_;
  const FigureMeshes& meshes_;
  std::string json_;
};

// Those triangles of a mesh, and only the corners that they need.
MeshRecord Only(const MeshRecord& mesh, const std::vector<uint32_t>& indices) {
  constexpr uint32_t unused = UINT32_MAX;
  // `places` leads from an old corner to its new number, `kept` from the new number back. Indices
  // 7, 2, 7, 9 become 0, 1, 0, 2, with 7, 2, 9 kept.
  std::vector<uint32_t> places(mesh.positions.size(), unused), kept;
  MeshRecord own;
  for (const uint32_t index : indices) {
    if (places[index] == unused) {
      places[index] = uint32_t(kept.size());
      kept.push_back(index);
    }
    own.indices.push_back(places[index]);
  }
  // `each` is how many entries a corner has in that list: four for colours and bone indices, which
  // lie flat, one for the others. A list that is empty stays so.
  const auto take = [&kept](const auto& from, auto& to, size_t each) {
    if (from.empty()) return;
    for (const uint32_t corner : kept) to.insert(to.end(), &from[corner * each], &from[corner * each] + each);
  };
  take(mesh.positions, own.positions, 1);
  take(mesh.normals, own.normals, 1);
  take(mesh.colors, own.colors, 4);
  take(mesh.uv0, own.uv0, 1);
  take(mesh.uv1, own.uv1, 1);
  take(mesh.boneIndices, own.boneIndices, 4);
  take(mesh.boneWeights, own.boneWeights, 1);
  // Copied whole, because the bone indices keep their numbers. Blend shapes are not carried over,
  // so this doesn't suit meshes that have them.
  own.bindPoses = mesh.bindPoses;
  return own;
}

} // namespace

FigureMesh::FigureMesh(const Part& part, const Rig& rig, float afar) {
  // Bones are numbered as they first appear: a vertex on bones 12 and 5 makes them 0 and 1, and a
  // later one on 5 gets 1 again.
  std::map<uint16_t, uint16_t> places; // of the rig's bones among those of the mesh
  for (const engine::SkinnedVertex& vertex : part.vertices) {
    mesh.positions.push_back(vertex.position);
    mesh.normals.push_back(vertex.normal);
    const engine::Color32& colour = vertex.color;
    mesh.colors.insert(mesh.colors.end(), {colour.r, colour.g, colour.b, colour.a});
    mesh.uv0.push_back(vertex.uv0);
    mesh.uv1.push_back(vertex.uv1);
    mesh.boneWeights.push_back(vertex.boneWeights);
    for (int i = 0; i < 4; i++) {
      // An influence without weight must not bring its bone into the mesh. It gets index 0, and
      // the iterator paired with it is never followed.
      const bool isUsed = vertex.boneWeights[i] > 0;
      const auto [place, isNew] =
          isUsed ? places.try_emplace(vertex.boneIndices[i], uint16_t(bones.size())) : std::pair(places.begin(), false);
      if (isNew) bones.push_back(vertex.boneIndices[i]);
      mesh.boneIndices.push_back(isUsed ? place->second : 0);
    }
  }
  const auto isEmpty = [](const auto& list) {
    return std::ranges::all_of(list, [](const engine::Vector2& uv) { return uv == engine::Vector2(0); });
  };
  // Texture coordinates that are zero everywhere are dropped, and Only then leaves them out too.
  if (isEmpty(mesh.uv0)) mesh.uv0.clear();
  if (isEmpty(mesh.uv1)) mesh.uv1.clear();
  mesh.indices = part.indices;
  for (const int bone : bones) {
    const Bone& own = rig.bones[size_t(bone)];
    // The inverse of the bone's place at rest takes a vertex from the model into the bone, so that
    // a figure at rest keeps its shape. Each bone adds four entries, one for each column.
    const engine::Matrix4 bind = inverse(translate(engine::Matrix4(1), own.place) * mat4_cast(own.axes));
    for (int column = 0; column < 4; column++) mesh.bindPoses.push_back(bind[column]);
  }
  for (const engine::BlendShape& shape : part.shapes) {
    MeshRecord::Shape& own = mesh.shapes.emplace_back();
    own.name = shape.name;
    for (const engine::BlendShape::Change& change : shape.changes) {
      own.vertices.push_back(change.vertex);
      own.positions.push_back(change.position);
    }
  }
  // Blend shapes name vertices by number, which Only would change, so such a part keeps all its
  // triangles and gets no simpler mesh.
  if (!part.shapes.empty()) return;
  constexpr float nearby = 0.0004f; // nobody sees that
  // Has to come before the next line: both index lists count the corners of the part, and `mesh`
  // has those only until it is replaced.
  if (afar > 0) fromAfar = Only(mesh, WithFewerTriangles(part, afar));
  mesh = Only(mesh, WithFewerTriangles(part, nearby));
}

std::string MeshName(const std::string& renderer) {
  return "mesh_" + renderer;
}

std::string MakeTemplate(const std::string& model, const Character& character, const Rig& rig,
                         const FigureMeshes& meshes) {
  return TemplateWriter(character, rig, meshes).Write(model);
}

} // namespace figures
