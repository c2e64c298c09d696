/*
 * Builds small stages from text and checks the geometry, the light and the error messages that
 * come out. The fixture holds one text with hours and one with things, and each test hands Build
 * the lines of a stage that draws on them. The checks then look up vertices by place, or read the
 * message of the TextError that was thrown.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tools/packer/stages/Stage.h"
#include "tools/packer/texts/TextError.h"

using engine::Vector3;
using stages::Stage;
using stages::StageMesh;

namespace {

struct StageTextsTest : testing::Test {
  StageTextsTest() {
    texts.Add("stages/day.hours.txt", "noon 11 16 sun #ffffff lamps #ff8000 2 fog #808080 5 50\n");
    texts.Add("stages/all.things.txt", R"(
colour red #ff0000
thing wall
  box $red 4 3 .2
thing lamp
  box #000000 .1 2 .1
  light 0 2.5 0 6
thing pair
  at -2 0 0
  wall
  at 2 0 0 turn 90 size .5
  wall
thing itself
  itself
)");
  }

  // The kit stays in the fixture after the call, since the returned stage was built from a
  // reference to it. The name given to the lines is the one that messages quote, as in
  // "test.stage.txt:2:".
  Stage Build(const std::string& text) {
    kit = std::make_unique<stages::StageKit>(texts);
    return Stage(*kit, ReadTextLines(text, "test.stage.txt"));
  }
  std::string ErrorOf(const std::string& text) {
    try {
      Build(text);
    } catch (const TextError& error) {
      return error.what();
    }
    return "";
  }
  // Of the vertex nearest to that place.
  static const StageMesh::Vertex& At(const Stage& stage, const Vector3& place) {
    return *std::ranges::min_element(stage.mesh.vertices, {},
                                     [&](const StageMesh::Vertex& vertex) { return distance(vertex.position, place); });
  }

  ContentTexts texts{""};
  std::unique_ptr<stages::StageKit> kit;
};

TEST_F(StageTextsTest, LightIsFoundPastWhatStandsThere) {
  // The sun shines from the right, low above the ground.
  Stage stage = Build("hours noon\nlight 30 -90\nground 20 #ffffff cells 60\nwall 0 0 turn 90\nlamp 10 10\n");
  EXPECT_NEAR(stage.TowardsSun().x, 0.866, 1e-3);
  stage.mesh.Light(stage.TowardsSun());
  EXPECT_EQ(At(stage, {2.5f, 0, 0}).sunAndSky.x, 1);
  // The wall is 3 high and the sun 30 degrees up, so the shadow reaches 3 / tan 30 = 5.2 to the
  // left: -2.5 lies within it, -9 beyond.
  EXPECT_EQ(At(stage, {-2.5f, 0, 0}).sunAndSky.x, 0);
  EXPECT_EQ(At(stage, {-9, 0, 0}).sunAndSky.x, 1); // the shadow ends
  EXPECT_LT(At(stage, {-0.4f, 0, 0}).sunAndSky.y, 0.9f);
  EXPECT_NEAR(At(stage, {-9, 0, -9}).sunAndSky.y, 1, 0.01);
  EXPECT_GT(At(stage, {10, 0, 8}).lamps, 0.2f);
  EXPECT_EQ(At(stage, {10, 0, 0}).lamps, 0);
}

TEST_F(StageTextsTest, ThingsStandWhereTheyAreTold) {
  const Stage stage = Build("hours noon\nground 20 #ffffff\nhill 10 0 5 3 flat 4\npair 10 0 turn 180 up 1\n");
  Vector3 low(1e9f), high(-1e9f);
  for (const StageMesh::Vertex& vertex : stage.mesh.vertices) {
    // White ground has full red as well, so green has to be low too before a vertex counts as part
    // of a wall.
    if (vertex.color.r < 0.9f || vertex.color.g > 0.1f) continue;
    low = min(low, vertex.position);
    high = max(high, vertex.position);
  }
  // The half turn brings the first wall from -2 to x = 12, where its width of 4 spans 10 to 14.
  // The second comes to x = 8, half as large and turned, so its thickness of 0.1 begins at 7.95
  // and its width of 2 spans z from -1 to 1. Hill and "up" make 3 + 1 = 4 below, and the wall's 3
  // make 7 above.
  EXPECT_NEAR(distance(low, Vector3(7.95f, 4, -1)), 0, 0.01);
  EXPECT_NEAR(distance(high, Vector3(14, 7, 1)), 0, 0.01);
}

TEST_F(StageTextsTest, WhatASeasonBringsIsApartAndInTheLightOfTheWhole) {
  Stage stage = Build("hours noon\nlight 90 0\nground 20 #ffffff\nseason 5 wall 0 0\nwall 0 0 up 5 size 3\n");
  stage.Light();
  const auto isBelow = [](const StageMesh::Vertex& one) { return one.position.y > 0 && one.position.y < 5; };
  EXPECT_EQ(std::ranges::count_if(stage.mesh.vertices, isBelow), 0) << "one wall isn't always there";
  ASSERT_FALSE(stage.seasons.at(5).vertices.empty());
  // The sun is overhead, and the wall above is 12 wide and 0.6 thick against 4 and 0.2 below, so
  // it has to shade a mesh that is kept apart from its own.
  for (const StageMesh::Vertex& vertex : stage.seasons.at(5).vertices) EXPECT_EQ(vertex.sunAndSky.x, 0);
}

TEST_F(StageTextsTest, RiversLieBetweenTheirBanks) {
  const Stage stage = Build("hours noon\nground 20 #ffffff cells 60\nriver #0000ff 3 -20 10 20 10\n");
  EXPECT_LT(At(stage, {0, -1, 10}).position.y, stages::Ground::waterHeight);
  EXPECT_EQ(At(stage, {0, 0, 3}).position.y, 0);
  EXPECT_FALSE(stage.water.vertices.empty());
}

TEST_F(StageTextsTest, TellsTheLineOfWhatIsWrong) {
  using testing::HasSubstr;
  EXPECT_THAT(ErrorOf("ground 20 #ffffff\n"), HasSubstr("tells no hours"));
  EXPECT_THAT(ErrorOf("hours noon\nfountain 1 2\n"), HasSubstr("test.stage.txt:2: there is no thing 'fountain'"));
  EXPECT_THAT(ErrorOf("hours dawn\n"), HasSubstr("test.stage.txt:1: there are no hours 'dawn'"));
  EXPECT_THAT(ErrorOf("hours noon\nwall 1 2 leaning 3\n"), HasSubstr("'leaning' should be"));
  EXPECT_THAT(ErrorOf("hours noon\nitself 1 2\n"), HasSubstr("is made of itself"));
}

} // namespace
