/*
 * Checks what a model makes of its template and how it reacts to its setters. Most tests change
 * the template through Original or Template, call Make, and compare the copy with what they set; a
 * change reaches only the models made after it. Others let frames pass to see values move. The
 * last test needs no figure and looks up physiques by model number.
 */
#include "Figure.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/math/Rotations.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/effect/EffectSettings.h"
#include "stage/model/BlendShapeData.h"
#include "stage/model/CharaModelAdvLoad.h"
#include "stage/model/CharaModelLinkers.h"
#include "stage/model/MaterialSharers.h"
#include "stage/model/ModelParams.h"
#include "stage/rig/Swinger.h"

namespace {

using engine::Vector3;
using engine::Vector4;

class CharaModelTest : public Figure {};

TEST_F(CharaModelTest, HoldsItsWeapons) {
  Template(Bone::Wep01).SetLocalPosition({0, 0, 1});
  Original().offsets.R_Weapon_o_Pos = {0, 2, 0};

  const CharaModel& right = Make();
  EXPECT_EQ(right.GetTransform(Bone::Wep01)->Parent()->Name(), "R_Weapon_d");
  EXPECT_EQ(right.GetTransform(Bone::Wep02)->Parent()->Name(), "L_Weapon_d");
  EXPECT_EQ(right.GetTransform(Bone::Wep01)->LocalPosition(), Vector3(0, 0, 1)); // as the template has it
  EXPECT_EQ(right.GetTransform(Bone::R_Weapon_o)->LocalPosition(), Vector3(0, 2, 0));

  // The animator needs a parameter called "mirror" before the model can set it, so the template
  // gets a controller before the left-handed copy is made.
  engine::StateMachine controller;
  controller.parameters = {{"mirror", engine::ParameterKind::Bool}};
  controller.layers = {{.states = {{.name = "idl_01"}}}};
  figure->Get<engine::Animator>()->SetController(&controller);
  Original().leftHanded = true;
  const CharaModel& left = Make();
  // In a left-handed model the first weapon changes sides and is turned by 180 degrees about y.
  // The offset given for the right hand now applies to the left one.
  EXPECT_EQ(left.GetTransform(Bone::Wep01)->Parent()->Name(), "L_Weapon_d");
  EXPECT_EQ(left.GetTransform(Bone::Wep01)->LocalEulerAngles(), Vector3(0, 180, 0));
  EXPECT_EQ(left.GetTransform(Bone::L_Weapon_o)->LocalPosition(), Vector3(0, 2, 0));
  EXPECT_TRUE(left.animator->GetBool("mirror"));

  // leftHanded is still set, but noAttachWeapon goes before it: the weapon stays directly below
  // the model.
  Original().noAttachWeapon = true;
  EXPECT_EQ(Make().GetTransform(Bone::Wep01)->Parent()->Name(), "chr_001_001_01(Clone)");
}

TEST_F(CharaModelTest, ShowsOneFaceAtATime) {
  CharaModel& model = Make();
  EXPECT_TRUE(Shows(model, Part::FaceEye));
  EXPECT_FALSE(Shows(model, Part::FaceTex));

  // Everything is hidden at alpha 0, also the face that is chosen meanwhile. The choice must be
  // remembered, so that only the right parts return at 0.5.
  model.SetAlpha(0);
  model.SetTexFace(3);
  for (const auto& part : model.allRenderers) EXPECT_FALSE(part->IsEnabled());
  model.SetAlpha(0.5f);
  EXPECT_TRUE(Shows(model, Part::FaceTex));
  EXPECT_TRUE(Shows(model, Part::Hair));
  EXPECT_FALSE(Shows(model, Part::FaceEye));
  EXPECT_FALSE(Shows(model, Part::Eye));

  const int place = engine::PropertyId("_MainTex_ST");
  // The last two numbers are the offset in the texture. Faces 1 to 4 lie two in a row: 3 is the
  // third, so it is in column 0 of the second row, at (0, 0.5). From 10 on there are four in a
  // row: 13 is in the last column at 0.75, and 14 begins the second row.
  const std::pair<int, Vector4> faces[] = {{1, {1, 1, 0, 0}},        {3, {1, 1, 0, 0.5f}},   {4, {1, 1, 0.5f, 0.5f}},
                                           {10, {1, 1, 0, 0}},       {13, {1, 1, 0.75f, 0}}, {14, {1, 1, 0, 0.5f}},
                                           {17, {1, 1, 0.75f, 0.5f}}};
  for (const auto& [face, offset] : faces) {
    model.SetTexFace(face);
    EXPECT_EQ(Value(model, Part::FaceTex, place), offset) << face;
  }
  model.SetTexFace(0);
  EXPECT_TRUE(Shows(model, Part::FaceMouth));
  EXPECT_FALSE(Shows(model, Part::FaceTex));
}

TEST_F(CharaModelTest, ScalesWhatItsTemplateSays) {
  CharaModel &model = Make(), &other = Make();
  // Each rate applies to the template's width of 2, not to the last result: 0.5 gives 1, then 0.25
  // gives 0.5. Were they multiplied, the second would give 0.25.
  for (const float rate : {0.5f, 0.25f, 1.0f}) {
    model.SetOutlineWidthRate(rate);
    EXPECT_EQ(Value(model, Part::Body, outline).x, 2 * rate);
  }
  // The other model must have a material of its own to keep its width.
  EXPECT_EQ(Value(other, Part::Body, outline).x, 2);

  const int alpha = engine::PropertyId("_Alpha");
  model.SetAlpha(1.5f);
  // The model remembers the value as given, while its materials get no more than 1.
  EXPECT_EQ(model.alpha(), 1.5f);
  EXPECT_EQ(model.GetRenderer(Part::Hair)->properties.GetFloat(alpha), 1);
}

TEST_F(CharaModelTest, BringsWhatItsTemplateLinks) {
  const auto hat = engine::SceneObject::CreateTemplate("hat");
  hat->Add<engine::SkinnedMeshRenderer>().materials = {skin.get()};
  hat->Add<EffectCtrl>();
  auto& linker = figure->Add<CharaModelTemplateLinker>();
  linker.template_ = hat.get();
  linker.attachTarget = Bone::Head;
  CharaModel& model = Make();
  const engine::SceneObject* worn = model.GetTransform(Bone::Head)->FindChild("hat(Clone)");
  ASSERT_TRUE(worn);
  // The copy that is worn loses its effect component but keeps its renderer, which has to vanish
  // together with the model.
  EXPECT_EQ(worn->Get<EffectCtrl>(), nullptr);
  model.SetVisible(false);
  EXPECT_FALSE(worn->Get<engine::Renderer>()->IsEnabled());
}

TEST_F(CharaModelTest, ItsHairSwingsLessAndLess) {
  figure->Add<Kavik::Swinger>();
  CharaModel& model = Make();
  // With a time of 0 the rate is there at once, and 2 is cut to 1.
  model.SetSwingerBlend(2, 0);
  EXPECT_EQ(model.swinger->blendRate, 1);
  model.SetSwingerBlend(0.5f, 0.25f);
  Pass(0.1);
  // The time is that of the whole way from 0 to 1, so 0.25 seconds mean 4 per second. A tenth of a
  // second takes 0.4 off, from 1 to 0.6, and the next one stops at 0.5.
  EXPECT_NEAR(model.swinger->blendRate, 0.6f, 1e-4f);
  Pass(0.1);
  EXPECT_EQ(model.swinger->blendRate, 0.5f);
}

TEST_F(CharaModelTest, RenderersShareAMaterialThatChanges) {
  auto& sharer = engine::SceneObject::Create("sharer").Add<TweenMaterialFloatSharer>();
  // Two calls of Make, so the renderers belong to different models and had no material in common
  // by way of their model.
  engine::Renderer *body = Make().GetRenderer(Part::Body), *hair = Make().GetRenderer(Part::Hair);
  sharer.baseMaterial = skin.get();
  sharer.propertyName = "_OutlineScale";
  sharer.targetRenderers = {body, hair};
  sharer.curve = engine::Curve::Linear(0, 0, 1, 10);
  Pass(0.3);
  EXPECT_EQ(body->MaterialAt(), hair->MaterialAt());
  // The curve rises from 0 to 10 within a second, which makes 3 after 0.3. The template's material
  // keeps its 2, so what the renderers share is a copy.
  EXPECT_NEAR(hair->MaterialAt()->GetFloat(outline), 3, 1e-3f);
  EXPECT_EQ(skin->GetFloat(outline), 2);
}

TEST_F(CharaModelTest, TakesTheLightOfItsPlace) {
  const int matcap1 = engine::PropertyId("_Matcap1Tex"), matcap2 = engine::PropertyId("_Matcap2Tex");
  engine::Texture own(1, 1), evening(1, 1);
  skin->SetTexture(matcap1, &own);
  CharaModel& model = Make();
  const engine::Material& shown = *model.GetRenderer(Part::Body)->MaterialAt();

  CharaModel::ReplaceMatcapTexAll(&evening);
  EXPECT_EQ(shown.GetTexture(matcap1), &evening);
  EXPECT_EQ(shown.GetTexture(matcap2), nullptr); // there is nothing to take the place of
  // Null gives each material its own texture back. It also leaves no replacement behind for later
  // tests, as the function is static.
  CharaModel::ReplaceMatcapTexAll(nullptr);
  EXPECT_EQ(shown.GetTexture(matcap1), &own);
}

TEST_F(CharaModelTest, ItsHairShinesForTheViewerAlsoBesideMirrors) {
  Template(Bone::Head).SetLocalRotation(engine::FromEuler({90, 0, 0}));
  const CharaModel& model = Make();
  const auto shineFor = [&](engine::Camera& camera) {
    camera.layers = 1; // not one of pages
    // Stands for the moment before a camera draws, without drawing a picture.
    engine::Camera::onBeforeRender.Emit(camera);
    return Value(model, Part::Hair, engine::PropertyId("_MatcapHighlightOffsetU")).x;
  };
  auto& viewer = engine::SceneObject::Create("viewer").Add<engine::Camera>();
  auto& other = engine::SceneObject::Create("other").Add<engine::Camera>();
  other.Object().SetRotation(engine::AngleAxis(90, engine::Up));
  const float shine = shineFor(viewer);
  // A camera with a view of its own is passed over, so the value that the viewer left must still
  // be there. Without that view the same camera, turned by 90 degrees, changes it.
  other.ownView = engine::Matrix4(1); // as mirrors have it
  EXPECT_EQ(shineFor(other), shine);
  other.ownView.reset();
  EXPECT_NE(shineFor(other), shine);
}

TEST_F(CharaModelTest, KnowsWhereEffectsAndEyesAre) {
  Template(Bone::Head).SetPosition({0, 1.4f, 0});
  Template(Bone::Head).SetRotation(engine::FromToRotation(engine::Up, engine::Forward)); // heads look along their y
  Template(Bone::L_Eye).SetPosition({-0.1f, 1.5f, 0.1f});
  Template(Bone::R_Eye).SetPosition({0.1f, 1.5f, 0.1f});
  CharaModel& model = Make();
  EXPECT_EQ(model.GetEffectTarget(EffectTarget::H_Acc01)->Name(), "Head");
  EXPECT_EQ(model.GetEffectTarget(EffectTarget::L_Weapon)->Name(), "L_Weapon_d");
  EXPECT_EQ(model.GetEffectTarget(EffectTarget::Root), &model.Object());

  model.Object().SetPosition({3, 0, 0});
  model.Object().SetRotation(engine::AngleAxis(90, engine::Up));
  // The middle of the eyes is 0.1 before the model, and the point lies another 0.05 ahead. The
  // quarter turn lays these 0.15 along x, which gives 3.15 for a model at 3.
  EXPECT_LT(distance(model.defaultEyeWorldPos(), Vector3(3.15f, 1.5f, 0)), 1e-4f);

  Original().transforms.resize(1); // what a template lacks is null
  EXPECT_EQ(Make().GetEffectTarget(EffectTarget::L_Weapon), nullptr);
}

TEST_F(CharaModelTest, DoesSomethingElseNowAndThen) {
  using engine::ParameterTest;
  engine::AnimatorState first, second;
  first.name = "idl_01";
  first.placeholder = "DUMMY_idl_01";
  // The model leaves idl_01 by setting the number to NextIdl2; idl_02 leads back without a
  // condition.
  first.transitions = {{"idl_02", {{"idl_02", ParameterTest::Equals, CharaModelIdle2::NextIdl2}}}};
  second.name = "idl_02";
  second.placeholder = CharaModelIdle2::DummyName;
  second.transitions = {{"idl_01", {}}};
  engine::StateMachine states;
  states.parameters = {{"idl_02", engine::ParameterKind::Int}};
  states.layers = {{.states = {first, second}}};
  states.OnCreated();
  engine::OverrideController controller(&states);
  figure->Get<engine::Animator>()->SetController(&controller);
  const auto countIdles = [&](CharaModel& model) {
    model.SetupBattle();
    model.idl2.SetActive(true);
    int idles = 0;
    for (int32_t last = 0, frame = 0; frame < 300; frame++) {
      Pass(0.1);
      const int32_t now = model.animator->Current().nameHash;
      // exchange returns the state of the last frame and stores the present one, so an idle counts
      // once, when it begins, and not in each frame it lasts.
      idles += now != std::exchange(last, now) && now == engine::MotionHash("idl_02");
    }
    return idles;
  };
  EXPECT_EQ(countIdles(Make()), 0); // it has no motion for it

  engine::AnimationClip clip;
  controller.Replace(CharaModelIdle2::DummyName, &clip);
  // The 300 frames make 30 seconds. A pause and a motion take 4 to 6 seconds together, which gives
  // 5 to 7 idles; the limits leave one more on either side.
  const int idles = countIdles(Make()); // each a second long, 3 to 5 seconds apart
  EXPECT_GE(idles, 4);
  EXPECT_LE(idles, 8);
}

TEST_F(CharaModelTest, GetsMoreShapesForItsFace) {
  BlendShapeData data;
  // The mesh has three corners. "wink" moves just the first of them, "broken" brings four changes
  // and is refused, and "wet" belongs to another mesh.
  data.data.meshes = {{"face", {{"wink", {{0, 1, 0}, {}, {}}, {}}, {"broken", {{}, {}, {}, {1, 1, 1}}, {}}}},
                      {"hair", {{"wet", {}, {}}}}};
  CharaModel& model = Make();
  auto& lids = *dynamic_cast<engine::SkinnedMeshRenderer*>(model.GetRenderer(Part::FaceEye));
  data.Apply(lids);
  data.Apply(lids); // a second model of the same template
  // Twelve shapes and "wink", which the second Apply must not add again.
  ASSERT_EQ(face.blendShapes.size(), 13);
  EXPECT_EQ(face.blendShapes.back().name, "wink");
  // Of the three corners only the one that moves is stored.
  ASSERT_EQ(face.blendShapes.back().changes.size(), 1);
  EXPECT_TRUE(log.Has("[BlendShapeData] : broken : "));
  // The message was wanted here, but Figure fails a test that leaves anything in the log.
  log.entries.clear();
}

TEST(ModelParamsTest, FindsRelatedModels) {
  using enum ModelPhysique;
  ModelSettings settings;
  settings.Fill({{.key = 100, .physique = f14}, {.key = 120101, .physique = m18}, {.key = 123401, .physique = f18}});
  settings._SetInstance();
  // A number without an entry takes that of a relative: 123456 finds 123401, 129956 finds 120101,
  // and 199 finds 100. Nothing is related to 777777.
  const std::pair<int, ModelPhysique> models[] = {
      {123401, f18}, {123456, f18}, {129956, m18}, {199, f14}, {777777, Unknown}};
  for (const auto& [model, physique] : models) EXPECT_EQ(ModelParams::GetPhysique(model), physique) << model;

  EXPECT_EQ(ModelParams::GetSex(f16), ModelSex::Female);
  EXPECT_EQ(ModelParams::GetSex(Unknown), ModelSex::Unknown);
  EXPECT_FLOAT_EQ(ModelParams::GetHeight(m18), 1.8f);
  EXPECT_FLOAT_EQ(ModelParams::GetHeight(777777), 1.6f);
}

} // namespace
