#pragma once

#include <array>
#include <map>
#include <vector>

#include "engine/tasks/Task.h"
#include "sound/SoundPlayer.h"

// Plays sounds through any back end: knows what plays, how loud each type is, and what may not sound together.
class SoundManager : public SoundManagerBase {
 public:
  SoundManager();
  ~SoundManager() override;

  // Everything that plays or fades out, the oldest first.
  std::vector<std::unique_ptr<SoundPlayer>> playSound;
  float latestTime = 0.1f; // seconds for which a clip that has started can't start again

  float masterVolume() const override { return _masterVolume; }
  void SetMasterVolume(float volume) override;
  float bgmVolume() const override { return _bgmVolume; }
  void SetBgmVolume(float volume) override;

  void PlayBGM(engine::Object* clip, float volume, float fadeout_time) override;
  float bgmAudioVolume() const { return bgmAudioVolume_; } // of the last piece that was asked for
  Player Play(Type type, Master master, engine::Object* clip, float volume = 1, bool loop = false, int single_id = -1,
              int priority = 0) override;
  void OneShot(const engine::Vector3& position, engine::Object* clip, float volume = 1) override;
  void OneShot(engine::SceneObject* master, engine::Object* clip, float volume = 1) override;
  void OneShot(engine::Object* clip, float volume = 1) override;

  float GetVolume(Type type) const override { return typeVolume_[size_t(type)]; }
  void SetVolume(Type type, float volume) override;
  void SetTypeDisable(Type type, bool is_disable, int id = 0) override;
  void SetAllTypeDisable(bool is_disable, int id = 0) override;
  bool IsTypeDisable(Type type) const override { return disableFlags_[size_t(type)] != 0; }

  bool isPlayingBySingleID(int single_id) const override { return singleIdList_.contains(single_id); }
  int GetPriorityBySingleID(int single_id) const override;
  int StopBySingleID(int single_id, int priority = INT32_MAX) override;

  Player Play3D(Type type, Master master, engine::Object* clip, float volume, bool loop, int single_id,
                int priority = 0) override;
  Player Play2D(Type type, engine::Object* clip, float volume, bool loop, int single_id, int priority = 0) override;

  void OnCreated() override;
  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT(SoundManager, SoundManagerBase)

 protected:
  // A sound has ended: its player goes back.
  virtual void EndSound(SoundPlayer& sound);

  void AddLatestList(Player player, engine::Object* clip);
  bool isExistLatest(const engine::Object* clip) const;
  bool IsChangingBGM() const { return bgmFader_.IsRunning(); }
  SoundSource& bgm() const { return *bgm_; }

 private:
  struct LatestSound {
    Player sound;
    engine::Ref<engine::Object> clip;
    double time; // when it may start again
  };

  void RemoveLatestList(const SoundPlayer& player);
  void UpdateLatestList();
  void UpdateVolume();
  void UpdateBGMVolume();
  void StartBGM(engine::Object* clip);
  engine::Task<> _PlayBGM(engine::Ref<engine::Object> clip, float fadeout_time);

  float _masterVolume = 1, _bgmVolume = 1;
  std::vector<std::unique_ptr<SoundObject>> soundObjectPool_;
  std::vector<std::unique_ptr<SoundPlayer>> soundPlayerPool_;
  std::unique_ptr<SoundSource> bgm_;
  engine::TaskHandle bgmFader_;
  float bgmAudioVolume_ = 1;
  std::array<float, typeCount> typeVolume_;
  std::array<int32_t, typeCount> disableFlags_{};
  std::vector<LatestSound> latestList_; // the oldest first
  std::map<int, SoundPlayer*> singleIdList_;
};
