/*
 * Plays clips through the engine's own AudioSource components. A source wraps one component, which
 * AddSource puts on the scene object it is given; Play enables it and Stop disables it again. The
 * component can vanish together with its scene object, so the methods that use it get it through
 * AudioOf and do nothing, or answer false or 0, when it is gone. Positions go to the scene object
 * instead of the source.
 */
#include "sound/PlatformAudioController.h"

#include "engine/sound/AudioSource.h"
#include "sound/SoundPlayer.h"

namespace {

struct PlatformSource final : SoundSource {
  explicit PlatformSource(engine::AudioSource& component) : audio(&component) {}
  // The source owns its component, though not the scene object that carries it.
  ~PlatformSource() override { engine::Destroy(audio.Get()); }

  engine::Ref<engine::AudioSource> audio;
};

// Null when its object is gone.
engine::AudioSource* AudioOf(const SoundSource& source) {
  // The cast is unchecked: sources must come from this controller.
  return static_cast<const PlatformSource&>(source).audio.Get();
}

std::unique_ptr<SoundSource> AddSource(engine::SceneObject* sceneObject, float spatialBlend) {
  auto& audio = sceneObject->Add<engine::AudioSource>();
  // 1 places the sound fully in the world, 0 plays it flat, without regard to the listener's
  // place.
  audio.spatialBlend = spatialBlend;
  // It stays off until Play needs it.
  audio.SetEnabled(false);
  return std::make_unique<PlatformSource>(audio);
}

} // namespace

std::unique_ptr<SoundPlayer> PlatformAudioController::CreateSoundPlayer() {
  return std::make_unique<SoundPlayer>();
}

std::unique_ptr<SoundObject> PlatformAudioController::CreateSoundObject() {
  SoundManagerBase* manager = SoundManagerBase::instance().Get();
  auto object = std::make_unique<SoundObject>();
  // Placed under the manager's object if there is a manager, otherwise without a parent.
  object->sceneObject = &engine::SceneObject::Create("SoundObject", manager ? &manager->Object() : nullptr);
  return object;
}

std::unique_ptr<SoundSource> PlatformAudioController::CreateSource3D(engine::SceneObject* sceneObject) {
  return AddSource(sceneObject, 1);
}

std::unique_ptr<SoundSource> PlatformAudioController::CreateSource2D(engine::SceneObject* sceneObject) {
  return AddSource(sceneObject, 0);
}

bool PlatformAudioController::Setup(SoundSource& source, engine::Object* clip) {
  // Nothing is prepared here, it is just a check: the component must still exist and the clip must
  // be an AudioClip.
  return AudioOf(source) && dynamic_cast<engine::AudioClip*>(clip);
}

void PlatformAudioController::Cleanup(SoundPlayer& player) {
  // Lets go of the clip but keeps the component, so the player's source can play another one.
  Dispose(*player.source);
}

void PlatformAudioController::Play(SoundSource& source, engine::Object* clip, bool is_loop) {
  engine::AudioSource* audio = AudioOf(source);
  if (!audio) return;
  // Enabled before Play is called, as a disabled component doesn't play.
  audio->SetEnabled(true);
  audio->loop = is_loop;
  // Play doesn't call Setup itself. An object of another type becomes a null clip here, so callers
  // should ask Setup first.
  audio->clip = dynamic_cast<engine::AudioClip*>(clip);
  audio->Play();
}

void PlatformAudioController::Stop(SoundSource& source) {
  engine::AudioSource* audio = AudioOf(source);
  if (!audio) return;
  audio->Stop();
  // A clip that ends by itself leaves the component enabled; it is switched off here.
  audio->SetEnabled(false);
}

void PlatformAudioController::Dispose(SoundSource& source) {
  if (engine::AudioSource* audio = AudioOf(source)) audio->clip = nullptr;
}

bool PlatformAudioController::IsPlaying(const SoundSource& source) const {
  const engine::AudioSource* audio = AudioOf(source);
  return audio && audio->isPlaying();
}

void PlatformAudioController::SetVolume(SoundSource& source, float volume) {
  // The volume belongs to the component, so it outlasts a change of clip.
  if (engine::AudioSource* audio = AudioOf(source)) audio->SetVolume(volume);
}

float PlatformAudioController::GetVolume(const SoundSource& source) const {
  const engine::AudioSource* audio = AudioOf(source);
  return audio ? audio->volume() : 0;
}

void PlatformAudioController::SetDistance(SoundSource& source, float min, float max) {
  engine::AudioSource* audio = AudioOf(source);
  if (!audio) return;
  audio->minDistance = min;
  audio->maxDistance = max;
}

void PlatformAudioController::SetPosition(SoundSource&, engine::SceneObject* transform,
                                          const engine::Vector3& position) {
  // Whatever else hangs on this scene object moves along. Without one the call has no effect.
  if (transform) transform->SetPosition(position);
}

void PlatformAudioController::SetPositionAndRotation(SoundSource&, engine::SceneObject* transform,
                                                     const engine::Vector3& position,
                                                     const engine::Quaternion& rotation) {
  if (!transform) return;
  transform->SetPosition(position);
  transform->SetRotation(rotation);
}

engine::Object* PlatformAudioController::GetClip(engine::Object* clip_obj, std::string_view) {
  // An asset is its own clip here, so the name plays no part.
  return clip_obj;
}
