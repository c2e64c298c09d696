#pragma once

#include <cstdint>
#include <string>

#include "data/tables/ColumnTables.h"
#include "records/enums/Adventure.h"

// The lines that a character says in the player's room and in other short scenes, one table a character. The groups are
// reactions, and a few negative numbers that the room treats apart. Readers keep the table that they have loaded: the
// instance is that of whichever character came last.
struct CharaOneWordRow {
  int32_t key = 0;
  std::string conditions; // under which the line may be said
  int16_t motionID = 0;
  FaceType faceType{};
  std::string emotion;
  std::string text;
  std::string voice;
  std::string extension;

  DESCRIBE(CharaOneWordRow, key, conditions, motionID, faceType, emotion, text, voice, extension)
};
struct CharaOneWordAccess : ColumnAccess {
  TEXT_COLUMN(0, conditions)
  NUMBER_COLUMN(1, int16_t, motionID)
  NUMBER_COLUMN(2, FaceType, faceType)
  ASCII_COLUMN(3, emotion)
  TEXT_COLUMN(4, text)
  ASCII_COLUMN(5, voice)
  TEXT_COLUMN(6, extension)
};
using CharaOneWordList = GroupedColumnTable<CharaOneWordRow, CharaOneWordAccess>;

// Scripts of reactions in the room, each for a range of character ranks.
struct RoomReactionRow {
  int32_t key = 0;
  std::string scriptName;
  int16_t condCpRankMin = 0;
  int16_t condCpRankMax = 0;

  DESCRIBE(RoomReactionRow, key, scriptName, condCpRankMin, condCpRankMax)
};
struct RoomReactionAccess : ColumnAccess {
  ASCII_COLUMN(0, scriptName)
  NUMBER_COLUMN(1, int16_t, condCpRankMin)
  NUMBER_COLUMN(2, int16_t, condCpRankMax)
};
using RoomReactionList = GroupedColumnTable<RoomReactionRow, RoomReactionAccess>;
