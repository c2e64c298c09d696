#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/tasks/Task.h"

class InGameCharacterObject;
class InGamePlayer;

// The stage behind the page of a co-op room: the leader of each member's team stands there. Whoever goes leaves his
// place to the next one who comes.
class QuestMultiRoom3DManager : public engine::Component {
 public:
  // From where it is seen. Screens that are nearly square have a view of their own.
  engine::Vector3 cameraPosition, cameraPositionIPad;
  engine::Vector3 cameraAngles, cameraAnglesIPad; // degrees
  float fieldOfView = 30, fieldOfViewIPad = 30;
  std::vector<engine::Vector3> charaModelPositions, charaModelPositionsIPad; // a place each
  std::string stageName = "bg_00_000_01";

  engine::Task<> OnPretreat();
  engine::Task<> OnFinalize();
  void OnReload();
  void OnUpdatePlayer(const std::vector<const InGamePlayer*>& players); // members, in the order in which they come

  COMPONENT_CLASS(QuestMultiRoom3DManager, Component)

 private:
  struct CharaDesc {
    int32_t userid = 0;
    engine::Ref<InGameCharacterObject> ingame_chara;
  };

  void LoadCamera();
  InGameCharacterObject* AddChara(const InGamePlayer& player);

  engine::Ref<engine::SceneObject> viewer_; // all models are below it
  std::array<CharaDesc, 3> charas_;
  // How the camera was before.
  engine::Ref<engine::Camera> camera_;
  engine::Vector3 oldPosition_;
  engine::Quaternion oldRotation_;
  float oldFieldOfView_ = 0;
};
