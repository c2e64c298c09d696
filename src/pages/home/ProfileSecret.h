#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/SceneObject.h"

namespace engine {
class Text;
}
namespace rocache {
struct ReadOnlyUser;
}

// Goals that were reached in the quests of the main story.
class SecretQuest : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_NormalQuest;
  engine::Ref<engine::Text> txt_HardQuest;
  engine::Ref<engine::SceneObject> go_NoneHardQuest; // in place of the hard ones, while there are none

  void Setup(); // the player's own, with how many there are
  void Setup(int32_t normal, int32_t hard);

  COMPONENT_CLASS(SecretQuest, Component)
};

// How many battle cards and assist cards there are.
class SecretCharacterUnlock : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_UnlockCharacter;
  engine::Ref<engine::Text> txt_UnlockAssist;

  void Setup(int32_t battleCards, int32_t assistCards);

  COMPONENT_CLASS(SecretCharacterUnlock, Component)
};

// The best places in the arena: of this season, and of all.
class SecretRanking : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_ArenaRank;
  engine::Ref<engine::Text> txt_ArenaBestRank;

  void Setup(int32_t best, int32_t allTimeBest, const std::string& countColor);

  COMPONENT_CLASS(SecretRanking, Component)
};

// The second page of a profile: what a player has done so far.
class ProfileSecretBase : public engine::Component {
 public:
  engine::Ref<SecretQuest> cmp_SecretQuest;
  engine::Ref<SecretCharacterUnlock> cmp_SecretCharacterUnlock;
  engine::Ref<SecretRanking> cmp_SecretRanking;
  engine::Ref<engine::Text> txt_totalPower;
  engine::Ref<engine::Text> txt_BattleCount;
  engine::Ref<engine::Text> txt_PvPWinCount;
  engine::Ref<engine::Text> txt_MaxDamagePoint;
  engine::Ref<engine::Text> txt_RuneRefineCount;
  engine::Ref<engine::Text> txt_MissionCount;
  engine::Ref<engine::Text> txt_PresentCount;
  engine::Ref<engine::Text> txt_TotalCpLevel;
  engine::Ref<engine::Text> txt_TowerQuestCount;
  std::string countColor = "#e6e6e6"; // of the zeros before a place

  COMPONENT_CLASS(ProfileSecretBase, Component)

 protected:
  void ShowRecord(const rocache::ReadOnlyUser& user);
};

// The player's own, from what the client knows.
class UserSecret : public ProfileSecretBase {
 public:
  void Setup();

  static int64_t GetTotalPower();
  // Of all characters of whom the player has a card.
  static int32_t GetTotalCpLevel();

  COMPONENT(UserSecret, ProfileSecretBase)
};

// Another player's, as the server tells it.
class OtherUserSecret : public ProfileSecretBase {
 public:
  void Setup(const rocache::ReadOnlyUser& user);

  COMPONENT(OtherUserSecret, ProfileSecretBase)
};
