#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Callback.h"

// Achievements on the device's platform.
class ISocial {
 public:
  using Done = engine::Callback<void(bool isSuccess)>;

  virtual ~ISocial() = default;
  virtual void Initialize() = 0;
  virtual void SignIn(const Done& callback) = 0;
  virtual void UnlockAchievement(int32_t number) = 0; // counted from 1; the same one may come again
  virtual void ShowAchievement(const Done& callback) = 0;
};

// For platforms without achievements.
class SocialMock final : public ISocial {
 public:
  void Initialize() override {}
  void SignIn(const Done&) override {}
  void UnlockAchievement(int32_t) override {}
  void ShowAchievement(const Done& callback) override { callback(false); }
};

namespace AchievementUtility {

inline std::unique_ptr<ISocial> social = std::make_unique<SocialMock>();

void Initialize(); // once, when the game starts
// Some missions have an achievement.
void UnlockAchievementForMission(int32_t missionid);
void ShowAchievement(const ISocial::Done& callback);

} // namespace AchievementUtility
