/*
 * Plays one sound from start to end through the back end's controller. Initialize sets the clip up
 * and starts it; from then on OnUpdate has to be called for each frame, as it notices the end of
 * the clip and carries out the fade that Stop merely prepares. Both ways lead to End, which
 * silences the source and runs the end callback. The placed kind adds a scene object and a master
 * whose position it copies after the common update.
 */
#include "sound/SoundPlayer.h"

#include "engine/device/Clock.h"
#include "engine/objects/SceneObject.h"

namespace {

ISoundController& Controller() {
  return *SoundManagerBase::controller;
}

} // namespace

bool SoundPlayer::Initialize(const Settings& settings, OnPlayEnd end_callback) {
  // A clip that can't be set up leaves the player's fields as they were, and the end callback is
  // not kept.
  if (!Controller().Setup(*source, settings.clip)) return false;
  endCallback = std::move(end_callback);
  type = settings.type;
  singleId = settings.singleId;
  priority = settings.priority;
  volume = settings.volume;
  // Must come before UpdateVolume, which does nothing while isStop is set.
  isStop = false;
  UpdateVolume();
  Controller().Play(*source, settings.clip, settings.loop);
  return true;
}

void SoundPlayer::Stop(bool reset_single_id) {
  constexpr float fadeTime = 0.06f;
  isStop = true;
  // The rate makes any volume last 0.06 seconds: 0.6 gives 10 per second, so frames of 0.02
  // seconds take 0.2 each and End comes on the third.
  stopVolume = Controller().GetVolume(*source) / fadeTime;
  if (!reset_single_id) return;
  singleId = -1;
  priority = 0;
}

void SoundPlayer::UpdateVolume() {
  // A change of the settings must not lift a volume that is fading out.
  if (isStop) return;
  const SoundManagerBase* manager = SoundManagerBase::instance().Get();
  Controller().SetVolume(*source, manager ? volume * manager->GetVolume(type) * manager->masterVolume() : volume);
}

void SoundPlayer::OnUpdate() {
  if (!Controller().IsPlaying(*source)) return End();
  if (!isStop) return;
  const float left = Controller().GetVolume(*source) - stopVolume * engine::Clock::Current().FrameTime();
  Controller().SetVolume(*source, std::max(left, 0.f));
  if (left <= 0) End();
}

void SoundPlayer::End() {
  Controller().Stop(*source);
  endCallback(*this);
}

std::unique_ptr<SoundObject> SoundObject::Create() {
  std::unique_ptr<SoundObject> object = Controller().CreateSoundObject();
  object->source = Controller().CreateSource3D(object->sceneObject.Get());
  return object;
}

SoundObject::~SoundObject() {
  engine::Destroy(sceneObject.Get());
}

bool SoundObject::Initialize(const Settings& settings, SoundManagerBase::Master follows, OnPlayEnd end_callback) {
  if (!Controller().Setup(*source, settings.clip)) return false;
  if (sceneObject) sceneObject->SetActive(true);
  master = follows;
  isMasterNull = !follows;
  // Neither start value can pass for a real place: the distance to it is huge, and any turn has a
  // dot product of 0 with the zero quaternion.
  position = engine::Vector3(FLT_MAX); // so that the back end is told the first place
  rotation = engine::Quaternion(0, 0, 0, 0);
  if (master) {
    SetPositionAndRotation(master->Position(), master->Rotation());
  } else {
    SetPositionAndRotation({}, {});
  }
  if (const SoundManagerBase* manager = SoundManagerBase::instance().Get()) {
    Controller().SetDistance(*source, manager->minDistance, manager->maxDistance);
  }
  return SoundPlayer::Initialize(settings, std::move(end_callback));
}

void SoundObject::SetPosition(const engine::Vector3& place) {
  // Compared with the last place told, not that of the last frame, so slow drift adds up until it
  // is passed on.
  if (!IsMoved(place)) return;
  Controller().SetPosition(*source, sceneObject.Get(), place);
  position = place;
}

void SoundObject::SetPositionAndRotation(const engine::Vector3& place, const engine::Quaternion& turn) {
  constexpr float same = 0.999999f;
  if (!IsMoved(place) && dot(turn, rotation) > same) return;
  position = place;
  rotation = turn;
  Controller().SetPositionAndRotation(*source, sceneObject.Get(), place, turn);
}

void SoundObject::OnUpdate() {
  // The end callback may let go of this object, so no field may be read after the update until the
  // reference has been tested.
  const engine::Ref<SoundObject> self = this;
  SoundPlayer::OnUpdate();
  if (!self) return; // it has ended
  if (master) {
    SetPositionAndRotation(master->Position(), master->Rotation());
  } else if (!isMasterNull && !isStop) {
    Stop();
  }
}

void SoundObject::End() {
  // Comes first because the callback in SoundPlayer::End may give the object away or destroy it.
  if (sceneObject) sceneObject->SetActive(false);
  SoundPlayer::End();
}
