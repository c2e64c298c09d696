/*
 * Declares the back end that SoundManager creates in OnCreated when no controller is set yet. For
 * music the manager makes one 2D source, then calls Setup, SetVolume and Play for a piece, and
 * Stop and Dispose before the next.
 */
#pragma once

#include "sound/ISoundController.h"

// Plays clips of the engine through its own audio sources.
class PlatformAudioController final : public ISoundController {
 public:
  std::unique_ptr<SoundPlayer> CreateSoundPlayer() override;
  std::unique_ptr<SoundObject> CreateSoundObject() override;
  std::unique_ptr<SoundSource> CreateSource3D(engine::SceneObject* sceneObject) override;
  std::unique_ptr<SoundSource> CreateSource2D(engine::SceneObject* sceneObject) override;

  // False means the clip can't be played: SoundManager::StartBGM then leaves out both SetVolume
  // and Play.
  bool Setup(SoundSource& source, engine::Object* clip) override;
  void Cleanup(SoundPlayer& player) override;
  void Play(SoundSource& source, engine::Object* clip, bool is_loop) override;
  void Stop(SoundSource& source) override;
  // The source must stay usable: the manager sets up the next piece of music on the same one.
  void Dispose(SoundSource& source) override;
  bool IsPlaying(const SoundSource& source) const override;
  void SetVolume(SoundSource& source, float volume) override;
  float GetVolume(const SoundSource& source) const override;
  void SetDistance(SoundSource& source, float min, float max) override;
  void SetPosition(SoundSource& source, engine::SceneObject* transform, const engine::Vector3& position) override;
  void SetPositionAndRotation(SoundSource& source, engine::SceneObject* transform, const engine::Vector3& position,
                              const engine::Quaternion& rotation) override;
  engine::Object* GetClip(engine::Object* clip_obj, std::string_view clip_name) override;
};
