#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

enum class GameSide : int32_t { None, A, B };
ENUM_NAMES(GameSide, None, A, B)

enum class GamePlayerType : int32_t { None, Player, Enemy, GoastPlayer, GoastNpc };
ENUM_NAMES(GamePlayerType, None, Player, Enemy, GoastPlayer, GoastNpc)

// A battle goes through five states that lie in each other: of the game, its stage, a step of that, an action in it,
// and what is played of that.
enum class GameState : int32_t {
  Init,
  Lobby,
  Match,
  Start,
  Stage,
  End,
  Continue,
  DeckSelect,
  Rematch,
  RematchSelect,
  SizeofGameState,
};
ENUM_NAMES(GameState, Init, Lobby, Match, Start, Stage, End, Continue, DeckSelect, Rematch, RematchSelect,
           SizeofGameState)

enum class GameStageState : int32_t { Init, Wave, Setup, Start, Flow, Step, Result, SizeofGameStageState };
ENUM_NAMES(GameStageState, Init, Wave, Setup, Start, Flow, Step, Result, SizeofGameStageState)

enum class GameStepState : int32_t { Init, Effect, Waiting, Stop, Action, SizeofGameStepState };
ENUM_NAMES(GameStepState, Init, Effect, Waiting, Stop, Action, SizeofGameStepState)

enum class GameActionState : int32_t { Init, Player, SelectPlayer, Enemy, Play, SizeofGameActionState };
ENUM_NAMES(GameActionState, Init, Player, SelectPlayer, Enemy, Play, SizeofGameActionState)

enum class GamePlayState : int32_t { Init, Skill, After, SizeofGamePlayState };
ENUM_NAMES(GamePlayState, Init, Skill, After, SizeofGamePlayState)

// Whether a battle may play itself, and how it chooses.
enum class GameAutoMode : int32_t { None, Enable, Disable, Force };
ENUM_NAMES(GameAutoMode, None, Enable, Disable, Force)

enum class GameAutoModeTarget : int32_t { None, HpLow, Element, Boss };
ENUM_NAMES(GameAutoModeTarget, None, HpLow, Element, Boss)

enum class GameAutoModeSkill : int32_t { Off, On, Save };
ENUM_NAMES(GameAutoModeSkill, Off, On, Save)
