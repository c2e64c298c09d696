#pragma once

// Requests for the speed of the game, by id. The highest id present decides; without any the speed is 1.
namespace TimeScale {

void Change(int id, float timeScale);
void Restore(int id);
void Clear();

} // namespace TimeScale
