/*
 * Registers the "Stage" command, which first resets the current stage and then opens the one named
 * by its first argument. Names that begin with bg_ go through StageGroundManager as stages; others
 * are loaded by World as scenes, an empty one as "Empty". The page's context is held busy until
 * the task ends.
 */
#include "engine/objects/World.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/navigation/PageCommands.h"
#include "ui/navigation/PageManager.h"

// The stage that a page or its scene wants behind it.

namespace {

// Both parameters are taken by value, since the task outlives the call that starts it.
engine::Task<> OpenStage(engine::Ref<PageContextBase> context, std::string name) {
  const engine::Hold busy = context->HoldBusy();
  if (StageGroundManager::isValid()) StageGroundManager::instance()->Reset();
  if (!name.starts_with("bg_")) {
    co_await engine::World::Current().LoadAndWait(name.empty() ? "Empty" : name);
  } else if (StageGroundManager::isValid()) {
    if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
    co_await StageGroundManager::instance()->DoLoadStageScene(name);
    if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplyPostProcess();
  }
}

const PageCommand stage("Stage", PageCommand::When::Before,
                        [](PageContext& context, const CommandData& command, const PageData*) {
                          PageManager::instance()->StartTask(OpenStage(&context, command.GetString(0)));
                        });

} // namespace
