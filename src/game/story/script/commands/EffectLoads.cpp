/*
 * Asks the effect manager for templates by name and waits for them, giving up once it is gone or
 * no longer loading.
 */
#include "game/story/script/commands/EffectLoads.h"

#include "stage/effect/EffectManager.h"

void LoadEffectAhead(const std::string& name) {
  if (!name.empty() && EffectManager::isValid()) EffectManager::instance()->LoadAhead(name);
}

engine::Task<> WaitForEffect(std::string name) {
  if (name.empty() || !EffectManager::isValid()) co_return;
  // Asked for again here, as a caller may not have done so before.
  LoadEffectAhead(name);
  co_await engine::Until([&name] {
    const EffectManager* effects = EffectManager::instance().Get();
    return !effects || effects->IsLoaded(name) || !effects->isLoading();
  });
}
