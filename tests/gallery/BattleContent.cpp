/*
 * Turns the content folder into bundles and builds the parts of a battle from them. The
 * constructor opens the texts and prepares the shaders and event IDs; after that the managers have
 * to be added before effects are loaded, as these go to the effect manager's instance. A character
 * is put together from a model, its clips, a shared state machine and shared animation events. The
 * bundles and the override controllers stay here, because the objects in the scene refer to them
 * by pointer.
 */
#include "BattleContent.h"

#include "battle/stage/MotionBattleLinker.h"
#include "core/events/AnimEventData.h"
#include "engine/draw/Shader.h"
#include "engine/objects/World.h"
#include "settings/ShaderSettings.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/model/CharaModel.h"
#include "stage/objects/CharacterObject.h"
#include "stage/objects/ObjectLoader.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/objects/StageObjectManager.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"
#include "tools/packer/cameras/CameraKind.h"
#include "tools/packer/effects/EffectKind.h"
#include "tools/packer/motions/MotionKind.h"
#include "tools/packer/people/FigureKind.h"
#include "tools/packer/stages/StageKind.h"
#include "ui/root/UIManager.h"

namespace gallery {

using engine::SceneObject;

// The pictures are made from the same texts that the bundles hold, so the content is read only
// once.
static TextBundles Bundles(const std::string& content, const std::string& keptFolder) {
  const auto texts = std::make_shared<const ContentTexts>(ContentTexts::Read(content));
  return TextBundles(texts, {ListStages, ListFigures, ListMotions, ListEffects, ListSilence, ListCameras},
                     std::make_shared<const Pictures>(*texts, keptFolder), keptFolder);
}

BattleContent::BattleContent(const std::string& content, const std::string& keptFolder)
    : bundles_(Bundles(content, keptFolder)) {
  engine::Shader::SetFolder(content + "/shaders");
  Kavik::ShaderSettings::Initialize();
  ProceduralEventFormat::InitializeID();
}

BattleContent::~BattleContent() = default;

// Nothing is heard here.
static void TakeSounds(AnimEventData& data) {
  // Erases in the loaded data itself, not in a copy. A second pass over the same data finds
  // nothing left to erase and does no harm.
  for (auto& state : data.stateInfos) {
    std::erase_if(state.eventInfos, [](const auto& event) { return event.name == "PLAY_SE"; });
  }
}

void BattleContent::AddManagers(SceneObject& main) {
  main.Add<UIManager>().CreateBackScreen(nullptr, nullptr, UISystemManager::BackscreenMatchMode::Stretch);
  main.Add<InGameSettings>();
  main.Add<RenderManager>();
  auto& quality = main.Add<InGameQualitySettings>();
  // These values and the panel are filled in before ApplySetting, which comes last, when all
  // managers stand.
  quality.middle = {
      .screenSize = 1280, .overrideFXAA = true, .FXAAQuality = AAQuality::Quality, .shadowResolution = 2048};
  quality.shadowCasterPanel = bundles_.Load<SceneObject>("xor/one/system/shadow_caster_panel");
  main.Add<StageGroundManager>();
  main.Add<EffectManagerEx>();
  StageObjectManager::Create(&main);
  quality.ApplySetting();
}

bool BattleContent::LoadStage(const std::string& name) {
  // The bundle is opened under its full path, but the world loads the scene by its bare name. A
  // missing bundle returns before the world is touched, so the current scene stays.
  if (!bundles_.Open("xor/one/stage/" + name)) return false;
  engine::World::Current().Load(name);
  return true;
}

void BattleContent::LoadEffect(const std::string& name) {
  EffectManagerEx::instance()->LoadAhead(name, bundles_.Load<SceneObject>("off/one/effect/" + name));
}

// As the loader of battles does it.
CharacterObject* BattleContent::AddCharacter(const std::string& model, const engine::Vector3& position, float yaw) {
  constexpr int charactersLayer = 20;
  const std::string folder = "off/one/chara_anim_battle/";
  const auto* original = bundles_.Load<SceneObject>("xor/one/chara_model_base/" + model);
  const auto* clips = bundles_.Load<MotionBattleLinkerBase>(folder + "motion_battle_" + model);
  auto* states = bundles_.Load<engine::StateMachine>(folder + "anim_ctrl");
  // Checked before any object is created: a missing part leaves nothing half built in the scene.
  if (!original || !clips || !states) return nullptr;
  // Each character gets its own controller over the state machine, since the clips put into it
  // belong to one model. The animator takes a plain pointer below; the unique_ptr keeps that
  // address valid when the vector grows.
  clips->ApplyOverrideController(*motions_.emplace_back(std::make_unique<engine::OverrideController>(states)));

  // The outer object carries position, yaw and the character's components; the cloned model hangs
  // below it.
  SceneObject& place = SceneObject::Create(model);
  place.SetLocalPosition(position);
  place.SetLocalEulerAngles({0, yaw, 0});
  SceneObject& figure = SceneObject::Clone(*original, &place);
  figure.SetLayerDeep(charactersLayer);
  auto& character = place.Add<CharacterObject>();
  auto& loader = place.Add<ObjectLoader>();
  loader.model = &figure;
  loader.animator = figure.Get<engine::Animator>();
  loader.animator->SetController(motions_.back().get());
  loader.animEventData = bundles_.Load<AnimEventData>(folder + "anim_event");
  TakeSounds(*loader.animEventData);
  // The loader has to be complete here. The steps after it keep their order too: the model's
  // battle setup comes before its head is looked up, and the head is set before loading is
  // declared complete.
  character.SetLoader(&loader);
  character.OnLoadStart();
  auto* parts = figure.Get<CharaModel>();
  parts->SetupBattle();
  character.headTransform = parts->GetTransform(CharaModel::TransformType::Head);
  character.OnLoadCompleteBase();
  return &character;
}

} // namespace gallery
