#pragma once

#include <cfloat>

#include "engine/base/Callback.h"
#include "sound/SoundManagerBase.h"

// One playing of a flat sound. The manager owns all players and uses them again: references to one read null as soon as
// its sound has ended.
class SoundPlayer : public engine::Tracked {
 public:
  using OnPlayEnd = engine::Callback<void(SoundPlayer&)>;
  struct Settings {
    SoundManagerBase::Type type = SoundManagerBase::Type::SE2D;
    engine::Object* clip = nullptr;
    float volume = 1; // before that of the type and of all
    bool loop = false;
    int singleId = -1;
    int priority = 0;
  };

  std::unique_ptr<SoundSource> source;
  SoundManagerBase::Type type = SoundManagerBase::Type::SE2D;
  int singleId = -1;
  int priority = 0;
  bool isStop = false;  // fades out
  float stopVolume = 0; // how much of its volume it then loses in a second
  float volume = 1;
  OnPlayEnd endCallback;

  // False when the back end can't play the clip.
  bool Initialize(const Settings& settings, OnPlayEnd end_callback);
  // Fades out, however loud it is.
  void Stop(bool reset_single_id = false);
  void UpdateVolume();
  virtual void OnUpdate();
  virtual void End();
};

// One playing of a sound with a place in the world. It follows its master, and fades out when that is gone.
class SoundObject : public SoundPlayer {
 public:
  static std::unique_ptr<SoundObject> Create();
  ~SoundObject() override;

  engine::Ref<engine::SceneObject> sceneObject; // for back ends that need one
  engine::Vector3 position;                     // the last that the back end was told
  engine::Quaternion rotation;
  SoundManagerBase::Master master;
  bool isMasterNull = true; // it never had one, and stays where it is

  bool Initialize(const Settings& settings, SoundManagerBase::Master follows, OnPlayEnd end_callback);
  void SetPosition(const engine::Vector3& place);
  void SetPositionAndRotation(const engine::Vector3& place, const engine::Quaternion& turn);
  void OnUpdate() override;
  void End() override;

 private:
  // Whether that is another place than the last.
  bool IsMoved(const engine::Vector3& place) const { return distance(place, position) >= nearest; }
  static constexpr float nearest = 0.00001f;
};
