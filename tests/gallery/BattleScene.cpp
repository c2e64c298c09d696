/*
 * Plays an endless battle as a chain of coroutines. Begin creates the content and starts Play,
 * which loads the stage, waits for it, places the fighters and then awaits one turn after another.
 * A strike moves the attacker, the camera and the motions by fixed times and calls Hit at the
 * moment of the blow; the damage number then runs as a task of its own beside the turn. Turns name
 * fighters by their index in fighters_, so the order in which Play adds them matters.
 */
#include "BattleScene.h"

#include "engine/device/Clock.h"
#include "engine/math/Rotations.h"
#include "engine/objects/World.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/objects/CharacterObject.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UIManager.h"
#include "ui/root/UIUtility.h"
#include "ui/text/TextEx.h"

namespace gallery {

using engine::SceneObject;
using engine::Seconds;
using engine::Vector3;

// The camera

BattleCamera::BattleCamera() {
  // Kept across scenes, as are the children below it, so a change of scene doesn't take the
  // camera's transforms away.
  SceneObject& rig = SceneObject::Create("camera rig");
  rig.KeepAcrossScenes();
  SceneObject& animated = SceneObject::Create("animated", &rig);
  t_AnimationBase = &rig;
  cameraAnimator = &animated.Add<engine::Animator>();
  animatorTransform = &SceneObject::Create("camera", &animated);
  // Builds in code the controller that an asset would otherwise bring: one layer with one state,
  // whose clip is a placeholder. The layers are filled before OnCreated runs.
  states_.layers = {{.states = {{.name = "clip", .placeholder = "DUMMY"}}}};
  states_.OnCreated();
  animatorController = &states_;

  using enum CameraPointType;
  // The numbers after the position are distance, vertical angle, horizontal angle and blending
  // time: "attack" stands 4.7 away, 5 up and 303 around, and is reached in 0.35 seconds.
  const auto add = [this](const char* name, CameraPointType type, const Vector3& position, float distance, float up,
                          float around, float seconds) {
    presetSettings.push_back({.name = name,
                              .type = type,
                              .position = position,
                              .fieldOfView = 36,
                              .distance = distance,
                              .angleV = up,
                              .angleH = around,
                              .lerpTime = seconds});
  };
  add("default", Position, {0.3f, 1.1f, 0}, 8.1f, 8, 322, 0.7f);
  add("attack", AttackAll, {0, 0.95f, 0}, 4.7f, 5, 303, 0.35f);
  add("support", Character, {0.2f, 1.1f, 0}, 3.9f, 2, 172, 0.45f);
  // The first preset, "default", is also the starting view.
  settings = presetSettings.front();
}

// The stage

BattleScene& BattleScene::Create() {
  SceneObject& main = SceneObject::Create("battle");
  // Play runs on this object while the stage becomes the new scene, so the object has to outlive
  // the old one.
  main.KeepAcrossScenes();
  return main.Add<BattleScene>();
}

BattleScene::~BattleScene() = default;

void BattleScene::Begin(const std::string& content, const std::string& keptFolder) {
  // Has to come before the task, whose first step already uses the content.
  content_ = std::make_unique<BattleContent>(content, keptFolder);
  StartTask(Play());
}

void BattleScene::AddFighter(const std::string& model, const Vector3& home, float yaw) {
  // A character that can't be built is left out, and those after it move up by one index. Play
  // counts the fighters before it uses any index.
  if (CharacterObject* character = content_->AddCharacter(model, home, yaw)) fighters_.push_back({character, home});
}

// The battle

engine::Task<> BattleScene::Play() {
  content_->AddManagers(Object());
  if (!content_->LoadStage("bg_00_001_01")) co_return;
  // The stage only becomes the scene in the next frame. Its settings appear with it, and the two
  // calls below rely on them.
  co_await engine::Until([] { return bool(StageGroundManager::instance()->sceneSettings); });
  StageGroundManager::instance()->OnStageLoaded();
  InGameQualitySettings::instance()->ApplyPostProcess();
  for (const char* effect : {"ef_btl_slash", "ef_btl_01_hit01_00", "ef_btl_00000_001_003_00", "ef_btl_00000_002_000_00",
                             "ef_btl_00000_000_008_00"}) {
    content_->LoadEffect(effect);
  }

  AddFighter("chr_001_001_01", {0, 0, 0}, 25);
  AddFighter("chr_004_001_01", {0.3f, 0, -2.2f}, 30);
  AddFighter("chr_005_001_01", {-2.6f, 0, -1.2f}, 50);
  AddFighter("ene_901_001_01", {0.7f, 0, 1.7f}, 205);
  AddFighter("ene_902_001_01", {2.6f, 0, 1.5f}, 225);
  // The turns below use the indexes 0 to 4, so they need all five.
  if (fighters_.size() < 5) co_return;
  EffectManagerEx::instance()->Create("ef_btl_00000_000_008_00", &fighters_.back().character->Object());
  auto& camera = Object().Add<BattleCamera>();
  camera.Play("default");

  // One round takes about 11.45 seconds: the pause of 1.2, two plain strikes of 2.53, the support
  // of 2.3 and the skill of 2.89. Each turn is awaited, so no two fighters leave their places at
  // once.
  for (;;) {
    co_await Seconds(1.2);
    co_await Strike(0, 3, "atk_atk", 248);
    co_await Support(2, 1);
    co_await Strike(1, 4, "skl_01_atk", 1730);
    co_await Strike(3, 0, "atk_atk", 96);
  }
}

// Runs there, strikes and leaps back.
engine::Task<> BattleScene::Strike(int attacker, int target, std::string motion, int damage) {
  // The run lasts way seconds and ends reach units before the target. Fighter 0 at the origin
  // attacks fighter 3 at (0.7, 0, 1.7): the distance is about 1.84, so it stops 0.69 from home,
  // near (0.26, 0, 0.64).
  constexpr float way = 0.42f, reach = 1.15f;
  CharacterObject& actor = *fighters_[attacker].character;
  CharacterObject& other = *fighters_[target].character;
  const Vector3 home = fighters_[attacker].home;
  const Vector3 to = normalize(fighters_[target].home - home);
  // Remembered before the turn towards the target, to be restored after the leap back.
  const engine::Quaternion stood = actor._rotation();

  actor.SetRotationSmooth(engine::LookRotation(to));
  actor.ActBase(CharacterObject::ActionID::General, "run", ActBaseFlag::None, 0.1f);
  actor.MoveToTarget(fighters_[target].home - to * reach, way);
  StageCameraManager::instance()->Play("attack", &actor.Object(), &other.Object());
  co_await Seconds(way);

  actor.ActBase(CharacterObject::ActionID::General, motion, ActBaseFlag::None, 0.08f);
  // The time from the start of the motion to its blow; any motion but "atk_atk" counts as the
  // longer one.
  co_await Seconds(motion == "atk_atk" ? 0.36 : 0.72);
  Hit(target, damage);
  co_await Seconds(0.5);

  actor.ActBase(CharacterObject::ActionID::General, "atk_out", ActBaseFlag::None, 0.1f);
  actor.MoveToTarget(home, 0.45f);
  StageCameraManager::instance()->Play("default");
  co_await Seconds(0.45);
  // Sets the exact place after the timed move, so small differences can't add up over the rounds.
  actor.Set_position(home);
  actor.SetRotationSmooth(stood);
  co_await Seconds(0.8);
}

void BattleScene::Hit(int target, int damage) {
  const InGameSettings& settings = *InGameSettings::instance();
  CharacterObject& other = *fighters_[target].character;
  const SceneObject* camera = RenderManager::instance()->mainCameraTransform();
  // The middle of the body, 0.85 above the feet. The effect is moved from there 0.45 towards the
  // camera and takes the camera's rotation, so it faces the viewer.
  const Vector3 middle = other._position() + Vector3(0, 0.85f, 0);
  const Vector3 near = middle + normalize(camera->Position() - middle) * 0.45f; // before the body
  // Exactly 1000 is still a plain hit. Of the damages in Play only 1730 is critical; ShowDamage
  // uses the same limit for its larger type.
  const bool isCritical = damage > 1000;
  const auto& effects = settings.inGameCharacterObject;
  EffectManagerEx::instance()->PlayOneShot(near, camera->Rotation(),
                                           isCritical ? effects.criticalEffectName : effects.hitEffectName);
  other.ActGeneral(isCritical ? "dmg_02" : "dmg_01");
  StageCameraManager::instance()->ShakeCamera(settings.inGameBattle.defaultShakeCameraSettings);
  // Not awaited: the attacker goes on while the number is shown. The place is passed by value,
  // because the task outlives this call.
  StartTask(ShowDamage(other._position() + Vector3(0, settings.GetDamagePopTextOffsetY(0), 0), damage));
  hits_++;
}

// The number leaps up, rests and fades.
engine::Task<> BattleScene::ShowDamage(Vector3 place, int damage) {
  SceneObject& object = SceneObject::Create("damage", UIManager::instance()->backScreenCanvas.gameObject.Get());
  object.SetLayer(UIUtility::uiLayer);
  auto& text = object.Add<TextEx>();
  text.SetText(std::to_string(damage));
  text.SetFontSize(damage > 1000 ? 76 : 60);
  text.SetFontStyle(engine::FontStyle::Bold);
  text.SetAlignment(engine::TextAnchor::MiddleCenter);
  text.SetHorizontalWrap(engine::HorizontalWrap::Overflow);
  text.SetVerticalWrap(engine::VerticalWrap::Overflow);
  text.enableGradient = text.enableOutline = true;
  text.gradientColor = {1, 0.66f, 0.2f};
  text.outlineColor = {0.45f, 0.1f, 0.02f};
  text.outlineDisrance = {3, -3};

  const RenderManager& render = *RenderManager::instance();
  const double start = engine::Clock::Current().GameTime();
  constexpr float length = 0.95f;
  // Goes by game time and not by a count of frames, so the number stays equally long at any frame
  // rate.
  for (float time = 0; time < length; time = float(engine::Clock::Current().GameTime() - start)) {
    // Grows from 0 to 1 in the first 0.14 seconds. Halfway, at 0.07, the number has risen by 0.15
    // and its scale is down from 1.6 to 1.3.
    const float leap = std::min(time / 0.14f, 1.0f);
    const Vector3 above = place + Vector3(0, 0.3f * leap, 0);
    // Projected anew in every frame, since the camera moves and shakes while the number has to
    // stay over its place in the world.
    const Vector3 point = UIManager::instance()->WorldToLocalScreenPoint(*render.mainCamera, above, render.renderScale);
    text.Rectangle().SetAnchoredPosition({point.x, point.y});
    object.SetLocalScale(Vector3(1.6f - 0.6f * leap));
    // Opaque until 0.7 seconds, when 0.25 are left; at 0.85 the alpha is 0.4.
    text.SetColor({1, 0.97f, 0.82f, std::min((length - time) / 0.25f, 1.0f)});
    co_await engine::NextFrame();
  }
  engine::Destroy(&object);
}

// The actor makes the gesture, and 0.7 seconds later the effect appears on the friend, just as the
// camera turns back to the whole scene. The last wait gives the effect time before the next turn.
engine::Task<> BattleScene::Support(int actor, int friendly) {
  CharacterObject& other = *fighters_[friendly].character;
  fighters_[actor].character->ActGeneral("buf_01_01");
  StageCameraManager::instance()->Play("support", &fighters_[actor].character->Object());
  co_await Seconds(0.7);
  StageCameraManager::instance()->Play("default");
  EffectManagerEx::instance()->Create("ef_btl_00000_002_000_00", &other.Object());
  co_await Seconds(1.6);
}

} // namespace gallery
