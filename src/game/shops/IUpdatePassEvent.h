#pragma once

// A page that shows what a pass opens, or how many the player has of things that the store sells. The store lies above
// it, and tells it of each purchase.
struct IUpdatePassEvent {
  virtual void UpdatePassEvent() = 0;
};
