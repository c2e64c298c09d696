#pragma once

// A page from which the player goes to buy a pass. The shop tells it once he has one.
struct IUpdatePassEvent {
  virtual void UpdatePassEvent() = 0;
};
