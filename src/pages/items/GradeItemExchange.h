#pragma once

#include <cstdint>
#include <memory>

#include "records/data/Common.h"

class Icon;

// Materials that become others of the same level: what the pages about it hand on, from the choice of the material to
// the thanks.
struct GradeItemExchange {
  int32_t itemId = 0;     // the wanted one
  int32_t materialId = 0; // what it is made of
  int32_t rate = 1;       // how many of these for one
  int32_t haveNum = 0;    // of the wanted one, before
  int32_t materialNum = 0;
  int32_t num = 0; // that are made
  bool isComplete = false;

  int32_t usedNum() const { return num * rate; }
  int32_t Highest() const; // that can be made

  static int32_t Rate(); // as the server has it
  // With its level, and with a count where that isn't 0.
  static void ShowItem(Icon& icon, int32_t itemId, int32_t num = 0);
};
