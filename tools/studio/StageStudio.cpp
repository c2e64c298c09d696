/*
 * Poses figures on a stage and takes pictures of it, either with a camera that circles the stage
 * or with one stored in the stage itself. Both ways run in the same order: enter the stage, place
 * people, set up the main camera, then take the picture. Entering comes first because figures,
 * camera and scene settings belong to the stage entered. When a stage or point can't be had, the
 * result is a picture without pixels, and callers test for that.
 */
#include "StageStudio.h"

#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Shader.h"
#include "engine/math/Rotations.h"
#include "engine/motion/Animator.h"
#include "stage/model/CharaModel.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/RoomStageTimeZone.h"
#include "stage/scene/StageGroundManager.h"
#include "tools/packer/motions/MotionKind.h"
#include "tools/packer/people/FigureKind.h"
#include "tools/packer/stages/StageKind.h"

using engine::SceneObject;
using engine::Vector3;

StageStudio::StageStudio(const std::string& content, const std::string& keptFolder)
    : view_(content, std::make_shared<const ContentTexts>(ContentTexts::Read(content)),
            {ListStages, ListFigures, ListMotions}, keptFolder) {
  // Stage pictures have this one size; the program's width and height options reach only the
  // pages.
  engine::Screen::Current().Resize(1136, 640);
}

std::vector<std::string> StageStudio::Names() const {
  std::vector<std::string> names = view_.bundles.NamesIn(StageView::folder);
  // Cuts by length alone, which works because the names were listed by that same folder. The rest
  // is what Draw takes as a name.
  for (std::string& name : names) name.erase(0, StageView::folder.size());
  return names;
}

CharaModel* StageStudio::Place(const std::string& model, const Vector3& position, float turn) {
  const auto* original = view_.bundles.Load<SceneObject>("xor/one/chara_model_base/" + model);
  if (!original) return nullptr;
  // Layer, position and controller go to a clone, so the loaded original stays as it was and the
  // same model can be placed again.
  SceneObject& figure = SceneObject::Clone(*original);
  figure.SetLayerDeep(20);
  figure.SetLocalPosition(position);
  figure.SetLocalEulerAngles({0, turn, 0});
  auto* animator = figure.Get<engine::Animator>();
  animator->SetController(view_.bundles.Load<engine::StateMachine>("off/one/chara_anim_adv/adv_anim_ctrl_all"));
  animator->Evaluate(0);
  return figure.Get<CharaModel>();
}

engine::Picture StageStudio::Take() {
  return view_.Take(6); // until hair hangs
}

engine::Picture StageStudio::Draw(const std::string& name, float turn) {
  if (!view_.Enter(name)) return {};
  Place("chr_001_001_01", {-1.9f, 0, -1.6f}, 10);
  Place("chr_003_001_01", {-0.7f, 0, -2.2f}, 5);
  Place("chr_005_001_01", {0.7f, 0, -2.6f}, 0);
  // Stands beyond the middle and is turned by 180, so it faces the other three.
  Place("ene_901_001_01", {1.2f, 0, 2.2f}, 180);

  engine::Camera& camera = *RenderManager::instance()->mainCamera;
  camera.fieldOfView = 40;
  // One rotation turns both the camera's place and its view, so it circles the origin at constant
  // height and keeps looking inward. With turn 180, the place (0.9, 1.9, -7.6) becomes (-0.9, 1.9,
  // 7.6).
  const engine::Quaternion around = engine::FromEuler({0, turn, 0});
  camera.Object().SetLocalPosition(around * Vector3(0.9f, 1.9f, -7.6f));
  camera.Object().SetLocalRotation(around * engine::FromEuler({5, -4, 0}));
  return Take();
}

engine::Picture StageStudio::DrawPoint(const std::string& name, int point, int timeOfDay) {
  if (!view_.Enter(name)) return {};
  const SceneObject& stage = StageGroundManager::instance()->sceneSettings->Object();
  const SceneObject* place = stage.FindChild("Point" + std::to_string(point));
  const SceneObject* from = place ? place->FindChild("Camera") : nullptr;
  // The time zone exists only in some stages, so it is checked before instance() is used.
  if (!from || !RoomStageTimeZone::isValid()) return {};
  RoomStageTimeZone::instance()->Apply(timeOfDay);
  const char* const people[] = {"chr_009_001_01", "chr_007_001_01", "chr_001_001_01", "chr_012_001_01",
                                "chr_003_001_01"};
  // The remainder picks the person, so point 7 gets people[2], chr_001_001_01. Only the turn about
  // y is kept, which leaves the person upright even where the point is tilted.
  CharaModel* person = Place(people[point % 5], place->Position(), engine::ToEuler(place->Rotation()).y);
  if (person) person->SetWeaponVisible(false);

  engine::Camera& camera = *RenderManager::instance()->mainCamera;
  camera.fieldOfView = 34;
  const Vector3 lower(0, -0.42f, 0); // the room moves its picture up as much
  camera.Object().SetPosition(from->Position() + lower);
  camera.Object().SetRotation(from->Rotation());
  return Take();
}
