/*
 * Stands in for a stage by dropping what it is told and answering with zero, false or the key it
 * was asked about. Each method that takes a callback calls it before returning, so a script that
 * waits for a model, a motion, a look or a background goes on within the same call. The one piece
 * of state is an empty key, kept so that a reference can be handed out.
 */
#pragma once

#include "stage/story/IAdventureFacade.h"

// In place of a stage where there is none: above pages, and in battles. Nothing happens there, and nobody waits.
class AdventureFacadeMock : public IAdventureFacade {
 public:
  using Vector3 = engine::Vector3;
  // The interface's own destructor is protected and not virtual, so an object can be deleted
  // through this class but not through IAdventureFacade.
  virtual ~AdventureFacadeMock() = default;

  void SetActorPos(const std::string&, const Vector3&) override {}
  Vector3 GetActorPos(const std::string&) override { return Vector3(0); }
  void SetActorEulerAngles(const std::string&, const Vector3&) override {}
  Vector3 GetActorEulerAngles(const std::string&) override { return Vector3(0); }

  // on_loaded runs inside this call: whatever the callback uses has to be ready before the call is
  // made.
  void LoadCharacterModel(const std::string&, const std::string&, const std::string&, const Done& on_loaded) override {
    on_loaded();
  }
  void DeleteCharacterModelAll() override {}
  void DeleteCharacterModel(const std::string&) override {}

  void PlayMotion(const std::string&, int32_t, float, const Done& on_complete) override { on_complete(); }
  void SetCharacterSpike(const std::string&, int32_t) override {}
  void SetCharacterFace(const std::string&, FaceType, bool, float) override {}
  // The callback comes at once whether or not the caller wants to wait for the fade, as there is
  // no fade.
  void SetBackGround(int32_t, float, int32_t, const Done& on_complete, bool) override { on_complete(); }
  void PlayEmotion(const std::string&, const std::string&) override {}
  void PlayCharaEffect(const std::string&, const std::string&) override {}
  void StopCharaEffect(const std::string&, const std::string&) override {}

  void SetLookAtTarget(const std::string&, const std::string&, float, const Done& on_end, int32_t) override {
    on_end();
  }
  void SetLookAtSpike(const std::string&, int32_t, float, const Done& on_end) override { on_end(); }
  void SetLookAtPosition(const std::string&, const Vector3&, float, const Done& on_end) override { on_end(); }
  void SetLookAtAngles(const std::string&, const engine::Vector2&, float, const Done& on_end, bool) override {
    on_end();
  }

  void SetCharaAlpha(const std::string&, float, float, float) override {}
  // A script that polls until a fade has ended gets through at its first check.
  bool IsCharaAlphaChanging(const std::string&) override { return false; }
  float GetCharaAlpha(const std::string&) override { return 0; }

  void SetCameraPos(const Vector3&) override {}
  Vector3 GetCameraPos() override { return Vector3(0); }
  Vector3 initCameraPos() override { return Vector3(0); }
  void SetCameraEulerAngles(const Vector3&) override {}
  Vector3 GetCameraEulerAngles() override { return Vector3(0); }
  void ResetCamera() override {}

  // With nobody on the stage the key serves as the name, as the interface demands.
  std::string GetTalkName(const std::string& key) override { return key; }
  void SetTalkChara(const std::string&) override {}
  int32_t GetTalkCharaModelID() override { return 0; }
  void SetRandomMouth(bool, bool) override {}
  void SetRandomMouthWeightScale(const std::string&, float) override {}

  void PlayEffect(const std::string&, int32_t, const Vector3&, const Vector3&, float) override {}
  void AddEffect(const std::string&, EffectCtrl&) override {}
  void DeleteEffect(const std::string&) override {}

  float CalcAutoAdjustHumanHeight(float) override { return 0; }
  // The result is a reference, so it has to name a member; a temporary string would be gone when
  // the call returns.
  const std::string& currentActorKey() override { return nobody_; }

  engine::Task<> OnInitialized() override { return {}; }
  void OnRelease() override {}

 private:
  // Const and empty for as long as the object lives, which is also how long the reference from
  // currentActorKey() holds.
  const std::string nobody_;
};
