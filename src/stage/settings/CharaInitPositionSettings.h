#pragma once

#include <vector>

#include "engine/describe/Description.h"
#include "engine/math/Vectors.h"

// Where the characters of a battle stand at first. Each list has one entry for every size of a party: that of a party
// of three is the third.
struct CharaInitPositionSettings {
  struct PositionArray {
    std::vector<engine::Vector3> positions;

    DESCRIBE(PositionArray, positions)
  };
  std::vector<PositionArray> myside;
  std::vector<PositionArray> opponent;
  std::vector<PositionArray> friend1; // the teammates, as many as the own side:
  std::vector<PositionArray> friend2; // the own side turned around the pivot
  engine::Vector3 pivotPosition{1, 0, 3.6f};
  float friend1PivotRotateAngle = 120; // degrees; also the way those characters look
  float friend2PivotRotateAngle = 240;
  bool useMultiTest = false; // teammates stand in a line
  float multiTestInterval = 2;
  float multiTestOffset = 3;
  bool useFixedPos = false; // they stay where designers have put them

  void UpdateFriendPosition();

  DESCRIBE(CharaInitPositionSettings, myside, opponent, friend1, friend2, pivotPosition, friend1PivotRotateAngle,
           friend2PivotRotateAngle, useMultiTest, multiTestInterval, multiTestOffset, useFixedPos)
};
