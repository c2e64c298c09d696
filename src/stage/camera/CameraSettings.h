#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/describe/Description.h"
#include "engine/math/Curve.h"

// From where the place of a camera counts. The first target is the character that acts, the second its opponent.
enum class CameraPointType : int32_t {
  Position,
  Character,
  CharacterHead,
  CharacterHeadInitY, // as high as it was at first
  CharacterHeadY,
  CharacterTargetCharacterHeadY,
  Target,
  TargetHead,
  TargetHeadY,
  PlayerField,
  EnemyField,
  PlayerEntry,
  EnemyEntry,
  Attack,
  AttackAll,
  GazeBegin = 100,
  Gaze, // stands still and looks at the gaze target
  GazeSelectOpponent,
  GazeEnd,
};
ENUM_NAMES(CameraPointType, Position, Character, CharacterHead, CharacterHeadInitY, CharacterHeadY,
           CharacterTargetCharacterHeadY, Target, TargetHead, TargetHeadY, PlayerField, EnemyField, PlayerEntry,
           EnemyEntry, Attack, AttackAll, GazeBegin, Gaze, GazeSelectOpponent, GazeEnd)

enum class FOVType : int32_t {
  Default,
  FitOut, // narrow screens see as much from left to right as one of 16:9
};
ENUM_NAMES(FOVType, Default, FitOut)

// How far the camera moves on a screen of that shape.
struct RateDiff {
  float targetRate = 0; // width to height
  engine::Vector3 offset;

  DESCRIBE(RateDiff, targetRate, offset)
};

// A place of the stage camera and the way there. Those that designers set have names.
struct CameraSettings {
  std::string name;
  CameraPointType type{};
  engine::Vector3 position;     // what it turns around, as seen from the point of its type
  engine::Vector3 basePosition; // that point
  float fieldOfView = 45;       // with a clip: added to the clip's
  float distance = 9;
  float angleV = 45; // up and down
  float angleH = 0;
  float angleZ = 0;
  std::string animationBundle;
  std::string animation; // a clip that moves it
  float animationOffsetTime = 0;
  bool isKeepAnimation = false; // the clip that plays goes on
  bool isAnime = false;         // a clip moves it now
  float lerpTime = 0;           // seconds to get there
  std::shared_ptr<engine::Curve> curves;
  float waitTime = 0; // there, before the next one
  FOVType fovType{};
  RateDiff rateDiffMin;
  RateDiff rateDiffMax;
  std::string next;

  // All zero, unlike a new one.
  void Reset();

  DESCRIBE(CameraSettings, name, type, position, basePosition, fieldOfView, distance, angleV, angleH, angleZ,
           animationBundle, animation, animationOffsetTime, isKeepAnimation, isAnime, lerpTime, curves, waitTime,
           fovType, rateDiffMin, rateDiffMax, next)
};
