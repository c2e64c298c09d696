#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Tracked.h"
#include "engine/math/Vectors.h"

namespace engine {
class Object;
class SceneObject;
} // namespace engine
class SoundObject;
class SoundPlayer;

// What a back end needs of its own for one playing sound. It plays one clip after another.
class SoundSource : public engine::Polymorphic {};

// The back end of the sound managers.
class ISoundController : public engine::Polymorphic {
 public:
  virtual std::unique_ptr<SoundPlayer> CreateSoundPlayer() = 0;
  virtual std::unique_ptr<SoundObject> CreateSoundObject() = 0;
  virtual std::unique_ptr<SoundSource> CreateSource3D(engine::SceneObject* sceneObject) = 0;
  virtual std::unique_ptr<SoundSource> CreateSource2D(engine::SceneObject* sceneObject) = 0;

  // Makes the source ready for the clip; false when it can't play that.
  virtual bool Setup(SoundSource& source, engine::Object* clip) = 0;
  // Gives back what the player's source holds after it has ended.
  virtual void Cleanup(SoundPlayer& player) = 0;
  virtual void Play(SoundSource& source, engine::Object* clip, bool is_loop) = 0;
  virtual void Stop(SoundSource& source) = 0;
  // The clip won't be wanted again soon.
  virtual void Dispose(SoundSource& source) = 0;
  virtual bool IsPlaying(const SoundSource& source) const = 0;
  virtual void SetVolume(SoundSource& source, float volume) = 0;
  virtual float GetVolume(const SoundSource& source) const = 0;
  virtual void SetDistance(SoundSource& source, float min, float max) = 0;
  virtual void SetPosition(SoundSource& source, engine::SceneObject* transform, const engine::Vector3& position) = 0;
  virtual void SetPositionAndRotation(SoundSource& source, engine::SceneObject* transform,
                                      const engine::Vector3& position, const engine::Quaternion& rotation) = 0;
  // The clip of an asset, where that holds several.
  virtual engine::Object* GetClip(engine::Object* clip_obj, std::string_view clip_name) = 0;
};
