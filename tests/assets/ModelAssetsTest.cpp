/*
 * Checks that meshes, animator controllers and materials survive the way from their stored form to
 * engine objects. Each test writes entries into a bundle in memory, opens it and loads assets by
 * name, so links between assets are resolved inside that one bundle. Input that doesn't hold
 * together must load as null and leave a log entry. The fixture watches the log, and a test that
 * expects an entry has to take it out again.
 */
#include <gtest/gtest.h>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/ModelRecords.h"
#include "engine/describe/Json.h"
#include "engine/describe/MessagePack.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"
#include "engine/motion/AnimatorController.h"
#include "tests/LogCapture.h"

namespace {

using engine::Vector3;
using engine::Vector4;

class ModelAssets : public testing::Test {
 protected:
  // Runs after each test body, so an unexpected log entry fails a test whose own checks have
  // passed.
  ~ModelAssets() override { EXPECT_EQ(log.entries, ""); }

  // The writer's bytes go straight to the reader, with no file and no decryption between them.
  std::shared_ptr<AssetBundle> Open(const std::vector<std::tuple<AssetType, std::string, std::string>>& entries) {
    AssetBundleWriter writer;
    for (const auto& [type, name, bytes] : entries) writer.Add(type, name, bytes);
    return AssetBundle::Open("xor/one/model", SharedBytes(writer.Write()));
  }

  engine::LogCapture log;
};

// The smallest mesh that uses every part checked below: 3 vertices, 2 submeshes, 2 bones and 1
// blend shape. The refusal test breaks one of its sizes or indices at a time, so a change here can
// turn those faults into valid input.
MeshRecord Triangle() {
  MeshRecord record;
  record.positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
  // Four bytes a vertex; the odd 9 at the end shows that alpha is read from its own place.
  record.colors = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 9};
  record.indices = {0, 1, 2, 2, 1, 0};
  // The counts must add up to the number of indices, 3 + 3 = 6.
  record.partCounts = {3, 3};
  // Four bone slots a vertex, matched by the four weights below: vertex 1 hangs on bone 1, and
  // vertex 2 is shared half and half by bones 0 and 1.
  record.boneIndices = {0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0};
  record.boneWeights = {{1, 0, 0, 0}, {1, 0, 0, 0}, {0.5f, 0.5f, 0, 0}};
  const Vector4 unit[] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
  // Each bone gets four vectors, and just the x of the fourth tells the two bones apart.
  for (float x : {1.0f, 2.0f}) {
    record.bindPoses.insert(record.bindPoses.end(), unit, unit + 3);
    record.bindPoses.emplace_back(x, 0, 0, 1);
  }
  // The shape moves vertex 2 by (0, 3, 0); vertices and positions run in parallel, so they need
  // the same length.
  record.shapes = {{"1", {2}, {{0, 3, 0}}, {}}};
  return record;
}

TEST_F(ModelAssets, MeshesComeWithTheirSkinAndShapes) {
  // The test lets go of the bundle at the end of this statement and goes on using the mesh.
  const auto mesh = Open({{AssetType::Mesh, "body", engine::ToMessagePack(Triangle())}})->Load<engine::Mesh>("body");
  ASSERT_TRUE(mesh);
  const auto vertices = mesh->Vertices<engine::SkinnedVertex>();
  ASSERT_EQ(vertices.size(), 3u);
  EXPECT_EQ(vertices[2].color, engine::Color32(0, 0, 255, 9));
  EXPECT_EQ(vertices[1].boneIndices[0], 1);
  ASSERT_EQ(mesh->submeshes.size(), 2u);
  // The record stores only counts, so the start of a part is the sum of those before it, here 3.
  EXPECT_EQ(mesh->submeshes[1].firstIndex, 3u);
  ASSERT_EQ(mesh->bindPoses.size(), 2u);
  EXPECT_EQ(mesh->bindPoses[1][3], Vector4(2, 0, 0, 1));
  EXPECT_EQ(mesh->blendShapes.at(0).changes.at(0).position, Vector3(0, 3, 0));
}

TEST_F(ModelAssets, MeshesThatDontFitTogetherAreRefused) {
  // In order: index 3 among 3 vertices, 5 indices for counts of 6, 11 colour bytes for 12, bone 2
  // of 2, weights without bones, counts of 7 for 6 indices, a shape on vertex 9, and a shape
  // vertex without its position.
  const std::vector<void (*)(MeshRecord&)> faults = {
      [](MeshRecord& record) { record.indices[1] = 3; },
      [](MeshRecord& record) { record.indices.pop_back(); },
      [](MeshRecord& record) { record.colors.pop_back(); },
      [](MeshRecord& record) { record.boneIndices[4] = 2; },
      [](MeshRecord& record) { record.boneIndices.clear(); },
      [](MeshRecord& record) {
        record.partCounts = {3, 4};
      },
      [](MeshRecord& record) { record.shapes[0].vertices[0] = 9; },
      [](MeshRecord& record) { record.shapes[0].positions.clear(); },
  };
  for (size_t i = 0; i < faults.size(); i++) {
    // A fresh record for each fault, so that one can't hide behind another.
    MeshRecord record = Triangle();
    faults[i](record);
    EXPECT_FALSE(Open({{AssetType::Mesh, "body", engine::ToMessagePack(record)}})->Load<engine::Mesh>("body")) << i;
    // Taking the entry out gives the next fault an empty log and lets the fixture's last check
    // pass.
    EXPECT_NE(std::exchange(log.entries, "").find("don't fit"), std::string::npos) << i;
  }
}

TEST_F(ModelAssets, ControllersFindTheirClipsAndMakePlaceholders) {
  // The first line of a settings entry names its class and the rest is JSON. The entries refer to
  // each other by name: mira has battle as its base, and battle plays idle.
  const auto bundle =
      Open({{AssetType::Settings, "idle",
             "AnimationClip\n"
             R"({"length":2,"loops":true,"times":[0,2],"places":[{"path":"Root/Hip","positions":[[0,1,0],[0,2,0]]}]})"},
            {AssetType::Settings, "battle",
             "StateMachine\n"
             R"({"parameters":[{"name":"go","kind":3}],"layers":[{"states":[
            {"name":"idl_01","clip":"idle","transitions":[{"to":"atk","conditions":[{"parameter":"go"}],"fade":0.2}]},
            {"name":"atk","tag":"atk","placeholder":"DUMMY_atk","transitions":[{"to":"idl_01"}]}]}]})"},
            {AssetType::Settings, "mira",
             "OverrideController\n"
             R"({"base":"battle","replacements":[]})"}});
  const auto mira = bundle->Load<engine::OverrideController>("mira");
  ASSERT_TRUE(mira && mira->States());
  const engine::AnimatorLayer& layer = mira->States()->layers.at(0);
  EXPECT_EQ(layer.name, "Base Layer");
  EXPECT_EQ(layer.states.at(0).clip->places.at(0).positions.at(1), Vector3(0, 2, 0));
  // The text gives no exitTime for this transition, so 1 is the default; the layer's name above is
  // a default too.
  EXPECT_EQ(layer.states.at(0).transitions.at(0).exitTime, 1);
  // The state has a placeholder instead of a clip and gets a clip of that name, which gives
  // Replace something to find.
  EXPECT_EQ(layer.states.at(1).clip->Name(), "DUMMY_atk");
  EXPECT_TRUE(mira->Replace("DUMMY_atk", layer.states.at(0).clip.Get()));
}

TEST_F(ModelAssets, MaterialsHaveTheirValuesAndTextures) {
  const std::string picture = engine::Picture{1, 1, {{1, 2, 3, 4}}}.EncodePng();
  const std::string text = R"({"shader":"Unlit","values":[{"name":"_Color","value":[1,0.5,0,1]}],
      "textures":[{"name":"_MainTex","texture":"skin"}],"keywords":["GLOW"],"queue":2450})";
  // The material names its texture as "skin", which is looked up in the same bundle.
  const auto bundle = Open({{AssetType::Texture, "skin", picture},
                            {AssetType::Material, "body", text},
                            {AssetType::Material, "lost", R"({"shader":"../Unlit"})"}});
  const auto material = bundle->Load<engine::Material>("body");
  ASSERT_TRUE(material);
  EXPECT_EQ(material->GetColor(engine::PropertyId("_Color")), engine::Color(1, 0.5f, 0));
  // Compares addresses: loading the texture again must give the very object that the material
  // holds.
  EXPECT_EQ(material->GetTexture(engine::PropertyId("_MainTex")), bundle->Load<engine::Texture>("skin").get());
  EXPECT_TRUE(material->HasKeyword(engine::PropertyId("GLOW")));
  EXPECT_EQ(material->Queue(), 2450);
  // A shader name that leads out of its folder is refused, and the whole material with it.
  EXPECT_FALSE(bundle->Load<engine::Material>("lost"));
  EXPECT_NE(std::exchange(log.entries, "").find("its shader"), std::string::npos);
}

} // namespace
