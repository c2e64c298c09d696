/*
 * Turns the commands of a story into calls on the characters, the main camera, the background and
 * the effects. OnInitialized saves the main camera's view before ResetCamera overwrites it with
 * that of adventureCamera, and OnTeardown gives it back. Commands look their character up in
 * advCharaList_ by key; one that names nobody does nothing, or calls its callback at once so that
 * the story can go on. Moving the camera may also move the characters, as their height can depend
 * on its distance.
 */
#include "stage/story/AdventureFacade.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"
#include "engine/text/Strings.h"
#include "stage/camera/CameraAngles.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/story/AdventureCharacterLoader.h"
#include "stage/story/AdventureCharacterObject.h"

using engine::Camera;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace {

// The actor commands go to the main camera under these names, so they can't reach a character that
// has one of them as its key.
bool IsCamera(const std::string& actor) {
  return actor == "Camera" || actor == "camera" || actor == "カメラ";
}

// Searches from the front and gives the first match, or end. The lambda names its return type so
// that comparing doesn't copy each string.
template <class List>
auto FindIn(List& list, const std::string& name) {
  return std::ranges::find(list, name, [](const auto& each) -> const std::string& { return each.first; });
}

// All that it sees and how; what it draws into stays, and so do its layers.
void CopyView(const Camera& from, Camera& to) {
  const auto target = to.target, depthTarget = to.depthTarget;
  const uint32_t layers = to.layers;
  CopyFields(from, to);
  to.target = target;
  to.depthTarget = depthTarget;
  to.layers = layers;
}

void Place(const SceneObject& from, SceneObject& to) {
  to.SetPosition(from.Position());
  to.SetRotation(from.Rotation());
}

} // namespace

// Life

engine::Task<> AdventureFacade::OnInitialized() {
  renderCamera_ = RenderManager::isValid() ? RenderManager::instance()->mainCamera : nullptr;
  SaveCamera();
  ResetCamera();
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySceneSettings();
  if (adventureCamera) adventureCamera->Object().SetActive(false);
  // Taken after the reset, as this is the place from which CalcAutoAdjustHumanHeight measures.
  initCameraPos_ = GetCameraPos();
  onStageOpened.Emit();
  return {};
}

void AdventureFacade::SaveCamera() {
  // Saves once: a second time would take the view of the story for the one from before.
  if (saveCameraParams_ || !renderCamera_) return;
  SceneObject& object = SceneObject::Create("SavedCamera", &Object());
  // Inactive, so that this camera holds values but draws nothing.
  object.SetActive(false);
  saveCameraParams_ = &object.Add<Camera>();
  CopyView(*renderCamera_, *saveCameraParams_);
  Place(renderCamera_->Object(), object);
}

void AdventureFacade::OnRelease() {
  engine::Destroy(&Object());
}

void AdventureFacade::OnTeardown() {
  onGone.Emit();
  ComponentSingleton::OnTeardown();
  if (!saveCameraParams_ || !renderCamera_) return;
  CopyView(*saveCameraParams_, *renderCamera_);
  Place(saveCameraParams_->Object(), renderCamera_->Object());
}

// People

AdventureCharacterObject* AdventureFacade::Find(const std::string& key) const {
  // Null for an unknown key, and also for an entry whose character has gone.
  const auto found = FindIn(advCharaList_, key);
  return found == advCharaList_.end() ? nullptr : found->second.Get();
}

SceneObject* AdventureFacade::FindSpike(int32_t id) const {
  const auto found = std::ranges::find(actorSpikes, id, &ActorSpike::id);
  return found == actorSpikes.end() ? nullptr : found->point.Get();
}

void AdventureFacade::SetActorPos(const std::string& actor, const Vector3& position) {
  if (IsCamera(actor)) return SetCameraPos(position);
  if (auto* chara = Find(actor)) chara->SetPosition(position);
}

Vector3 AdventureFacade::GetActorPos(const std::string& actor) {
  if (IsCamera(actor)) return GetCameraPos();
  const auto* chara = Find(actor);
  return chara ? chara->GetPosition() : Vector3(0);
}

void AdventureFacade::SetActorEulerAngles(const std::string& actor, const Vector3& angles) {
  if (IsCamera(actor)) return SetCameraEulerAngles(angles);
  if (auto* chara = Find(actor)) chara->Object().SetLocalEulerAngles(angles);
}

Vector3 AdventureFacade::GetActorEulerAngles(const std::string& actor) {
  if (IsCamera(actor)) return GetCameraEulerAngles();
  const auto* chara = Find(actor);
  return chara ? chara->Object().LocalEulerAngles() : Vector3(0);
}

void AdventureFacade::LoadCharacterModel(const std::string& model, const std::string& key, const std::string& talk_name,
                                         const Done& on_loaded) {
  // Whoever is already there under this key stays, and the callback comes before this returns.
  if (Find(key)) return on_loaded();
  SceneObject* parent = go_charModelTop ? go_charModelTop.Get() : &Object();
  SceneObject& object = SceneObject::Create("AdvChar: " + key + " (" + model + ")", parent);
  auto& chara = object.Add<AdventureCharacterObject>();
  chara.Initialize(model, talk_name, *this);
  // An entry left by a character that has gone would be found first and hide the new one.
  std::erase_if(advCharaList_, [&key](const auto& each) { return each.first == key; });
  advCharaList_.emplace_back(key, &chara);
  object.Add<AdventureCharacterLoader>().Load(model, on_loaded);
}

void AdventureFacade::DeleteCharacterModelAll() {
  // The list is emptied first, so nothing called while they are destroyed can find one of them by
  // key.
  for (const auto& [key, chara] : std::exchange(advCharaList_, {})) {
    if (chara) engine::DestroyNow(&chara->Object());
  }
}

void AdventureFacade::DeleteCharacterModel(const std::string& key) {
  AdventureCharacterObject* chara = Find(key);
  std::erase_if(advCharaList_, [&key](const auto& each) { return each.first == key; });
  if (chara) engine::DestroyNow(&chara->Object());
}

void AdventureFacade::PlayMotion(const std::string& key, int32_t motion_id, float param, const Done& on_complete) {
  currentActorKey_ = key;
  auto* chara = Find(key);
  // Only a character that can play the motion takes the callback; otherwise it is called here, so
  // that whoever waits for the end isn't held up.
  if (!chara || !chara->PlayMotion(motion_id, param, on_complete)) on_complete();
}

void AdventureFacade::SetCharacterSpike(const std::string& key, int32_t spike_id) {
  const SceneObject* spike = FindSpike(spike_id);
  if (auto* chara = Find(key); chara && spike) chara->SetPosAndRot(*spike);
}

void AdventureFacade::SetCharacterFace(const std::string& key, FaceType face, bool keep_lookat, float speed_scale) {
  if (auto* chara = Find(key)) chara->SetFace(face, keep_lookat, speed_scale);
}

void AdventureFacade::PlayEmotion(const std::string& key, const std::string& effect) {
  // An effect that isn't loaded is passed over; an empty name goes through to the character
  // unchecked.
  if (!effect.empty() && !(EffectManager::isValid() && EffectManager::instance()->IsLoaded(effect))) return;
  if (auto* chara = Find(key)) chara->PlayEmotionEffect(effect);
}

void AdventureFacade::PlayCharaEffect(const std::string& key, const std::string& effect) {
  if (!effect.empty() && !(EffectManager::isValid() && EffectManager::instance()->IsLoaded(effect))) return;
  if (auto* chara = Find(key)) chara->PlayEffect(effect);
}

void AdventureFacade::StopCharaEffect(const std::string& key, const std::string& effect) {
  if (auto* chara = Find(key)) chara->StopEffect(effect);
}

void AdventureFacade::SetCharaAlpha(const std::string& key, float start, float end, float time) {
  if (auto* chara = Find(key)) chara->SetAlpha(start, end, time);
}

bool AdventureFacade::IsCharaAlphaChanging(const std::string& key) {
  const auto* chara = Find(key);
  return chara && chara->IsAlphaChanging();
}

float AdventureFacade::GetCharaAlpha(const std::string& key) {
  const auto* chara = Find(key);
  return chara ? chara->GetAlpha() : 0;
}

// Looks

void AdventureFacade::SetLookAtTarget(const std::string& key, const std::string& target_key, float time,
                                      const Done& on_end, int32_t spike_id) {
  const AdventureCharacterObject* target = Find(target_key);
  // A target that isn't on the stage leaves the spike to look at.
  if (!target) return SetLookAtSpike(key, spike_id, time, on_end);
  // Its own eyes give no direction, so a character that is its own target gets angles of 0
  // instead.
  if (target == Find(key)) return SetLookAtAngles(key, Vector2(0), time, on_end, false);
  // The eyes are read once, so this point doesn't follow a target that moves later.
  SetLookAtPosition(key, target->GetEyesPosition(), time, on_end);
}

// At the height of its own eyes.
void AdventureFacade::SetLookAtSpike(const std::string& key, int32_t spike_id, float time, const Done& on_end) {
  const SceneObject* spike = FindSpike(spike_id);
  const AdventureCharacterObject* chara = Find(key);
  if (!spike || !chara) return on_end();
  const Vector3 place = spike->Position();
  // With the spike at (2, 0, 5) and eyes at a height of 1.4, it looks at (2, 1.4, 5).
  SetLookAtPosition(key, {place.x, chara->GetEyesPosition().y, place.z}, time, on_end);
}

void AdventureFacade::SetLookAtPosition(const std::string& key, const Vector3& position, float time,
                                        const Done& on_end) {
  auto* chara = Find(key);
  if (!chara) return on_end();
  chara->SetLookAtPosition(position, time, on_end);
}

void AdventureFacade::SetLookAtAngles(const std::string& key, const Vector2& angles, float time, const Done& on_end,
                                      bool is_only_eyes) {
  auto* chara = Find(key);
  if (!chara) return on_end();
  chara->SetLookAtAngles(angles, time, on_end, is_only_eyes);
}

Vector3 AdventureFacade::GetLookAtPos(int spike_id) {
  const SceneObject* spike = FindSpike(spike_id);
  return spike ? spike->Position() : Vector3(0);
}

Vector3 AdventureFacade::GetLookAtPos(const std::string& key) {
  const auto* chara = Find(key);
  return chara && chara->charaModel() ? CharaModelLookAtIK::GetLookAtPos(chara->charaModel()) : Vector3(0);
}

// The camera

void AdventureFacade::SetCameraPos(const Vector3& position) {
  if (!renderCamera_) return;
  renderCamera_->Object().SetPosition(position);
  // The camera has to be moved first, as each adjustment reads its new place. Without the
  // interpolation the distance plays no part and nobody needs to move.
  if (!autoAdjustHumanHeight.distanceInterpolation) return;
  for (const auto& [key, chara] : advCharaList_) {
    if (chara) chara->ApplyHeightAdjust();
  }
}

Vector3 AdventureFacade::GetCameraPos() {
  return renderCamera_ ? renderCamera_->Object().Position() : Vector3(0);
}

void AdventureFacade::SetCameraEulerAngles(const Vector3& angles) {
  if (renderCamera_) renderCamera_->Object().SetLocalEulerAngles(angles);
}

Vector3 AdventureFacade::GetCameraEulerAngles() {
  return renderCamera_ ? renderCamera_->Object().LocalEulerAngles() : Vector3(0);
}

void AdventureFacade::ResetCamera() {
  if (!renderCamera_ || !adventureCamera) return;
  CopyView(*adventureCamera, *renderCamera_);
  Place(adventureCamera->Object(), renderCamera_->Object());
}

// A narrow window sees all who stand side by side, and more above and below them.
void AdventureFacade::OnLateFrame() {
  if (!renderCamera_ || !adventureCamera) return;
  const Vector2 picture = renderCamera_->PixelRect().Size();
  const float rate = picture.x / picture.y;
  // Starts from adventureCamera in each frame, so the widening doesn't add up; a field of view set
  // directly on the main camera is overwritten here.
  renderCamera_->fieldOfView = FitOut(adventureCamera->fieldOfView, rate);
  // Grows only when the picture is narrower than wideRate: at half of it the background is scaled
  // by 2, at anything wider by 1.
  if (background) background->Object().SetLocalScale(Vector3(std::max(1.0f, wideRate / rate)));
}

float AdventureFacade::CalcAutoAdjustHumanHeight(float head_height) {
  const AutoAdjustHumanHeight& settings = autoAdjustHumanHeight;
  if (settings.standardHeadHeight <= 0) return 0;
  // With the default settings a head at 1.58 gives (1.48 - 1.58) * 0.3 = -0.03, so the taller one
  // goes down.
  const float adjust = (settings.standardHeadHeight - head_height) * settings.adjustCoef;
  if (!settings.distanceInterpolation) return adjust;
  // CameraBaseZ is negative and so shortens both distances: a start at z -7.71 gives 4 and a
  // camera now at -5.71 gives 2, which halves the adjustment. Farther away than at the start it
  // stays whole.
  const float now = std::abs(GetCameraPos().z) + CameraBaseZ, first = std::abs(initCameraPos_.z) + CameraBaseZ;
  const bool isBetween = now >= 0 && now <= first && first > 0;
  return isBetween ? adjust * engine::Clamp01(now / first) : adjust;
}

// Who speaks

std::string AdventureFacade::GetTalkName(const std::string& key) {
  const auto* chara = Find(key);
  // A key that is nobody here serves as the name itself.
  return chara ? chara->talkName : key;
}

void AdventureFacade::SetTalkChara(const std::string& keys) {
  talkActorList_.clear();
  for (std::string_view key : engine::Split(keys, ';')) talkActorList_.emplace_back(key);
}

int32_t AdventureFacade::GetTalkCharaModelID() {
  // The keys "a;b" make two speakers, and two have no single model, hence 0, as for nobody.
  const auto* chara = talkActorList_.size() == 1 ? Find(talkActorList_[0]) : nullptr;
  return chara ? chara->modelID : 0;
}

std::vector<AdventureCharacterObject*> AdventureFacade::Speakers() const {
  std::vector<AdventureCharacterObject*> speakers;
  for (const std::string& key : talkActorList_) {
    if (auto* chara = Find(key)) speakers.push_back(chara);
  }
  return speakers;
}

void AdventureFacade::SetRandomMouth(bool is_active, bool is_speaking) {
  if (is_active) {
    for (auto* chara : Speakers()) chara->SetRandomMouth(true, is_speaking);
    return;
  }
  // Stopping goes to all, as the speakers may have changed since their mouths began to move.
  for (const auto& [key, chara] : advCharaList_) {
    if (chara) chara->SetRandomMouth(false, false);
  }
}

void AdventureFacade::SetRandomMouthWeightScale(const std::string& key, float scale) {
  if (key.empty()) {
    for (auto* chara : Speakers()) chara->SetRandomMouthWeightScale(scale);
  } else if (auto* chara = Find(key)) {
    chara->SetRandomMouthWeightScale(scale);
  }
}

// What lies behind, and effects

void AdventureFacade::SetBackGround(int32_t image_id, float fade_time, int32_t effect_id, const Done& on_complete,
                                    bool is_wait_fade) {
  if (!background) return on_complete();
  background->Change(image_id, fade_time, effect_id, on_complete, is_wait_fade);
}

void AdventureFacade::PlayEffect(const std::string& name, int32_t spike_id, const Vector3& offset,
                                 const Vector3& angles, float scale) {
  // What follows the colon only tells effects apart: fx:1 and fx:2 are both made from fx, but are
  // held under their full names. Without a colon find gives npos, and substr takes the whole name.
  const std::string templateName = name.substr(0, name.find(':'));
  const auto effect = EffectManager::isValid() ? EffectManager::instance()->Create(templateName) : nullptr;
  if (!effect) return;
  const SceneObject* spike = FindSpike(spike_id);
  const Vector3 place = spike ? spike->Position() : Vector3(0);
  const engine::Quaternion turn = spike ? spike->Rotation() : engine::Quaternion();
  SceneObject& object = effect->Object();
  // The offset turns with the spike: from a spike at (3, 0, 0), turned by 180 degrees around y, an
  // offset of (1, 0, 0) leads to (2, 0, 0).
  object.SetLocalPosition(place + turn * offset);
  // The spike's turn is applied first and the angles after it.
  object.SetLocalRotation(length(angles) < 1e-5f ? turn : engine::FromEuler(angles) * turn);
  object.SetLocalScale(Vector3(scale));
  AddEffect(name, *effect);
}

void AdventureFacade::AddEffect(const std::string& name, EffectCtrl& effect) {
  // Effects that have gone are dropped first, since one with the same name would keep the new one
  // out.
  std::erase_if(effectList_, [](const auto& each) { return !each.second; });
  if (effect.isLoop() && FindIn(effectList_, name) == effectList_.end()) effectList_.emplace_back(name, &effect);
}

void AdventureFacade::DeleteEffect(const std::string& name) {
  // An empty name matches every entry. The condition itself stops the effect, so each is stopped
  // as it leaves the list.
  std::erase_if(effectList_, [&name](const auto& each) {
    if (!name.empty() && each.first != name) return false;
    if (each.second) each.second->Stop();
    return true;
  });
}
