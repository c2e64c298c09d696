/*
 * Makes, moves and draws the particles of one system. Each late frame Simulate cuts the time into
 * short steps and spreads the object's way over them; a Step moves the living, removes the dead
 * and has EmitBetween make what was due in that time. Each birth has its own moment within the
 * step, and Emit moves the new particle on from there, so streams stay even at low frame rates.
 * Prepare then builds one mesh from all of them, with vertices already in the world.
 */
#include "engine/effects/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/effects/ParticleDrawing.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"

namespace engine {
namespace {

// Behind all that poses, before what steers single particles.
const PlacedInFrame<ParticleSystem> particleSystemPlace(FramePlace::Particles);

constexpr float longestStep = 1.0f / 20;

// What drives a particle at an age, besides gravity.
Vector3 DriveAt(const ParticleEmitter& emitter, const Particle& particle, float age) {
  Vector3 drive = particle.ahead * emitter.speed.Share(age) + particle.away * emitter.outward.Share(age);
  // Falls evenly to 0 at the end of life, so that the whole way is `move`: 3 in a life of 2
  // seconds begins at 3 a second, and the mean of 1.5 times 2 is 3 again.
  return particle.life > 0 ? drive + particle.move * (2 * (1 - age) / particle.life) : drive;
}

} // namespace

// Playing

void ParticleSystem::OnObjectEnabled() {
  Renderer::OnObjectEnabled();
  lastPosition_ = position_ = Object().Position();
  if (playsAtStart) Play();
}

void ParticleSystem::OnObjectDisabled() {
  Renderer::OnObjectDisabled();
  Stop();
  Clear();
}

void ParticleSystem::Play() {
  if (isPlaying_) return;
  isPlaying_ = true;
  time_ = -std::max(startDelay, 0.0f);
  runStart_ = 0;
  random_.Seed(Random::instance().Next());
}

void ParticleSystem::OnLateFrame() {
  const Clock& clock = Clock::Current();
  Simulate((ignoresTimeScale ? std::min(clock.UnscaledFrameTime(), Clock::LongestFrame) : clock.FrameTime()) * speed);
}

void ParticleSystem::Simulate(float seconds) {
  Vector3 from = position_, to = Object().Position();
  // 0.12 seconds become ceil(2.4) = 3 steps of 0.04. Even 0 seconds make one step, and beyond 50
  // the steps get longer instead of more.
  int steps = std::clamp(ToWhole(std::ceil(seconds / longestStep)), 1, 1000);
  for (int i = 1; i <= steps; i++) {
    lastPosition_ = position_;
    position_ = from + (to - from) * (float(i) / float(steps));
    Step(seconds / float(steps));
  }
}

void ParticleSystem::Step(float seconds) {
  step_ = seconds;
  // Speeds in the world's space took on the object's scale at birth, so gravity needs it too; in
  // local space the matrix scales both when drawing.
  worldScale_ = space == ParticleSpace::World ? std::abs(Object().LossyScale().y) : 1;
  // Before the births: Emit moves a new particle by its own age, and it would move twice
  // otherwise.
  for (Particle& particle : particles_) Move(particle, seconds);
  std::erase_if(particles_, [](const Particle& particle) { return !(particle.left > 0); });
  if (!isPlaying_) return;

  float left = seconds;
  // A step can cross the end of a run: with a duration of 5, 0.05 seconds from 4.98 on are 0.02 to
  // the end and 0.03 in the next run. `left` then tells the first part's births how much came
  // after it.
  while (left > 0 && isPlaying_) {
    float end = duration > 0 ? duration : 0, part = std::min(left, std::max(end - time_, 0.0f));
    left -= part;
    EmitBetween(time_, time_ + part, left);
    time_ += part;
    if (time_ < end) break;
    // A run of no length would never use up `left`, so it can't loop.
    isPlaying_ = loops && end > 0;
    if (!isPlaying_) break;
    runStart_ += end;
    time_ = 0;
  }
}

void ParticleSystem::Move(Particle& particle, float seconds) const {
  float before = particle.Age();
  particle.left -= seconds;
  if (particle.emitter >= emitters.size() || particle.left <= 0) return;
  const ParticleEmitter& emitter = emitters[particle.emitter];
  float now = particle.Age();
  Vector3 velocity = particle.velocity;
  // Only the change of the drive is added, so gravity gathered so far and what others did to the
  // velocity stay.
  particle.velocity += DriveAt(emitter, particle, now) - DriveAt(emitter, particle, before);
  particle.velocity.y += emitter.gravity * worldScale_ * seconds;
  // The mean of both velocities: from 0 to -10 in a second it falls 5, in one step as in many.
  particle.position += (velocity + particle.velocity) * (0.5f * seconds);
  particle.rotation += particle.spin * (emitter.spin.Share(now) * seconds);
}

// Emission

// `behind` is how long ago the end of that time was. How many came before a time is the same whenever it is asked: so
// none is lost or doubled between two steps.
void ParticleSystem::EmitBetween(float from, float to, float behind) {
  for (size_t i = 0; i < emitters.size(); i++) {
    double rate = emitters[i].rate; // they go on from run to run, or a slow one would never come
    // Particle k is due at (k + 0.5) / rate. At 10 a second, 1 is due before 0.1 and 2 before 0.2,
    // so the step between makes k = 1, born at 0.15.
    auto streamedBefore = [&](float time) { return std::ceil((runStart_ + time) * rate - 0.5); };
    if (rate > 0 && to > 0) {
      double end = streamedBefore(to);
      for (double k = std::max(streamedBefore(std::max(from, 0.0f)), end - most); k < end; k++) {
        Emit(i, behind + float(runStart_ + to - (k + 0.5) / rate));
      }
    }
    for (const ParticleBurst& burst : emitters[i].bursts) {
      // Counts the times strictly before the given one, so a burst on the border of two steps
      // falls to the later. From 1 on every 0.5 seconds, 1.2 gives ceil(0.4) = 1 and 1.6 gives
      // ceil(1.2) = 2.
      auto before = [&](float time) {
        if (burst.end > 0) time = std::min(time, burst.end);
        if (time <= burst.time) return 0;
        return burst.every > 0 ? ToWhole(std::ceil((time - burst.time) / burst.every)) : 1;
      };
      int end = before(to);
      for (int k = std::max(before(from), end - most); k < end; k++) {
        for (int n = 0; n < std::min(burst.count, most); n++)
          Emit(i, behind + to - (burst.time + float(k) * burst.every));
      }
    }
  }
}

// 0.0f picks the overload that takes an age; a plain 0 would call this one and make nothing.
void ParticleSystem::Emit(size_t emitter, int count) {
  for (int i = 0; i < count && emitter < emitters.size(); i++) Emit(emitter, 0.0f);
}

bool ParticleSystem::FindStart(const ParticleEmitter& emitter, Vector3& position, Vector3& away) {
  float angle = random_.Float(0, 360) * DegreesToRadians;
  away = {std::cos(angle), 0, std::sin(angle)};
  switch (emitter.area) {
    case ParticleArea::Point:
      position = Vector3(0);
      return true;
    case ParticleArea::Sphere: {
      // Even heights spread evenly over the surface, and the cube root does so for the inside:
      // half of them go beyond 0.79 of the radius, where half the volume is.
      float height = random_.Float(-1, 1), far = emitter.isHollow ? 1 : std::cbrt(random_.Unit());
      position = (away * std::sqrt(1 - height * height) + Vector3(0, height, 0)) * far * emitter.extent;
      return true;
    }
    case ParticleArea::Ring: {
      float far = emitter.isHollow ? 1 : std::sqrt(random_.Unit());
      position = Vector3(away.x * far, random_.Unit(), away.z * far) * emitter.extent;
      return true;
    }
    case ParticleArea::Box: {
      position = {random_.Float(-1, 1), random_.Float(-1, 1), random_.Float(-1, 1)};
      if (emitter.isHollow) {
        int axis = random_.Int(0, 3);
        position[axis] = position[axis] < 0 ? -1 : 1;
      }
      position *= emitter.extent;
      return true;
    }
    case ParticleArea::Mesh: {
      std::optional<Vector3> point = emitter.areaMesh ? PointOn(*emitter.areaMesh, random_) : std::nullopt;
      if (point) position = *point * emitter.extent;
      return point.has_value();
    }
    case ParticleArea::Skin: {
      if (!skin || !skin->mesh || skin->mesh->VertexCount() == 0) return false;
      // In the world already, so Emit leaves out the emitter's turn and place.
      position = skin->WorldPositionOf(size_t(random_.Int(0, int32_t(skin->mesh->VertexCount()))));
      return true;
    }
  }
  return false;
}

// One that was born `age` seconds ago.
void ParticleSystem::Emit(size_t index, float age) {
  if (particles_.size() >= size_t(std::max(most, 0))) return;
  const ParticleEmitter& emitter = emitters[index];
  Particle particle;
  Vector3 away;
  if (!FindStart(emitter, particle.position, away)) return;

  float tilt = emitter.spread * DegreesToRadians, around = random_.Float(0, 360) * DegreesToRadians;
  // `upright` is the cosine of the angle off y, even between cos(spread) and 1, so that directions
  // fill the cone evenly; 180 degrees give -1 to 1, the whole sphere.
  float upright = 1 - random_.Unit() * (1 - std::cos(tilt)), aside = std::sqrt(std::max(1 - upright * upright, 0.0f));
  Vector3 direction{aside * std::cos(around), upright, aside * std::sin(around)};

  particle.emitter = index;
  particle.life = particle.left = std::max(emitter.life.Draw(random_.Unit()), 0.001f);
  particle.ahead = direction * emitter.speed.Draw(random_.Unit());
  particle.away = away * emitter.outward.Draw(random_.Unit());
  particle.move = emitter.move;
  particle.size = emitter.size.Draw(random_.Unit());
  particle.rotation.z = emitter.turn.Draw(random_.Unit());
  particle.spin.z = emitter.spin.Draw(random_.Unit());
  particle.color = Lerp(emitter.colorFrom, emitter.colorTo, random_.Unit());
  particle.frame = emitter.startFrame.Draw(random_.Unit());

  Quaternion turn = FromEuler(emitter.rotation);
  bool isOnSkin = emitter.area == ParticleArea::Skin;
  if (!isOnSkin) particle.position = turn * particle.position + emitter.position;
  for (Vector3* way : {&particle.ahead, &particle.away, &particle.move}) *way = turn * *way;
  if (space == ParticleSpace::World) {
    Matrix4 toWorld = Object().LocalToWorld();
    if (!isOnSkin) particle.position = toWorld * Vector4(particle.position, 1);
    for (Vector3* way : {&particle.ahead, &particle.away, &particle.move}) *way = toWorld * Vector4(*way, 0);
    particle.size *= std::abs(Object().LossyScale().y);
    // Between two frames the object was somewhere on its way.
    particle.position += position_ - Object().Position();
    // Back by the share of the step since the birth: 0.01 of 0.05 seconds is a fifth of the way.
    if (step_ > 0) particle.position += (lastPosition_ - position_) * std::min(age / step_, 1.0f);
  } else if (isOnSkin) {
    particle.position = Object().ToLocal(particle.position);
  }
  // Only after the three ways were turned and scaled, as the velocity is made of them. Move then
  // catches up with the present, and one that died meanwhile is not stored.
  particle.velocity = DriveAt(emitter, particle, 0);
  Move(particle, age);
  if (particle.left > 0) particles_.push_back(particle);
}

// Drawing

Matrix4 ParticleSystem::ToWorld() const {
  return space == ParticleSpace::World ? Matrix4(1) : Object().LocalToWorld();
}

Bounds ParticleSystem::WorldBounds() const {
  if (particles_.empty()) return {Object().Position(), {}};
  Bounds bounds{particles_[0].position, {}};
  float largest = 0;
  for (const Particle& particle : particles_) {
    bounds.Encapsulate(particle.position);
    const ParticleEmitter* emitter = particle.emitter < emitters.size() ? &emitters[particle.emitter] : nullptr;
    if (!emitter) continue;
    float size = particle.size * emitter->size.Share(particle.Age()) * std::max(emitter->aspect, 1.0f);
    if (emitter->mesh) size *= length(emitter->mesh->bounds.center) + length(emitter->mesh->bounds.extents);
    largest = std::max(largest, std::abs(size) + length(particle.velocity) * emitter->stretch);
  }
  // Whole sizes are enough: a square's corner is at most 0.71 of its longer side from the middle.
  bounds.extents += largest;
  return bounds.Transformed(ToWorld());
}

void ParticleSystem::Prepare(const Camera* camera) {
  // Without a camera the last one's turn stays.
  if (camera) facing_ = inverse(Quaternion(camera->WorldToView()));
  vertices_.clear();
  indices_.clear();
  ParticleDrawing drawing{ToWorld(), space == ParticleSpace::World ? Quaternion() : Object().Rotation(), facing_,
                          vertices_, indices_};
  for (const Particle& particle : particles_) {
    if (particle.emitter < emitters.size()) drawing.Add(emitters[particle.emitter], particle);
  }
  if (!mesh_) mesh_ = std::make_unique<Mesh>(MeshUse::Changes);
  mesh_->SetVertices(vertices_);
  mesh_->SetIndices(indices_);
}

} // namespace engine
