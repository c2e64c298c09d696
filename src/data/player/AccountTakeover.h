#pragma once

// A player whose record can't be read takes over another account in its place. Until that has succeeded nobody new may
// take the place either, but for the time in which the menu for it is open: then the device needs an id.
struct AccountTakeover {
  static inline bool isUnderWay = false;
};
