/*
 * Loads the scene "Reset" as soon as the page starts.
 */
#include "app/start/SystemReset.h"

#include "engine/objects/World.h"

void SystemReset::OnPageStart() {
  engine::World::Current().Load("Reset");
}
