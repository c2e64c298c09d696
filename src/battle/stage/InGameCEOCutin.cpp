/*
 * Films up to three characters at once, each in a window of its own. Setup gives each window a rig
 * at its character's head, a layer and a camera; Play then starts a task that opens the windows,
 * starts motions and camera clips one after another, and waits for them. In the meantime
 * OnLateFrame carries the animated values from the rigs to the cameras. An animator's speed also
 * tells whether its rig is filming: 0 means no. Stop gives characters and cameras back, and
 * EndPlay also lets the letter boxes go and hides the page.
 */
#include "battle/stage/InGameCEOCutin.h"

#include <algorithm>

#include "battle/stage/InGameCEOMonitor.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCharacterObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaLayer.h"
#include "stage/objects/CharacterLoader.h"
#include "stage/posteffect/CameraEffect.h"
#include "stage/render/RenderManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UIUtility.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(InGameCEOCutin, cutinMonitor, monitorBase)

using engine::SceneObject;

namespace {

// Windows 0, 1 and 2 use the three layers just below charaLayer. Raising the number of windows
// means lowering this too.
constexpr int firstLayer = charaLayer - 3; // each window sees only its own character

// Names the clip that Film replaces; the state and the replacement must use the same name.
constexpr const char* placeholder = "DUMMY_camera";

} // namespace

// One state machine serves all rigs, but each has its own override controller, so a clip set for
// one window leaves the others alone. The animators stand still until Film sets their speed.
void InGameCEOCutin::OnCreated() {
  states_.layers = {{.states = {{.name = "camera", .placeholder = placeholder}}}};
  states_.OnCreated();
  for (Rig& rig : rigs_) {
    SceneObject& base = SceneObject::Create("CEOCamera", &Object());
    rig.base = &base;
    rig.place = &SceneObject::Create("camera", &base);
    rig.clips = std::make_unique<engine::OverrideController>(&states_);
    rig.animator = &base.Add<engine::Animator>();
    rig.animator->speed = 0;
    rig.animator->SetController(rig.clips.get());
  }
}

void InGameCEOCutin::OnTeardown() {
  // Stop moves the monitors' cameras out from under the bases before these are destroyed.
  Stop();
  for (const Rig& rig : rigs_) engine::Destroy(rig.base.Get());
}

// Before

bool InGameCEOCutin::Setup(const std::vector<InGameCharacterObject*>& characters) {
  // The scarcest of them decides: four characters, three monitors and two frames give two windows.
  count_ = std::min({characters.size(), most, cutinMonitor.size(), monitorBase.size()});
  SetupMonitors(count_);
  for (size_t i = 0; i < count_; i++) SetupRig(i, *characters[i]);
  return count_ > 0;
}

void InGameCEOCutin::SetupMonitors(size_t count) {
  using enum InGameCEOMonitor::SplitPositionType;
  // Goes over all frames, not just those in use, so that frames left on by a larger cut-in are
  // switched off.
  for (size_t i = 0; i < monitorBase.size(); i++) {
    if (monitorBase[i]) monitorBase[i]->Object().SetActive(i < count);
  }
  for (size_t i = 0; i < count; i++) {
    // Two windows become Left and Right, three Left, Center and Right. The mesh depends on this,
    // so it is marked for rebuilding.
    cutinMonitor[i]->positionType = count == 1 ? Single : i == 0 ? Left : i + 1 == count ? Right : Center;
    cutinMonitor[i]->SetVerticesDirty();
  }
}

void InGameCEOCutin::SetupRig(size_t index, InGameCharacterObject& character) {
  Rig& rig = rigs_[index];
  rig.character = &character;
  rig.base->SetParent(&character.Object());
  rig.base->SetLocalRotation({});
  rig.base->SetLocalScale(engine::Vector3(1)); // pages are far larger than a stage
  MoveToHead(rig);
  character.Object().SetLayerDeep(firstLayer + int(index));

  engine::Camera* camera = cutinMonitor[index]->GetMonitorItem().camera.Get();
  if (!camera || !RenderManager::isValid()) return;
  const engine::Camera& main = *RenderManager::instance()->mainCamera;
  camera->Object().SetParent(rig.base.Get(), engine::KeepPlacement::Local);
  camera->nearPlane = main.nearPlane;
  camera->farPlane = main.farPlane;
  // Window 1 takes the main camera's layers without charaLayer and adds charaLayer - 2, where its
  // character has just been put. The other characters filmed are on layers it does not add.
  camera->layers = (main.layers & ~(1u << charaLayer)) | 1u << (firstLayer + index);
}

// Without a face node the base stays where it is.
void InGameCEOCutin::MoveToHead(const Rig& rig) const {
  const SceneObject* head = rig.character ? rig.character->GetFaceTransform() : nullptr;
  if (head) rig.base->SetPosition(head->Position());
}

// Meanwhile

void InGameCEOCutin::Play() {
  if (count_ == 0) return;
  Object().SetActive(true);
  // Set before the task starts, because that waits a frame first and a caller asking at once must
  // not take the cut-in for finished.
  isPlaying_ = true;
  if (TweenGroup* in = TweenGroup::Find(&Object(), "in")) {
    in->PlayTweens();
    in->UpdateImmediate();
  }
  StartTask(DoPlay());
}

// All windows open together, then the characters start 0.05 seconds apart, each followed by the
// line at its window's right side. The cut-in counts as playing until clips and opening tweens are
// over, and 0.1 seconds more.
engine::Task<> InGameCEOCutin::DoPlay() {
  co_await engine::NextFrame();
  for (size_t i = 0; i < count_; i++) ShowMonitor(i);
  for (size_t i = 0; i < count_; i++) {
    Rig& rig = rigs_[i];
    if (!rig.character) continue;
    // The character may have moved since Setup, so its head is looked up again.
    MoveToHead(rig);
    rig.character->EndAction();
    rig.character->PlayMotion("ceo_assist", ActionObject::defaultMotionTransitionDuration);
    Film(rig);
    co_await engine::Seconds(0.05);
    ShowLine(i);
  }
  ShowLetterBoxes();
  const auto isFilming = [this] {
    return std::any_of(rigs_.begin(), rigs_.begin() + count_, [](const Rig& rig) {
      // A rig that found no clip keeps speed 0 and is left out; its time would not advance, and
      // the wait would not end.
      return rig.character && rig.animator->speed > 0 && rig.animator->Current().time < 1;
    });
  };
  co_await engine::Until([&isFilming] { return !isFilming(); });
  const engine::Ref<TweenGroup> in = TweenGroup::Find(&Object(), "in");
  co_await engine::Until([&in] { return !in || !in->isUnderWay(); });
  co_await engine::Seconds(0.1);
  isPlaying_ = false;
}

void InGameCEOCutin::Film(Rig& rig) const {
  const auto* manager = InGameCameraManager::instance();
  const auto* files = rig.character->characterLoader();
  engine::AnimationClip* clip = manager && files ? manager->GetAnimationClip(files->animId, "ceo_assist") : nullptr;
  // Without a clip the speed stays 0, so OnLateFrame leaves this camera alone and DoPlay does not
  // wait for it.
  if (!clip) return;
  rig.clips->Replace(placeholder, clip);
  rig.animator->Play("camera");
  // Applies the first pose at once, so that the camera does not start from where the place stood
  // before.
  rig.animator->Evaluate(0);
  rig.animator->speed = 1;
}

void InGameCEOCutin::ShowMonitor(size_t index) const {
  InGameCEOMonitor& monitor = *cutinMonitor[index];
  monitor.Show();
  engine::Camera* camera = monitor.GetMonitorItem().camera.Get();
  if (!camera || !monitor.renderTexture() || !RenderManager::isValid()) return;
  // The camera belongs to the monitor and is used again in later cut-ins, so it may have the
  // effect already. The bloom is taken from the main camera's effect so that the window matches
  // the stage.
  auto& effect = camera->Object().GetOrAdd<CameraEffect>();
  effect.Initialize(monitor.renderTexture());
  effect.model.bloom = RenderManager::instance()->cameraEffect->model.bloom;
  effect.Apply();
}

// The cameras stand beside the places that the clips move: these are stretched.
void InGameCEOCutin::OnLateFrame() {
  for (size_t i = 0; i < count_; i++) {
    const Rig& rig = rigs_[i];
    engine::Camera* camera = cutinMonitor[i] ? cutinMonitor[i]->GetMonitorItem().camera.Get() : nullptr;
    if (!camera || !rig.place || rig.animator->speed == 0) continue;
    camera->fieldOfView = rig.place->LocalScale().z;
    camera->Object().SetLocalPosition(rig.place->LocalPosition());
    camera->Object().SetLocalRotation(rig.place->LocalRotation() *
                                      engine::AngleAxis(180, engine::Up)); // they look back
  }
}

engine::Ref<EffectCtrl> InGameCEOCutin::CreateEffect(const std::string& name) const {
  auto* canvas = Object().GetAbove<engine::Canvas>();
  if (!canvas || !EffectManager::isValid()) return nullptr;
  // One order above the canvas, so that the effect is drawn over the windows.
  return EffectManager::instance()->Create(name, &Object(), UIUtility::uiLayer, canvas->Sorting().sortingLayer,
                                           canvas->Sorting().sortingOrder + 1);
}

void InGameCEOCutin::ShowLine(size_t index) {
  const float angle = cutinMonitor[index]->splitLineAngle();
  // The angle is 0 for a single window and for the rightmost one, so two windows get one line and
  // three get two.
  const auto line = angle != 0 ? CreateEffect(InGameSettings::Current().effect.ceoLineEffectName) : nullptr;
  if (!line) return;
  const engine::RectTransform& frame = *monitorBase[index];
  const engine::Vector3 edge = frame.Object().ToWorld({frame.LocalRect().Max().x, frame.LocalRect().Center().y, 0});
  // The middle of the frame's right edge is brought into this object's space, and just its x is
  // used; the line stays at height 0.
  line->Object().SetLocalPosition({Object().ToLocal(edge).x, 0, 0});
  line->Object().SetLocalRotation(engine::AngleAxis(angle, engine::Forward));
  lines_.push_back(line);
}

void InGameCEOCutin::ShowLetterBoxes() {
  const auto* area = Object().Get<engine::RectTransform>();
  for (const bool isTop : {true, false}) {
    const auto box = area ? CreateEffect(InGameSettings::Current().effect.ceoLetterBoxEffectName) : nullptr;
    if (!box) return;
    box->Object().SetLocalPosition({0, isTop ? area->LocalRect().Max().y : area->LocalRect().Min().y, 0});
    // Both boxes are the same effect; the lower one is turned over to face the other way.
    if (!isTop) box->Object().SetLocalRotation(engine::AngleAxis(180, engine::Right));
    letterBoxes_.push_back(box);
  }
}

// Afterwards

void InGameCEOCutin::Stop() {
  isPlaying_ = false;
  // Taking the count out makes a repeated call harmless, as when teardown follows EndPlay.
  // References are checked one by one, since some objects may have gone before.
  const size_t count = std::exchange(count_, 0);
  for (size_t i = 0; i < count; i++) {
    Rig& rig = rigs_[i];
    if (rig.character) rig.character->Object().SetLayerDeep(charaLayer);
    rig.character = nullptr;
    if (rig.animator) rig.animator->speed = 0;
    if (rig.base) rig.base->SetParent(&Object());
    if (!cutinMonitor[i]) continue;
    const MonitorItem& item = cutinMonitor[i]->GetMonitorItem();
    if (item.camera && item.rootObject) item.camera->Object().SetParent(item.rootObject.Get());
    cutinMonitor[i]->HideImmediate();
  }
  // The effects of the monitors switch off the bloom of all shaders as they go.
  const auto effect = RenderManager::isValid() ? RenderManager::instance()->cameraEffect : nullptr;
  // Comes after the loop, when the monitors have been hidden, and is needed only if there were
  // windows.
  if (count > 0 && effect) effect->Rebuild();
  for (const auto& line : std::exchange(lines_, {})) {
    if (line) line->Delete();
  }
}

void InGameCEOCutin::EndPlay() {
  Stop();
  for (const auto& box : std::exchange(letterBoxes_, {})) {
    if (!box) continue;
    box->Object().SetParent(Object().Parent()); // it goes by itself, after this has gone
    box->Stop();
  }
  Object().SetActive(false);
}
