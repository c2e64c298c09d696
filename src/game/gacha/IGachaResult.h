#pragma once

// The page on which one draw after the other is opened.
struct IGachaResult {
  virtual bool IsFullOpen() const = 0; // nothing is left to open
};
