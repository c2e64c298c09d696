/*
 * Checks rotations mostly by turning axis vectors and looking where they end up, within a small
 * tolerance because of rounding. Angles are in degrees, and Forward is z, Right is x and Up is y.
 * Euler angles turn about z first, then x, then y, and reading them back must give the same
 * rotation, though not always the same three numbers.
 */
#include <gtest/gtest.h>

#include "engine/math/Rotations.h"

namespace engine {
namespace {

void ExpectNear(const Vector3& actual, const Vector3& expected) {
  EXPECT_LT(glm::distance(actual, expected), 1e-4f)
      << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", " << expected.y << ", "
      << expected.z;
}

TEST(Rotations, DefaultsAreZeroAndNoRotation) {
  Vector3 vector;
  Quaternion rotation;
  EXPECT_EQ(vector, Vector3(0, 0, 0));
  EXPECT_EQ(rotation, MakeQuaternion(0, 0, 0, 1));
}

TEST(Rotations, EulerAnglesTurnAboutZThenXThenY) {
  ExpectNear(FromEuler({0, 90, 0}) * Forward, Right);
  ExpectNear(FromEuler({90, 0, 0}) * Forward, -Up);
  ExpectNear(FromEuler({0, 0, 90}) * Right, Up);
  ExpectNear(FromEuler({90, 90, 0}) * Up, Right);      // x brings y to z, then y brings z to x
  ExpectNear(FromEuler({90, 0, 90}) * Right, Forward); // z brings x to y, then x brings y to z
}

TEST(Rotations, EulerAnglesReadBack) {
  struct Case {
    Vector3 given, read;
  };
  // With x at 90 the turns about y and z share one axis and just their difference counts: 30 - 20
  // = 10, with z read as 0. At -90 they add up to 50. Read angles run from 0 to 360, and x stays
  // within a quarter turn of level, so 100 is read as 80 with y and z turned by 180.
  for (const Case& c : {Case{{0, 0, 0}, {0, 0, 0}},
                        {{10, 20, 30}, {10, 20, 30}},
                        {{-10, -20, -30}, {350, 340, 330}},
                        {{90, 30, 0}, {90, 30, 0}},
                        {{90, 30, 20}, {90, 10, 0}},
                        {{-90, 30, 20}, {270, 50, 0}},
                        {{100, 0, 0}, {80, 180, 180}}}) {
    ExpectNear(ToEuler(FromEuler(c.given)), c.read);
  }
  for (float x = -90; x <= 90; x += 15) {
    for (float y = 0; y < 360; y += 45) {
      for (float z = 0; z < 360; z += 45) {
        Quaternion rotation = FromEuler({x, y, z});
        // Rotations are compared and not angles, since several sets of angles mean the same
        // rotation.
        EXPECT_LT(AngleBetween(FromEuler(ToEuler(rotation)), rotation), 0.01f) << x << ' ' << y << ' ' << z;
      }
    }
  }
}

TEST(Rotations, LookAndTurn) {
  ExpectNear(LookRotation({3, 0, 0}) * Forward, Right);
  ExpectNear(LookRotation({3, 0, 0}) * Up, Up);
  ExpectNear(LookRotation(Up) * Forward, Up); // along the up direction
  EXPECT_EQ(LookRotation({0, 0, 0}), Quaternion());
  // For the opposite direction many axes would do, and close to it the axis is hard to compute.
  for (const Vector3& to : {Up, -Right, Right, Normalized(Vector3(-1, 1e-4f, 0)), Normalized(Vector3(1, 2, 3))}) {
    ExpectNear(FromToRotation(Right * 5.0f, to) * Right, to);
  }
  ExpectNear(Slerp(Quaternion(), AngleAxis(90, Up), 0.5f) * Forward, Normalized(Vector3(1, 0, 1)));
  // The negated quaternion is the same rotation and must not lead the long way round. The 2 is cut
  // to 1, so the turn ends at 90 degrees.
  ExpectNear(Slerp(Quaternion(), -AngleAxis(90, Up), 2) * Forward, Right);
  // The length goes from 1 to 3 on its own and is 2 halfway.
  ExpectNear(Slerp(Forward, Right * 3.0f, 0.5f), Normalized(Vector3(1, 0, 1)) * 2.0f);
  ExpectNear(Slerp(Vector3(0), Right, 0.5f), Right * 0.5f);
  // So small an angle is easily lost when it is taken from a cosine in floats.
  EXPECT_NEAR(AngleBetween(Right, Vector3(1, 1e-4f, 0)), 0.00573f, 1e-5f);
  EXPECT_NEAR(AngleBetween(Quaternion(), AngleAxis(270, Up)), 90, 1e-4f);
}

} // namespace
} // namespace engine
