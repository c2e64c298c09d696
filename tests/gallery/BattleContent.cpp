#include "BattleContent.h"

#include "Fighter.h"
#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "battle/stage/CameraBattleLinker.h"
#include "battle/stage/MotionBattleLinker.h"
#include "core/events/AnimEventData.h"
#include "engine/draw/Shader.h"
#include "engine/files/Files.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"
#include "settings/ShaderSettings.h"
#include "stage/camera/StageCameraManager.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/model/CharaModel.h"
#include "stage/model/QuorinResourceUtility.h"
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

static TextBundles Bundles(const std::string& content, const std::string& keptFolder) {
  const auto texts = std::make_shared<const ContentTexts>(ContentTexts::Read(content));
  return TextBundles(texts, {ListStages, ListFigures, ListMotions, ListEffects, ListSilence, ListCameras},
                     std::make_shared<const Pictures>(*texts, keptFolder), keptFolder);
}

BattleContent::BattleContent(const std::string& content, const std::string& keptFolder)
    : content_(content), bundles_(Bundles(content, keptFolder)) {
  engine::Shader::SetFolder(content + "/shaders");
  Kavik::ShaderSettings::Initialize();
  ProceduralEventFormat::InitializeID();
}

BattleContent::~BattleContent() = default;

// Nothing is heard here.
static void TakeSounds(AnimEventData& data) {
  for (auto& state : data.stateInfos) {
    std::erase_if(state.eventInfos, [](const auto& event) { return event.name == "PLAY_SE"; });
  }
}

void BattleContent::AddManagers(SceneObject& main) {
  main.Add<UIManager>().CreateBackScreen(nullptr, nullptr, UISystemManager::BackscreenMatchMode::Stretch);
  main.Add<InGameSettings>();
  main.Add<RenderManager>();
  auto& quality = main.Add<InGameQualitySettings>();
  quality.middle = {
      .screenSize = 1280, .overrideFXAA = true, .FXAAQuality = AAQuality::Quality, .shadowResolution = 2048};
  quality.shadowCasterPanel = bundles_.Load<SceneObject>("xor/one/system/shadow_caster_panel");
  main.Add<StageGroundManager>();
  main.Add<EffectManagerEx>();
  StageObjectManager::Create(&main);
  quality.ApplySetting();
}

bool BattleContent::LoadStage(const std::string& name) {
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
  if (!original || !clips || !states) return nullptr;
  clips->ApplyOverrideController(*motions_.emplace_back(std::make_unique<engine::OverrideController>(states)));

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
  character.SetLoader(&loader);
  character.OnLoadStart();
  auto* parts = figure.Get<CharaModel>();
  parts->SetupBattle();
  character.headTransform = parts->GetTransform(CharaModel::TransformType::Head);
  character.OnLoadCompleteBase();
  return &character;
}

void BattleContent::ApplySettings(const std::string& name) {
  const auto json = engine::ReadFile(content_ + "/xor/one/settings/" + name + ".template.json");
  AssetBundleWriter writer;
  writer.Add(AssetType::Template, name, json.value_or("{}"));
  const auto bundle = AssetBundle::Open(name, SharedBytes(writer.Write()));
  const std::shared_ptr<SceneObject> original = bundle->Load<SceneObject>(name);
  settings_.push_back(original);
  SceneObject::Clone(*original).KeepAcrossScenes();
}

template <class Table>
void BattleContent::AddCameras(const std::string& path, int modelId, const std::string& special) {
  if (!Has(path)) return;
  const Table* table = bundles_.Load<Table>(path);
  if (!table) return;
  for (const auto& info : table->linkInfos) {
    std::string name = info.name;
    if (const size_t at = name.find("spX"); at != name.npos) name.replace(at, 3, special);
    StageCameraManager::instance()->AddAnimation(engine::Format("camera_battle_{0:D9}_{1}", modelId, name),
                                                 info.data.Get());
  }
}

void BattleContent::AddEvents(Fighter& fighter, const std::string& path) {
  if (!Has(path)) return;
  auto* events = bundles_.Load<AnimEventData>(path);
  if (!events) return;
  fighter.events.push_back(events);
  for (const auto& state : events->stateInfos) {
    for (const auto& event : state.eventInfos) {
      if (event.name == "PLAY_EFFECT" && !EffectManagerEx::instance()->IsLoaded(event.stringParams[0])) {
        LoadEffect(event.stringParams[0]);
      }
    }
  }
}

Fighter* BattleContent::AddFighter(const std::string& model, const engine::Vector3& position, float yaw, bool isFriend,
                                   const std::string& special, float size) {
  constexpr int charactersLayer = 20;
  const std::string folder = "off/one/chara_anim_battle/", motion = folder + "motion_battle_" + model;
  const std::string camera = folder + "camera_battle_" + model;
  const auto* original = bundles_.Load<SceneObject>("xor/one/chara_model_base/" + model);
  auto* states = bundles_.Load<engine::StateMachine>(folder + "anim_ctrl");
  const auto* clips = bundles_.Load<MotionBattleLinkerBase>(motion);
  if (!original || !clips || !states) return nullptr;
  engine::OverrideController& controller = *motions_.emplace_back(std::make_unique<engine::OverrideController>(states));
  clips->ApplyOverrideController(controller);
  const auto* own =
      !Has(motion + "_" + special) ? nullptr : bundles_.Load<MotionBattleLinkerSp>(motion + "_" + special);
  if (own) own->ApplyOverrideController(controller);
  const auto* entrance =
      !Has(motion + "_ene_ent") ? nullptr : bundles_.Load<MotionBattleLinkerEnemyEntry>(motion + "_ene_ent");
  if (entrance) entrance->ApplyOverrideController(controller);

  SceneObject& place = SceneObject::Create(model);
  place.SetLocalPosition(position);
  place.SetLocalEulerAngles({0, yaw, 0});
  place.SetLocalScale(engine::Vector3(size));
  SceneObject& figure = SceneObject::Clone(*original, &place);
  figure.SetLayerDeep(charactersLayer);
  auto& fighter = place.Add<Fighter>();
  fighter.modelId = QuorinResourceUtility::ToModelId(model);
  fighter.isFriend = isFriend;
  fighter.special = special;
  AddEvents(fighter, folder + "anim_event");
  AddEvents(fighter, "off/one/chara_event_battle/anim_event_" + model);
  AddEvents(fighter, "off/one/chara_event_battle/anim_event_" + model + "_" + special);
  AddCameras<CameraBattleLinkerBase>(camera, fighter.modelId, special);
  AddCameras<CameraBattleLinkerSp>(camera + "_" + special, fighter.modelId, special);
  AddCameras<CameraBattleLinkerEnemyEntry>(camera + "_ene_ent", fighter.modelId, special);

  auto& loader = place.Add<ObjectLoader>();
  loader.model = &figure;
  loader.animator = figure.Get<engine::Animator>();
  loader.animator->SetController(motions_.back().get());
  fighter.SetLoader(&loader);
  fighter.OnLoadStart();
  auto* parts = figure.Get<CharaModel>();
  parts->SetupBattle();
  fighter.headTransform = parts->GetTransform(CharaModel::TransformType::Head);
  fighter.headPosition = fighter.headTransform->Position();
  fighter.OnLoadCompleteBase();
  for (const char* name : {"atk_in", "atk_out"}) fighter.animator->SetBool(name, clips->GetLinkInfo(name));
  fighter.animator->SetBool("buff_0_only", true);
  return &fighter;
}

} // namespace gallery
