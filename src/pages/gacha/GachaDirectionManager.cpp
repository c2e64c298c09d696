#include "pages/gacha/GachaDirectionManager.h"

#include "assets/load/AssetLoader.h"
#include "battle/stage/GachaDirectionSp.h"
#include "engine/objects/FramePlace.h"
#include "engine/ui/Canvas.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/model/BlendShapeData.h"
#include "stage/model/CharaLayer.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "ui/Widgets.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

using engine::SceneObject;

namespace {

// Before the models read where they stand, and before the camera looks at them.
const engine::PlacedInFrame<GachaDirectionManager> gachaDirectionManagerPlace(engine::FramePlace::Carriers);

} // namespace

// Its life

void GachaDirectionManager::OnCreated() {
  ComponentSingleton::OnCreated();
  if (firstCut.camera) firstCut.camera->SetEnabled(false);
  if (firstCut.cameraAnimator) firstCut.cameraAnimator->SetEnabled(false);
  for (const Part& part : {commonBGObj, filesBGObj, binderCut.binderCutObject}) Hide(part);
  for (Parts* effects : {&binderLogoObjs, &binderOpenObjs, &fileLandObjs, &fileBGObjs, &fileRarityupBGObjs,
                         &fileRarityupUIObjs, &profileObjs}) {
    for (Part& effect : *effects) OwnEffect(effect);
  }
  for (auto& tap : binderTapFxs) {
    OwnEffect(tap.effectUI);
    OwnEffect(tap.effect3D);
  }
  OwnEffect(srUIObj);
}

// What the scene names may be the template of an effect: it is shown by a copy.
void GachaDirectionManager::OwnEffect(Part& effect) {
  if (effect && !effect->GetScene()) {
    SceneObject& copy = SceneObject::Clone(*effect, &Object());
    effect = &copy;
  }
  Hide(effect);
}

void GachaDirectionManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  StopVoice();
  GachaDirectionSp::Delete();
  cover_.GiveBack();
}

// Set-up

engine::Task<> GachaDirectionManager::Setup(engine::Ref<IUIListener> listener, engine::Ref<AssetLoader> loader,
                                            gacah_direction_settings::GachaDirectionSettings draw, CardFades fades,
                                            float serifTime) {
  listener_ = listener;
  settings = std::move(draw);
  fades_ = fades;
  serifTime_ = serifTime;
  for (size_t i = 0; i < firstCut.charas.size(); i++) StartTask(DoLoadPresenter(i, loader));
  co_await loader->Wait();
  co_await engine::NextFrame(); // all have been told
  if (firstCut.cameraAnimator) firstCut.cameraAnimator->SetController(firstCut.cameraAnimCtrl.Get());
  SetupStageParts();

  cover_ = UISystemManager::instance()->HoldCover();
}

engine::Task<> GachaDirectionManager::DoLoadPresenter(size_t index, engine::Ref<AssetLoader> loader) {
  const int32_t id = firstCut.charas[index].modelID;
  AsciiString path;
  if (id <= 0 || !QuorinResourceUtility::GetCharaModelAssetPath(id, "xor/one/chara_model_base/", "", path)) co_return;
  const auto base = loader->LoadAndInstantiate<SceneObject>(AssetPath(path), &Object(), charaLayer);
  const auto shapes = QuorinResourceUtility::LoadCharaModelAsset<BlendShapeData>(*loader, id, "_bs_all");
  CharaModelAdvLoad story{.modelID = id};
  if (firstCut.charas[index].needFaceData) story.loFaceData = QuorinResourceUtility::LoadAdvFaceData(*loader, id);
  co_await loader->Wait();

  const SceneObject* object = base ? base->GetAsset<SceneObject>() : nullptr;
  CharaModel* model = object ? object->Get<CharaModel>() : nullptr;
  if (!model) co_return;
  if (const auto* data = shapes ? shapes->GetAsset<BlendShapeData>() : nullptr) data->Apply(*model);
  model->SetupRoom(story);
  SetupPresenter(firstCut.charas[index], *model);
  if (index > 0) co_return;
  model->CreateHandDummies(false, true); // the first one brings the register
  hand_ = model->dummyR_Hand;
}

void GachaDirectionManager::SetupPresenter(gacha_cuts::Chara& chara, CharaModel& model) {
  chara.instance = &model;
  if (model.animator) {
    model.animator->SetController(chara.animCtrl.Get());
    model.animator->appliesRootMotion = false;
  }
  SceneObject* root = model.GetTransform(CharaModel::TransformType::Root);
  chara.moveRoot = &SceneObject::Create("Move_d", root ? root : &model.Object());
  chara.posRot.Apply(*chara.moveRoot);
}

void GachaDirectionManager::SetupStageParts() {
  const auto stage = StageGroundManager::instance()->sceneSettings;
  for (gacha_cuts::BGObject& part : firstCut.bgs) {
    SceneObject* object = stage ? stage->Object().FindPath(part.path) : nullptr;
    if (!object) continue;
    part.posRot.Apply(*object);
    const size_t holder = part.modelIndex > 0 ? size_t(part.modelIndex) : firstCut.charas.size();
    if (holder < firstCut.charas.size() && firstCut.charas[holder].instance) {
      object->SetParent(firstCut.charas[holder].instance->GetTransform(part.attachTarget),
                        engine::KeepPlacement::Local);
    }
    if (!part.animCtrl) continue;
    part.animator = &object->GetOrAdd<engine::Animator>();
    part.animator->SetController(part.animCtrl.Get());
    object->SetActive(false);
  }
}

void GachaDirectionManager::SortEffects(const engine::Canvas& page) {
  const auto sort = [&](const Part& effect, int before) {
    if (!effect) return;
    for (engine::Renderer* renderer : effect->GetAllBelow<engine::Renderer>(true)) {
      renderer->Object().SetLayer(UIUtility::uiLayer);
      renderer->sortingLayer = page.sortingLayer;
      renderer->sortingOrder = page.sortingOrder + before;
    }
  };
  for (const auto& tap : binderTapFxs) sort(tap.effectUI, 1);
  for (const Part& effect : fileLandObjs) sort(effect, -1);
  for (const Part& effect : profileObjs) sort(effect, 1);
  for (const Part& effect : fileRarityupUIObjs) sort(effect, 1);
  sort(srUIObj, -1);
}

// Each frame

void GachaDirectionManager::OnFrame() {
  std::erase(effects_, nullptr);
  for (const auto& effect : std::vector(effects_)) {
    if (effect && effect->IsRunning()) effect->OnUpdate();
  }
}

void GachaDirectionManager::OnLateFrame() {
  if (GachaDirectionSp::isValid()) return; // a special skill has a camera of its own
  for (const gacha_cuts::Chara& chara : firstCut.charas) {
    if (!chara.instance || !chara.instance->IsRunning() || !chara.moveRoot) continue;
    chara.instance->Object().SetLocalPosition(chara.moveRoot->LocalPosition());
    chara.instance->Object().SetLocalRotation(chara.moveRoot->LocalRotation());
  }
  MoveCamera();
  MoveLips();
}

void GachaDirectionManager::MoveCamera() const {
  if (!RenderManager::isValid() || !RenderManager::instance()->mainCamera) return;
  engine::Camera& main = *RenderManager::instance()->mainCamera;
  if (firstCut.camera && firstCut.camera->IsRunning() && firstCut.cameraTransform) {
    const SceneObject& place = *firstCut.cameraTransform;
    main.Object().SetPosition(place.Position());
    main.Object().SetRotation(place.Rotation() * engine::AngleAxis(180, engine::Up));
    main.fieldOfView = place.LocalScale().z;
  } else if (binderCut.binderCamera && binderCut.binderCamera->IsRunning() && binderCut.binderCameraTransform) {
    main.Object().SetPosition(binderCut.binderCameraTransform->Position());
    main.Object().SetRotation(binderCut.binderCameraTransform->Rotation());
    main.fieldOfView = binderCut.binderCamera->fieldOfView;
  }
}

void GachaDirectionManager::MoveLips() {
  if (!voiceSoundHandler_.soundPlayer && !isWaitVoice_) return;
  constexpr float silence = 0.0001f;
  const bool isPlaying = voiceSoundHandler_.IsPlaying();
  if (!isPlaying && !isWaitVoice_) return StopVoice();
  const auto speaker = firstCut.charas.empty() ? nullptr : firstCut.charas.front().instance;
  if (!speaker || !speaker->adv) return;
  speaker->adv->SetRandomMouth(isPlaying, isPlaying && voiceSoundHandler_.GetNowSourceVolume() > silence);
}

void GachaDirectionManager::StopVoice() {
  isWaitVoice_ = false;
  if (!firstCut.charas.empty()) {
    const auto& speaker = firstCut.charas.front().instance;
    if (speaker && speaker->adv) speaker->adv->SetRandomMouth(false, false);
  }
  voice_.Stop();
  voiceSoundHandler_.Stop();
  voiceSoundHandler_ = {};
}
