#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "cards/info/ICardInfo.h"
#include "settings/FeatureRecords.h"
#include "sound/CharaVoiceIds.h"

// One line that a character says.
struct CharaVoiceData {
  int64_t voic_id = 0;
  int64_t category_id = 0;
  std::string serif;
  bool isLock = false;
  std::string lockMessage; // what would open it; may be empty
};

// Everything that a character says with one of its voices, and what of it the player may hear: cards bring voices,
// friendship brings lines. What belongs to cards that haven't appeared yet isn't told.
class CharaVoices {
 public:
  using Tabs = std::array<std::vector<CharaVoiceData>, size_t(VoiceTabType::Max)>;

  CharaVoices(int32_t charaId, int32_t costumeId);

  Tabs MakeTabs() const; // as the settings sort them

  using Kind = CharaVoiceIds::VoiceCharaSystemID;
  // Whether a card says lines of that category in a voice of its own.
  static bool IsSetCostumeID(int32_t card_id, int32_t voice_category_id);
  // Whether somebody says them who fights, or who assists.
  static bool IsPlayBattleCharaVoice(int32_t voice_category_id, Kind category);
  static bool IsPlayAssistCharaVoice(int32_t voice_category_id, Kind category);

 private:
  using Voice = CharaVoiceIds::Voice;
  struct Lock {
    bool isLocked = false;
    bool isHidden = false;
    std::string message;
  };

  std::vector<CharaVoiceData> LinesOf(int32_t largeId, int32_t middleId) const;
  Lock IsLockVoice(const Voice& voice) const;
  // Whether the player has a card that brings it; `lock` tells what would.
  bool HasCardFor(const Voice& voice, Lock& lock) const;
  bool HasCostumeFor(const Voice& voice, Lock& lock) const;
  bool CheckVariation(const Voice& voice, Lock& lock, int32_t& cp) const;
  int32_t FriendshipRank(Lock& lock) const;
  void CheckFriendship(const Voice& voice, int32_t cp, Lock& lock) const;
  std::string GetSecoundName(const Voice& voice) const;

  CardArray owned_, unowned_;
  std::vector<std::pair<int64_t, const std::string*>> lines_; // by their voice, in order
};
