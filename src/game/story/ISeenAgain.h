#pragma once

// What a page does when a story that was told above it is over. Pages without it start again then.
struct ISeenAgain {
  virtual void OnSeenAgain() = 0;
};
