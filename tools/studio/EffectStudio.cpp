/*
 * Draws a picture of a single effect at a chosen moment, outside the game. The constructor
 * prepares the bundles, the shaders and a light; Draw then loads the effect, adds a person unless
 * it belongs on a page, lets time pass in steps and reads the screen. World, camera and manager
 * are shared by all calls, so each Draw clears away what it made.
 */
#include "EffectStudio.h"

#include <algorithm>

#include "battle/stage/MotionBattleLinker.h"
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Light.h"
#include "engine/draw/Shader.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/math/Rotations.h"
#include "settings/ShaderSettings.h"
#include "stage/effect/EffectSettings.h"
#include "stage/model/CharaModel.h"
#include "tools/packer/effects/EffectKind.h"
#include "tools/packer/motions/MotionKind.h"
#include "tools/packer/people/FigureKind.h"

using engine::SceneObject;

namespace {

constexpr int width = 1136, height = 640;
constexpr std::string_view folder = "off/one/effect/";
const std::string person = "chr_001_001_01";

TextBundles Bundles(const std::string& content, const std::string& keptFolder) {
  // The effects and the pictures share these texts, which are read from the disk once.
  const auto texts = std::make_shared<const ContentTexts>(ContentTexts::Read(content));
  return TextBundles(texts, {ListEffects, ListSilence, ListFigures, ListMotions},
                     std::make_shared<const Pictures>(*texts, keptFolder));
}

} // namespace

EffectStudio::EffectStudio(const std::string& content, const std::string& keptFolder)
    : bundles_(Bundles(content, keptFolder)) {
  engine::Shader::SetFolder(content + "/shaders");
  Kavik::ShaderSettings::Initialize();
  SceneObject::Create("light").Add<engine::Light>().Object().SetLocalEulerAngles({36, 212, 0});
}

EffectStudio::~EffectStudio() = default;

std::vector<std::string> EffectStudio::Names() const {
  std::vector<std::string> names = bundles_.NamesIn(folder);
  // Draw puts the folder in front again, so these names can be passed to it as they are.
  for (std::string& name : names) name.erase(0, folder.size());
  return names;
}

SceneObject* EffectStudio::AddPerson(const std::string& motion) {
  const auto* original = bundles_.Load<SceneObject>("xor/one/chara_model_base/" + person);
  const auto* clips = bundles_.Load<MotionBattleLinkerBase>("off/one/chara_anim_battle/motion_battle_" + person);
  auto* states = bundles_.Load<engine::StateMachine>("off/one/chara_anim_battle/anim_ctrl");
  // Draw goes on without a figure when one of the three can't be loaded.
  if (!original || !clips || !states) return nullptr;
  // The animator gets a bare pointer to this controller, so it is kept in a member. The next call
  // replaces it, and by then Draw has destroyed the figure that used it.
  motions_ = std::make_unique<engine::OverrideController>(states);
  clips->ApplyOverrideController(*motions_);
  SceneObject& object = SceneObject::Clone(*original);
  object.SetLocalEulerAngles({0, 200, 0});
  auto& animator = *object.Get<engine::Animator>();
  animator.SetController(motions_.get());
  animator.Play(motion);
  // Takes up the motion without letting time pass.
  animator.Evaluate(0);
  return &object;
}

// So that 100 units of a page are as many pixels, or at somebody standing there.
void EffectStudio::Aim(bool isOnPage) {
  camera_.backgroundColor = {0.2f, 0.24f, 0.35f, 1};
  camera_.isOrthographic = isOnPage;
  // Half of the picture's height: 640 units fill 640 pixels.
  camera_.orthographicSize = height / 2;
  camera_.farPlane = 2000;
  camera_.fieldOfView = 34;
  camera_.Object().SetLocalPosition(isOnPage ? engine::Vector3(0, 0, -1000) : engine::Vector3(0, 1.9f, -5));
  camera_.Object().SetLocalRotation(engine::FromEuler({isOnPage ? 0.0f : 10.0f, 0, 0}));
}

void EffectStudio::Step() {
  // Each step is a sixtieth of a second, which the count of steps in Draw relies on.
  clock_.Pass(1.0 / 60);
  world_.Frame();
}

engine::Picture EffectStudio::Draw(const std::string& name, int percent, const std::string& motion) {
  auto* original = bundles_.Load<SceneObject>(std::string(folder) + name);
  // An unknown name gives an empty picture, before anything is set up that would need clearing.
  if (!original) return {};
  manager_.LoadAhead(name, original);
  const bool isOnPage = original->Get<EffectCtrl>()->is2D();
  SceneObject* figure = isOnPage ? nullptr : AddPerson(motion);
  const engine::Ref<EffectCtrl> effect = manager_.Create(name, figure);
  const auto* settings = effect->Get<EffectSettings>();
  if (settings && figure) settings->data.Setup(*effect, nullptr, figure->Get<CharaModel>());
  if (!settings) effect->Object().SetRotation({1, 0, 0, 0}); // looks as the camera does

  engine::Screen::Current().Resize(width, height);
  Aim(isOnPage);
  camera_.SetEnabled(false); // until the picture is taken
  // Sixty steps a second, times percent / 100, makes the 0.6: an effect of 2 seconds at 50 percent
  // takes 60 steps. There is at least one, since the picture needs it.
  const int steps = std::max(int(effect->time * float(percent) * 0.6f), 1);
  // Begins at 1 because the last step is the one below, with the camera on: 60 steps are 59 here
  // and one there.
  for (int i = 1; i < steps; i++) Step();
  // What flies to all sides is shown at somebody's middle, not at the feet.
  for (const auto& system : effect ? effect->particles : std::vector<engine::Ref<engine::ParticleSystem>>()) {
    const bool isLow = std::ranges::any_of(system->Particles(), [](const auto& one) { return one.position.y < -0.2f; });
    // One particle lower than 0.2 below the origin is enough. Effects with settings were placed by
    // Setup and stay where they are.
    if (isLow && !settings && figure) effect->Object().SetLocalPosition({0, 0.9f, 0.3f});
  }
  camera_.SetEnabled(true);
  Step();
  engine::GraphicsContext& context = engine::GraphicsContext::Current();
  // Read before Present, while the frame just drawn is still the current one.
  engine::Picture picture = context.ReadScreen();
  context.Present();
  manager_.Clear();
  engine::Destroy(figure);
  // One more frame after the clearing, so that the next Draw starts from a world that has gone on
  // without this effect and figure.
  Step();
  return picture;
}
