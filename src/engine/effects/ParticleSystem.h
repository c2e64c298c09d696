#pragma once

#include <span>

#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/effects/ParticleEmitter.h"
#include "engine/math/Random.h"

namespace engine {

enum class ParticleSpace : int32_t { Local, World };
ENUM_NAMES(ParticleSpace, Local, World)

// One of a system, in the system's space. Everything may be changed from outside.
struct Particle {
  Vector3 position;
  Vector3 velocity;
  Vector3 rotation; // degrees; one that faces the camera shows only z
  Vector3 spin;     // degrees a second
  float size = 1;
  Color color;
  float frame = 0;
  float life = 1; // seconds, in all and left
  float left = 1;
  size_t emitter = 0;

  float Age() const { return life > 0 ? 1 - left / life : 1; } // 0 to 1

  // What its emitter drives it by, besides gravity.
  Vector3 ahead, away, move;
};

// Many small things that fly, burn or sparkle: all its emitters are drawn at once. Particles live on when it stops.
class ParticleSystem : public Renderer {
 public:
  std::vector<ParticleEmitter> emitters;
  float duration = 5;
  bool loops = true;
  bool playsAtStart = true;
  float startDelay = 0;
  float speed = 1;
  bool ignoresTimeScale = false;
  ParticleSpace space = ParticleSpace::Local;
  int32_t most = 1000;           // particles at a time
  Ref<SkinnedMeshRenderer> skin; // where emitters with the area Skin begin

  ParticleSystem() { castsShadow = ShadowCasting::Off; }

  void Play();                        // anew, when it has stopped
  void Stop() { isPlaying_ = false; } // no new ones
  void Clear() { particles_.clear(); }
  // Goes on by so many seconds, at once.
  void Simulate(float seconds);

  // Makes new ones, or will after its delay.
  bool IsPlaying() const { return isPlaying_; }
  bool IsAlive() const { return isPlaying_ || !particles_.empty(); }
  float Time() const { return time_; } // of the present run; below 0 during the delay
  std::span<Particle> Particles() { return particles_; }
  std::span<const Particle> Particles() const { return particles_; }
  void Emit(size_t emitter, int count); // besides

  const Mesh* ShownMesh() const override { return mesh_.get(); }
  Bounds WorldBounds() const override;
  void Prepare(const Camera* camera) override;

  void OnObjectEnabled() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override;

 protected:
  Matrix4 MeshToWorld() const override { return Matrix4(1); }

 private:
  Matrix4 ToWorld() const; // from the system's space
  void Step(float seconds);
  void Move(Particle& particle, float seconds) const;
  void EmitBetween(float from, float to, float behind);
  void Emit(size_t emitter, float age);
  bool FindStart(const ParticleEmitter& emitter, Vector3& position, Vector3& away);

  std::vector<Particle> particles_; // the oldest first
  bool isPlaying_ = false;
  float time_ = 0;
  double runStart_ = 0;             // seconds of all runs before this one
  Vector3 lastPosition_, position_; // of the object, at both ends of this step,
  float step_ = 0;                  // which is so long
  float worldScale_ = 1;            // for what is in the world's space
  Random random_{1};
  std::unique_ptr<Mesh> mesh_;
  std::vector<MeshVertex> vertices_;
  std::vector<uint32_t> indices_;
  Quaternion facing_; // of the camera that saw it last

  COMPONENT(ParticleSystem, Renderer, emitters, duration, loops, playsAtStart, startDelay, speed, ignoresTimeScale,
            space, most, skin)
};

} // namespace engine
