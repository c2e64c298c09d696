#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "core/objects/Singleton.h"
#include "data/tables/CardTables.h"
#include "engine/math/Vectors.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "stage/objects/ProceduralEventFormat.h"

class AssetLoader;
class InGameCharacterObject;
enum class InGameDamageType : int32_t;

// A card that a gacha has brought shows its special skill: a scene of a battle without one. It has a battle manager of
// its own, with nobody in it, for the camera and for what the motions ask. These and the camera come here instead of to
// the battle's cards.
//
//   if (!GachaDirectionSp::CreateFor(cardId, page)) co_return;
//   co_await Until([] { return !GachaDirectionSp::instance()->isLoading(); });
//   GachaDirectionSp::instance()->Play();
//   co_await Until([] { return !GachaDirectionSp::instance()->isPlaying(); });
//   GachaDirectionSp::Delete();
class GachaDirectionSp : public Singleton<GachaDirectionSp> {
 public:
  using VisibleType = ProceduralEventFormat::SetModelVisible_Type;

  ~GachaDirectionSp() override;

  // Battle cards of the top rarity have a special skill to show; for all others there is none, and the answer false.
  static bool Has(int32_t cardId);
  static bool CreateFor(int32_t cardId, engine::Component& host, bool isSilent = false);
  // Loads ahead what several cards will show, one call for each: then delete it, and create it for each in its turn.
  static void PreloadFor(int32_t cardId, engine::Component& host);

  // The host lives longer than this. Without a model the card strikes whom the settings of gachas name. Of several
  // cards the last one plays.
  void InitializeAndLoad(engine::Component& host, const BattleCardRow& card, int32_t targetModelId = 0);
  void SetSilentMode(bool isSilent); // before it loads
  void Play();

  bool isLoading() const;
  bool isPlaying() const; // until the motion tells that what introduces the card is over

  // What the motions tell, and whom the camera looks at.
  void OnEndIntroduction() { hasEnded_ = true; }
  void OnReactionTarget(InGameDamageType type);
  void OnMotionTarget(ProceduralEventFormat::MotionTargetState_Type motion, float duration);
  void SetActionModelVisible(VisibleType type, bool visible, const InGameCharacterObject* owner);
  engine::Vector3 GetCameraGazeTargetPosition(bool isAttack) const;

  void OnSDelete() override;

 private:
  void Initialize(engine::Component& host);
  void LoadMain(const BattleCardRow& card);
  void LoadTarget(int32_t modelId);

  std::deque<BattleCardRow> cards_;
  std::vector<engine::Ref<InGameCharacterObject>> others_; // of the cards before the last one
  engine::Ref<AssetLoader> loader_;
  engine::Ref<InGameCharacterObject> main_, target_;
  bool isPlaying_ = false;
  bool hasEnded_ = false;
};
