#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Where a card is. In the hand means on the field.
enum class GameCardPlace : int32_t { None, Hand, Stack, Trash, Wave };
ENUM_NAMES(GameCardPlace, None, Hand, Stack, Trash, Wave)

enum class GameCardActionState : int32_t {
  None,
  Wait,
  Skill,
  SkillTrigger,
  Special,
  After,
  Defence,
  GuardBreak,
  Finish,
};
ENUM_NAMES(GameCardActionState, None, Wait, Skill, SkillTrigger, Special, After, Defence, GuardBreak, Finish)

// Why an effect failed. The value is also the entry of its text.
enum class GameCardActionMissType : int32_t { None, NoEffect, BuffFaile, DebuffFaile };
ENUM_NAMES(GameCardActionMissType, None, NoEffect, BuffFaile, DebuffFaile)

// Whether the one who was hit resists the element or is weak against it.
enum class ElementResult : int32_t { None, Regist, Weak };
ENUM_NAMES(ElementResult, None, Regist, Weak)

enum class SkillTargetType : int32_t { None, Object, Party };
ENUM_NAMES(SkillTargetType, None, Object, Party)

enum class SkillTargetSide : int32_t { None = 0, All = 1, Ally = 10, AllySelf = 11, Rival = 20 };
ENUM_NAMES(SkillTargetSide, None, All, Ally, AllySelf, Rival)

enum class SkillTargetSelectType : int32_t { None, All, Choose, Self };
ENUM_NAMES(SkillTargetSelectType, None, All, Choose, Self)

enum class SkillEffectArea : int32_t { None, Party, PartyAll, All };
ENUM_NAMES(SkillEffectArea, None, Party, PartyAll, All)
