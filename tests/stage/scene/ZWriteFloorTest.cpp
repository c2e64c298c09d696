/*
 * Looks down at a red cube through a rendered picture and checks that a floor which writes only
 * depth hides it while the cube is below, and not once it is above. The black background tells
 * that the floor itself leaves no colour.
 */
#include "engine/draw/Mesh.h"
#include "engine/math/Rotations.h"
#include "stage/scene/ZWriteFloor.h"
#include "tests/engine/draw/Studio.h"

namespace {

using namespace engine;

// Seen from above: an effect below the ground.
TEST_F(Studio, DepthFloorsHideTheEffectsBelowThem) {
  SceneObject::Create("floors").Add<ZWriteFloorManager>();
  camera.Object().SetPosition({0, 5, 0});
  // Looking straight down, Up can't also be the upper side of the picture, so Forward takes its
  // place.
  camera.Object().SetRotation(LookRotation(-Up, Forward));
  camera.backgroundColor = Color::Black;
  const auto red = Colored({1, 0, 0});
  // The effect has to be drawn after the floor, or the floor's depth would come too late to hide
  // it.
  red->SetQueue(3000);
  MeshRenderer& effect = Place(Mesh::Cube(), red.get(), {0, -2, 0});
  EXPECT_EQ(Center(), Red);

  ZWriteFloor::Set(ZWriteFloor::Type::Outgame, true); // only in the special direction of a gacha
  EXPECT_EQ(Center(), Red);
  ZWriteFloor::Set(ZWriteFloor::Type::Ingame, true);
  EXPECT_EQ(Center(), Black);
  effect.Object().SetPosition({0, 1, 0});
  EXPECT_EQ(Center(), Red);
  effect.Object().SetPosition({0, -2, 0});
  ZWriteFloor::Set(ZWriteFloor::Type::Ingame, false);
  EXPECT_EQ(Center(), Red);
}

} // namespace
