/*
 * Checks how settings place an effect on a model and hide parts of its face. Setup() asks the
 * listener for the bone of a target and for the build with its mirroring, and turns them into
 * parent, position and scale. Wearer answers from plain fields, which a test can change between
 * calls of Setup() on the same effect.
 */
#include "stage/effect/EffectSettings.h"
#include "stage/model/CharaModel.h"
#include "tests/stage/effect/EffectStage.h"

using engine::SceneObject;
using engine::Vector3;
using Part = CharaModel::RendererType;
using Mode = EffectSettingsData::ProcessMode;
using Target = EffectSettingsData::Target;

namespace {

// A model whose bones are just places.
class Wearer : public engine::Tracked, public EffectSettingsData::IListener {
 public:
  // Bones are children named like the enumerators, so a target without such a child has no bone.
  SceneObject* GetEffectTarget(Target target) override {
    return target == Target::Root ? &root : root.FindChild(DescribeEnumeration(&target).NameOf(int(target)));
  }
  engine::Ref<EffectCtrl> CreateEffect(const std::string&) override { return nullptr; }
  void GetAttachInfo(std::string& key, bool& is_mirror) override {
    key = build;
    is_mirror = isMirrored;
  }

  // Creating the root needs a world, which the fixture's base class has built before this member.
  SceneObject& root = SceneObject::Create("model");
  std::string build = "tall";
  bool isMirrored = false;
};

class EffectSettingsTest : public EffectStage {
 protected:
  EffectSettingsTest() {
    for (const char* name : {"Head", "L_Hand", "R_Hand"}) SceneObject::Create(name, &wearer.root);
    wearer.root.FindChild("Head")->SetLocalPosition({0, 2, 0});
    Add("ef_glow", 9);
    effect = manager.Create("ef_glow");
    // One entry may serve several builds, here tall and wide. A scale of zeros leaves the effect
    // at 1, and a build that isn't listed takes the first entry.
    settings.attachDatas = {{"small", {1, 0, 1}, {0, 0, 0}, {2, 2, 2}}, {"tall,wide", {3, 0, 4}, {0, 0, 5}, {0, 0, 0}}};
  }

  Wearer wearer;
  engine::Ref<EffectCtrl> effect;
  EffectSettingsData settings;
};

} // namespace

TEST_F(EffectSettingsTest, SitsOnItsBoneAsTheBuildWants) {
  struct Case {
    const char* build;
    bool isMirrored;
    Target target;
    const char* bone;
    Vector3 position, scale;
  };
  // Mirroring swaps the hands and turns z from 4 to -4. The head has no other side, so just its
  // offset is mirrored.
  const Case cases[] = {{"tall", false, Target::L_Hand, "L_Hand", {3, 0, 4}, {1, 1, 1}},
                        {"tall", true, Target::L_Hand, "R_Hand", {3, 0, -4}, {1, 1, 1}},
                        {"tall", true, Target::Head, "Head", {3, 0, -4}, {1, 1, 1}},
                        {"unknown", false, Target::Head, "Head", {1, 0, 1}, {2, 2, 2}}};
  for (const Case& one : cases) {
    wearer.build = one.build;
    wearer.isMirrored = one.isMirrored;
    settings.target = one.target;
    // Lets the effect run a little, so that a progress of 0 below shows that Setup() started it
    // anew.
    Pass(0.1);
    settings.Setup(*effect, &wearer);
    const SceneObject& object = effect->Object();
    EXPECT_EQ(object.Parent()->Name(), one.bone);
    EXPECT_EQ(object.LocalPosition(), one.position) << one.build;
    EXPECT_EQ(object.LocalScale(), one.scale);
    EXPECT_EQ(effect->progressTime(), 0);
  }
}

TEST_F(EffectSettingsTest, MayOnlyBeginAtItsBone) {
  settings.noAttach = true;
  settings.Setup(*effect, &wearer);
  EXPECT_EQ(effect->Object().Parent(), &wearer.root);
  // This is the place of the head alone, without the build's offset of {3, 0, 4}.
  EXPECT_EQ(effect->Object().Position(), Vector3(0, 2, 0));
  settings.target = Target::R_Weapon; // it has none
  settings.noAttach = false;
  Pass(0.1);
  settings.Setup(*effect, &wearer);
  // Without a bone Setup() doesn't start the effect again.
  EXPECT_GT(effect->progressTime(), 0);
}

TEST_F(EffectSettingsTest, HidesPartsOfTheFaceMeanwhile) {
  auto& model = wearer.root.Add<CharaModel>();
  model.renderers.resize(size_t(Part::sizeOf));
  // The other slots stay empty, and Apply() has to get by without them.
  for (const Part part : {Part::Eye, Part::Face}) {
    model.renderers[size_t(part)] = &SceneObject::Create("part", &wearer.root).Add<engine::MeshRenderer>();
  }
  settings.processMode = Mode::HideFace | Mode::HideFaceMouth;
  const auto isSeen = [&](Part part) { return model.renderers[size_t(part)]->Object().IsActive(); };
  settings.Apply(model, true);
  EXPECT_FALSE(isSeen(Part::Face));
  EXPECT_TRUE(isSeen(Part::Eye));
  settings.Apply(model, false);
  EXPECT_TRUE(isSeen(Part::Face));
}
