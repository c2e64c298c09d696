#pragma once

namespace engine {

// Names a function that clears static state when the game is reset. Stands beside that state, in its .cpp file:
//   static const engine::ClearedOnReset cleared([] { cache.clear(); });
class ClearedOnReset {
 public:
  explicit ClearedOnReset(void (*clear)());
};

// Clears everything registered, in the order of registration.
void ClearStatics();

} // namespace engine
