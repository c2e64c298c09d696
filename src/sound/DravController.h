#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "sound/ISoundController.h"

class TextAsset;

// A bank that the sound engine plays from: one sound asset.
class DravBank {
 public:
  explicit DravBank(TextAsset& asset);
  ~DravBank();
  DravBank(const DravBank&) = delete;
  DravBank& operator=(const DravBank&) = delete;

  const engine::Ref<TextAsset> clip;
  uint64_t hBank = 0; // 0 when it can't be played
};

struct DravSource final : SoundSource {
  explicit DravSource(bool hasPlace) : is3D(hasPlace) {}

  // Lets go of its sound and bank. The cache keeps the bank unless it is to forget it too.
  void Clear(bool is_release_cache = false);

  const bool is3D;
  uint64_t hSound = 0;
  std::shared_ptr<DravBank> bank;
};

// Plays sound banks through the sound engine. It keeps them, so that a sound that was heard starts at once.
class DravController final : public ISoundController {
 public:
  static constexpr size_t numBanks = 128;

  static inline bool isEnabled = false; // the sound engine runs

  // Null for what is no sound. One that is kept and unused makes room for a new one.
  std::shared_ptr<DravBank> GetBank(engine::Object* clip);
  void ClearCache(); // of what doesn't play just now
  void Forget(const DravBank& bank);
  size_t bankCount() const { return banks_.size(); }

  // Whether the source has a sound that can be asked.
  static bool Check(const SoundSource& source) { return isEnabled && AsDrav(source).hSound != 0; }
  static const DravSource& AsDrav(const SoundSource& source) { return static_cast<const DravSource&>(source); }

  std::unique_ptr<SoundPlayer> CreateSoundPlayer() override;
  std::unique_ptr<SoundObject> CreateSoundObject() override;
  std::unique_ptr<SoundSource> CreateSource3D(engine::SceneObject* sceneObject) override;
  std::unique_ptr<SoundSource> CreateSource2D(engine::SceneObject* sceneObject) override;

  bool Setup(SoundSource& source, engine::Object* clip) override;
  void Cleanup(SoundPlayer& player) override;
  void Play(SoundSource& source, engine::Object* clip, bool is_loop) override; // the bank says whether it loops
  void Stop(SoundSource& source) override;
  void Dispose(SoundSource& source) override;
  bool IsPlaying(const SoundSource& source) const override;
  void SetVolume(SoundSource& source, float volume) override;
  float GetVolume(const SoundSource& source) const override;
  void SetDistance(SoundSource&, float, float) override {} // the bank knows it
  void SetPosition(SoundSource& source, engine::SceneObject* transform, const engine::Vector3& position) override;
  void SetPositionAndRotation(SoundSource& source, engine::SceneObject* transform, const engine::Vector3& position,
                              const engine::Quaternion& rotation) override;
  engine::Object* GetClip(engine::Object* clip_obj, std::string_view) override { return clip_obj; }

 private:
  std::vector<std::shared_ptr<DravBank>> banks_; // the oldest first
};
