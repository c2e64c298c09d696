/*
 * Checks how the objects of a recapture map are looked up and measured. Rows share a key when they
 * belong to the same map, and objectType tells what their params mean, so each helper has to pick
 * its rows by both.
 */
#include <limits>

#include "TableMaker.h"
#include "data/tables/RecaptureTables.h"

using namespace RecaptureBattleMapObjectContainerEx;

TEST(RecaptureTables, LayOutTheMap) {
  const TableMaker<RecaptureBattleMapObjectContainer> objects("recapturebattlemapobject", R"(
key,objectType,x,y,param1,param2,param3,param4
2,ROOT,9,9,1,3,1,2
1,ROOT,50,0,2,2,1,2
1,STAGE,100,-20,1,1,0,0
1,STAGE,300,40,3,2,0,0
1,COMMON,250,500,0,2,0,0
3,STAGE,1,1,1,1,0,0
)");
  EXPECT_EQ(Gets(objects.Get(), 1).size(), 4u);
  EXPECT_EQ(Gets(objects.Get(), 4).size() + Gets(nullptr, 1).size(), 0u);
  EXPECT_EQ(Get(objects.Get(), 1, 3)->x, 300);
  EXPECT_EQ(Get(objects.Get(), 1, 2), nullptr); // a path, not a stage

  const auto size = [&](int32_t map, int32_t difficulty) {
    // The 7s show that the outputs are written even for a map without stages.
    float top = 7, bot = 7, left = 7, right = 7;
    GetMapSize(objects.Get(), map, difficulty, top, bot, left, right);
    return std::tuple(top, bot, left, right);
  };
  // Stages count when their param2 is at most difficulty + 1. Difficulty 0 takes the stage at
  // (100, -20), difficulty 1 also the one at (300, 40); the COMMON object at (250, 500) never
  // widens the map.
  EXPECT_EQ(size(1, 0), std::tuple(0, -20, 0, 100)); // the origin belongs to it
  EXPECT_EQ(size(1, 1), std::tuple(40, -20, 0, 300));
  EXPECT_EQ(size(2, 2), std::tuple(0, 0, 0, 0));

  float xs[2] = {7, 7};
  GetLayerXs(nullptr, 1, xs);
  EXPECT_EQ(xs[0], 7);
  GetLayerXs(objects.Get(), 1, xs);
  EXPECT_EQ(xs[0], 50);
  // Map 1 has a single ROOT row, at x 50, so the second place is filled with the largest float.
  EXPECT_EQ(xs[1], std::numeric_limits<float>::max());
}
