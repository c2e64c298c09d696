#pragma once

#include <cstdint>
#include <vector>

#include "core/math/MoveFloat.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"
#include "ui/effects/FullScreenDrag.h"
#include "ui/input/InputArea.h"

class RoomChara;
class RoomTop;
namespace engine {
class Camera;
}

// Brings those who live in the room to their places, and the camera before them: from place to place when a tab is
// chosen, with the finger when the player drags. Stands in the stage's scene; the room's page begins it.
class RoomStageManager : public ComponentSingleton<RoomStageManager>, public FullScreenDrag::IListener {
 public:
  struct CharaPoint {
    engine::Ref<engine::SceneObject> target; // who stands there looks along its z

    DESCRIBE(CharaPoint, target)
  };
  // Before the place of the same number.
  struct CameraPoint {
    float distance = 0; // for a field of view of 35 degrees
    float height = 0;   // of the camera; who stands there is looked in the eyes
    float shiftX = 0;   // of the lens, so that the page has room beside them
    float shiftY = 0;
    float rotY = 0; // degrees to the side

    DESCRIBE(CameraPoint, distance, height, shiftX, shiftY, rotY)
  };
  struct Section {
    std::vector<CameraPoint> cameraPoints;
    std::vector<CharaPoint> charaPoints;

    DESCRIBE(Section, cameraPoints, charaPoints)
  };
  struct SeasonObject {
    int32_t seasonID = 0;
    engine::Ref<engine::SceneObject> target;

    DESCRIBE(SeasonObject, seasonID, target)
  };
  struct Season {
    std::vector<SeasonObject> activeObjects; // only there in their seasons
    std::vector<SeasonObject> inactiveObjects;

    DESCRIBE(Season, activeObjects, inactiveObjects)
  };
  struct Settings {
    float cameraFOV = 45;
    std::vector<Section> sections; // the first one counts
    Season season;

    DESCRIBE(Settings, cameraFOV, sections, season)
  };
  Settings settings;

  static constexpr float LeftShiftMoveX = -0.486f;

  void Initialize(RoomTop& page, int32_t init_tab_index);

  bool isBusy() const { return busyCount_ > 0; } // somebody comes or goes
  bool isDragging() const { return isDragging_ || slideMove_.isMoving(); }
  int32_t cameraPointIndex() const { return cameraPointIndex_; }

  RoomChara* GetChara(int32_t index) const;
  int32_t FindCharaIndex(const RoomChara* chara) const; // -1 for who stands at none of the places
  void SwapCharaPoint(int32_t index0, int32_t index1);  // who stands there
  void SetupChara(int32_t index, const CharaPoint& point) const;
  void RelocationCharas(); // everybody to their places

  // The camera. Without a direction it goes the way in which the places are counted.
  void NextCamera() { StartMove(0, 0); } // to the first place, even from there
  void ChangeCamera(int32_t next_camera_index, int32_t force_dir = 0);
  // Brings who stands there beside what another page shows, and back; 0 is at once.
  void OverrideShiftX(float v = LeftShiftMoveX, float speed = 3);
  void ResetShiftX(float speed = 3);
  static void ShiftLens(const engine::Vector2& v, bool enable_safe_area_w = true);

  // Another model takes the place before the camera; 0 brings back who belongs there.
  void ChangeChara(int32_t model_id);
  void ReloadCharaAll(bool need_fade = true);

  void OnInputDown();
  void OnInputDrag(const InputArea::EventData& touch);
  void OnInputUp();

  bool CheckObserveTargetButton(ButtonEx&, engine::PointerEventData*) override { return true; }
  bool CheckButtonClickWhileDragging(ButtonEx& button) override;

  void OnObjectEnabled() override;
  void OnObjectDisabled() override { buttons_.Disconnect(); }
  void OnLateFrame() override;
  void OnAppPaused(bool paused) override;
  void OnTeardown() override;

 private:
  // Where the camera stands.
  struct View {
    engine::Vector3 position{0};
    engine::Quaternion rotation{1, 0, 0, 0};
    engine::Vector2 shift{0};

    engine::Vector3 Beside(float distance) const; // to the right
  };

  int32_t PointCount() const;
  View ViewOf(int32_t point) const;
  float ScaledDistance(float distance) const;
  void PlaceCamera(const engine::Vector3& position, const engine::Quaternion& rotation) const;
  void ApplyCameraPoint();
  void InitializeCharas();
  void ShowSeason() const;

  void SlideCamera(float dx);
  void ApplyDragRate(bool is_force = false);
  void WrapSlide();

  void StartMove(int32_t point, int32_t force_dir);
  engine::Task<> DoMove(int32_t point, int32_t force_dir);
  engine::Task<> DoChangeChara(int32_t model_id);
  engine::Task<> DoGlide(int32_t point);
  engine::Task<> DoReloadCharaAll(bool need_fade);
  engine::Hold HoldBusy(); // with the page

  void SetLensShift(const engine::Vector2& v);
  void EndOverride(const engine::Vector2& shift);

  engine::Ref<RoomTop> page_;
  engine::Ref<engine::Camera> mainCamera_;
  float oldCameraFOV_ = 0;
  int32_t cameraPointIndex_ = 0;
  int32_t busyCount_ = 0;

  // While dragging. Place k lies at k, and the last one is beside the first.
  bool isDragging_ = false;
  int32_t slideIndex_ = 0; // where the drag began; -1 once it has left there, or turned back
  float slidePos_ = 0;
  float slideVec_ = 0; // 1 when the finger goes to the right, -1 to the left
  MoveFloat slideMove_;

  engine::Vector2 baseLensShift_{0}; // of the place
  engine::Vector2 nowLensShift_{0};
  bool overrideLensShift_ = false;
  MoveFloat overrideShiftMoveX_;
  engine::Vector2 screen_{0}; // for which the lens was shifted
  engine::Connection buttons_;

  COMPONENT_CLASS(RoomStageManager, ComponentSingleton<RoomStageManager>)
};
