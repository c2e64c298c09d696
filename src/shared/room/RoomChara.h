#pragma once

#include <cstdint>
#include <optional>

#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"
#include "game/room/RoomCharaReaction.h"
#include "stage/effect/EffectSettings.h"
#include "stage/model/CharaLayer.h"
#include "stage/model/CharaModelAdvLoad.h"

class AssetLoader;
class OneWordPlayer;
namespace engine {
class CapsuleCollider;
}

// Somebody who stands in the room: stands on a loaded character model, takes touches, and says lines.
class RoomChara : public engine::Component, public EffectSettingsData::IListener {
 public:
  static constexpr float ColliderRadius = 0.275f;

  engine::Ref<CharaModel> charaModel;
  engine::Ref<OneWordPlayer> oneWordPlayer;
  std::optional<RoomCharaReaction> reaction;
  int32_t index = 0; // of the tab
  int32_t modelID = 0;
  int32_t cardID = 0; // 0 for a model that is shown without a card

  struct Whom {
    int32_t index = 0;
    int32_t modelID = 0;
    int32_t cardID = 0;
    std::optional<RoomSeasons> seasons = std::nullopt;
    int layer = charaLayer;
  };
  // Loads the model, and with it how it stands and what it says. Null when there is no such model.
  static engine::Task<engine::Ref<RoomChara>> Load(engine::Ref<AssetLoader> loader,
                                                   engine::Ref<engine::SceneObject> parent, Whom whom);
  // What a character says.
  static engine::Ref<AssetLoadObject> LoadListFromCharaID(AssetLoader& loader, int32_t chara_id);
  static engine::Ref<AssetLoadObject> LoadListFromModelID(AssetLoader& loader, int32_t model_id);
  static engine::Ref<AssetLoadObject> LoadListFromCardID(AssetLoader& loader, int32_t card_id); // null for no card

  // A list of lines may be missing.
  void Initialize(int32_t tab, int32_t model_id, int32_t card_id, const CharaOneWordList* lines,
                  const std::optional<RoomSeasons>& seasons, CharaModelAdvLoad load);

  // At a place of the stage; at home it stands there as the character likes to.
  void Setup(engine::SceneObject& place);
  void SetupHome(engine::SceneObject& place);
  void PlayMotion(bool instant = false);

  void SetFace(FaceType face);
  void SetFaceType(FaceType face); // and keeps it
  void ResetFaceType() { SetFace(faceType_); }

  int32_t GetCpExp() const;

  engine::SceneObject* GetEffectTarget(EffectSettingsData::Target target) override;
  engine::Ref<EffectCtrl> CreateEffect(const std::string& name) override;
  void GetAttachInfo(std::string& key, bool& is_mirror) override;

  COMPONENT(RoomChara, Component)

 private:
  static constexpr int32_t NoMotion = -99999;

  void MakeColliders();
  engine::Task<> DoFitColliders();
  void Fit(engine::CapsuleCollider& capsule, const engine::Vector3& from, const engine::Vector3& to,
           const engine::Vector3& lookAt) const;

  engine::Ref<engine::CapsuleCollider> body_, legs_;
  const CharaOneWordList* reactionList_ = nullptr; // held by whoever loaded it
  int32_t advMotionID_ = NoMotion;
  FaceType faceType_ = FaceType::Normal;
  bool isFitted_ = false;
};
