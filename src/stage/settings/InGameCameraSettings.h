#pragma once

#include <string>

#include "engine/describe/Description.h"
#include "engine/math/Vectors.h"
#include "ui/tweens/Tween.h"

// How the camera of a battle moves.
struct InGameCameraSettings {
  struct DefaultCamera {
    float deadCharaDistanceRate = -0.05f;

    DESCRIBE(DefaultCamera, deadCharaDistanceRate)
  };
  struct AttackCamera {
    std::string animSuffix;
    engine::Vector3 offset; // from the character that attacks
    bool mysideVisible = false;
    bool opponentVisible = true;
    bool opponentVisibleActor = false;

    DESCRIBE(AttackCamera, animSuffix, offset, mysideVisible, opponentVisible, opponentVisibleActor)
  };
  struct CommonSettings {
    float lerpSec = 0; // from one place to the next

    DESCRIBE(CommonSettings, lerpSec)
  };
  // How high the point may lie that the camera looks at.
  struct HeightLimit {
    float def = 4;
    float attack = 3;
    float selectOpponent = 2;
    float selectOpponentGiant = 3;

    DESCRIBE(HeightLimit, def, attack, selectOpponent, selectOpponentGiant)
  };
  struct GazeTargetSettings {
    engine::Vector3 initPosition{2, 1.5f, 0};
    Tween moveGazeTargetAction{Tween::ValueType::Vector3}; // how the look goes over to another point
    bool noiseEnabled = true;                              // as if somebody held the camera
    float noiseSpeed = 0.25f;
    float noiseCoeffX = 0;
    float noiseCoeffY = 0.2f;
    bool lowAngleOffsetEnabled = true; // it goes lower when those that it shows stand in a line
    float triangleBaseLength = 8;
    float triangleMaxAngle = 10;
    engine::Vector3 triangleMaxOffset{0, -1, -1};
    float minCameraHeight = 0.2f;
    // Where it stands while the player picks an opponent: beside the own card, as seen from what it looks at.
    float cameraAngle = 138;
    float cameraDist = 1.5f;
    float cameraHeight = 1.2f;
    // How it follows an attack
    engine::Vector3 attackFollowCameraOffset{1.2f, 0.25f, -2.5f};
    float attackFollowCameraCoeff = 0.05f;
    float attackFollowAllTargetCoef = 1.25f;
    float attackFollowGazeLerpTime = 0.25f;
    float attackFollowYCoef = 0.25f;
    bool attackFollowYEnabled = true;
    HeightLimit heightLimit;
    float giantBorderHeight = 5; // from here on an opponent is a giant
    bool forceGazeTargetPositionUpdate = false;

    DESCRIBE(GazeTargetSettings, initPosition, moveGazeTargetAction, noiseEnabled, noiseSpeed, noiseCoeffX, noiseCoeffY,
             lowAngleOffsetEnabled, triangleBaseLength, triangleMaxAngle, triangleMaxOffset, minCameraHeight,
             cameraAngle, cameraDist, cameraHeight, attackFollowCameraOffset, attackFollowCameraCoeff,
             attackFollowAllTargetCoef, attackFollowGazeLerpTime, attackFollowYCoef, attackFollowYEnabled, heightLimit,
             giantBorderHeight, forceGazeTargetPositionUpdate)
  };
  DefaultCamera defaultCamera;
  AttackCamera attackCamera;
  CommonSettings common;
  GazeTargetSettings gazeTargetSettings;

  DESCRIBE(InGameCameraSettings, defaultCamera, attackCamera, common, gazeTargetSettings)
};
