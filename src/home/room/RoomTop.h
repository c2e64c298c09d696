#pragma once

#include "ui/pages/Page.h"

// The room of a character.
class RoomTop : public Page {
 public:
  // What floats beside things in the room.
  void SetPerspectiveUI(bool /*isShown*/) {}

  COMPONENT(RoomTop, Page)
};
