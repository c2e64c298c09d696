/*
 * Keeps the player of each looping sound under its key, so that it can be stopped later. Timed
 * events reach the same Play and Stop as direct calls.
 */
#include "ui/tweens/LoopSoundWork.h"

#include "engine/objects/SceneObject.h"
#include "ui/tweens/TweenEvent.h"

void LoopSoundWork::Play(int id, SoundManagerBase::Type type, SoundManagerBase::Master master, engine::Object* clip,
                         float volume) {
  // A player whose sound has ended counts as false, so its key can be played again.
  if (isPlaying(id) || !SoundManagerBase::isValid()) return;
  const SoundManagerBase::Player player = SoundManagerBase::instance()->Play(type, master, clip, volume, true);
  if (player) dict_[id] = player;
}

bool LoopSoundWork::isPlaying(int id) const {
  const auto found = dict_.find(id);
  return found != dict_.end() && found->second;
}

void LoopSoundWork::Stop(int id) {
  const auto found = dict_.find(id);
  if (found == dict_.end()) return;
  if (found->second) found->second->Stop();
  dict_.erase(found);
}

void LoopSoundWork::Clear() {
  for (auto& [_, player] : dict_) {
    if (player) player->Stop();
  }
  dict_.clear();
}

bool LoopSoundWork::OnTweenEvent(const TweenEvent& event) {
  if (event.name() == "StopLoopSE") {
    Stop(0); // whatever key the event names
    return true;
  }
  if (event.name() != "PlayLoopSE") return false;
  auto* handler = dynamic_cast<TweenEvent::BasicHandler*>(TweenEvent::handler.get());
  engine::Object* clip = handler ? handler->GetSoundClip(event.data.GetObject(0)) : nullptr;
  // The event is still one of this class's, so it counts as handled without a clip.
  if (!clip) return true;
  // The event gives percent: 80 becomes 0.8.
  const float volume = static_cast<float>(event.data.GetInt(1)) * 0.01f;
  Play(event.data.GetInt(2), SoundManagerBase::Type::SE2D, handler->GetTransform(event.data.data.Get()), clip, volume);
  return true;
}
