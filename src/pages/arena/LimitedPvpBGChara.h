#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/math/MoveFloat.h"
#include "data/tables/CardTables.h"
#include "engine/draw/Camera.h"
#include "engine/tasks/Task.h"
#include "sound/OneVoice.h"
#include "stage/model/CharaModelBlendShape.h"

class CharaModel;
class InGameCharacterObject;
class LimitedPvpBG;
class RoomChara;
struct LimitedPvpBGCollider;

// Somebody on the stage behind limited PvP: a card, as it stands in battles, or a model of stories. Each has a camera
// that sees nobody else, so that no arm ever cuts into a neighbour. LimitedPvpBG makes it and moves its camera.
class LimitedPvpBGChara : public engine::Component {
 public:
  // Of whom the first camera sees; the next ones follow.
  static constexpr int BaseLayer = 17;

  engine::Ref<engine::Camera> camera;
  engine::Ref<CharaModel> charaModel; // once it is loaded

  // One of both is 0. When it is over without a model, there is nobody to show.
  void Load(LimitedPvpBG& stage, int32_t index, int32_t cardId, int32_t modelId);
  bool isLoading() const { return loading_.IsRunning(); }
  // Fades in. Only once all are there, lest one after the other pops up.
  void Show();
  void Update(float dt);

  float DistanceToCamera() const;
  void SetCameraDepth(int32_t place); // 0 for who stands in front
  void TakeCameraTarget();            // the picture of the main camera is another one

  bool canPlayVoice() const;
  bool isSpeaking() const; // or about to
  void PlayVoice();
  void StopVoice();

  void OnTeardown() override { StopVoice(); }

  COMPONENT(LimitedPvpBGChara, Component)

 private:
  void MakeCamera();
  engine::Task<> DoLoad();
  engine::Task<> DoLoadCard();
  engine::Task<> DoLoadStoryModel();
  void AddColliders();
  void AddCollider(engine::SceneObject& bone, const LimitedPvpBGCollider& shape) const;
  std::vector<std::string> FindVoices() const;

  void SetAlpha(float alpha);
  void MoveMouth(bool isTalking, bool isLoud);
  void OnVoiceStarted();
  engine::Task<> DoSpeakingMotion();

  engine::Ref<LimitedPvpBG> stage_;
  int32_t index_ = 0;
  int32_t modelId_ = 0; // of a model of stories
  BattleCardRow card_;  // otherwise
  engine::TaskHandle loading_;
  engine::Ref<InGameCharacterObject> fighter_;
  engine::Ref<RoomChara> teller_;

  MoveFloat alpha_{0, 0, 4};
  std::vector<std::string> voiceNames_; // the next one first
  OneVoice voice_;
  bool isTalking_ = false;
  bool isVoiceStarted_ = false;
  CharaModelMouth mouth_; // of a fighter: stories move those of their models
  bool isMouthMoving_ = false;
  engine::TaskHandle motion_;
};
