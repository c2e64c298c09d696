/*
 * Turns character and wardrobe texts into figures through TextBundles and ListFigures, and
 * inspects a clone of the result: its bones, renderers and the world positions of its skinned
 * corners. The fixture reads the texts in content, relative to the working folder, and a test adds
 * its own before it makes the bundles. The coarsening test needs none of that: it builds a flat
 * sheet by hand and checks which triangles WithFewerTriangles leaves.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/objects/World.h"
#include "stage/model/CharaModel.h"
#include "tests/LogCapture.h"
#include "tools/packer/TextBundles.h"
#include "tools/packer/people/Coarser.h"
#include "tools/packer/people/FigureKind.h"
#include "tools/packer/people/Tubes.h"

using engine::SceneObject;
using engine::Vector3;

namespace {

// The game's own texts, with one more person.
class FiguresTest : public testing::Test {
 protected:
  // This body runs before the members are destroyed, so it sees what a test has logged but not
  // what the world logs while it goes away.
  ~FiguresTest() override { EXPECT_EQ(log.entries, ""); }

  engine::LogCapture log;
  engine::World world;
  engine::ManualClock clock;
  std::shared_ptr<ContentTexts> texts = std::make_shared<ContentTexts>(ContentTexts::Read("content"));
};

TEST_F(FiguresTest, APersonsTextBecomesAModelThatMoves) {
  texts->Add("characters/chr_777_001_01.character.txt",
             "height 2.0 male\neyes #0000ff\nhair #000000 fringe 5 .06\nwear body ball\nskin #ff8040");
  texts->Add("wardrobe/ball.wardrobe.txt",
             "part ball\n  tube 4 $eyes\n    Wep01 .32 .748 .1 .1 .1\n    Wep01 .32 .748 .3 .1 .1");
  TextBundles bundles(texts, {ListFigures});
  auto* original = bundles.Load<SceneObject>("xor/one/chara_model_base/chr_777_001_01");
  ASSERT_THAT(bundles.complaints, testing::IsEmpty());
  ASSERT_TRUE(original);
  SceneObject& figure = SceneObject::Clone(*original);
  const auto& model = *figure.Get<CharaModel>();
  for (int i = 0; i < int(CharaModel::TransformType::sizeOf); i++) {
    const auto type = CharaModel::TransformType(i);
    EXPECT_TRUE(model.GetTransform(type)) << engine::EnumName(type);
  }
  using Part = CharaModel::RendererType;
  for (const Part type : {Part::Body, Part::Hair, Part::Face, Part::FaceEye, Part::FaceMouth, Part::Eye, Part::Wep01}) {
    EXPECT_TRUE(model.GetRenderer(type)) << engine::EnumName(type);
  }
  EXPECT_TRUE(figure.Get<engine::Animator>()->IsHuman());

  // Two metres high, with a head that is no larger than others.
  const auto placesOf = [&](Part part) {
    const auto& renderer = dynamic_cast<engine::SkinnedMeshRenderer&>(*model.GetRenderer(part));
    std::vector<Vector3> places;
    for (size_t i = 0; i < renderer.mesh->VertexCount(); i++) places.push_back(renderer.WorldPositionOf(i));
    return places;
  };
  const auto heightOf = [](const Vector3& place) { return place.y; };
  // For a range, minmax returns copies of the two places, so the temporary vector may end with
  // this statement.
  const auto [chin, crown] = std::ranges::minmax(placesOf(Part::Face), {}, heightOf);
  // That is about 0.452 from the lowest to the highest corner of the face; the line below puts the
  // highest at 1.4125 + 0.464, about 1.877.
  EXPECT_NEAR(crown.y - chin.y, 0.39f * 1.16f, 0.01f);
  EXPECT_NEAR(crown.y, 1.13f * 1.25f + 0.4f * 1.16f, 0.02f);

  // The ball stays in the hand.
  SceneObject& arm = *model.GetTransform(CharaModel::TransformType::R_Arm);
  const SceneObject& hand = *model.GetTransform(CharaModel::TransformType::R_Weapon_d);
  // Taken before the arm turns. Afterwards the hand must have moved by more than 0.1, or an arm
  // that stays still would pass, while corner 0 of the weapon keeps this distance.
  const float distance = length(placesOf(Part::Wep01)[0] - hand.Position());
  const Vector3 before = hand.Position();
  arm.SetLocalRotation(arm.LocalRotation() * glm::angleAxis(1.0f, engine::Up));
  EXPECT_GT(length(hand.Position() - before), 0.1f);
  EXPECT_NEAR(length(placesOf(Part::Wep01)[0] - hand.Position()), distance, 0.001f);
}

TEST(CoarserTest, WhatNobodySeesIsLeftOut) {
  // The sheet has 11 by 11 corners. The bump is corner 36, at (0.3, 0.3), and the spot is corner
  // 84, at (0.7, 0.7).
  constexpr uint32_t side = 11, bump = side * 3 + 3, spot = side * 7 + 7;
  figures::Part sheet; // a metre wide
  for (uint32_t i = 0; i < side * side; i++) {
    const Vector3 place(float(i % side) * 0.1f, float(i / side) * 0.1f, i == bump ? 0.03f : 0);
    AddCorner(sheet, place, i == spot ? engine::Color32(0, 0, 0) : engine::Color32(255, 255, 255), {{0, 1}});
    // The first column and the first row have no square behind them. Corner 12 is the first that
    // has one: it adds the triangles 0, 11, 12 and 0, 12, 1.
    if (i % side == 0 || i < side) continue;
    const uint32_t before = i - side;
    sheet.indices.insert(sheet.indices.end(), {before - 1, i - 1, i, before - 1, i, before});
  }
  SmoothNormals(sheet, 0, 0);
  const std::vector<uint32_t> left = figures::WithFewerTriangles(sheet, 0.005f);
  EXPECT_LT(left.size(), sheet.indices.size() / 2);
  for (const uint32_t corner : {0u, side - 1, bump, spot}) EXPECT_THAT(left, testing::Contains(corner));
  float area = 0; // nothing is torn, and nothing folded over
  for (size_t i = 0; i < left.size(); i += 3) {
    const auto at = [&](size_t k) { return sheet.vertices[left[i + k]].position; };
    // Half the z of the cross product is the signed area seen from above, so the bump doesn't
    // change the sum. A hole would lower it, and a triangle turned over would count against the
    // others. These run clockwise and add up to -1, hence the abs below.
    area += cross(at(1) - at(0), at(2) - at(0)).z / 2;
  }
  EXPECT_NEAR(std::abs(area), 1, 0.001f);
}

TEST_F(FiguresTest, FaultsHaveTheirLine) {
  texts->Add("characters/chr_777_001_01.character.txt", "eyes #0000ff\nhair none\nwear cloud\nskin #ff8040");
  const auto complaintOf = [&](const char* wardrobe) {
    // The same path is used for each call, so the new wardrobe takes the place of the last one,
    // and new bundles are made to read it.
    texts->Add("wardrobe/z.wardrobe.txt", wardrobe);
    TextBundles made(texts, {ListFigures});
    made.Open("xor/one/chara_model_base/chr_777_001_01");
    return made.complaints.empty() ? "" : made.complaints[0];
  };
  EXPECT_EQ(complaintOf("part cloud\n  tube 4 $sky\n    Head 0 1 0 1 1\n    Head 0 2 0 1 1"),
            "wardrobe/z.wardrobe.txt:2: nobody says which colour 'sky' is");
  EXPECT_EQ(complaintOf("part cloud\n  tube 4 $eyes\n    Tail 0 1 0 1 1"),
            "wardrobe/z.wardrobe.txt:3: there is no bone 'Tail'");
  EXPECT_EQ(complaintOf("part other"), "characters/chr_777_001_01.character.txt: the wardrobe has no 'cloud'");
}

} // namespace
