#pragma once

// A page from which the player goes to buy a pass. The shop tells it once they have one.
struct IUpdatePassEvent {
  virtual void UpdatePassEvent() = 0;
};
