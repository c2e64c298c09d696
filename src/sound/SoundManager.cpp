/*
 * Keeps the list of sounds that play, the music and their volumes, and leaves the output to the
 * shared controller. A sound passes the checks in Play, gets a pooled or new player and stays in
 * playSound until EndSound, the callback given to that player, returns it to its pool. OnLateFrame
 * drives the players and then lets old entries of latestList_ expire. Music has one source of its
 * own, and a change of piece runs as a task that fades before it starts. OnCreated has to come
 * first, as it makes the controller and that source.
 */
#include "sound/SoundManager.h"

#include <algorithm>

#include "core/utility/KavikUtility.h"
#include "engine/base/Statics.h"
#include "engine/device/Clock.h"
#include "sound/PlatformAudioController.h"

namespace {

// The controller is static and outlives a single manager, so a reset has to free it; the next
// OnCreated then makes a new one.
const engine::ClearedOnReset cleared([] { SoundManagerBase::controller.reset(); });

} // namespace

SoundManager::SoundManager() {
  // The array has no initializer in the class, so its values would be indeterminate without this.
  typeVolume_.fill(1);
}

SoundManager::~SoundManager() = default;

void SoundManager::OnCreated() {
  SoundManagerBase::OnCreated();
  if (!controller) controller = std::make_unique<PlatformAudioController>();
  bgm_ = controller->CreateSource2D(&Object());
}

void SoundManager::OnTeardown() {
  SoundManagerBase::OnTeardown();
  // singleIdList_ holds raw pointers to players that playSound owns, so it is emptied before they
  // are destroyed.
  singleIdList_.clear();
  latestList_.clear();
  playSound.clear();
}

// The music

void SoundManager::PlayBGM(engine::Object* clip, float volume, float fadeout_time) {
  // Only StartBGM and the volume setters read this, so a piece that is fading out keeps its own
  // level.
  bgmAudioVolume_ = volume;
  // With no fade running and nothing to be heard, there is nothing to wait for. A null clip then
  // changes nothing.
  if (!IsChangingBGM() && !controller->IsPlaying(*bgm_)) return StartBGM(clip);
  // A request during a fade replaces the earlier one: its clip never starts, and the new fade goes
  // on from the volume reached so far.
  bgmFader_.Stop();
  bgmFader_ = StartTask(_PlayBGM(clip, fadeout_time));
}

engine::Task<> SoundManager::_PlayBGM(engine::Ref<engine::Object> clip, float fadeout_time) {
  const float before = controller->GetVolume(*bgm_);
  // A time of zero or less skips the loop, which also keeps the division below from having a zero
  // divisor.
  for (float left = fadeout_time > 0 ? before : 0; left > 0;) {
    // Linear, whatever the frame rate: from 0.8 over 2 seconds, a frame of 0.05 seconds takes off
    // 0.8 / 2 * 0.05 = 0.02, so silence comes after about 40 frames.
    left = std::max(0.f, left - before / fadeout_time * engine::Clock::Current().FrameTime());
    controller->SetVolume(*bgm_, left);
    co_await engine::NextFrame();
  }
  controller->Stop(*bgm_);
  controller->Dispose(*bgm_);
  co_await engine::NextFrame();
  StartBGM(clip.Get());
}

void SoundManager::StartBGM(engine::Object* clip) {
  // A null clip ends here, which is how PlayBGM(nullptr) leaves silence after the fade.
  if (!clip || !controller->Setup(*bgm_, clip)) return;
  UpdateBGMVolume();
  controller->Play(*bgm_, clip, true);
}

void SoundManager::UpdateBGMVolume() {
  // The factors multiply: a piece asked for at 0.8, with music at 0.5 and master at 0.5, plays at
  // 0.2.
  controller->SetVolume(*bgm_, bgmAudioVolume_ * _bgmVolume * _masterVolume);
}

// Volumes

void SoundManager::SetMasterVolume(float volume) {
  if (_masterVolume == volume) return;
  _masterVolume = volume;
  // During a fade the task owns the volume of the source, and setting it here would make the old
  // piece jump. StartBGM applies the new value to the next piece.
  if (!IsChangingBGM()) UpdateBGMVolume();
  UpdateVolume();
}

void SoundManager::SetBgmVolume(float volume) {
  if (_bgmVolume == volume) return;
  _bgmVolume = volume;
  if (!IsChangingBGM()) UpdateBGMVolume();
}

void SoundManager::SetVolume(Type type, float volume) {
  if (GetVolume(type) == volume) return;
  typeVolume_[size_t(type)] = volume;
  UpdateVolume();
}

void SoundManager::UpdateVolume() {
  for (const auto& player : playSound) player->UpdateVolume();
}

void SoundManager::SetTypeDisable(Type type, bool is_disable, int id) {
  // Each id is one bit of a 32-bit number, and IsTypeDisable asks whether any is set. Disabled by
  // ids 0 and 3 the flags are 9; when id 0 lets go they are 8, and the type stays disabled.
  Kavik::Utility::SetBit(disableFlags_[size_t(type)], id, is_disable);
}

void SoundManager::SetAllTypeDisable(bool is_disable, int id) {
  for (int32_t& flags : disableFlags_) Kavik::Utility::SetBit(flags, id, is_disable);
}

// Sounds

SoundManagerBase::Player SoundManager::Play(Type type, Master master, engine::Object* clip, float volume, bool loop,
                                            int single_id, int priority) {
  if (!clip || IsTypeDisable(type) || isExistLatest(clip)) return nullptr;
  // With the default single_id of -1 this finds nothing and returns 0, because -1 is never stored
  // in the map.
  if (StopBySingleID(single_id, priority) == -1) return nullptr;
  const bool is3D = type == Type::SE3D || type == Type::Voice3D;
  const Player player = is3D ? Play3D(type, master, clip, volume, loop, single_id, priority)
                             : Play2D(type, clip, volume, loop, single_id, priority);
  if (!player) return nullptr;
  AddLatestList(player, clip);
  if (single_id != -1) singleIdList_[single_id] = player.Get();
  return player;
}

void SoundManager::OneShot(const engine::Vector3& position, engine::Object* clip, float volume) {
  if (!clip || isExistLatest(clip)) return;
  // Play takes no position, so this goes to Play3D directly and does the check for recent clips
  // and the entry in latestList_ itself. There is no master to follow; the place is set once the
  // sound exists.
  const Player player = Play3D(Type::SE3D, nullptr, clip, volume, false, -1);
  if (!player) return;
  // The cast holds because Play3D puts nothing but a SoundObject into the list.
  static_cast<SoundObject&>(*player).SetPosition(position);
  AddLatestList(player, clip);
}

void SoundManager::OneShot(engine::SceneObject* master, engine::Object* clip, float volume) {
  Play(Type::SE3D, master, clip, volume);
}

void SoundManager::OneShot(engine::Object* clip, float volume) {
  Play(Type::SE2D, nullptr, clip, volume);
}

SoundManagerBase::Player SoundManager::Play2D(Type type, engine::Object* clip, float volume, bool loop, int single_id,
                                              int priority) {
  std::unique_ptr<SoundPlayer> player;
  if (!soundPlayerPool_.empty()) {
    player = std::move(soundPlayerPool_.back());
    soundPlayerPool_.pop_back();
  } else {
    player = controller->CreateSoundPlayer();
    // The source is made once and stays with its player through the pool, so a reused player needs
    // no new one.
    player->source = controller->CreateSource2D(&Object());
  }
  if (!player->Initialize({type, clip, volume, loop, single_id, priority}, {this, &SoundManager::EndSound})) {
    // It never entered playSound, so EndSound could not return it; it goes back to the pool here.
    soundPlayerPool_.push_back(std::move(player));
    return nullptr;
  }
  // The list may move its pointers about, but the player itself stays at its address, so the Ref
  // handed out remains valid.
  return playSound.emplace_back(std::move(player)).get();
}

SoundManagerBase::Player SoundManager::Play3D(Type type, Master master, engine::Object* clip, float volume, bool loop,
                                              int single_id, int priority) {
  std::unique_ptr<SoundObject> object;
  if (!soundObjectPool_.empty()) {
    object = std::move(soundObjectPool_.back());
    soundObjectPool_.pop_back();
  } else {
    object = SoundObject::Create();
  }
  if (!object->Initialize({type, clip, volume, loop, single_id, priority}, master, {this, &SoundManager::EndSound})) {
    soundObjectPool_.push_back(std::move(object));
    return nullptr;
  }
  return playSound.emplace_back(std::move(object)).get();
}

void SoundManager::OnLateFrame() {
  // Sounds leave the list when they end; those that begin meanwhile wait for the next frame.
  for (size_t i = 0, end = playSound.size(); i < end;) {
    SoundPlayer* player = playSound[i].get();
    player->OnUpdate();
    // OnUpdate may end the sound, and EndSound then erases it, so the next one slides into place
    // i. Of A, B and C, when A ends, i stays 0 and end drops to 2, so B and C still get their
    // turn. The old pointer is only compared here.
    const bool isThere = i < playSound.size() && playSound[i].get() == player;
    isThere ? i++ : end--;
  }
  UpdateLatestList();
}

void SoundManager::EndSound(SoundPlayer& sound) {
  // Has to come before Renew, after which the Ref in the entry no longer leads to this player.
  RemoveLatestList(sound);
  if (sound.singleId != -1) singleIdList_.erase(sound.singleId);
  const auto found = std::ranges::find(playSound, &sound, &std::unique_ptr<SoundPlayer>::get);
  if (found == playSound.end()) return;
  // Ownership is taken out first; otherwise the erase would destroy the player that is to be
  // reused.
  std::unique_ptr<SoundPlayer> player = std::move(*found);
  playSound.erase(found);
  controller->Cleanup(sound);
  sound.Renew(); // for everybody who still refers to it, it is gone
  // The real type picks the pool, since playSound mixes both kinds and Play3D needs a SoundObject
  // from its own.
  if (dynamic_cast<SoundObject*>(&sound)) {
    soundObjectPool_.emplace_back(static_cast<SoundObject*>(player.release()));
  } else {
    soundPlayerPool_.push_back(std::move(player));
  }
}

// Single ids

int SoundManager::GetPriorityBySingleID(int single_id) const {
  const auto found = singleIdList_.find(single_id);
  return found == singleIdList_.end() ? -1 : found->second->priority;
}

int SoundManager::StopBySingleID(int single_id, int priority) {
  const auto found = singleIdList_.find(single_id);
  if (found == singleIdList_.end()) return 0;
  // An equal priority gives way, and the default of INT32_MAX can't be refused by any holder.
  if (found->second->priority > priority) return -1;
  found->second->Stop(true);
  singleIdList_.erase(found);
  return 1;
}

// Clips that started a moment ago

void SoundManager::AddLatestList(Player player, engine::Object* clip) {
  latestList_.push_back({player, clip, engine::Clock::Current().RealTime() + latestTime});
}

bool SoundManager::isExistLatest(const engine::Object* clip) const {
  // Without the test for null, a null clip would match an entry whose Ref has become null.
  return clip && std::ranges::any_of(latestList_, [clip](const LatestSound& one) { return one.clip.Get() == clip; });
}

// A sound that ends before its time is up frees its clip at once, so the clip may start again
// right away.
void SoundManager::RemoveLatestList(const SoundPlayer& player) {
  const auto found =
      std::ranges::find_if(latestList_, [&](const LatestSound& one) { return one.sound.Get() == &player; });
  if (found != latestList_.end()) latestList_.erase(found);
}

void SoundManager::UpdateLatestList() {
  const double now = engine::Clock::Current().RealTime();
  const auto isOver = [now](const LatestSound& one) { return one.time <= now; };
  // Entries are appended with the current time plus latestTime, so the expired ones are at the
  // front and the search can stop at the first that isn't. Started at 12.0 with 0.1, a clip is
  // free from 12.1 on.
  latestList_.erase(latestList_.begin(), std::ranges::find_if_not(latestList_, isOver));
}
