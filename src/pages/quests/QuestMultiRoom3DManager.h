#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/tasks/Task.h"

class InGameCharacterObject;
class InGamePlayer;
struct BattleCardRow;

// The stage behind the page of a co-op room: the leader of each member's team stands there. Whoever goes leaves the
// place to whoever comes next.
class QuestMultiRoom3DManager : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  // From where it is seen. Screens that are nearly square have a view of their own.
  engine::Vector3 cameraPosition, cameraPositionIPad;
  engine::Vector3 cameraAngles, cameraAnglesIPad; // degrees
  float fieldOfView = 30, fieldOfViewIPad = 30;
  std::vector<engine::Vector3> charaModelPositions, charaModelPositionsIPad; // a place each
  std::string stageName = "bg_00_000_01";

  engine::Task<> OnPretreat();
  engine::Task<> OnFinalize();
  void PlaceCamera(); // for the shape that the screen has now
  void OnReload();
  void OnUpdatePlayer(const std::vector<const InGamePlayer*>& players); // members, in the order in which they come

  // A card that nobody here leads with; it stands in the middle. Null for one without a model.
  InGameCharacterObject* AddChara(int32_t cardId, const Done& cb);
  InGameCharacterObject* AddCharaRandom(const Done& cb);

  COMPONENT_CLASS(QuestMultiRoom3DManager, Component)

 private:
  struct CharaDesc {
    int32_t userid = 0;
    engine::Ref<InGameCharacterObject> ingame_chara;
  };

  void LoadCamera();
  InGameCharacterObject* AddChara(const InGamePlayer& player);
  InGameCharacterObject* AddChara(const BattleCardRow& card, bool isSelf, const Done& cb);

  engine::Ref<engine::SceneObject> viewer_; // all models are below it
  std::array<CharaDesc, 3> charas_;
  // How the camera was before.
  engine::Ref<engine::Camera> camera_;
  engine::Vector3 oldPosition_;
  engine::Quaternion oldRotation_;
  float oldFieldOfView_ = 0;
};
