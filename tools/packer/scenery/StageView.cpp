/*
 * Runs a stage in a world of its own, on a clock that moves only by Frame, and reads back what was
 * rendered. The constructor sets up the managers, Enter loads a stage and prepares it, and Take
 * runs some frames and copies the render texture. A stage has to be entered before Take can show
 * it.
 */
#include "StageView.h"

#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Shader.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/RoomStageTimeZone.h"
#include "stage/scene/StageGroundManager.h"

using engine::SceneObject;

StageView::StageView(const std::string& content, std::shared_ptr<const ContentTexts> texts,
                     std::initializer_list<TextKind::List> kinds, const std::string& keptFolder)
    : bundles(std::move(texts), kinds, nullptr, keptFolder) {
  engine::Shader::SetFolder(content + "/shaders");
  SceneObject& main = SceneObject::Create("main");
  // Enter changes the scene and goes on using the managers that hang on this object.
  main.KeepAcrossScenes();
  auto& quality = main.Add<InGameQualitySettings>();
  quality.middle.overrideFXAA = true;
  quality.middle.shadowResolution = 2048;
  quality.shadowCasterPanel = bundles.Load<SceneObject>("xor/one/system/shadow_caster_panel");
  main.Add<RenderManager>();
  main.Add<StageGroundManager>();
}

void StageView::Frame() {
  clock_.Pass(1.0 / 30);
  world_.Frame();
}

bool StageView::Enter(const std::string& name) {
  if (!bundles.Open(std::string(folder) + name)) return false;
  InGameQualitySettings::instance()->ApplySetting();
  world_.Load(name);
  // The new scene needs to have run before its settings can be looked for below.
  Frame();
  Frame();
  if (!StageGroundManager::instance()->sceneSettings) return false;
  if (RoomStageTimeZone::isValid()) RoomStageTimeZone::instance()->SetEnabled(false); // whatever the clock says
  StageGroundManager::instance()->OnStageLoaded();
  InGameQualitySettings::instance()->ApplyPostProcess();
  return true;
}

engine::Picture StageView::Take(int frames) {
  for (int i = 0; i < frames; i++) Frame();
  return engine::RenderTarget{RenderManager::instance()->renderTex()}.Read();
}
