/*
 * Two enums for stories, each followed by ENUM_NAMES with the same enumerators in the same order;
 * values count up from 0, so one put in the middle renumbers all that follow.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// The faces of characters in stories; AdventureCharacterObject::FaceType.
enum class FaceType : int32_t {
  // There is no None here, so a value-initialised FaceType is this face.
  Normal,
  Normal_close,
  Serious,
  Serious_close,
  Scream,
  Pain,
  Cool,
  Smile,
  Laugh,
  Angry,
  Sad,
  Cry,
  Trouble,
  Surprise,
  Shy,
  Special_1,
  Special_2,
  Special_3,
  Special_4,
  Ex_1,
  Ex_2,
  Ex_3,
  Ex_4,
  // Value 23, the number of faces above. It is in the name list too, so a loop over faces must
  // stop before it.
  Max,
};
ENUM_NAMES(FaceType, Normal, Normal_close, Serious, Serious_close, Scream, Pain, Cool, Smile, Laugh, Angry, Sad, Cry,
           Trouble, Surprise, Shy, Special_1, Special_2, Special_3, Special_4, Ex_1, Ex_2, Ex_3, Ex_4, Max)

// What a parameter of a script's command is; AdvCommand::ParamType.
enum class AdvParamType : int32_t {
  None,
  Int,
  Float,
  Bool,
  String,
  Color,
  Time,
  Vector,
  Spike,
  Actor,
  ActorName,
  Fade,
  Wait,
  Flag,
  FlagName,
  Motion,
  Face,
  Chara,
  CharaImage,
  CharaEffect,
  BGM,
  SE,
  Background,
  Effect,
  Emotion,
  Item,
  Tips,
  Movie,
  CardFullImage,
  IGPosition,
  IGSkill,
  ContentType,
};
ENUM_NAMES(AdvParamType, None, Int, Float, Bool, String, Color, Time, Vector, Spike, Actor, ActorName, Fade, Wait, Flag,
           FlagName, Motion, Face, Chara, CharaImage, CharaEffect, BGM, SE, Background, Effect, Emotion, Item, Tips,
           Movie, CardFullImage, IGPosition, IGSkill, ContentType)
