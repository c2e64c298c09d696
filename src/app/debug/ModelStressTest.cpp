/*
 * Loads a stage with characters and keeps them in chrs, which works as a stack: Inc adds at the
 * end, Dec takes the last one away, and both then have UpdateNum show the count. The first
 * characters get fixed seats on a board, later ones random places. DeepClone is independent of
 * this: it copies an object together with its materials, meshes and animation clips, and a
 * ClonedAssets component on the copy owns them.
 */
#include "app/debug/ModelStressTest.h"

#include <map>
#include <memory>
#include <string>

#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "engine/base/Log.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/math/Rotations.h"
#include "engine/motion/Animator.h"
#include "ui/text/TextEx.h"

using engine::SceneObject;
using engine::Vector3;

// Where they stand

namespace {

struct Seat {
  const char* place; // a field of a board: letters go along x, digits against z
  int32_t modelId;
};
constexpr Seat seats[] = {{"C8", 199000000}, {"D8", 199000001}, {"E8", 199000006}, {"F8", 199000007}, {"A3", 199000002},
                          {"H6", 199000003}, {"D4", 199000012}, {"A4", 199000004}, {"H5", 199000005}, {"A5", 199000008},
                          {"H4", 199000009}, {"A6", 199000010}, {"H3", 199000011}};

// C8 gives x = 1 * 1.2 - 4.8 = -3.6 and z = 4.8 - 7 * 1.2 = -3.6, relative to the root. The place
// needs a capital letter and a digit, as nothing checks it.
Vector3 PositionOf(const Seat& seat) {
  constexpr float side = 1.2f, edge = 4.8f;
  return {float(seat.place[0] - 'B') * side - edge, 0, edge - float(seat.place[1] - '1') * side};
}

// They look to the middle.
float FacingOf(const Seat& seat) {
  // The letters are tested before the digit, so on the A and H sides the digit doesn't matter. C8
  // gets 0 and D4 gets 180.
  if (seat.place[0] == 'A') return 90;
  if (seat.place[0] == 'H') return 270;
  return seat.place[1] == '8' ? 0 : 180;
}

void Place(SceneObject& character, const Vector3& position, float facing) {
  character.SetLocalPosition(position);
  character.SetLocalRotation(engine::FromEuler({0, facing, 0}));
}

} // namespace

void ModelStressTest::Inc(const SceneObject* sender) {
  if (!sender) return;
  if (!root) {
    root = &SceneObject::Create("ChrRoot");
    root->SetLocalPosition({2.04f, 0.72f, -1.07f});
  }
  // Characters destroyed elsewhere leave empty references behind. They go first, so that neither
  // the seat nor the number shown counts them.
  std::erase_if(chrs, [](const auto& character) { return !character; });

  const size_t count = chrs.size();
  // The 13 models repeat: with 13 characters present the next has index 13 % 13 = 0 and is the
  // model of C8 again. Its seat is not used a second time; it gets a random place below.
  const Seat& seat = seats[count % std::size(seats)];
  const int32_t id = seat.modelId;
  InGameCharacterObject& character =
      InGameCharacterLoader::CreateInGameCharacter(std::to_string(id), id, id, id, id, "", false, root.Get());
  engine::LogInfo("stress test", "created." + std::to_string(id));
  if (count < std::size(seats)) {
    Place(character.Object(), PositionOf(seat), FacingOf(seat));
  } else {
    constexpr float far = 2.5f;
    engine::Random& random = engine::Random::instance();
    const float x = random.Float(-far, far), z = random.Float(-far, far);
    Place(character.Object(), {x, 0, z}, random.Float(0, 360));
  }
  chrs.push_back(&character);
  UpdateNum();
}

void ModelStressTest::Dec() {
  if (chrs.empty()) return;
  // The last character may already have been destroyed elsewhere. Its entry is removed all the
  // same.
  if (chrs.back()) engine::Destroy(&chrs.back()->Object());
  chrs.pop_back();
  UpdateNum();
}

void ModelStressTest::UpdateNum() {
  // Without that object, or without a TextEx on it, the number is simply not shown.
  const SceneObject* shown = Object().FindDeep("ex_ModelNum");
  if (auto* text = shown ? shown->Get<TextEx>() : nullptr) text->SetText(std::to_string(chrs.size()));
}

// Copies

namespace {

// Owns what a deep copy doesn't share. Of several uses of an asset all get the same copy.
class ClonedAssets : public engine::Component {
 public:
  // Returns the one copy that belongs to this original and makes it at the first request. Null
  // stays null. The pointer remains owned by this component.
  template <class T>
  T* Copy(T* original, const char* kind) {
    if (!original) return nullptr;
    // The lookup already inserts an empty entry, so the size used in the name below counts the new
    // copy: the first one ends in \":1\".
    std::unique_ptr<engine::Asset>& copy = copies_[original];
    if (!copy) {
      copy = CopyOf(*original);
      copy->SetName(original->Name() + ":" + std::to_string(copies_.size()));
      engine::LogInfo("stress test", std::string("Clone ") + kind + ": " + copy->Name());
    }
    return static_cast<T*>(copy.get());
  }

 private:
  // Copies by the static type T, so the pointer given to Copy has to have the asset's real type.
  template <class T>
  static std::unique_ptr<T> CopyOf(const T& original) {
    return std::make_unique<T>(original);
  }
  // For a Mesh this overload wins over the template. It builds a new mesh piece by piece, so a
  // field added to Mesh has to be added here too. The vertices are read as SkinnedVertex.
  static std::unique_ptr<engine::Mesh> CopyOf(const engine::Mesh& original) {
    auto copy = std::make_unique<engine::Mesh>();
    copy->SetVertices(original.Vertices<engine::SkinnedVertex>());
    copy->SetIndices(original.Indices());
    copy->submeshes = original.submeshes;
    copy->bounds = original.bounds;
    copy->bindPoses = original.bindPoses;
    copy->blendShapes = original.blendShapes;
    return copy;
  }

  // The keys serve only for comparison and aren't owned.
  std::map<const engine::Asset*, std::unique_ptr<engine::Asset>> copies_;

  COMPONENT(ClonedAssets, Component)
};

} // namespace

SceneObject& ModelStressTest::DeepClone(const SceneObject& original) {
  SceneObject& copy = SceneObject::Clone(original);
  auto& assets = copy.Add<ClonedAssets>();
  for (auto* renderer : copy.GetAllBelow<engine::SkinnedMeshRenderer>(true)) {
    // Renderers of the copy that used the same material before still share one afterwards, but no
    // longer with the original.
    for (auto& material : renderer->materials) material = assets.Copy(material.Get(), "Material");
    renderer->mesh = assets.Copy(renderer->mesh.Get(), "Mesh");
  }
  // Only the first animator is looked at. If its controller isn't an OverrideController, the copy
  // is returned with the animation still shared.
  const auto animators = copy.GetAllBelow<engine::Animator>(true);
  auto* controller =
      animators.empty() ? nullptr : dynamic_cast<engine::OverrideController*>(animators[0]->Controller());
  if (!controller) return copy;
  // The controller is copied before its clips are exchanged; otherwise the new clips would end up
  // in the original's replacements as well.
  auto* own = assets.Copy(controller, "Controller");
  for (engine::ClipReplacement& replacement : own->replacements) {
    replacement.clip = assets.Copy(replacement.clip.Get(), "Clip");
  }
  animators[0]->SetController(own);
  return copy;
}
