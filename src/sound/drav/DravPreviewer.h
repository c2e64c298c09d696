#pragma once

#include <unordered_map>
#include <vector>

#include "assets/files/TextAsset.h"
#include "engine/objects/Component.h"

class DravInitializer;

// Lets designers hear whole banks, with the sound engine of the DravInitializer on its object.
class DravPreviewer : public engine::Component {
 public:
  std::vector<engine::Ref<TextAsset>> SoundList; // for their tools

  DravInitializer* Initializer(); // null when there is none
  bool IsPreviewing() const { return isPreviewing_; }
  void StartPreview();
  void EndPreview();

  // A bank is loaded when it is first played. Each time it sounds anew, above what still plays of it.
  void Play(TextAsset& bank);
  bool IsPlaying(const TextAsset& bank) const;
  void Stop(const TextAsset& bank);

  COMPONENT(DravPreviewer, Component, SoundList)

 private:
  struct BankData {
    uint64_t handle = 0;
    std::vector<uint64_t> sounds;
  };

  bool isPreviewing_ = false;
  engine::Ref<DravInitializer> initializer_;
  std::unordered_map<engine::Ref<const TextAsset>, BankData> banks_;
};
