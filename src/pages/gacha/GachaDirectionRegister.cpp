#include "battle/stage/GachaDirectionSp.h"
#include "core/collections/ItemAt.h"
#include "engine/draw/Light.h"
#include "engine/objects/Scene.h"
#include "pages/gacha/GachaDirectionManager.h"
#include "settings/OutGameSettings.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/rig/Swinger.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "ui/Widgets.h"

// The presentation of a draw up to the moment when the register is open.

using engine::KeepPlacement;
using gacah_direction_settings::BinderLogoType;
using gacah_direction_settings::BinderTapType;
using gacah_direction_settings::VoiceType;

namespace {

void Attach(const engine::Ref<engine::SceneObject>& object, const engine::Ref<engine::SceneObject>& parent) {
  if (object && parent) object->SetParent(parent.Get(), KeepPlacement::Local);
}

} // namespace

void GachaDirectionManager::Play() {
  StartTask(DoPlay());
}

// Whatever goes wrong, the page goes on to the cards.
engine::Task<> GachaDirectionManager::DoPlay() {
  try {
    co_await DoDirection();
  } catch (...) {
    engine::ReportFailure("presentation of a draw");
  }
  StopVoice();
  GachaDirectionSp::Delete();
  cover_.GiveBack();
  const engine::Ref<IUIListener> listener = listener_;
  EndTasks(); // nothing outlives it, and time goes on as usual
  if (listener) listener->EndDirection();
}

engine::Task<> GachaDirectionManager::DoDirection() {
  co_await DoFirstCut();
  co_await DoBinderCut();
  co_await DoPlaceFiles();
  for (size_t i = 0; i < settings.rewardDetails.size(); i++) co_await DoCard(i);
}

// Somebody brings the register

engine::Task<> GachaDirectionManager::DoFirstCut() {
  Show(firstCut.obj);
  ShowPresenters();
  const gacha_cuts::Voice voice = ItemAt(firstCut.voices, settings.voiceType);
  if (firstCut.cameraAnimator) {
    firstCut.cameraAnimator->SetEnabled(true);
    firstCut.cameraAnimator->Play(voice.cameraState);
  }
  if (firstCut.camera) firstCut.camera->SetEnabled(true);
  listener_->SetFirstCutSerif("");
  co_await engine::NextFrame();

  cover_.GiveBack();
  Show(listener_->GetSkip());
  voice_ = StartTask(DoPlayVoice());
  if (settings.voiceType == VoiceType::Fixed) StartTask(DoRareMotion());
  co_await DoWaitEnd(firstCut.cameraAnimator);
  StartTask(DoPlaySE(firstCut.lastSe));
  co_await DoFadeOut(fade1);
}

void GachaDirectionManager::ShowPresenters() {
  for (size_t i = 0; i < firstCut.charas.size(); i++) {
    const gacha_cuts::Chara& chara = firstCut.charas[i];
    if (!chara.instance) continue;
    CharaModel& model = *chara.instance;
    if (firstCut.obj) model.Object().SetParent(firstCut.obj.Get(), KeepPlacement::Local);
    if (chara.needWeapon) model.SetWeaponVisible(true);
    const std::string state = i == 0 ? ItemAt(firstCut.voices, settings.voiceType).charaState : chara.playState;
    if (model.animator && !state.empty()) model.animator->Play(state);
    if (i > 0 && chara.texFace > 0) model.SetTexFace(chara.texFace);
    if (chara.disableSwinger && model.swinger) model.swinger->SetEnabled(false);
  }
  for (const gacha_cuts::BGObject& part : firstCut.bgs) Show(part.animator);
  Attach(binderCut.binderTransform, hand_);
  if (!hand_ || !binderCut.binderTransform) return;
  binderCut.binderTransform->SetLocalPosition({0, 0, 0});
  binderCut.binderTransform->SetLocalRotation(engine::Quaternion(1, 0, 0, 0));
}

// The register alone

// All but the light on characters: some of them come later.
void GachaDirectionManager::HideStage() {
  const StageGroundManager* ground = StageGroundManager::instance().Get();
  if (!ground || !ground->sceneSettings) return;
  const engine::SceneObject& settings = ground->sceneSettings->Object();
  const auto& light = ground->sceneSettings->charaLightComponent;
  for (const auto& root : settings.GetScene()->Roots()) {
    if (root.get() != &settings) root->SetActive(false);
  }
  for (size_t i = 0; i < settings.ChildCount(); i++) {
    if (!light || &settings.Child(i) != &light->Object()) settings.Child(i).SetActive(false);
  }
}

void GachaDirectionManager::ChangeToBinder() {
  HideStage();
  listener_->SetFirstCutSerif("");
  Attach(binderCut.binderTransform, binderCut.binderParent);
  Hide(firstCut.obj);
  Show(binderCut.binderCutObject);
  Show(commonBGObj);
  if (skip_) StopVoice();
  const Part& binder = binderCut.binderTransform;
  engine::Renderer* cover = binder ? binder->GetBelow<engine::Renderer>() : nullptr;
  if (const auto material = ItemAt(binderCut.binderMaterials, settings.binderLogo); cover && material) {
    cover->SetMaterial(material.Get());
  }
  ShowEffect(ItemAt(binderLogoObjs, settings.binderLogo));
}

engine::Task<> GachaDirectionManager::DoBinderCut() {
  ChangeToBinder();
  co_await engine::NextFrame();
  co_await DoFadeIn(fade1);
  if (!skip_) {
    listener_->StartBinderTap();
    tapWait = true;
    co_await engine::Until([this] { return skip_ || !tapWait; });
  }
  co_await DoBinderTap();

  const Part logo = ItemAt(binderLogoObjs, settings.binderLogo);
  if (binderCut.binderAnimator) {
    binderCut.binderAnimator->SetController(binderCut.binderAnimCtrl.Get());
    binderCut.binderAnimator->Rebind();
  }
  ShowEffect(ItemAt(binderOpenObjs, settings.binderLogo));
  if (auto* control = logo ? logo->Get<EffectCtrl>() : nullptr) control->Stop();
  const bool isRainbow = settings.binderLogo == BinderLogoType::Rainbow && !skip_;
  engine::TaskHandle look;
  if (isRainbow) look = StartTask(DoPP(binderCut.pp));
  co_await engine::NextFrame();
  co_await DoWaitEnd(binderCut.binderAnimator);
  co_await DoFadeOut(fade2);

  look.Stop();
  if (isRainbow) binderCut.pp.Disable();
  Hide(logo);
  Hide(binderCut.binderCutObject);
  Hide(ItemAt(binderOpenObjs, settings.binderLogo));
}

// What the tap promises.
engine::Task<> GachaDirectionManager::DoBinderTap() {
  if (settings.binderTap == BinderTapType::None) co_return;
  if (settings.binderTap == BinderTapType::Vibration) {
    const GachaSettings::Vibration& pattern = OutGameSettings::Current().gachaSettings.vibration;
    StartTask(DoVibration(pattern.count, pattern.interval));
    co_return;
  }
  const gacha_cuts::BinderTapFx promise = ItemAt(binderTapFxs, settings.binderTap);
  const engine::Ref<EffectCtrl> onPage = ShowEffect(promise.effectUI, true), behind = ShowEffect(promise.effect3D);
  engine::TaskHandle look = StartTask(DoPP(promise.pp));
  co_await DoWaitEnd(onPage);
  co_await DoWaitEnd(behind);
  look.Stop();
  if (!promise.pp.enableCode.empty()) promise.pp.Disable();
  Hide(promise.effectUI);
  Hide(promise.effect3D);
}
