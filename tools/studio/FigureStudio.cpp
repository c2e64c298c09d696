/*
 * Draws one frame of a figure at a chosen point of a motion. The constructor sets up a scene with
 * light, hair shadows and a camera that later calls share. Draw clones the model into that scene,
 * gives it a controller of battles or of stories, and passes time in small steps until the point
 * is reached. Then it reads the screen and destroys the clone, so the next call finds no figure
 * left over.
 */
#include "FigureStudio.h"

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

static constexpr std::string_view modelFolder = "xor/one/chara_model_base/";

FigureStudio::FigureStudio(const std::string& content)
    : bundles_(std::make_shared<const ContentTexts>(ContentTexts::Read(content)), {ListFigures, ListMotions}) {
  engine::Shader::SetFolder(content + "/shaders");
  SceneObject::Create("light").Add<engine::Light>().Object().SetLocalEulerAngles({36, 212, 0});
  SceneObject::Create("hair shadow").Add<HairShadowRenderer>();
  camera_ = &SceneObject::Create("camera").Add<engine::Camera>();
  camera_->fieldOfView = 20;
  camera_->layers = ~(1u << 5); // without widgets, else hair casts no shadows
  camera_->backgroundColor = {0.80f, 0.88f, 0.94f, 1};
}

FigureStudio::~FigureStudio() = default;

std::vector<std::string> FigureStudio::Models() const {
  std::vector<std::string> models = bundles_.NamesIn(modelFolder);
  // What remains is what Draw takes as the model, since it puts the folder in front again.
  for (std::string& model : models) model.erase(0, modelFolder.size());
  return models;
}

// Null for a motion that isn't of battles.
std::unique_ptr<engine::OverrideController> FigureStudio::ControllerOfBattle(const std::string& model,
                                                                             const std::string& motion) {
  const auto* clips = bundles_.Load<MotionBattleLinkerBase>("off/one/chara_anim_battle/motion_battle_" + model);
  // A model without any clips of battles ends here too, and Draw then takes the controller of
  // stories.
  if (!clips || !clips->GetLinkInfo(motion)) return nullptr;
  auto controller = std::make_unique<engine::OverrideController>(
      bundles_.Load<engine::StateMachine>("off/one/chara_anim_battle/anim_ctrl"));
  clips->ApplyOverrideController(*controller);
  return controller;
}

void FigureStudio::LookAt(const SceneObject& figure, const View& view) {
  const auto& model = *figure.Get<CharaModel>();
  const Vector3 at = view.isClose
                         ? model.GetTransform(CharaModel::TransformType::Head)->Position() + Vector3(0, 0.2f, 0)
                         : Vector3(0, 0.98f, 0);
  // At a turn of 0 the camera stands 5.3 along z from the point it looks at, and 0.45 higher. The
  // turn swings that offset around the upright axis, so the distance stays the same; a close view
  // comes from the narrower field of view in Draw.
  const Vector3 from = at + engine::AngleAxis(view.turn, engine::Up) * Vector3(0, 0.45f, 5.3f);
  camera_->Object().SetLocalPosition(from);
  camera_->Object().SetLocalRotation(engine::LookRotation(at - from));
}

engine::Picture FigureStudio::Draw(const std::string& model, const std::string& motion, float share, const View& view) {
  const auto* original = bundles_.Load<SceneObject>(std::string(modelFolder) + model);
  if (!original) return {};
  SceneObject& figure = SceneObject::Clone(*original);
  auto* animator = figure.Get<engine::Animator>();
  // The animator gets only a bare pointer to this controller, so it has to stay alive until the
  // figure is destroyed at the end.
  const std::unique_ptr<engine::OverrideController> ofBattle = ControllerOfBattle(model, motion);
  if (ofBattle) {
    animator->SetController(ofBattle.get());
  } else {
    animator->SetController(bundles_.Load<engine::StateMachine>("off/one/chara_anim_adv/adv_anim_ctrl_all"));
    figure.Get<CharaModel>()->SetWeaponVisible(false);
  }
  // An unknown motion doesn't stop the drawing; it is only noted.
  if (!animator->Play(motion)) bundles_.complaints.push_back("there is no motion " + motion);
  animator->Evaluate(0);

  // The motion runs as in the game, so that hair swings; only the last frame is drawn.
  constexpr float frameSeconds = 1 / 30.0f;
  // A length of 1.25 s and a share of 0.5 give 18.75 frames, cut to 18, and 3 more make 21. Even a
  // share of 0 runs 3 frames.
  const int frames = int(animator->Current().length * share / frameSeconds) + 3;
  engine::Screen::Current().Resize(920, 1120); // before sheets make them smaller
  camera_->fieldOfView = view.isClose ? 8 : 22;
  for (int i = 0; i < frames; i++) {
    camera_->SetEnabled(i + 1 == frames);
    LookAt(figure, view);
    clock_.Pass(frameSeconds);
    world_.Frame();
  }
  engine::Picture picture = engine::GraphicsContext::Current().ReadScreen();
  engine::GraphicsContext::Current().Present();
  engine::DestroyNow(&figure);
  return picture;
}
