/*
 * Plays a motion on a 3D figure in a world of its own and reads the screen once the wanted share
 * has passed. Draw clones the model, gives it a battle or a story controller, steps clock and
 * world, and removes the clone again. DrawAlone calls Draw twice, on black and on white, and works
 * out the transparency from the difference. Both use the one camera and screen, so drawings have
 * to follow one another.
 */
#include "FigureView.h"

#include <algorithm>

#include "battle/stage/MotionBattleLinker.h"
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Light.h"
#include "engine/draw/Shader.h"
#include "engine/math/Rotations.h"
#include "engine/motion/Animator.h"
#include "stage/model/CharaModel.h"
#include "stage/model/HairShadowRenderer.h"
#include "tools/packer/motions/MotionKind.h"
#include "tools/packer/people/FigureKind.h"

using engine::SceneObject;
using engine::Vector3;

FigureView::FigureView(const std::string& content)
    : bundles_(std::make_shared<const ContentTexts>(ContentTexts::Read(content)), {ListFigures, ListMotions}) {
  engine::Shader::SetFolder(content + "/shaders");
  SceneObject::Create("light").Add<engine::Light>().Object().SetLocalEulerAngles({36, 212, 0});
  SceneObject::Create("hair shadow").Add<HairShadowRenderer>();
  camera_ = &SceneObject::Create("camera").Add<engine::Camera>();
  camera_->fieldOfView = 20;
  camera_->layers = ~(1u << 5); // without widgets, else hair casts no shadows
  camera_->backgroundColor = {0.80f, 0.88f, 0.94f, 1};
}

FigureView::~FigureView() = default;

std::vector<std::string> FigureView::Models() const {
  std::vector<std::string> models = bundles_.NamesIn(folder);
  // Draw puts the folder in front again, so these names can be passed to it as they are.
  for (std::string& model : models) model.erase(0, folder.size());
  return models;
}

// Null for a motion that isn't of battles.
std::unique_ptr<engine::OverrideController> FigureView::ControllerOfBattle(const std::string& model,
                                                                           const std::string& motion) {
  const auto* clips = bundles_.Load<MotionBattleLinkerBase>("off/one/chara_anim_battle/motion_battle_" + model);
  // A model without battle clips ends here too; Draw then turns to the story controller.
  if (!clips || !clips->GetLinkInfo(motion)) return nullptr;
  auto controller = std::make_unique<engine::OverrideController>(
      bundles_.Load<engine::StateMachine>("off/one/chara_anim_battle/anim_ctrl"));
  clips->ApplyOverrideController(*controller);
  return controller;
}

void FigureView::LookAt(const SceneObject& figure, const Angle& angle) {
  const auto& model = *figure.Get<CharaModel>();
  const Vector3 at = angle.isClose
                         ? model.GetTransform(CharaModel::TransformType::Head)->Position() + Vector3(0, 0.2f, 0)
                         : Vector3(0, 0.98f, 0);
  // Turn 0 puts the camera 5.3 along z from the point it looks at and 0.45 above it; other turns
  // swing it round the upright axis at the same height.
  const Vector3 from = at + engine::AngleAxis(angle.turn, engine::Up) * Vector3(0, 0.45f, 5.3f);
  camera_->Object().SetLocalPosition(from);
  camera_->Object().SetLocalRotation(engine::LookRotation(at - from));
}

engine::Picture FigureView::Draw(const std::string& model, const std::string& motion, float share, const Angle& angle) {
  const auto* original = bundles_.Load<SceneObject>(std::string(folder) + model);
  if (!original) return {};
  SceneObject& figure = SceneObject::Clone(*original);
  auto* animator = figure.Get<engine::Animator>();
  // The animator gets a bare pointer, so this has to live until the figure is destroyed at the
  // end.
  const std::unique_ptr<engine::OverrideController> ofBattle = ControllerOfBattle(model, motion);
  if (ofBattle) {
    animator->SetController(ofBattle.get());
  } else {
    animator->SetController(bundles_.Load<engine::StateMachine>("off/one/chara_anim_adv/adv_anim_ctrl_all"));
    figure.Get<CharaModel>()->SetWeaponVisible(false);
  }
  // A missing motion is only noted; a picture is still drawn and returned.
  if (!animator->Play(motion)) bundles_.complaints.push_back("there is no motion " + motion);
  animator->Evaluate(0);

  // The motion runs as in the game, so that hair swings; only the last frame is drawn.
  constexpr float frameSeconds = 1 / 30.0f;
  // 3 seconds at a share of .35 are 31.5 frames, cut to 31, and with 3 more 34. Even a share of 0
  // leaves 3, so there is a last frame for the camera to draw.
  const int frames = int(animator->Current().length * share / frameSeconds) + 3;
  engine::Screen::Current().Resize(920, 1120); // before sheets make them smaller
  camera_->fieldOfView = angle.isClose ? 8 : 22;
  for (int i = 0; i < frames; i++) {
    camera_->SetEnabled(i + 1 == frames);
    LookAt(figure, angle);
    clock_.Pass(frameSeconds);
    world_.Frame();
  }
  engine::Picture picture = engine::GraphicsContext::Current().ReadScreen();
  engine::GraphicsContext::Current().Present();
  // Gone at once, or the next drawing would show this figure too.
  engine::DestroyNow(&figure);
  return picture;
}

// How much can be seen through it is told by a black and a white ground.
engine::Picture FigureView::DrawAlone(const std::string& model, const std::string& motion, float share,
                                      const Angle& angle) {
  const engine::ScopedValue ground(camera_->backgroundColor, engine::Color::Black);
  engine::Picture picture = Draw(model, motion, share, angle);
  camera_->backgroundColor = engine::Color::White;
  // The arguments are the same as before, so that the two pictures differ by their ground alone.
  // Without a model both are empty and the loop doesn't run.
  const engine::Picture onWhite = Draw(model, motion, share, angle);
  for (size_t i = 0; i < picture.pixels.size(); i++) {
    engine::Color32& dark = picture.pixels[i];
    const engine::Color32& light = onWhite.pixels[i];
    // Where the figure covers the ground both pictures agree and this is 0; where there is only
    // ground it is 255. For 100, 50, 0 on black and 227, 177, 127 on white it is 127, so alpha is
    // 128.
    const int seenThrough = (light.r + light.g + light.b - dark.r - dark.g - dark.b) / 3;
    const int alpha = std::clamp(255 - seenThrough, 0, 255);
    // On black a colour comes out darkened by its alpha, which is divided out here: 100 at alpha
    // 128 becomes 199. Alpha 0 would divide by zero, and rounding could pass 255.
    const auto own = [alpha](int value) { return uint8_t(alpha == 0 ? 0 : std::min(value * 255 / alpha, 255)); };
    dark = {own(dark.r), own(dark.g), own(dark.b), uint8_t(alpha)};
  }
  return picture;
}
