#include "app/start/SystemReset.h"

#include "engine/objects/World.h"

void SystemReset::OnPageStart() {
  Page::OnPageStart();
  engine::World::Current().Load("Reset");
}
